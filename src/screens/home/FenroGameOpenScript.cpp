#include "screens/home/FenroGameOpenScript.h"

#include "board/BoardView.h"
#include "core/AssetBundleMgr.h"
#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "engine/ui/TouchCamera.h"
#include "screens/home/PlaneAnimation.h"
#include "screens/home/UILogin.h"
#include "tilemap/CameraHandler.h"
#include "windows/HomeScreen.h"

DESCRIBE(FenroGameOpenScript, Open, OnSkipClick)

namespace {
constexpr float Longest = 6; // seconds, in case the animation never reports its end
constexpr Vec3 Shore{-1.51f, -26.88f, -40.01f};
constexpr float ShoreSize = 5.5f;
constexpr Vec3 OutOfSight{1000, 1000, 1000};

void LetTouch(bool isOn)
{
	const Ref<UILogin> home = UILogin::GetInstanceWithoutCreate();
	if (const Ref<TouchCamera> touch = home ? home->GetObject().GetBelow<TouchCamera>() : nullptr)
		touch->SetEnabled(isOn);
}
}

void FenroGameOpenScript::Open()
{
	const Ref<UILogin> home = UILogin::GetInstanceWithoutCreate();
	const std::string &phase = BuildSystemConfig::BUILD_PHASE;
	if (home && (phase == "alpha" || phase == "beta")) {
		Preferences::SetInt(LocalConstKey::UIShow, 0);
		home->GetObject().Find("Panel/Container")->SetActive(true);
	}
	instance = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "Camanim2");
	if (!instance)
		return;
	Preferences::SetInt(LocalConstKey::NewGuide, 0);
	if (const Ref<CameraHandler> view = boardView::View())
		view->MoveCameraToTarget(Shore, ShoreSize, 0);
	if (const Ref<Object> plane = FindObject("Effect/PlaneAnimation"))
		plane->SetLocalPosition(OutOfSight);
	if (const Ref<Object> waves = FindObject("Effect/langhua"))
		waves->SetActive(false);
	LetTouch(false);
	UILogin::SetLoginUIState(false);
	homeScreen::ShowDoors("00000 0000 000");
	instance->Get<FenroGameOpenScript>()->CallLater<&FenroGameOpenScript::OnSkipClick>(Longest);
}

bool FenroGameOpenScript::IsPlaying()
{
	return instance || PlaneAnimationFinishEvent::IsLanding();
}

void FenroGameOpenScript::OnCloseAnimation()
{
	if (!instance)
		return;
	PlaneAnimationFinishEvent::Land();
	Destroy(std::exchange(instance, nullptr));
	LetTouch(true);
}

void FenroGameOpenScript::OnDestroyed()
{
	LetTouch(true);
}
