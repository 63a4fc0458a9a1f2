#include "screens/home/PlaneAnimation.h"

#include "board/BoardView.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Animator.h"
#include "model/BackgroundMusic.h"
#include "screens/home/UILogin.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/GuideManager.h"

DESCRIBE(PlaneAnimationFinishEvent, PlaneLandStart, PlaneLandFinish)
DESCRIBE(PlanePropellerScript, fSpeed)

namespace {
constexpr const char *Landing = "planeLanded";
constexpr float LongestLanding = 6; // seconds, in case the animation never reports its end

void LetView(bool isFree)
{
	if (const Ref<CameraHandler> view = boardView::View())
		view->SetTapwellAction(isFree);
}
}

void PlaneAnimationFinishEvent::Land()
{
	const Ref<PlaneAnimationFinishEvent> plane = FindAny<PlaneAnimationFinishEvent>();
	if (!plane)
		return GuideManager::GetInstance().CheckGuide();
	plane->mIsLanding = true;
	LetView(false);
	plane->CallLater<&PlaneAnimationFinishEvent::PlaneLandFinish>(LongestLanding);
	Animator &flight = plane->GetObject().GetOrAdd<Animator>();
	flight.SetEnabled(true);
	flight.Play(Landing);
	Gestures::onTouchStart.Add(Bind<&PlaneAnimationFinishEvent::OnTouch>(plane.Get()));
}

void PlaneAnimationFinishEvent::OnTouch(const Gesture &)
{
	GetObject().Get<Animator>()->Play(Landing, 1);
	PlaneLandFinish();
}

bool PlaneAnimationFinishEvent::IsLanding()
{
	const Ref<PlaneAnimationFinishEvent> plane = FindAny<PlaneAnimationFinishEvent>();
	return plane && plane->mIsLanding;
}

void PlaneAnimationFinishEvent::OnDestroyed()
{
	Gestures::onTouchStart.Remove(Bind<&PlaneAnimationFinishEvent::OnTouch>(this));
	CancelAllCalls();
}

void PlaneAnimationFinishEvent::PlaneLandStart()
{
	ShowWaves(false);
}

void PlaneAnimationFinishEvent::PlaneLandFinish()
{
	if (!std::exchange(mIsLanding, false))
		return;
	Gestures::onTouchStart.Remove(Bind<&PlaneAnimationFinishEvent::OnTouch>(this));
	CancelAllCalls();
	PlayRandomBGM();
	LetView(true);
	UILogin::SetLoginUIState(true);
	GuideManager::GetInstance().CheckGuide();
	ShowWaves(true);
}

void PlaneAnimationFinishEvent::ShowWaves(bool isShown)
{
	const Ref<Object> group = GetObject().Parent();
	if (const Ref<Object> waves = group ? group->Find("langhua") : nullptr)
		waves->SetActive(isShown);
}

void PlanePropellerScript::OnFrame()
{
	GetObject().SetLocalRotation(
		GetObject().LocalRotation() * glm::angleAxis(glm::radians(fSpeed * Time::Delta()), Vec3(0, 0, 1)));
}
