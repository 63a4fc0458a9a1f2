#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "garden/rules/Land.h"

#include <vector>

class Object;

// What the player sees of a drop before it happens: a light plane on the ground where the block would come to lie, and
// one below each block that it would combine with. These blocks lean towards the place again and again, and stars rise.
class DropPreview : public Component {
public:
	void MarkPlace(const Land &land, const Area &area, Color color);
	struct Member {
		Ref<Object> block;
		Area area;
	};
	void ShowGroup(const Land &land, const std::vector<Member> &members, Cell centre);
	void HideGroup() { ShowGroup(Land(0, 0), {}, {}); }
	void Hide();

protected:
	void OnAnimate() override;

private:
	// The part of a block that is seen; the block itself stays where it belongs.
	struct Leaning {
		Ref<Object> shown;
		Vec3 from; // where it was at first: it may still be moving back from the last preview
		Vec3 way;
	};

	void Put(Ref<Object> &plane, const Land &land, const Area &area, Color color);

	Ref<Object> mPlace;
	std::vector<Ref<Object>> mPlanes; // planes below the members, for reuse; only the first ones are shown
	std::vector<Leaning> mLeaning;
	float mTime = 0;

	DESCRIBED(DropPreview, Component)
};
