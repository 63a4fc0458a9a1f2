#include "elements/ElementOperation.h"

#include "board/BlockDragging.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/GameElements.h"
#include "board/LegibleFromAfar.h"
#include "board/Reached.h"
#include "board/ShopElements.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "core/NumberLists.h"
#include "core/StraightLines.h"
#include "elements/ActivityExpBubble.h"
#include "elements/AfterClickOpetation.h"
#include "elements/BlockGains.h"
#include "elements/CustomerOrders.h"
#include "elements/FreeLayer.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "garden/WeightedGroups.h"
#include "model/ActivityManager.h"
#include "model/SpecialActivity.h"
#include "tilemap/OrientedBlock.h"

#include <algorithm>
#include <stdexcept>

DESCRIBE(ElementOperation)

namespace {
constexpr float HintHeight = 0.15f;
constexpr float HintScale = 0.6f;
constexpr Vec3 MarkPlace{-0.283f, 0.1f, -0.124f};

// The part of the screen in which a block is seen well, so that the view need not move. Close up, the panel over the
// block takes more of the screen, and neither the counters nor the buttons at the sides may cover it.
constexpr Rect seenWell{0.1f, 0.1f, 0.9f, 0.6f};
constexpr float PanelHeight = 2.35f, BelowCounters = 0.88f;
constexpr float PanelWidth = 2.5f, BesideEdge = 0.02f, BesideDoors = 0.92f, BelowDoors = 0.6f, BelowTasks = 0.45f;

bool IsPool(int id)
{
	return id == 10000 || id == 10001 || id == 10010 || (id >= 10020 && id <= 10037);
}

// Shows the picture of an element at `point`, as the element looks on this map.
void ShowElement(Object &point, int element)
{
	Ref<OrientedBlock> source = GameElements::Template(element);
	Ref<Object> look =
		source && source->Centre_Alone ? source->Centre_Alone->GetVariant(OpenMap::m_ActivityBlockSkinId) : nullptr;
	if (!look)
		return;
	Object &shown = *AddChild(point, look);
	shown.SetLocalAngles({0, 180, 0});
	shown.SetLocalScale(Vec3(HintScale));
	shown.SetLocalPosition(Vec3(source->m_blockSizeX - 1, 0, source->m_blockSizeY - 1) * 0.5f);
}
}

void ElementOperation::OnCreated()
{
	Listen({EVENT_MAP_CLICK_BLOCK, Bind<&ElementOperation::HearClick>(this)});
}

void ElementOperation::OnDestroyed()
{
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate())
		for (const EventListener &listener : mListening)
			events->UnSubscribeEvent(listener);
}

void ElementOperation::Listen(EventListener listener)
{
	GlobalEventManager::GetInstance().SubscribeEvent(listener);
	mListening.push_back(std::move(listener));
}

void ElementOperation::HearClick(const Ref<Object> &block)
{
	const Ref<Object> self = GetObject();
	HandleMapClickBlockEvent(block);
	if (IsSelf(block) && self && self->Get<ElementOperation>().Get() == this)
		React();
}

// Called by the first of the block's operations only, for all of them.
void ElementOperation::React()
{
	const Ref<Object> self = GetObject();
	bool hasWorked = false;
	for (const Ref<ElementOperation> &operation : self->GetAllBelow<ElementOperation>())
		if (operation && operation->OnClickTrigger())
			hasWorked = true;
	if (hasWorked && self)
		TriggerAfterClick();
}

void ElementOperation::TriggerAfterClick()
{
	if (Ref<AfterClickOpetation> next = GetObject().Get<AfterClickOpetation>())
		next->OnTriggerAfterClick();
}

bool ElementOperation::IsSelf(const Ref<Object> &block) const
{
	return block.Get() == &GetObject();
}

const Piece &ElementOperation::Self() const
{
	const Piece *piece = TileMapEditorManager::instance->GetMap()->board.Find(TileMapEdit::PieceOf(GetObject()));
	if (!piece)
		throw NoneError("the block has left the board");
	return *piece;
}

const QVGame::ElementItem &ElementOperation::Row() const
{
	return ElementFactory::GetInstance().KindItem(ElementId());
}

void ElementOperation::SetCount(int count)
{
	const int kind = elementId::KindOf(ElementId());
	if (kind <= elementId::Step)
		throw std::logic_error("element " + std::to_string(kind) + " keeps no count: its number has no room for one");
	const int kept = std::clamp(count, 0, elementId::Step - 1);
	TileMapEditorManager::instance->GetMap()->board.Change(Self().id, kind + kept);
	GetObject().Get<OrientedBlock>()->m_freeNum = kept;
}

bool ElementOperation::IsDragged() const
{
	return TileMapEditorManager::instance->GetObject().Get<BlockDragging>()->IsBlockInDragState(GetObject());
}

Ref<Object> ElementOperation::ReplaceBlock(int element, std::optional<int> points)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Piece old = Self();
	BlockDisappearGainExp(GetObject());
	manager->Elements()->RemoveBlockImmediate(GetObject());
	if (element <= 0)
		return nullptr;
	if (element > elementId::Step) {
		const int own = elementId::CountOf(element);
		element = elementId::KindOf(element) + points.value_or(own != 0 ? own : elementId::CountOf(old.element));
	}
	Ref<Object> block = manager->Elements()->CreateBlockAt(old.area.anchor, element);
	if (!block)
		FreeLayer::GetInstance().Keep(element, boardView::Middle());
	if (ElementFactory::GetInstance().isElementShopID(element))
		GlobalEventManager::GetInstance().SetEvent(EVENT_ORDER_STATE_REFRESH, 0);
	return block;
}

Ref<Object> ElementOperation::FinishBlock(int element, std::optional<int> points)
{
	Ref<Object> block = ReplaceBlock(element, points);
	reached::Find(element);
	if (block)
		AddExpOrGold(*block);
	return block;
}

void ElementOperation::EndWork(const QVGame::ElementItem &work, int result)
{
	if (work.mActivityAward > 0 && ActivityManager::IsInBuildingActivityTime())
		ActivityExpBubble::Create(eAI_BuildActivityExp, work.mActivityAward, GetObject());
	const Vec3 place = GetObject().LocalPosition();
	QVAudioSgl::GetInstance().PlayUISoundEffect(work.mSFX_TimeEnd);
	// A block that returns to its former element brings no second reward.
	const Ref<Object> block = result == work.mPreBlockId ? ReplaceBlock(result) : FinishBlock(result);
	PlayCombineEffect(block);
	if (block && work.mPhysicalCost <= 0)
		TileMapEditorManager::instance->Elements()->PlayScaleEffect(*block);
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(result);
	TaskReports::playerArchiveAdd(row.mElementTimeEndArchiveType);
	BuildFinishExtraAward(row.mBuiltAdd, place);
	onBoardMoment.Raise(BoardMoment::Worked);
}

void ElementOperation::ChangeTo(int element)
{
	if (element <= 0)
		return;
	PlayCombineEffect(ReplaceBlock(element));
	reached::Find(element);
}

void ElementOperation::PlayCombineEffect(const Ref<Object> &block)
{
	if (block)
		Effects::PlayParticle("effect_hecheng", block->Parent(), boardView::MiddleOf(*block), 1);
}

Ref<Progress> ElementOperation::CountDown(float seconds, int type) const
{
	const Cell cell = Self().area.anchor;
	return TileMapEditorManager::instance->GetMap()->timers.CreateProgress(seconds, cell.x, cell.y, type);
}

void ElementOperation::ReportDayTask(const std::string &task)
{
	const std::vector<int> numbers = Global::SplitToIntArray(task, '#');
	if (numbers.size() == 2)
		TaskReports::playerDayTaskAdd(numbers[0], numbers[1]);
}

void ElementOperation::AdjustCamera()
{
	const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	const Vec2 place(camera->WorldToViewport(GetObject().Position()));
	const float cell = LegibleFromAfar::Scale(*camera) / (2 * camera->orthographicSize);
	const float height = PanelHeight * cell, half = PanelWidth * cell / (2 * Camera::Aspect());
	const float side = BesideEdge + half; // in an upright window
	Rect seen{std::max(seenWell.left, side), seenWell.bottom, std::min(seenWell.right, 1 - side),
		std::min(seenWell.top, BelowCounters - height)};
	if (place.y + height > BelowTasks)
		seen.left = std::max(seen.left, 1 - BesideDoors + half);
	if (place.y + height > BelowDoors)
		seen.right = std::min(seen.right, BesideDoors - half);
	if (!seen.Contains(place))
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_EDIT_MAP_CAMERA_FOCUS_ON, place - Global::IntersectionWithRayFromCenter(seen, place));
}

Ref<Object> ElementOperation::AddOver(std::string_view look, Vec3 place)
{
	const Area &area = Self().area;
	Object &object = *AddChild(GetObject(), AssetBundleMgr::GetAssetObject(BundleKind::Ui, look).Template());
	object.SetLocalPosition(place + Vec3(1 - area.width, 0, 1 - area.height) * 0.5f);
	return object;
}

void ElementOperation::BearMark(std::string_view mark, bool (*isRunning)())
{
	m_ActivityIcon = AddOver(mark, MarkPlace);
	mIsActivityRunning = isRunning;
	Listen({EVENT_ACTIVITY_STATE, Bind<&ElementOperation::HandleActivityState>(this)});
	HandleActivityState();
}

void ElementOperation::HandleActivityState()
{
	m_ActivityIcon->SetActive(mIsActivityRunning());
}

void ElementOperation::RemoveHint()
{
	DestroyNow(m_Hint);
	m_Hint = nullptr;
}

void ElementOperation::CreateHint(int mountId, eHintType hintType)
{
	RemoveHint();
	if (mountId <= 0 && hintType != eOM_Waiting)
		return;
	const char *bubble = mountId > 0 && hintType == eOM_Devour ? "billboard_2" : "billboard";
	m_Hint = AddChild(GetObject(), AssetBundleMgr::GetAssetObject(BundleKind::Ui, bubble).Template());
	if (!m_Hint)
		return;
	const Area &area = Self().area;
	m_Hint->SetLocalPosition({(1 - area.width) * 0.5f, HintHeight, 0});
	if (Ref<Object> mount = GetObject().FindInTree("MountPoint"))
		m_Hint->SetPosition(mount->Position());

	constexpr const char *marks[] = {"", "gou", "tanhao", "shalou", ""};
	if (Ref<Object> mark = m_Hint->Find("bg_resource_on/ui/" + std::string(marks[hintType])))
		mark->SetActive(hintType != eOM_ExclamationMark || CustomerOrders::isEnoughOrderMaterials(mountId));
	if (Ref<Object> point = hintType == eOM_Waiting ? nullptr : m_Hint->Find("bg_resource_on/ui/point"))
		ShowElement(*point, mountId);
}

std::vector<int> ElementOperation::RandomListBlockIdPool(int id)
{
	if (!IsPool(id))
		return {id};
	std::vector<int> found = Global::SplitToIntArray(ElementFactory::GetInstance().KindItem(id).mElementClickGet, '#');
	std::erase_if(found, &FoundElements::IsElementLocked);
	return found;
}

int ElementOperation::RandomFromBlockIdPool(int id)
{
	const std::vector<int> found = RandomListBlockIdPool(id);
	return found.empty() ? 0 : found[RandomInt(0, found.size())];
}

std::vector<int> ElementOperation::CalculateProbabilityOutput(std::string_view groups)
{
	return RealElements(DrawGroup(ReadWeightedGroups(groups)));
}

std::vector<int> ElementOperation::RealElements(const std::vector<int> &drawn)
{
	std::vector<int> elements;
	for (int element : drawn)
		if (const int real = ModifyFenroShopElementId(RandomFromBlockIdPool(element)); real > 0)
			elements.push_back(real);
	return elements;
}

float ElementOperation::BuildingTime(int milliseconds)
{
	const bool isFaster = CurrentSpecialActivity().kind == eSAT_BuildSpeed;
	return int(milliseconds * (isFaster ? 0.8f : 1)) * 0.001f;
}
