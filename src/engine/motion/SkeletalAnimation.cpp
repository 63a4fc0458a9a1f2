#include "engine/motion/SkeletalAnimation.h"

#include "engine/DrawContext.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Time.h"

DESCRIBE(FigurePart, texture, size, pivot, color)
DESCRIBE(SkeletalAnimation, clips, animation)

Rect FigurePart::Area() const
{
	const Vec2 lowest = -pivot * size;
	return {lowest.x, lowest.y, lowest.x + size.x, lowest.y + size.y};
}

namespace {
template <class Visit>
void ForEachPart(const Object &figure, Visit visit)
{
	figure.ForEachBelow(FigurePart::StaticDescription(), false,
		[&visit](Component &component) { visit(static_cast<FigurePart &>(component)); });
}
}

std::shared_ptr<const AnimationClip> SkeletalAnimation::Find(std::string_view name) const
{
	auto clip = clips.Find(name);
	if (!clip)
		LogError(GetObject().Name() + " has no animation " + std::string(name));
	return clip;
}

void SkeletalAnimation::SetAnimation(std::string_view name, bool isLooping)
{
	if (auto clip = Find(name)) {
		mNext.clear();
		Start({std::move(clip), isLooping, 0});
	}
}

void SkeletalAnimation::AddAnimation(std::string_view name, bool isLooping, float delay)
{
	auto clip = Find(name);
	if (!clip)
		return;
	mNext.push_back({std::move(clip), isLooping, delay});
	if (mIsOver && mNext.size() == 1 && delay <= 0)
		StartNext();
}

void SkeletalAnimation::Start(const Next &next)
{
	// What the clip does not move stands as in the template, whatever came before.
	SetToSetupPose();
	mRun++;
	mIsOver = false;
	mIsLooping = next.isLooping;
	mPlayer.Start(GetObject(), next.clip);
}

void SkeletalAnimation::StartNext()
{
	const Next next = mNext.front();
	mNext.erase(mNext.begin());
	Start(next);
}

void SkeletalAnimation::ClearTracks()
{
	mRun++;
	mIsOver = true;
	mNext.clear();
	mPlayer.Stop();
}

std::string_view SkeletalAnimation::Animation() const
{
	return mPlayer.Clip() ? std::string_view(mPlayer.Clip()->name) : std::string_view();
}

void SkeletalAnimation::RememberSetupPose()
{
	ForEachPart(GetObject(), [this](FigurePart &part) {
		Object &object = part.GetObject();
		mSetupPose.push_back({object, object.LocalPosition(), object.LocalAngles(), object.LocalScale(), part.color});
	});
}

void SkeletalAnimation::SetToSetupPose()
{
	if (mSetupPose.empty())
		RememberSetupPose();
	for (const Rest &rest : mSetupPose) {
		if (!rest.part)
			continue;
		rest.part->SetLocalPosition(rest.position);
		rest.part->SetLocalAngles(rest.angles);
		rest.part->SetLocalScale(rest.scale);
		if (Ref<FigurePart> part = rest.part->Get<FigurePart>())
			part->color = rest.color;
	}
}

void SkeletalAnimation::OnCreated()
{
	if (!animation.empty() && !mPlayer.Clip())
		SetAnimation(animation, true);
}

void SkeletalAnimation::OnAnimate()
{
	float waited = Time::Delta();
	if (!mIsOver) {
		waited = 0;
		const int run = mRun;
		const bool isAtEnd = mPlayer.Advance(Time::Delta(), mIsLooping && mNext.empty());
		if (isAtEnd) {
			mIsOver = !mIsLooping || !mNext.empty();
			Guard(this, "the end of an animation", [this] { mCompleted.Raise(); });
		}
		if (run != mRun)
			return;
	}
	if (!mIsOver || mNext.empty())
		return;
	mNext.front().delay -= waited;
	if (mNext.front().delay <= 0)
		StartNext();
}

void SkeletalAnimation::OnDraw(const DrawContext &context)
{
	const DrawOrder order = context.OrderOf(GetObject(), sortingOrder);
	ForEachPart(GetObject(), [&](const FigurePart &part) {
		context.list.Add(
			order, context.Standing(part.GetObject()), part.Area(), part.texture, BrushIn(context, part.color));
	});
}

Rect SkeletalAnimation::LocalArea() const
{
	Rect all;
	ForEachPart(GetObject(),
		[&](const FigurePart &part) { all = Around(all, GetObject().ToLocal(part.GetObject(), part.Area())); });
	return all;
}
