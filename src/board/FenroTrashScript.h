#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

class Animator;
class Object;
enum class enClickType;

enum TrashState { TrashState_Hidden, TrashState_Normal, TrashState_Red, TrashState_Del };

// The bin for elements that nobody wants any more. It shows beside the buttons of the screen while an element is
// carried, and turns red while that is over it. It comes with the player's seventh level.
class FenroTrashScript : public Component {
public:
	void SetTrashState(TrashState state);
	// Asks whether something precious may go. The answer comes once; a question that ends without one counts as a no.
	void Open(Handler<bool> answered);
	// Another board has come, and what lies over the bin is gone with the old one: no answer comes any more.
	void Forget();
	bool IsUnder(Vec2 pixel) const;

protected:
	void OnCreated() override;
	void OnLate() override;

private:
	void HandMessageClick(enClickType answer);
	void Answer(bool isThrownAway);
	void TrashAnimationFinish() { SetTrashState(TrashState_Hidden); }
	void SetColor(Color color);

	Ref<Object> mBin; // filled in by the scene
	TrashState mState = TrashState_Hidden;
	Handler<bool> mAnswered;

	DESCRIBED(FenroTrashScript, Component)
};
