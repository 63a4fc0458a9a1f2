#include "elements/CostDiamondBubble.h"

#include "board/TileMapEdit.h"
#include "config/AwardList.h"
#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "elements/BubbleOffer.h"
#include "elements/FreeLayer.h"
#include "elements/HeldElement.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "model/Ledger.h"
#include "model/PlayerNotes.h"
#include "records/gs_board.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <cmath>

DESCRIBE(CostDiamondBubble, OpenCostDiamondMenu, MoveToTarget, WaterDropDie)

namespace {
constexpr float s_BubbleCostDiamondSpeed = 0.25f;
constexpr float TimeBetweenSaves = 60;

// Reads the price of an offered element from its row, where "0#0#5" means 5 diamonds. Returns 0 when there is none.
int PriceOf(int element)
{
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(element);
	const std::vector<int> numbers = Global::SplitToIntArray(row.mNextAdd.empty() ? row.mBuiltAdd : row.mNextAdd, '#');
	return numbers.size() > 2 ? numbers[2] : 0;
}

constexpr char Bought[] = "Get";

std::string NoteOf(int element)
{
	return std::string(LocalConstKey::FenroBuyAdditionalReward) + "_" + std::to_string(element);
}

const Deed open("bought bubble", [](const std::string &number) {
	const Ref<Bubble> bubble = FreeLayer::GetInstance().FindBubble(TryReadInt(number).value_or(0));
	if (!bubble)
		return false;
	PlayerNotes::Set(NoteOf(bubble->m_BlockId), Bought);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_ELEMENT_BUY_FINISH, EventArgs_Bubble_Menu_Finish{Ref<ActorAI>(*bubble), true, 0});
	return true;
});
}

bool CostDiamondBubble::IsFirst(int element)
{
	return PlayerNotes::Get(NoteOf(element)) != Bought;
}

void CostDiamondBubble::Buy(int bubble, int diamonds, Handler<bool> onEnd)
{
	const std::string number = std::to_string(bubble);
	Deal deal{.deed = &open, .about = number, .once = "bubble " + number, .onEnd = std::move(onEnd)};
	if (diamonds > 0)
		deal.price = {Diamonds(diamonds)};
	Ledger::Begin(deal);
}

void CostDiamondBubble::Create(int element, Vec3 place)
{
	if (PriceOf(element) <= 0)
		return;
	const Ref<Bubble> bubble = FreeLayer::GetInstance().AddBubble(eAI_CostDiamond, element, {element}, place);
	if (Ref<CostDiamondBubble> offer = bubble ? bubble->GetObject().Get<CostDiamondBubble>() : nullptr)
		offer->Arrive();
}

void CostDiamondBubble::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_ELEMENT_BUY_FINISH, Bind<&CostDiamondBubble::HandleCostDiamondFinish>(this));
}

void CostDiamondBubble::Init(const Record &record)
{
	Bubble::Init(record);
	m_DiamondCost = PriceOf(m_BlockId);
	ShowHeldElements(GetObject(), record->iBlockIDs, OpenMap::IsMainGame() ? 0.8f : 0.6f);
}

// On the home map a helicopter brings the bubble. On the other maps the bubble comes down from above.
void CostDiamondBubble::Arrive()
{
	constexpr float CarrierTime = 2, UnloadTime = 1, FallTime = 1.2f;
	constexpr float FallHeight = 20;
	const Vec3 place = GetObject().LocalPosition();
	if (!OpenMap::IsMainGame()) {
		auto &fall = GetObject().Add<PositionTween>();
		fall.from = place + Vec3(0, 0, FallHeight);
		fall.to = place;
		fall.duration = FallTime;
		fall.Restart();
		return Appear();
	}
	if (Ref<Object> carrier = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "zhishengji")) {
		carrier->SetParent(GetObject().Parent());
		carrier->SetLocalPosition(place + Vec3(0, 10, 2));
		DestroyLater(carrier, CarrierTime);
	}
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_HELICOPTER);
	GetObject().SetActive(false);
	CallLater<&CostDiamondBubble::Appear>(UnloadTime);
}

void CostDiamondBubble::Appear()
{
	GetObject().SetActive(true);
	auto &growth = GetObject().Add<ScaleTween>();
	growth.from = Vec3(0.5f);
	growth.to = Vec3(1);
	growth.duration = 0.5f;
	growth.Restart();
}

void CostDiamondBubble::OpenCostDiamondMenu()
{
	m_bClicked = false;
	PauseAI();
	OpenWindow(enFuncName_FenroElementBuy, {m_BlockId, m_DiamondCost, Ref<ActorAI>(*this)});
}

void CostDiamondBubble::HandleCostDiamondFinish(const EventArgs_Bubble_Menu_Finish &finish)
{
	if (finish.actor.Get() != this)
		return;
	if (finish.bSuccess)
		ReleaseBubble();
	else
		RestartAI();
}

// Moves with the wind, and up and down a little.
BehaviourStatus CostDiamondBubble::MoveToTarget()
{
	constexpr float ArrivalDistance = 0.1f, WaveSpeed = 30, WaveHeight = 0.3f;
	const Vec3 target = FreeLayer::WhereDropsEnd();
	if (std::abs(target.x - GetObject().LocalPosition().x) <= ArrivalDistance)
		return BehaviourStatus::Success;
	StepTo(target, s_BubbleCostDiamondSpeed);
	const float wave = std::sin(glm::radians(std::fmod(float(Time::Game()) * WaveSpeed, 360.0f))) * WaveHeight;
	GetObject().SetLocalPosition(GetObject().LocalPosition() + Vec3(0, 0, wave * Time::Delta()));
	mUnsavedTime += Time::Delta();
	if (mUnsavedTime >= TimeBetweenSaves) {
		mUnsavedTime = 0;
		SaveBubble();
	}
	return BehaviourStatus::Running;
}

void CostDiamondBubble::WaterDropDie()
{
	Burst();
}

void CostDiamondBubble::ReleaseBubble()
{
	const std::vector<int> elements = std::exchange(mRecord.Change().iBlockIDs, {});
	TileMapEditorManager::instance->Elements()->GiveElements(elements, GetObject());
	Burst();
}
