#include "elements/TuvoLayer.h"

#include "board/BoardEffects.h"
#include "board/BoardHints.h"
#include "board/BoardTouch.h"
#include "board/BoardView.h"
#include "board/DropPreview.h"
#include "board/Reached.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/Effects.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/ArrowObj.h"
#include "elements/Tuvo.h"
#include "elements/TuvoHouses.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "engine/motion/SkeletalAnimation.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "garden/WeightedGroups.h"
#include "garden/rules/Search.h"
#include "records/gs_board.h"
#include "ui/ElementPicture.h"

#include <algorithm>
#include <cmath>
#include <limits>

DESCRIBE(TuvoLayer)

using GSProto::stTuvo;

namespace {
constexpr int NewByCombine = 137; // the task of the day that counts combined workers
constexpr std::size_t GroupToCombine = 3;
constexpr Color HintColor{0.35f, 0.75f, 1, 1};

const Board &MapBoard()
{
	return TileMapEditorManager::instance->GetMap()->board;
}

// Fog does not keep a worker away.
bool IsGroundCell(const Land &land, Cell cell)
{
	return land.IsUnlocked(cell) && land.IsHealed(cell) && land.IsUsable(cell);
}

// How many workers may work on such an element at once.
int LimitOf(int element)
{
	return ElementFactory::GetInstance().KindItem(element).mActionTuvosLimit;
}

Vec3 StepAside(Vec3 place)
{
	const float angle = glm::radians(float(RandomInt(0, 360)));
	return place + RandomFloat(0, 1) * Vec3(std::cos(angle), 0, std::sin(angle));
}
}

void TuvoLayer::OnCreated()
{
	mHint = NewObject("ActionHint").Add<DropPreview>();
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_MAP_DOUBLE_CLICK_BLOCK, Bind<&TuvoLayer::HandleDoubleClickActionBlock>(this))
		.SubscribeEvent(EVENT_MAP_ACTION_HINT, Bind<&TuvoLayer::HandleActionHintEvent>(this));
}

void TuvoLayer::OnFrame()
{
	if (TileMapEditorManager::instance->GetBoard())
		FollowMap();
}

void TuvoLayer::FollowMap()
{
	const auto &records = TileMapEditorManager::instance->GetMap()->tuvos;
	if (records == mRecords)
		return;
	mRecords = records;
	HandleActionHintEvent(nullptr); // whoever was in the player's hand may have gone
	const std::vector<Ref<Tuvo>> last = std::exchange(m_Tuvos, {});
	for (const auto &record : records) {
		const auto known =
			std::ranges::find_if(last, [&](const Ref<Tuvo> &tuvo) { return tuvo->GetRecord() == record; });
		if (Ref<Tuvo> tuvo = known == last.end() ? Show(record) : *known)
			m_Tuvos.push_back(tuvo);
	}
	for (const Ref<Tuvo> &tuvo : last)
		if (std::ranges::find(m_Tuvos, tuvo) == m_Tuvos.end())
			DestroyNow(Ref<Object>(tuvo->GetObject()));
}

// A worker without a row or a template is not shown, but its record is kept.
Ref<Tuvo> TuvoLayer::Show(const RecordRef<stTuvo> &record)
{
	const int element = record->iBlockID;
	Ref<Object> object =
		ElementFactory::GetInstance().ElementItem(element) ? TileMapEdit::createBlock(element) : Ref<Object>();
	if (!object) {
		LogError("not exist this tuvo " + std::to_string(element) + ",please check element.csv file....");
		return nullptr;
	}
	object->SetParent(GetObject());
	object->SetName(std::to_string(record->iUID));
	auto &tuvo = object->Add<Tuvo>();
	tuvo.Init(record);
	return tuvo;
}

template <class Test>
Ref<Tuvo> TuvoLayer::First(const Test &test) const
{
	const auto found = std::ranges::find_if(m_Tuvos, [&](const Ref<Tuvo> &tuvo) { return test(*tuvo); });
	return found == m_Tuvos.end() ? nullptr : *found;
}

Ref<Tuvo> TuvoLayer::GetActorAIByUUID(int uid) const
{
	return First([=](const Tuvo &tuvo) { return tuvo.m_UID == uid; });
}

Ref<Tuvo> TuvoLayer::GetHeroWearActorAI(int heroUid) const
{
	return First([=](const Tuvo &tuvo) { return tuvo.IsEquipped() && tuvo.GetEquippedHeroUid() == heroUid; });
}

Ref<Tuvo> TuvoLayer::FindTuvo(int element) const
{
	return First([=](const Tuvo &tuvo) { return tuvo.m_BlockId == element; });
}

Ref<Tuvo> TuvoLayer::FindIdleTuvo() const
{
	return First([](const Tuvo &tuvo) { return tuvo.CanUse(); });
}

Ref<Tuvo> TuvoLayer::FindTuvoByFood(int element) const
{
	return First([=](const Tuvo &tuvo) { return tuvo.CanUse() && tuvo.CanWorkOn(element); });
}

void TuvoLayer::SetAllTuvoAiEnable(bool isEnabled)
{
	for (const Ref<Tuvo> &tuvo : m_Tuvos)
		isEnabled ? tuvo->RestartAI() : tuvo->PauseAI();
}

Ref<Tuvo> TuvoLayer::CreateElementTuvo(int element, Vec3 place)
{
	const Vec3 ground = NearestGround(StepAside(place));
	const RecordRef<stTuvo> record = stTuvo{.iBlockID = element,
		.iUID = RandomInt(1, std::numeric_limits<int>::max()),
		.fPosX = ground.x,
		.fPosZ = ground.z,
		.iCurEnergy = 1,
		.iEquippedHeroID = -1};
	Ref<Tuvo> tuvo = Show(record);
	if (!tuvo)
		return nullptr;
	TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo.push_back(record);
	mRecords.push_back(record);
	m_Tuvos.push_back(tuvo);
	GlobalEventManager::GetInstance().SetEvent(EVENT_PLAYERINFO_ADVANCE_RED);
	return tuvo;
}

Ref<Object> TuvoLayer::CreateElementTuvoUI(int element, Object &parent)
{
	const Ref<Object> picture = elementPicture::GetElementOb(element, 0, parent, {90, 180, 0}, Vec3(0), 2);
	if (const Ref<SkeletalAnimation> figure = picture ? picture->GetBelow<SkeletalAnimation>() : nullptr)
		figure->SetAnimation("stand", true);
	return picture;
}

bool TuvoLayer::CheckModifyPetElementId(int element, Vec3 place)
{
	constexpr int FirstPet = 4251, LastPet = 4299;
	if (element < FirstPet || element > LastPet)
		return false;
	const std::vector<int> pets =
		Global::SplitToIntArray(ElementFactory::GetInstance().KindItem(element).mTargetBlockIds, '#');
	auto isThere = [&](const Ref<Tuvo> &tuvo) { return tuvo->m_BlockId == pets[0]; };
	if (pets.empty() || std::ranges::any_of(m_Tuvos, isThere))
		return false;
	const Ref<Tuvo> pet = CreateElementTuvo(pets[0], place);
	if (!pet)
		return false;
	AddBornEffect2(pet->GetObject());
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_PET_EVENT, EventArgs_PetEventInfo{PetEvent_Appear, Vec3(0), pets[0]});
	return true;
}

void TuvoLayer::HatchTuvos(int egg, int count, Vec3 place)
{
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(egg);
	const auto workers = ReadWeightedGroups(row.mNextId > 0 ? "" : row.mTuvoEggNextId);
	for (int i = 0; i < count; i++) {
		const std::vector<int> drawn = DrawGroup(workers);
		const Ref<Tuvo> tuvo = drawn.empty() ? nullptr : CreateElementTuvo(drawn[0], place);
		if (!tuvo)
			continue;
		Effects::PlayParticle("effect_hecheng", GetObject(), tuvo->GetObject().Position(), 1);
		AddBornEffect(tuvo->GetObject());
		tuvo->Greet();
	}
}

bool TuvoLayer::CombineTuvo(int element)
{
	std::vector<Ref<Tuvo>> group = m_Tuvos;
	std::erase_if(group, [=](const Ref<Tuvo> &tuvo) { return tuvo->m_BlockId != element; });
	const int next = ElementFactory::GetInstance().KindItem(element).mNextId;
	if (group.size() < GroupToCombine)
		return false;
	group.resize(GroupToCombine);
	Vec3 middle{0};
	for (const Ref<Tuvo> &tuvo : group)
		middle += tuvo->GetObject().LocalPosition() / float(GroupToCombine);
	const Ref<Tuvo> made = CreateElementTuvo(next, middle);
	if (!made)
		return false;
	for (const Ref<Tuvo> &tuvo : group) {
		tuvo->ManualDropItem();
		TuvoHouses::GetInstance().InterruptSleep(*tuvo, true);
		std::erase_if(TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo,
			[&](const auto &record) { return tuvo->GetRecord() == record; });
	}
	FollowMap();
	AddBornEffect(made->GetObject());
	made->Greet();
	TaskReports::playerDayTaskAdd(NewByCombine, 1);
	return true;
}

bool TuvoLayer::HasWorkFor(const Tuvo &tuvo, PieceId block) const
{
	const Piece *piece = MapBoard().Find(block);
	return piece && tuvo.CanWorkOn(piece->element) && MapBoard().CanPickUp(block) &&
		   std::ranges::count(m_Tuvos, block, &Tuvo::Workplace) < LimitOf(piece->element);
}

// Workers on their way to a block count as if they were there: another one would find no work.
PieceId TuvoLayer::FindCollectBlock(const Tuvo &tuvo) const
{
	std::vector<PieceId> blocks = MapBoard().Pieces();
	std::erase_if(blocks, [&](PieceId block) {
		const int element = MapBoard().Find(block)->element;
		return !HasWorkFor(tuvo, block) || !ElementFactory::GetInstance().IsCollectable(element) ||
			   std::ranges::count(m_Tuvos, block, &Tuvo::ActionTarget) >= LimitOf(element);
	});
	return blocks.empty() ? 0 : blocks[RandomInt(0, blocks.size())];
}

PieceId TuvoLayer::FindBuildBlock(const Tuvo &tuvo) const
{
	std::vector<PieceId> blocks = MapBoard().Pieces();
	std::erase_if(blocks, [&](PieceId block) {
		return !HasWorkFor(tuvo, block) || !ElementFactory::GetInstance().IsBuildable(MapBoard().Find(block)->element);
	});
	const auto nearest = std::ranges::min_element(blocks, {}, [&](PieceId block) {
		const Vec3 place = boardView::PlaceOf(MapBoard().GetLand(), MapBoard().Find(block)->area.anchor);
		return glm::distance(
			Vec2(place.x, place.z), Vec2(tuvo.GetObject().LocalPosition().x, tuvo.GetObject().LocalPosition().z));
	});
	return nearest == blocks.end() ? 0 : *nearest;
}

void TuvoLayer::FinishBuilding(PieceId block)
{
	const Piece *piece = MapBoard().Find(block);
	if (!piece || !ElementFactory::GetInstance().IsBuildable(piece->element))
		return;
	for (const Ref<Tuvo> &tuvo : m_Tuvos)
		if (tuvo->Workplace() == block)
			tuvo->InterruptCollectingOrBuilding();
	const Cell cell = piece->area.anchor;
	const int built = ElementFactory::GetInstance().KindItem(piece->element).mBuildBlockId;
	if (built <= 0)
		return;
	const Ref<TileMapEdit> elements = TileMapEditorManager::instance->Elements();
	elements->RemoveBlockAt(cell);
	elements->CreateBlockNear(cell, built);
	if (const int task = ElementFactory::GetInstance().KindItem(built).mBuildDayTaskType; task > 0)
		TaskReports::playerDayTaskAdd(task, 1);
	reached::Find(built);
	GlobalEventManager::GetInstance().SetEvent(EVENT_BLOCK_BUILD_FINISH, built);
}

std::optional<Cell> TuvoLayer::FindEmptyPlaceToDropItem(int element, Vec3 place) const
{
	const Board &board = MapBoard();
	const Land &land = board.GetLand();
	const Cell start = NearestCellOf(board, element, boardView::CellAt(land, place))
						   .value_or(boardView::CellAt(land, boardView::Middle()));
	const Area size = board.AreaOf(element, start);
	return board.NearestFreeSpot(start, size.width, size.height);
}

bool TuvoLayer::IsGround(Vec3 place) const
{
	return IsGroundCell(MapBoard().GetLand(), boardView::CellAt(MapBoard().GetLand(), place));
}

bool TuvoLayer::IsPointInMapArea(Vec3 place) const
{
	const Land &land = MapBoard().GetLand();
	return land.Contains(boardView::CellAt(land, place));
}

Vec3 TuvoLayer::NearestGround(Vec3 place) const
{
	const Land &land = MapBoard().GetLand();
	// The saved place may be anything, even NaN.
	place.x = std::fmin(std::fmax(place.x, 0), land.Width() - 1);
	place.z = std::fmin(std::fmax(place.z, 0), land.Height() - 1);
	if (IsGround(place))
		return place;
	Vec3 nearest = place;
	float shortest = std::numeric_limits<float>::max();
	for (Cell cell; cell.y < land.Height(); cell.y++)
		for (cell.x = 0; cell.x < land.Width(); cell.x++) {
			const Vec3 middle = boardView::PlaceOf(land, cell);
			const float distance = glm::distance(Vec2(middle.x, middle.z), {place.x, place.z});
			if (distance >= shortest || !IsGroundCell(land, cell))
				continue;
			shortest = distance;
			nearest = middle;
		}
	return nearest;
}

void TuvoLayer::HandleActionHintEvent(const Ref<Object> &block)
{
	const PieceId hinted = block ? TileMapEdit::PieceOf(*block) : 0;
	if (hinted == mHintedBlock)
		return;
	if (Ref<Object> last = TileMapEditorManager::instance->Elements()->BlockOf(mHintedBlock))
		BoardHints::GetInstance().RemoveArrowHint(last);
	mHint->Hide();
	mHintedBlock = hinted;
	const Piece *piece = MapBoard().Find(hinted);
	if (!piece)
		return;
	mHint->MarkPlace(MapBoard().GetLand(), piece->area, HintColor);
	if (const Ref<Object> arrow = BoardHints::GetInstance().ShowArrowHint(boardView::MiddleOf(*block), -1, block))
		arrow->Get<ArrowObj>()->SetDisplay(!ElementFactory::GetInstance().IsCollectable(piece->element));
}

void TuvoLayer::HandleDoubleClickActionBlock(const EventArgs_DoubleClickBlock &click)
{
	if (!click.block)
		return;
	const Ref<Tuvo> called = FindTuvoByFood(click.iBlockId);
	if (!called)
		return;
	QVAudioSgl::GetInstance().PlayUISoundEffect(
		ElementFactory::GetInstance().GetBeActionTargetSFX(click.iBlockId, OpenMap::m_ActivityBlockSkinId));
	const PieceId block = TileMapEdit::PieceOf(*click.block);
	if (HasWorkFor(*called, block))
		called->StartManualOperation(block);
}
