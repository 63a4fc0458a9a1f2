#pragma once

#include "engine/Component.h"
#include "engine/motion/ClipPlayer.h"

#include <string_view>

// Moves its object and what lies below it from one state to the next: a window opens, a window closes, a finger taps.
// Each clip of its file is a state. Whenever its object is activated, the first state begins, and puts everything in
// place before it can be seen. After a state has ended, what it has put in place stays, and may be changed.
class Animator : public Component {
public:
	float speed = 1;

	// Begins a state at a part of its length, 0 its start and 1 its end, and puts everything in place at once. The
	// remaining events of the previous state are not called.
	void Play(std::string_view state, float part = 0);
	// Returns the state that plays or has ended; empty when there is none.
	std::string_view State() const;
	bool HasState(std::string_view state) const { return clips.Find(state) != nullptr; }

protected:
	void OnCreated() override;
	void OnEnabled() override;
	void OnDisabled() override;
	void OnAnimate() override;

private:
	void Start(std::shared_ptr<const AnimationClip> state, float part);
	void StartFirst();
	void CallEvents(float upTo);
	void Call(const std::string &operation);

	AnimationClips clips;
	ClipPlayer mPlayer;
	int mRun = 0; // counts what has been played, so that an event notices when its state has been left
	bool mIsOver = true;
	float mCalledUpTo = 0;  // the moment of the state up to which its events were called
	double mPlayedUpTo = 0; // the game time up to which the state was played

	DESCRIBED(Animator, Component)
};
