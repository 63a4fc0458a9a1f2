#include "engine/motion/ClipPlayer.h"

#include "engine/Colored.h"
#include "engine/Object.h"

#include <cmath>

namespace {
using Target = AnimationClip::Target;

// Returns the vector with its first components taken from the curves at this time.
Vec3 Replace(Vec3 old, const std::vector<Curve> &values, float time)
{
	for (std::size_t i = 0; i < values.size(); i++)
		old[i] = values[i].At(time);
	return old;
}

void Tint(const Object &object, const std::vector<Curve> &values, float time)
{
	Colored *colored = Colored::On(object);
	if (!colored)
		return;
	Color color = colored->GetColor();
	if (values.size() == 4)
		color = {values[0].At(time), values[1].At(time), values[2].At(time), values[3].At(time)};
	else
		color.a = values[0].At(time);
	colored->SetColor(color);
}

void SetField(const Object &object, const AnimationClip::Track &track, float time)
{
	Component *component = object.FindComponent(*track.component);
	if (!component)
		return;
	void *field = track.field->at(*component);
	if (track.field->kind == &fieldKind<int>)
		*static_cast<int *>(field) = int(std::lround(track.values[0].At(time)));
	else
		for (std::size_t i = 0; i < track.values.size(); i++)
			static_cast<float *>(field)[i] = track.values[i].At(time);
}

void Apply(Object &object, const AnimationClip::Track &track, float time)
{
	const std::vector<Curve> &values = track.values;
	switch (track.target) {
	case Target::Position:
		return object.SetLocalPosition(Replace(object.LocalPosition(), values, time));
	case Target::Rotation: {
		Vec3 angles = object.LocalAngles();
		if (values.size() == 1)
			angles.z = values[0].At(time);
		else
			angles = Replace(angles, values, time);
		return object.SetLocalAngles(angles);
	}
	case Target::Scale:
		return object.SetLocalScale(
			values.size() == 1 ? Vec3(values[0].At(time)) : Replace(object.LocalScale(), values, time));
	case Target::Alpha:
	case Target::Color:
		return Tint(object, values, time);
	case Target::Active:
		return object.SetActive(values[0].At(time) != 0);
	case Target::Field:
		return SetField(object, track, time);
	}
}
}

void ClipPlayer::Start(const Object &root, std::shared_ptr<const AnimationClip> clip, float time)
{
	mClip = std::move(clip);
	mTime = time;
	mTargets.clear();
	for (const AnimationClip::Track &track : mClip->tracks)
		mTargets.push_back(root.Find(track.path == "." ? "" : track.path));
	Pose();
}

bool ClipPlayer::Advance(float seconds, bool isLooping)
{
	mTime += seconds;
	const bool isAtEnd = mTime >= mClip->length - TimeTolerance;
	if (isAtEnd && isLooping && mClip->length > 0)
		mTime = std::fmod(std::max(mTime - mClip->length, 0.0f), mClip->length);
	else if (isAtEnd)
		mTime = mClip->length;
	Pose();
	return isAtEnd;
}

void ClipPlayer::Pose() const
{
	// An object that is activated here may start another clip on this player.
	const std::shared_ptr<const AnimationClip> clip = mClip;
	for (std::size_t i = 0; i < clip->tracks.size() && clip == mClip; i++)
		if (Object *object = mTargets[i].Get())
			Apply(*object, clip->tracks[i], mTime);
}
