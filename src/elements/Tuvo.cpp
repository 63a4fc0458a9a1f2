#include "elements/Tuvo.h"

#include "board/BlockDragging.h"
#include "board/BlockProgress.h"
#include "board/BoardView.h"
#include "board/Reached.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/ElementOperation.h"
#include "elements/FreeLayer.h"
#include "elements/HeldElement.h"
#include "elements/TuvoHouses.h"
#include "elements/TuvoLayer.h"
#include "engine/Camera.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/motion/Tweens.h"
#include "garden/CreatureType.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/WeightedGroups.h"
#include "records/gs_board.h"
#include "tilemap/BlockSet.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>
#include <cmath>

DESCRIBE(Tuvo, FindRandomTarget, MoveToRandomTarget, FindCollectTarget, MoveToActionTarget, StartCollecting,
	HasCollectedItem, FindEmptyPlaceToDropItem, MoveToDropItemTarget, DropItem, SetAnimation, MoveToSleepTarget,
	StartSleep, IsSleeping, FindBuildTarget, StartBuilding, FindSleepTarget, GetCurEnergy)

namespace {
// Cells a second.
constexpr float s_TuvoSpeed = 0.75f;
constexpr float s_TuvoRushSpeed = 1.5f;
constexpr float s_TuvoManualSpeed = 3;
constexpr float GreetingTime = 3;

constexpr int NearestWalk = 5, FarthestWalk = 19;
constexpr int WalkTries = 30;
constexpr float HeldScale = 0.75f;
constexpr float SleepingSize = 0.45f, BedTime = 1;
const Vec3 barPlace{0, 0.02f, 1.25f};

PieceId SelectedBlock()
{
	return TileMapEditorManager::instance->GetObject().Get<BlockDragging>()->Selected();
}

Vec3 PlaceOf(const Piece &piece)
{
	return boardView::PlaceOf(TheBoard()->GetLand(), piece.area.anchor) -
		   Vec3(piece.area.width - 1, 0, piece.area.height - 1) * 0.5f;
}

const QVGame::ElementItem &ElementRow(int element)
{
	return ElementFactory::GetInstance().KindItem(element);
}

// Marks the block at which the worker that the player carries would begin to work. 0 removes the mark.
void TellActionHint(PieceId block)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_MAP_ACTION_HINT, TileMapEditorManager::instance->Elements()->BlockOf(block));
}
}

void Tuvo::Init(const Record &record)
{
	mRecord = record;
	m_AIType = eAI_Tuvo;
	m_UID = record->iUID;
	m_BlockId = record->iBlockID;
	m_ActionSpeed = ElementRow(m_BlockId).mTuvoActionSpeed;
	m_TargetIds = Global::SplitToIntArray(ElementRow(m_BlockId).mTargetBlockIds, '#');
	mAnimator = GetObject().GetBelow<SkeletalAnimation>();
	m_CollectedPoint = GetObject().FindInTree("CollectedPoint");
	m_EffectPoint = GetObject().FindInTree("effect");
	SetPlace(TuvoLayer::GetInstance().NearestGround({record->fPosX, 0, record->fPosZ}));
	AdjustDirection(Vec3(0));
	ShowCollectedItem();
	SetTree(TileMapEditorManager::instance->IsGuest() ? "GuestTuvoAI" : "TuvoAI");
}

bool Tuvo::CanUse() const
{
	return !mIsWorking && !HasCollectedItem() && !m_ManualActionTarget;
}

bool Tuvo::CanWorkOn(int element) const
{
	return std::ranges::find(m_TargetIds, element) != m_TargetIds.end();
}

void Tuvo::Act()
{
	mRecord.Follow(GetObject().LocalPosition());
	if (IsOnDrag())
		TellActionHint(BlockBelow());
	else if (m_ManualActionTarget)
		UpdateManualOperation();
	else if (mIsWorking)
		TickCollecting();
	else if (mGreeting > 0)
		mGreeting -= Time::Delta();
	else
		ActorAI::Act();
}

void Tuvo::Greet()
{
	mGreeting = GreetingTime;
	SetAnimation("stand");
}

void Tuvo::RestartAI()
{
	m_ActionTarget = m_ManualActionTarget = 0;
	ActorAI::RestartAI();
}

void Tuvo::Touch()
{
	InterruptCollectingOrBuilding();
	ManualDropItem();
}

void Tuvo::Click()
{
	InterruptCollectingOrBuilding();
	QVAudioSgl::GetInstance().PlayUISoundEffect(ElementRow(m_BlockId).mSFX_Click);
}

void Tuvo::SetOnDrag(bool isOnDrag)
{
	ActorAI::SetOnDrag(isOnDrag);
	if (isOnDrag) {
		InterruptCollectingOrBuilding(); // the worker may have begun to work again since the touch
		return PauseAI();
	}
	TellActionHint(0);
	if (!DoActionOnCurPostion())
		return RestartAI();
	const int element = TheBoard()->Find(m_ActionTarget)->element;
	QVAudioSgl::GetInstance().PlayUISoundEffect(
		ElementFactory::GetInstance().GetBeActionTargetSFX(element, OpenMap::m_ActivityBlockSkinId));
}

void Tuvo::StartManualOperation(PieceId block)
{
	RestartAI();
	m_ManualActionTarget = block;
	SetAnimation("walk");
}

void Tuvo::UpdateManualOperation()
{
	const Piece *target = TheBoard()->Find(m_ManualActionTarget);
	if (!target || SelectedBlock() == m_ManualActionTarget)
		return RestartAI();
	if (WalkTo(PlaceOf(*target), s_TuvoManualSpeed) == BehaviourStatus::Running)
		return;
	m_ManualActionTarget = 0;
	if (!DoActionOnCurPostion())
		RestartAI();
}

BehaviourStatus Tuvo::WalkTo(Vec3 place, float speed)
{
	const Vec3 here = GetObject().LocalPosition();
	const BehaviourStatus status = StepTo(place, speed);
	if (status == BehaviourStatus::Running)
		AdjustDirection(place - here);
	return status;
}

// The worker faces the right or the left side of the screen.
void Tuvo::AdjustDirection(Vec3 way)
{
	const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	const Ref<BlockSet> look = GetObject().Get<BlockSet>();
	if (!camera || !look || !look->currentObject)
		return;
	const bool isToTheRight = camera->WorldToScreen(way).x > camera->WorldToScreen(Vec3(0)).x;
	look->currentObject->SetLocalAngles({0, 180, isToTheRight ? 0 : 180});
}

// Chooses a random place to which the worker walks. If none of the tries hits the ground, the worker stays, or goes
// back to the nearest ground.
void Tuvo::FindRandomTarget()
{
	m_ActionTarget = 0;
	const TuvoLayer &layer = TuvoLayer::GetInstance();
	const Vec3 here = GetObject().LocalPosition();
	for (int i = 0; i < WalkTries; i++) {
		const float angle = glm::radians(float(RandomInt(0, 360)));
		m_moveTargetPos =
			here + float(RandomInt(NearestWalk, FarthestWalk + 1)) * Vec3(std::cos(angle), 0, std::sin(angle));
		if (layer.IsGround(m_moveTargetPos))
			return;
	}
	m_moveTargetPos = layer.NearestGround(here);
}

BehaviourStatus Tuvo::MoveToRandomTarget()
{
	return WalkTo(m_moveTargetPos, s_TuvoSpeed);
}

// While the player has a block selected, the worker looks for no work: it might take away that very block.
bool Tuvo::FindCollectTarget()
{
	m_ActionTarget = 0;
	if (!SelectedBlock())
		m_ActionTarget = TuvoLayer::GetInstance().FindCollectBlock(*this);
	return m_ActionTarget;
}

BehaviourStatus Tuvo::MoveToActionTarget()
{
	const Piece *target = TheBoard()->Find(m_ActionTarget);
	return target ? WalkTo(PlaceOf(*target), s_TuvoRushSpeed) : BehaviourStatus::Failure;
}

bool Tuvo::StartCollecting()
{
	return BlockBelow() == m_ActionTarget && StartWork(m_ActionTarget);
}

bool Tuvo::FindBuildTarget()
{
	m_ActionTarget = 0;
	return false;
}

bool Tuvo::StartBuilding()
{
	const Piece *site = TheBoard()->Find(m_ActionTarget);
	return site && ElementFactory::GetInstance().IsBuildable(site->element) && StartCollecting();
}

// The block below the worker, if the worker can work there; else 0.
PieceId Tuvo::BlockBelow() const
{
	const PieceId block = TheBoard()->At(boardView::CellAt(TheBoard()->GetLand(), GetObject().LocalPosition()));
	return TuvoLayer::GetInstance().HasWorkFor(*this, block) ? block : 0;
}

bool Tuvo::StartWork(PieceId block)
{
	const Piece *piece = TheBoard()->Find(block);
	if (!piece)
		return false;
	ManualDropItem();
	m_ActionTarget = block;
	mWorkCell = piece->area.anchor;
	mIsWorking = true;
	m_CollectingLeftPoint = 0;
	if (!ElementFactory::GetInstance().IsCollectable(piece->element))
		return true;
	m_CollectingLeftPoint = ElementRow(piece->element).mNeedActionPoint;
	mProgress = BlockProgress::AddTo(GetObject());
	mProgress->GetObject().SetLocalPosition(barPlace);
	return true;
}

bool Tuvo::DoActionOnCurPostion()
{
	if (!StartWork(BlockBelow()))
		return false;
	PauseAI();
	SetAnimation(m_CollectingLeftPoint > 0 ? "eat" : "attack");
	return true;
}

// Ends the work when the block has disappeared or moved, or the player touches it. Nothing else ends building here (see
// TuvoLayer::FinishBuilding).
void Tuvo::TickCollecting()
{
	const Piece *block = TheBoard()->Find(m_ActionTarget);
	if (!block || block->area.anchor != mWorkCell || !CanWorkOn(block->element) || !TheBoard()->CanPickUp(block->id) ||
		SelectedBlock() == block->id)
		return InterruptCollectingOrBuilding();
	if (m_CollectingLeftPoint <= 0)
		return;
	m_CollectingLeftPoint = std::max(0.0f, m_CollectingLeftPoint - Time::Delta() * m_ActionSpeed);
	const int needed = ElementRow(block->element).mNeedActionPoint;
	mProgress->ShowCollecting(needed - m_CollectingLeftPoint, needed);
	if (m_CollectingLeftPoint <= 0)
		FinishCollecting();
}

// Ends the work. The worker keeps what it carries.
void Tuvo::InterruptCollectingOrBuilding()
{
	mIsWorking = false;
	if (mProgress)
		Destroy(mProgress->GetObject());
	SetAnimation("stand");
	RestartAI();
}

void Tuvo::FinishCollecting()
{
	const Piece block = *TheBoard()->Find(m_ActionTarget);
	const QVGame::ElementItem &row = ElementRow(block.element);
	InterruptCollectingOrBuilding();
	mRecord.Change().iExp += row.mAddTargetPoint;
	const std::vector<int> found = DrawGroup(ReadWeightedGroups(row.mCollectId));
	Carry(found.empty() ? 0 : ElementOperation::RandomFromBlockIdPool(found[0]));
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_PET_EVENT, EventArgs_PetEventInfo{PetEvent_Upgrade, GetObject().LocalPosition(), 0});

	// The block becomes what is left of it after gathering.
	if (row.mAfterCollectId == block.element)
		return;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	manager->Elements()->RemoveBlockAt(block.area.anchor);
	if (row.mAfterCollectId > 0)
		manager->Elements()->CreateBlockNear(block.area.anchor, row.mAfterCollectId);
}

bool Tuvo::HasCollectedItem() const
{
	return mRecord->iCollectedItemID >= elementId::FirstElement;
}

void Tuvo::Carry(int element)
{
	mRecord.Change().iCollectedItemID = element;
	mHasToldNoRoom = false;
	ShowCollectedItem();
}

void Tuvo::ShowCollectedItem()
{
	if (!m_CollectedPoint)
		return;
	for (const Ref<Object> &last : m_CollectedPoint->Children())
		DestroyNow(last);
	Ref<Object> bubble =
		HasCollectedItem() ? AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "paopao2") : Ref<Object>();
	if (!bubble)
		return;
	bubble->SetParent(m_CollectedPoint);
	bubble->SetLocalPosition(Vec3(0));
	ShowHeldElement(*bubble->Find("Point"), mRecord->iCollectedItemID, HeldScale);
}

bool Tuvo::FindEmptyPlaceToDropItem()
{
	const std::optional<Cell> cell =
		TuvoLayer::GetInstance().FindEmptyPlaceToDropItem(mRecord->iCollectedItemID, GetObject().LocalPosition());
	if (cell) {
		m_moveTargetPos = boardView::PlaceOf(TheBoard()->GetLand(), *cell);
		return true;
	}
	// The worker looks for room again and again; the player needs to hear it only once.
	if (!std::exchange(mHasToldNoRoom, true))
		SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_382), TipsType::Warn);
	return false;
}

BehaviourStatus Tuvo::MoveToDropItemTarget()
{
	return WalkTo(m_moveTargetPos, s_TuvoSpeed);
}

// Puts the element down, if the worker has reached the place that it has chosen, and this is still free.
bool Tuvo::DropItem()
{
	const Land &land = TheBoard()->GetLand();
	const Cell cell = boardView::CellAt(land, m_moveTargetPos);
	return cell == boardView::CellAt(land, GetObject().LocalPosition()) && PutDown(cell);
}

void Tuvo::ManualDropItem()
{
	if (!HasCollectedItem())
		return;
	if (FindEmptyPlaceToDropItem() && PutDown(boardView::CellAt(TheBoard()->GetLand(), m_moveTargetPos)))
		return;
	FreeLayer::GetInstance().Keep(mRecord->iCollectedItemID, GetObject().LocalPosition());
	Carry(0);
}

// Puts what the worker carries onto a cell. Returns false when there is no room.
bool Tuvo::PutDown(Cell cell)
{
	const int element = mRecord->iCollectedItemID;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	if (!TheBoard()->IsFree(TheBoard()->AreaOf(element, cell)))
		return false;
	Ref<Object> block = manager->Elements()->CreateBlockAt(cell, element);
	if (block) {
		block->SetPosition(m_CollectedPoint ? m_CollectedPoint->Position() : GetObject().Position());
		manager->Elements()->SlideHome(TileMapEdit::PieceOf(*block));
	}
	QVAudioSgl::GetInstance().PlayUISoundEffect(ElementRow(element).mSFX_DropCollected);
	reached::Find(element);
	Carry(0);
	return true;
}

void Tuvo::SetAnimation(const std::string &name)
{
	if (mAnimator && mAnimator->Animation() != name)
		mAnimator->SetAnimation(name, true);
	if (!m_EffectPoint)
		return;
	for (const Ref<Object> &last : m_EffectPoint->Children())
		DestroyNow(last);
	Ref<Object> effect =
		name == "attack" ? AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "jinglign_caiji") : Ref<Object>();
	if (!effect)
		return;
	effect->SetParent(m_EffectPoint);
	effect->SetLocalPosition(Vec3(0));
}

float Tuvo::SleepLeft() const
{
	return mRecord->fSleepingLeftTime;
}

void Tuvo::SetSleepLeft(float seconds)
{
	mRecord.Change().fSleepingLeftTime = seconds;
}

float Tuvo::TickSleeping(float seconds)
{
	SetSleepLeft(std::max(0.0f, SleepLeft() - seconds));
	return SleepLeft();
}

bool Tuvo::FindSleepTarget()
{
	m_SleepingTarget = nullptr;
	return false;
}

BehaviourStatus Tuvo::MoveToSleepTarget()
{
	return m_SleepingTarget ? WalkTo(boardView::MiddleOf(*m_SleepingTarget), s_TuvoSpeed) : BehaviourStatus::Failure;
}

int Tuvo::GetCurEnergy()
{
	return 1;
}

// The worker goes into its house, and is not seen until it wakes.
bool Tuvo::StartSleep()
{
	constexpr int AllSleepText = 1556;
	if (!TuvoHouses::GetInstance().DoSleep(*this))
		return false;
	QVAudioSgl::GetInstance().PlayUISoundEffect(ElementRow(m_BlockId).mSFX_TuvoStartSleep);
	ChangeSize(1, SleepingSize);
	CallLater<&Tuvo::DelayHide>(BedTime);
	PauseAI();
	if (TuvoHouses::IsAllTuvosSleeping())
		SampleTipsSgl::Open(TextOf(AllSleepText), TipsType::Warn);
	return true;
}

void Tuvo::ChangeSize(float from, float to)
{
	auto &change = GetObject().GetOrAdd<ScaleTween>();
	change.from = Vec3(from);
	change.to = Vec3(to);
	change.duration = BedTime;
	change.Restart();
}

void Tuvo::DelayHide()
{
	GetObject().SetActive(false);
}

void Tuvo::InterruptSleep()
{
	CancelCalls<&Tuvo::DelayHide>();
	GetObject().SetActive(true);
	ChangeSize(SleepingSize, 1);
	m_SleepingTarget = nullptr;
	SetSleepLeft(0);
	RestartAI();
}

// Wakes the worker, which still carries what it took to bed.
void Tuvo::FinishSleep()
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(ElementRow(m_BlockId).mSFX_TuvoEndSleep);
	InterruptSleep();
}

int Tuvo::PetExp() const
{
	return mRecord->iExp;
}

int Tuvo::LevelRewardNum() const
{
	return mRecord->iGetLevelUpRewardNum;
}

void Tuvo::SetLevelRewardNum(int count)
{
	mRecord.Change().iGetLevelUpRewardNum = count;
}

int Tuvo::GetEquippedHeroUid() const
{
	return mRecord->iEquippedHeroID;
}
