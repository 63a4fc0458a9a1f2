#include "elements/Drops.h"

#include "board/BoardEffects.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/Effects.h"
#include "core/GlobalEventManager.h"
#include "elements/BlockGains.h"
#include "elements/Bubble.h"
#include "elements/BubbleOffer.h"
#include "elements/ElementOperation.h"
#include "elements/FreeLayer.h"
#include "elements/HeldElement.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/TaskReports.h"
#include "garden/WeightedGroups.h"
#include "garden/rules/ElementId.h"
#include "windows/HomeScreen.h"
#include "windows/SampleTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(WaterDrop, CheckMapSpace, ReleaseBubble, MoveToTarget, WaterDropDie)
DESCRIBE(EnergyDrop)
DESCRIBE(AdWaterDrop, OpenWatchAdsMenu)

namespace {
constexpr float s_WaterDropSpeed = 0.35f;
constexpr float ItemScale = 0.55f;

// Draws one of the groups that the element holds, without elements that the player still has to discover.
std::vector<int> DrawFound(int element)
{
	std::vector<WeightedGroup> groups =
		ReadWeightedGroups(ElementFactory::GetInstance().KindItem(element).mElementClickGet);
	for (WeightedGroup &group : groups)
		std::erase_if(group.elements, &FoundElements::IsElementLocked);
	std::erase_if(groups, [](const WeightedGroup &group) { return group.elements.empty(); });
	return DrawGroup(groups);
}
}

// Each drop starts somewhere near the common start, and ends as far beside the common end.
void WaterDrop::OnStart()
{
	m_moveTargetPos = FreeLayer::WhereDropsEnd() + GetObject().LocalPosition() - FreeLayer::WhereDropsBegin();
}

void WaterDrop::OnFrame()
{
	ActorAI::OnFrame();
	const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	if (TileMapEditorManager::s_WaterDropTip || !camera ||
		!Rect{0, 0, 1, 1}.Contains(Vec2(camera->WorldToViewport(GetObject().Position()))))
		return;
	TileMapEditorManager::s_WaterDropTip = true;
	TileMapEditorManager::SaveUserSetting();
}

BehaviourStatus WaterDrop::MoveToTarget()
{
	return StepTo(m_moveTargetPos, s_WaterDropSpeed);
}

void WaterDrop::WaterDropDie()
{
	Destroy(GetObject());
}

void WaterDrop::Burst()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	Effects::PlayParticle("effect_hecheng", manager->GetObject(), GetObject().Position(), 1);
	Destroy(GetObject());
}

bool WaterDrop::CheckMapSpace()
{
	m_bClicked = false;
	const Board &board = *TileMapEditorManager::instance->GetBoard();
	if (board.NearestFreeSpot(boardView::CellAt(board.GetLand(), GetObject().LocalPosition()), 1, 1))
		return true;
	SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_382), TipsType::Warn);
	return false;
}

void WaterDrop::ReleaseBubble()
{
	constexpr int DropTask = 136; // a task of the day
	TaskReports::playerDayTaskAdd(DropTask, 1);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_Click_water);
	TileMapEditorManager::instance->Elements()->GiveElements(DrawFound(m_BlockId), GetObject(), true);
	Burst();
}

bool EnergyDrop::CheckMapSpace()
{
	m_bClicked = false;
	return true;
}

void EnergyDrop::ReleaseBubble()
{
	constexpr int Energy = 3;
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_Click_water);
	GainProperty(eP_Energy, Energy, GetObject().Position());
	Burst();
}

void AdWaterDrop::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_WATCH_ADS_FINISH, Bind<&AdWaterDrop::HandleWatchAdsFinish>(this));
}

void AdWaterDrop::OnStart()
{
	WaterDrop::OnStart();
	m_BlockIds = ElementOperation::RealElements(DrawFound(m_BlockId));
	if (m_BlockIds.empty()) { // the player has found nothing yet that it could offer
		FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, GetObject().LocalPosition(), elementId::WaterDrop);
		return Destroy(GetObject());
	}
	ShowHeldElements(GetObject(), m_BlockIds, ItemScale);
}

void AdWaterDrop::OpenWatchAdsMenu()
{
	m_bClicked = false;
	PauseAI();
	OpenWindow(enFuncName_FenroAdvertising, {Ref<ActorAI>(*this), m_BlockIds});
}

void AdWaterDrop::HandleWatchAdsFinish(const EventArgs_Bubble_Menu_Finish &finish)
{
	if (finish.actor.Get() != this)
		return;
	if (!finish.bSuccess)
		return RestartAI();
	const Ref<Bubble> bubble = FreeLayer::GetInstance().AddBubble(
		eAI_ElementBubble, 0, {m_BlockIds.at(finish.index)}, GetObject().LocalPosition());
	if (bubble) {
		AddBornEffect(bubble->GetObject());
		if (homeScreen::IsCovered(Vec2(boardView::Eye()->WorldToScreen(bubble->GetObject().Position())))) // by a button
			GlobalEventManager::GetInstance().SetEvent(
				EVENT_EDIT_MAP_CAMERA_FOCUS_ON, Ref<Object>(bubble->GetObject()));
	}
	Destroy(GetObject());
}
