#include "windows/HomeScreen.h"

#include "engine/Camera.h"
#include "engine/Object.h"
#include "engine/World.h"
#include "engine/input/Cast.h"
#include "screens/economy/FenroChestMessageBoxScript.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/economy/FenroMaterialMessageBoxScript.h"
#include "screens/economy/FenroOrderScript.h"
#include "screens/home/FenroGameOpenScript.h"
#include "screens/home/FenroMainTask.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UILogin.h"
#include "tutorial/GuidePanelScript.h"
#include "tutorial/GuideSteps.h"

#include <algorithm>

namespace {
constexpr std::string_view doors[] = {
	"TopRight/CurrencyProperty/Grid/A",
	"TopRight/CurrencyProperty/Grid/B",
	"TopRight/CurrencyProperty/Grid/C",
	"TopRight/CurrencyProperty/Grid/D",
	"TopRight/CurrencyProperty/Grid/E",
	"BottomLeft/Grid/DailyTask",
	"BottomRight/Market",
	"BottomRight/OrderShop",
	"BottomRight/Discoveries",
	"TopLeft/PlayInfo",
	"TopRight/SpriteSetting",
	"TopRight/Mail",
};
}

void homeScreen::ShowDoors(std::string_view shown)
{
	const Ref<UILogin> home = UILogin::GetInstanceWithoutCreate();
	if (!home)
		return;
	const std::string_view *door = doors;
	for (char sign : shown) {
		if (sign == ' ')
			continue;
		if (sign == '0' || sign == '1')
			home->SetUIState(*door, sign == '1');
		door++;
	}
	home->RepositionBottomLeft();
}

void homeScreen::ShowAllDoors()
{
	ShowDoors("11111 1111 111");
	CheckDoors();
}

void homeScreen::CheckDoors()
{
	if (const Ref<UILogin> home = UILogin::GetInstanceWithoutCreate())
		home->CheckUIState();
}

void homeScreen::ShowMapScreen(bool isShown)
{
	if (const Ref<Object> screen = FindObject("/UILoginRoot/Panel"))
		screen->Find("Container")->SetActive(isShown);
}

bool homeScreen::IsMapScreenShown()
{
	const Ref<Object> screen = FindObject("/UILoginRoot/Panel");
	return screen && screen->Find("Container")->IsActive();
}

bool homeScreen::HasTask(int task)
{
	const Ref<FenroMainTask> tasks = FenroMainTask::GetInstanceWithoutCreate();
	return tasks && tasks->isGetTask(task);
}

int homeScreen::TaskProgress(int task)
{
	const Ref<FenroMainTask> tasks = FenroMainTask::GetInstanceWithoutCreate();
	return tasks ? tasks->GetTaskProgress(task) : -1;
}

void homeScreen::AnnounceWorkerTasks()
{
	if (const Ref<FenroMainTask> tasks = FenroMainTask::GetInstanceWithoutCreate())
		tasks->OpenWorkerTask();
}

void homeScreen::PointAtWorkers()
{
	TuvoCurrencyPropertyScript::WorkerPropertyFingerShowState(true);
}

bool homeScreen::PointAtMaps(float seconds)
{
	const Ref<UILogin> home = UILogin::GetInstanceWithoutCreate();
	const Ref<Object> door = home ? home->GetUITra("BottomRight/NewMapBtn") : nullptr;
	if (!door || !door->IsActiveInHierarchy())
		return false;
	if (const Ref<GuidePanelScript> overlay = GuidePanelSgl::Open())
		overlay->PlayFingerClick4(door, seconds);
	return true;
}

bool homeScreen::IsFreeChestThere()
{
	return FenroMarketScript::isGetFreeChest();
}

bool homeScreen::IsOpening()
{
	return FenroGameOpenScript::IsPlaying();
}

Vec3 homeScreen::PlaceOf(int target)
{
	const Ref<UILogin> home = UILogin::GetInstanceWithoutCreate();
	constexpr Vec3 rim{0, 28, 0}; // the hand lies above the door, and does not cover it
	const Ref<Object> market = home ? home->GetUITra("BottomRight/Market") : nullptr;
	switch (target) {
	case GuideTarget_MakeOrder:
		return FenroOrderScript::GetMakeBtnPosition();
	case GuideTarget_FindMaterials:
		return FenroMaterialMessageBoxScript::GetOKBtnPosition();
	case GuideTarget_Market:
		return market ? market->ToWorld(rim) : Vec3(0);
	case GuideTarget_FreeChest:
		return FenroMarketScript::GetFreeChestPosition(true, true);
	case GuideTarget_OpenChest:
		return FenroChestMessageBoxScript::GetOpenBtn();
	}
	return Vec3(0);
}

bool homeScreen::IsCovered(Vec2 pixel)
{
	const Ref<Object> screen = FindObject("/UILoginRoot/Panel/Container"), eye = FindObject("/UILoginRoot/UICamera");
	return screen && eye &&
		   std::ranges::any_of(CastRayThrough(eye->Get<Camera>()->ScreenToRay(pixel), MaskOf({"UI"})),
			   [&screen](const Hit &hit) { return hit.object->IsBelow(*screen); });
}

Vec3 homeScreen::PlaceOfPixel(Vec3 pixel)
{
	const Ref<Object> eye = FindObject("/UILoginRoot/UICamera");
	return eye ? Vec3(Vec2(eye->Get<Camera>()->ScreenToWorld(pixel)), 0) : Vec3(0);
}

Vec3 homeScreen::PixelOf(Vec3 place)
{
	const Ref<Object> eye = FindObject("/UILoginRoot/UICamera");
	return eye ? eye->Get<Camera>()->WorldToScreen(place) : Vec3(0);
}

Ref<Object> homeScreen::Tips()
{
	return FindObject("/UILoginRoot/TipRoot");
}

Ref<Object> homeScreen::Trash()
{
	return FindObject("/UILoginRoot/Panel/Container/BottomRight/Trash");
}

Ref<Object> homeScreen::SpecialActivity()
{
	return FindObject("/UILoginRoot/Panel/Container/BottomLeft/Grid/SpecialActivity");
}
