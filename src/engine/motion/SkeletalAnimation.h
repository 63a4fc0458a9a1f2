#pragma once

#include "engine/Handler.h"
#include "engine/Renderer.h"
#include "engine/motion/ClipPlayer.h"

#include <string>
#include <string_view>
#include <vector>

// One picture of a figure: a head, an arm. It hangs below the figure, or below another part and moves with that.
class FigurePart : public Component, public Colored {
public:
	Texture texture;
	Vec2 size{1, 1};
	Vec2 pivot{0.5f, 0.5f}; // the point of the picture that lies at the object's place, where it turns
	Color color;

	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }
	Rect Area() const;

	DESCRIBED(FigurePart, Component)
};

// A figure made of a few pictures that are moved by clips: workers, the people of the stories. It is drawn as a whole,
// later parts over earlier ones; the fill colour and phase of its material tint all of it. It stands in its own x-y
// plane, so a figure on the board is turned by 90 about x.
class SkeletalAnimation : public Renderer {
public:
	SkeletalAnimation() { material.SetShader("Skelda/Skeleton Fill"); }

	// Begins an animation at once, in place of the current one and all queued ones.
	void SetAnimation(std::string_view name, bool isLooping);
	// Queues an animation, to begin some seconds after the ones before it have ended. If the last of these loops, it
	// ends after its current round.
	void AddAnimation(std::string_view name, bool isLooping, float delay = 0);
	// Ends the current animation and empties the queue. The figure stays as it stands.
	void ClearTracks();
	// Puts the figure into the pose that its template gives it.
	void SetToSetupPose();
	// Returns the animation that plays or has played last; empty when there is none, as after ClearTracks.
	std::string_view Animation() const;

	// Called at the end of an animation, and of each round of one that loops.
	void AddCompletionHandler(Handler<> handler) { mCompleted.Add(std::move(handler)); }
	void RemoveCompletionHandler(const Handler<> &handler) { mCompleted.Remove(handler); }

protected:
	void OnCreated() override;
	void OnAnimate() override;
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	struct Next {
		std::shared_ptr<const AnimationClip> clip;
		bool isLooping;
		float delay;
	};
	// The pose of a part in the template.
	struct Rest {
		Ref<Object> part;
		Vec3 position, angles, scale;
		Color color;
	};

	std::shared_ptr<const AnimationClip> Find(std::string_view name) const;
	void Start(const Next &next);
	void StartNext();
	void RememberSetupPose();

	AnimationClips clips;
	std::string animation; // the animation that loops from the beginning

	ClipPlayer mPlayer;
	bool mIsLooping = false;
	bool mIsOver = true;
	int mRun = 0; // changes whenever an animation begins or is ended by ClearTracks
	std::vector<Next> mNext;
	std::vector<Rest> mSetupPose;
	Multicast<> mCompleted;

	DESCRIBED(SkeletalAnimation, Renderer)
};
