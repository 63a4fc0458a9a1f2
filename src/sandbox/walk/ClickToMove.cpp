#include "sandbox/walk/ClickToMove.h"

#include "engine/Camera.h"
#include "engine/input/Cast.h"
#include "sandbox/View.h"

#include <optional>

DESCRIBE(NavMeshPlayer, mTarget, mPlayer)
DESCRIBE(MovePick)

namespace {
constexpr float Reach = 100;

// The place of the scene below a click.
std::optional<Vec3> PlaceBelow(const Gesture &click)
{
	const Camera *camera = view::MainCamera();
	if (!camera)
		return {};
	const std::optional<Hit> hit = CastRay(camera->ScreenToRay(click.position), camera->layers.mask, Reach);
	return hit ? std::optional(hit->point) : std::nullopt;
}
}

void NavMeshPlayer::OnStart()
{
	mTarget->SetActive(false);
}

void NavMeshPlayer::OnEnabled()
{
	Gestures::onTouchStart.Add(Bind<&NavMeshPlayer::GoTo>(this));
}

void NavMeshPlayer::OnDisabled()
{
	Gestures::onTouchStart.Remove(Bind<&NavMeshPlayer::GoTo>(this));
}

void NavMeshPlayer::GoTo(const Gesture &click)
{
	const std::optional<Vec3> place = PlaceBelow(click);
	if (!place)
		return;
	mTarget->SetActive(true);
	mTarget->SetPosition(*place);
	mPlayer->SetEnabled(true);
	mPlayer->SetDestination(*place);
}

void MovePick::OnStart()
{
	agent = GetObject().Get<NavAgent>();
	obstacle = GetObject().Get<NavObstacle>();
	obstacle->SetEnabled(false);
}

void MovePick::OnEnabled()
{
	Gestures::onTouchStart.Add(Bind<&MovePick::GoTo>(this));
}

void MovePick::OnDisabled()
{
	Gestures::onTouchStart.Remove(Bind<&MovePick::GoTo>(this));
}

void MovePick::GoTo(const Gesture &click)
{
	const std::optional<Vec3> place = PlaceBelow(click);
	if (!place)
		return;
	agent->SetEnabled(true);
	obstacle->SetEnabled(false);
	agent->SetDestination(*place);
}

void MovePick::OnFrame()
{
	const float left = agent->RemainingDistance();
	if (!agent->IsEnabled() || left <= 0.5f || left >= 1)
		return;
	agent->Stop();
	agent->SetEnabled(false);
	obstacle->SetEnabled(true);
}
