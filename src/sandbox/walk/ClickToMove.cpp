#include "sandbox/walk/ClickToMove.h"

#include "engine/Camera.h"
#include "engine/input/Cast.h"
#include "sandbox/View.h"

#include <optional>

DESCRIBE(ClickWalker)
DESCRIBE(NavMeshPlayer, mTarget, mPlayer)
DESCRIBE(MovePick)

void ClickWalker::OnEnabled()
{
	Gestures::onTouchStart.Add(Bind<&ClickWalker::OnTouchStart>(this));
}

void ClickWalker::OnDisabled()
{
	Gestures::onTouchStart.Remove(Bind<&ClickWalker::OnTouchStart>(this));
}

void ClickWalker::OnTouchStart(const Gesture &click)
{
	constexpr float Reach = 100;
	const Camera *camera = view::MainCamera();
	if (!camera)
		return;
	if (const std::optional<Hit> hit = CastRay(camera->ScreenToRay(click.position), camera->layers.mask, Reach))
		GoTo(hit->point);
}

void NavMeshPlayer::OnStart()
{
	mTarget->SetActive(false);
}

void NavMeshPlayer::GoTo(Vec3 place)
{
	mTarget->SetActive(true);
	mTarget->SetPosition(place);
	mPlayer->SetEnabled(true);
	mPlayer->SetDestination(place);
}

void MovePick::OnStart()
{
	agent = GetObject().Get<NavAgent>();
	obstacle = GetObject().Get<NavObstacle>();
	obstacle->SetEnabled(false);
}

void MovePick::GoTo(Vec3 place)
{
	agent->SetEnabled(true);
	obstacle->SetEnabled(false);
	agent->SetDestination(place);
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
