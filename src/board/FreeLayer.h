#pragma once

#include "board/EdgeScroll.h"
#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Record.h"

#include <map>

class ActorAI;
namespace GSProto {
struct stBubble;
}

// What floats over the board: the bubbles that the map keeps, one for each of its records, wherever that comes from. It
// is also the player's hand on all that moves freely, the workers (TuvoLayer) included.
class FreeLayer : public QVMonoSignleton<FreeLayer> {
public:
	// By their numbers.
	const std::map<int, Ref<ActorAI>> &Bubbles() const { return m_Bubbles; }
	// Elements without a place on the board come in a bubble of their own, there.
	Ref<ActorAI> CreateElementBubble(int element, int count, Vec3 place);
	// The same, but in one that floats near there already, if there is one.
	void Keep(int element, Vec3 place);
	// A screen sends an element; the bubble flies in from there.
	void BringElement(int element, Vec3 from);
	// The ground in the middle of the view.
	static Vec3 MiddleOfView();

	void PickUp(ActorAI &creature, Vec2 position);
	void MoveTo(Vec2 position) { mPosition = position; }
	void Drop();

protected:
	void OnFrame() override;
	void OnLate() override;

private:
	void FollowMap();
	void HoldUnderFinger();
	Ref<ActorAI> Show(const RecordRef<GSProto::stBubble> &record);

	std::map<int, Ref<ActorAI>> m_Bubbles;
	Ref<ActorAI> m_CurActorAI; // in the player's hand
	Vec2 mPosition{0};
	EdgeScroll mEdge;

	DESCRIBED(FreeLayer, Component)
};
