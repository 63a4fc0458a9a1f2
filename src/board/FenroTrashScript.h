#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

class Animator;
class Object;
enum class enClickType;

enum TrashState { TrashState_Hidden, TrashState_Normal, TrashState_Red, TrashState_Del };

// The bin for elements that nobody wants any more. It is there while one is carried, beside the buttons of the screen,
// and turns red below it. It comes with the player's seventh level.
class FenroTrashScript : public Component {
public:
	void SetTrashState(TrashState state);
	// What was precious is gone already, too. The player is told, and may have it back.
	void Open(Handler<> onTakenBack);
	bool IsUnder(Vec2 pixel) const;

protected:
	void OnLate() override;

private:
	void HandMessageClick(enClickType answer);
	void TrashAnimationFinish() { SetTrashState(TrashState_Hidden); }
	void SetColor(Color color);

	Ref<Object> mBin; // filled in by the scene
	TrashState mState = TrashState_Hidden;
	Handler<> mOnTakenBack;

	DESCRIBED(FenroTrashScript, Component)
};
