#include "sandbox/walk/ClickToMove.h"

#include "engine/Camera.h"
#include "engine/input/Cast.h"
#include "engine/input/Touches.h"
#include "sandbox/View.h"

#include <algorithm>

DESCRIBE(NavMeshPlayer, mTarget, mPlayer)
DESCRIBE(MovePick)

namespace {
constexpr float Reach = 100;

// Where the player has clicked in this frame.
std::optional<Vec3> ClickedPlace()
{
	const auto touch = std::ranges::find(Input::Touches(), TouchPhase::Began, &Touch::phase);
	const Camera *camera = view::MainCamera();
	if (touch == Input::Touches().end() || !camera)
		return {};
	const std::optional<Hit> hit = CastRay(camera->ScreenToRay(touch->position), camera->layers.mask, Reach);
	return hit ? std::optional(hit->point) : std::nullopt;
}
}

void NavMeshPlayer::OnStart()
{
	mTarget->SetActive(false);
}

void NavMeshPlayer::OnFrame()
{
	const std::optional<Vec3> place = ClickedPlace();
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

void MovePick::OnFrame()
{
	if (const std::optional<Vec3> place = ClickedPlace()) {
		agent->SetEnabled(true);
		obstacle->SetEnabled(false);
		agent->SetDestination(*place);
	}
	const float left = agent->RemainingDistance();
	if (!agent->IsEnabled() || left <= 0.5f || left >= 1)
		return;
	agent->Stop();
	agent->SetEnabled(false);
	obstacle->SetEnabled(true);
}
