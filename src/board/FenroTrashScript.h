#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

class Animator;
class Object;
enum class enClickType;

enum TrashState { TrashState_Hidden, TrashState_Normal, TrashState_Red, TrashState_Del };

// The bin for elements that the player does not want any more. It shows beside the buttons of the screen while he
// carries an element, and turns red while the element is over it. Players have it from level 7 on.
class FenroTrashScript : public Component {
public:
	void SetTrashState(TrashState state);
	// Asks the player whether a valuable element may be thrown away, and calls `answered` once. If the question closes
	// without an answer, that counts as a no.
	void Open(Handler<bool> answered);
	// Drops an open question, so that `answered` is not called any more. For a new board, on which that element no
	// longer exists.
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
