#pragma once

#include "engine/Ref.h"
#include "engine/motion/AnimationClip.h"

#include <memory>
#include <vector>

class Object;

// Plays one clip at a time on what lies below an object, for animators and figures. These tell it how much time passes.
class ClipPlayer {
public:
	// Begins a clip at `time`, and puts everything into its pose there. What the clip names and the object does not
	// have is left out.
	void Start(const Object &root, std::shared_ptr<const AnimationClip> clip, float time = 0);
	void Stop() { mClip = nullptr; }

	// Advances the clip. Returns true when it came to the end, from where a looping clip begins again.
	bool Advance(float seconds, bool isLooping);

	const std::shared_ptr<const AnimationClip> &Clip() const { return mClip; }
	float Time() const { return mTime; }

private:
	void Pose() const;

	std::shared_ptr<const AnimationClip> mClip;
	std::vector<Ref<Object>> mTargets; // the object that each track of the clip moves
	float mTime = 0;
};
