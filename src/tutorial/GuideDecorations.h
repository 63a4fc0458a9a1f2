#pragma once

#include "engine/Component.h"

#include <vector>

class AlphaTween;

// Small movements of tutorial windows, for their templates.

// Follows another object: only to the sides, or with isUseAllLocalPosition wherever it goes.
class GuideAnimationPositionScript : public Component {
protected:
	void OnFrame() override;

private:
	bool isUseAllLocalPosition = false;
	Ref<Object> mAnimationTra;

	DESCRIBED(GuideAnimationPositionScript, Component)
};

// Fades a row of pictures in whenever it is shown, and once more a second after its start.
class GuideContinueSpriteScript : public Component {
public:
	void RePlayAnimation();

protected:
	void OnEnabled() override { RePlayAnimation(); }
	void OnStart() override { CallLater<&GuideContinueSpriteScript::RePlayAnimation>(1); }

private:
	std::vector<Ref<AlphaTween>> mSprites;

	DESCRIBED(GuideContinueSpriteScript, Component)
};
