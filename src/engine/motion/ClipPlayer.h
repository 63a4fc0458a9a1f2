#pragma once

#include "engine/Ref.h"
#include "engine/motion/AnimationClip.h"

#include <memory>
#include <vector>

class Object;

// Plays one clip at a time on what lies below an object, for animators and figures. Those say how time passes.
class ClipPlayer {
public:
	// Puts everything into the clip's pose at this moment. What the clip names and the object does not have is left
	// out.
	void Start(const Object &root, std::shared_ptr<const AnimationClip> clip, float time = 0);
	void Stop() { mClip = nullptr; }

	// Goes on; true when it came to the end of the clip. From there a looping clip begins again.
	bool Advance(float seconds, bool isLooping);

	const std::shared_ptr<const AnimationClip> &Clip() const { return mClip; }
	float Time() const { return mTime; }

private:
	void Pose() const;

	std::shared_ptr<const AnimationClip> mClip;
	std::vector<Ref<Object>> mTargets; // one for each track
	float mTime = 0;
};
