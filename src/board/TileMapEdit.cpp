#include "board/TileMapEdit.h"

#include "board/BlockLook.h"
#include "board/BoardEffects.h"
#include "board/BoardLife.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/GameElements.h"
#include "board/Reached.h"
#include "board/ShopElements.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "engine/motion/Tweens.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/rules/Search.h"
#include "tilemap/OrientedBlock.h"
#include "ui/TraMoveTween.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(TileMapEdit)

namespace {
constexpr float GrowTime = 0.35f; // seconds after the flight in which a new element grows
const Vec3 liftedPlace{0, 0, 0.3f};
constexpr float LiftTime = 0.12f;

void ShowLook(const OrientedBlock &block)
{
	Ref<BlockSet> look = block.Centre_Alone;
	if (!look)
		return;
	look->SetIndex(OpenMap::m_ActivityBlockSkinId);
	look->Show();
	if (look->currentObject)
		look->currentObject->SetLocalAngles({0, 180, 0});
}

Ref<Object> ShownPart(const Object &block)
{
	Ref<BlockSet> look = block.Get<BlockSet>();
	return look ? look->currentObject : nullptr;
}

// Makes the picture of a block swell by up to this part of its size. The panel and the clock over the block keep
// theirs.
void Bounce(Object &block, float most, TweenMethod method, const Curve &curve)
{
	const Ref<Object> shown = ShownPart(block);
	ScaleLook(shown ? *shown : block, Vec3(1), Vec3(1 + most), 0.5f, curve, method);
}

// Moves the picture of a carried block to the ground, where its own weight flattens it for a moment. What covers more
// cells gives way less. The foot of the picture stays on the ground.
void SetDown(Object &shown, int cells)
{
	constexpr float seconds = 0.35f;
	const float flatter = 0.14f / cells, foot = cells - 0.5f, sinking = flatter * foot / liftedPlace.z;
	MoveLook(shown, Vec3(0), seconds, {{0, 0}, {0.3f, 1}, {0.5f, 1 + sinking}, {0.75f, 1 - 0.3f * sinking}, {1, 1}});
	ScaleLook(shown, Vec3(1), {1 + 0.1f / cells, 1, 1 - flatter}, seconds,
		{{0, 0}, {0.3f, 0}, {0.5f, 1}, {0.75f, -0.3f}, {1, 0}});
}
}

void TileMapEdit::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_MAP_EDIT_CHECK_DELETE, Bind<&TileMapEdit::HandleMapEditCheckDeleteEvent>(this));
}

void TileMapEdit::Show(Board &board)
{
	for (const Ref<Object> &child : GetObject().Children())
		DestroyNow(child);
	mBlocks.clear();
	mMeetings.clear();
	mBoard = &board;
	for (PieceId piece : board.Pieces())
		MakeBlock(piece);
}

// Creates the block of a piece. A piece without a template keeps its cell, but is not seen.
Ref<Object> TileMapEdit::MakeBlock(PieceId piece)
{
	const Piece &self = *mBoard->Find(piece);
	Ref<OrientedBlock> source = GameElements::Template(self.element);
	if (!source)
		return nullptr;
	Ref<Object> object = CopyInactive(source->GetObject());
	object->SetParent(GetObject());
	object->SetLocalPosition(HomeOf(piece));
	mBlocks[piece] = object;
	SetName(piece);
	Ref<OrientedBlock> block = object->Get<OrientedBlock>();
	block->mPiece = piece;
	block->m_freeNum = self.element - block->m_blockID;
	ShowLook(*block);
	if (Ref<BoxCollider> collider = object->Get<BoxCollider>())
		collider->SetCentre({(1 - self.area.width) * 0.5f, 0, (1 - self.area.height) * 0.5f});
	ShowOnGround(*object, mBoard->GetLand(), self.area.anchor);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CREATE_BLOCK, block);
	if (mBoard->IsOpen(piece))
		boardLife::StartBlockOperation(*object);
	return object;
}

void TileMapEdit::SetName(PieceId piece)
{
	BlockOf(piece)->SetName(boardView::NameOf(mBoard->Find(piece)->area.anchor));
}

Ref<Object> TileMapEdit::BlockOf(PieceId piece) const
{
	auto block = mBlocks.find(piece);
	return block == mBlocks.end() ? nullptr : block->second;
}

PieceId TileMapEdit::PieceOf(const Object &block)
{
	Ref<OrientedBlock> self = block.Get<OrientedBlock>();
	return self ? self->mPiece : 0;
}

int TileMapEdit::GetBlockId(const Object &block)
{
	Ref<OrientedBlock> self = block.Get<OrientedBlock>();
	return self ? self->m_blockID + self->m_freeNum : 0;
}

Ref<Object> TileMapEdit::createBlock(int element)
{
	Ref<OrientedBlock> source = GameElements::Template(element);
	if (!source)
		return nullptr;
	Ref<Object> picture = Copy(Ref<Object>(source->GetObject()));
	DestroyNow(Ref<Component>(picture->Get<BoxCollider>()));
	ShowLook(*picture->Get<OrientedBlock>());
	return picture;
}

Ref<Object> TileMapEdit::CreateBlockAt(Cell cell, int element)
{
	const PieceId piece = element >= elementId::FirstElement ? mBoard->Place(element, cell) : 0;
	return piece ? MakeBlock(piece) : nullptr;
}

void TileMapEdit::CreateBlockNear(Cell cell, int element)
{
	const Area size = mBoard->AreaOf(element, cell);
	if (const std::optional<Cell> spot = mBoard->NearestFreeSpot(cell, size.width, size.height))
		CreateBlockAt(*spot, element);
	else
		boardLife::Keep(element, boardView::PlaceOf(mBoard->GetLand(), cell));
}

bool TileMapEdit::CreateBlockAround3X3(int element, Object &source)
{
	const Piece *beside = mBoard->Find(PieceOf(source));
	const std::optional<Cell> spot = beside ? FreeSpotBeside(*mBoard, beside->area, element) : std::nullopt;
	if (!spot)
		return false;
	PutNew({element}, {*spot}, {.source = source, .flightTime = s_CreateBlockFlyTime});
	return true;
}

bool TileMapEdit::CreateBlocksAround(const std::vector<int> &elements, Cell cell, const Birth &birth)
{
	const std::vector<Cell> spots = SpotsFor(*mBoard, elements, cell, birth.isBesideEqual ? SeenCells() : Area());
	if (spots.size() < elements.size())
		return false;
	PutNew(elements, spots, birth);
	return true;
}

void TileMapEdit::GiveElements(const std::vector<int> &elements, Object &source, bool isGrowing)
{
	const Cell cell = boardView::CellAt(mBoard->GetLand(), source.LocalPosition());
	for (int element : elements)
		if (!CreateBlocksAround(
				{element}, cell, {.source = source, .isGrowing = isGrowing, .isBesideEqual = isGrowing}))
			boardLife::Keep(element, source.LocalPosition());
}

bool TileMapEdit::CreateBlocksAround2(const std::vector<int> &elements, int &startIndex, Object &source)
{
	std::vector<int> next(elements.begin() + std::min<int>(startIndex, elements.size()), elements.end());
	std::ranges::transform(next, next.begin(), ModifyFenroShopElementId);
	const Cell cell = boardView::CellAt(mBoard->GetLand(), source.LocalPosition());
	const std::vector<Cell> spots = SpotsFor(*mBoard, next, cell, SeenCells());
	const bool isAll = spots.size() == next.size();
	next.resize(spots.size());
	for (int &element : next)
		if (boardLife::BecomesWorker(element, boardView::MiddleOf(source)))
			element = 0;
	PutNew(next, spots, {.source = source});
	startIndex += spots.size();
	return isAll;
}

// The cells that the player sees whole, except for the outermost ones of the board.
Area TileMapEdit::SeenCells() const
{
	const Ref<Camera> camera = boardView::Eye();
	const std::optional<Vec3> corner = camera ? camera->ViewportToRay({1, 1}).OnGround() : std::nullopt;
	const std::optional<Vec3> opposite = camera ? camera->ViewportToRay({0, 0}).OnGround() : std::nullopt;
	if (!corner || !opposite)
		return {};
	const Land &land = mBoard->GetLand();
	const Cell first = boardView::CellAt(land, *corner), last = boardView::CellAt(land, *opposite);
	const Cell low{std::max(first.x + 1, 1), std::max(first.y + 1, 1)};
	return {low, std::min(last.x, land.Width()) - 1 - low.x, std::min(last.y, land.Height()) - 1 - low.y};
}

void TileMapEdit::RemoveBlock(PieceId piece)
{
	DestroyNow(BlockOf(piece));
	mBlocks.erase(piece);
}

void TileMapEdit::RemovePiece(PieceId piece)
{
	RemoveBlock(piece);
	mBoard->Remove(piece);
}

void TileMapEdit::PutNew(const std::vector<int> &elements, const std::vector<Cell> &spots, const Birth &birth)
{
	for (std::size_t i = 0; i < elements.size(); i++) {
		Ref<Object> block = CreateBlockAt(spots[i], elements[i]);
		reached::Find(elements[i]);
		if (!block)
			continue;
		AddBornEffect(*block);
		if (birth.source)
			ComeFrom(*block, boardView::MiddleOf(*birth.source), birth);
		if (birth.isGrowing)
			Grow(*block);
	}
}

// Keeps a block tiny while it flies, and lets it grow when it has landed.
void TileMapEdit::Grow(Object &block)
{
	Ref<Object> shown = ShownPart(block);
	if (!shown)
		return;
	constexpr float seconds = s_BlockMoveDt + GrowTime;
	ScaleLook(*shown, Vec3(0.001f), Vec3(1), seconds, {{0, 0}, {s_BlockMoveDt / seconds, 0}, {1, 1}});
}

void TileMapEdit::Slide(PieceId piece, Vec3 to, TweenMethod method, const Curve &curve)
{
	Ref<Object> block = BlockOf(piece);
	if (!block)
		return;
	TraMoveTween::RemoveMoveTask(*block);
	mBoard->SetSliding(piece, true);
	auto &way = block->GetOrAdd<PositionTween>();
	way.from = block->LocalPosition();
	way.to = to;
	way.duration = s_BlockMoveDt;
	way.method = method;
	way.curve = curve;
	way.SetFinishHandler([this, piece] { mBoard->SetSliding(piece, false); });
	way.Restart();
}

void TileMapEdit::SlideHome(PieceId piece)
{
	if (mBoard->Find(piece))
		Slide(piece, HomeOf(piece), TweenMethod::EaseOut, {{0, 0}, {0.8f, 0.9f}, {1, 1}});
}

bool TileMapEdit::IsMeetingAt(Cell cell) const
{
	return std::ranges::find(mMeetings, cell, &Meeting::cell) != mMeetings.end();
}

bool TileMapEdit::IsComing(Cell cell) const
{
	const Piece *piece = mBoard->Find(mBoard->At(cell));
	return IsMeetingAt(cell) || (piece && piece->isSliding && !piece->isJoining && piece->rule->isMovable);
}

void TileMapEdit::Settle()
{
	EndMeetings();
	for (const auto &[piece, block] : mBlocks) {
		const Piece &self = *mBoard->Find(piece);
		if (!self.isSliding || self.isAway)
			continue;
		TraMoveTween::RemoveMoveTask(*block);
		Destroy(block->Get<PositionTween>());
		block->SetLocalPosition(HomeOf(piece));
		mBoard->SetSliding(piece, false);
	}
}

Vec3 TileMapEdit::HomeOf(PieceId piece) const
{
	return boardView::PlaceOf(mBoard->GetLand(), mBoard->Find(piece)->area.anchor);
}

// A block that was let go slides back to its cell, unless it is on its way somewhere.
void TileMapEdit::HandleMapEditCheckDeleteEvent(const Ref<Object> &block)
{
	const Piece *piece = mBoard->Find(PieceOf(*block));
	if (piece && !piece->isSliding && !piece->isAway && block->LocalPosition() != HomeOf(piece->id))
		SlideHome(piece->id);
}

// Makes a block jump from a place to its own cell.
void TileMapEdit::ComeFrom(Object &block, Vec3 place, const Birth &birth)
{
	const PieceId piece = PieceOf(block);
	block.SetLocalPosition(place);
	TraMoveTween::GenerateDropMoveTask(
		block, place, HomeOf(piece), birth.flightTime, [this, piece, isSeed = birth.isGrowing](Object &landed) {
			mBoard->SetSliding(piece, false);
			if (isSeed)
				AddHitGroundEffect(landed);
		});
	mBoard->SetSliding(piece, true);
}

void TileMapEdit::Lift(PieceId piece, bool isCarried)
{
	Ref<Object> block = BlockOf(piece);
	Ref<Object> shown = block ? ShownPart(*block) : nullptr;
	if (!shown)
		return;
	const Area &area = mBoard->Find(piece)->area;
	if (isCarried) {
		MoveLook(*shown, liftedPlace, LiftTime);
		ScaleLook(*shown, shown->LocalScale(), Vec3(1), LiftTime);
	} else {
		SetDown(*shown, area.width);
	}
	DestroyNow(block->Find("Shadow"));
	Ref<Object> shadow =
		isCarried ? AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "carry_shadow") : Ref<Object>();
	if (!shadow)
		return;
	shadow->SetName("Shadow");
	shadow->SetParent(block);
	shadow->SetLocalPosition(Vec3(1 - area.width, -0.01f, 1 - area.height) * 0.5f);
	shadow->SetLocalScale(Vec3(area.width));
}

void TileMapEdit::TellMoved(PieceId piece, Cell cell)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_MAP_EDIT_BLOCK_MOVED, EventArgs_BlockMoved{BlockOf(piece), cell.x, cell.y});
}

// Gives a carried block to the block on this cell. Returns true if the latter takes it, as food or as help for its
// work.
bool TileMapEdit::IsTaken(PieceId piece, Cell cell)
{
	const PieceId under = mBoard->At(cell);
	const Ref<Object> block = BlockOf(piece), taker = under == piece ? Ref<Object>() : BlockOf(under);
	return block && taker && boardLife::TakeBlock(*taker, *block);
}

void TileMapEdit::Drop(PieceId piece, Cell cell)
{
	Settle(); // otherwise nothing could be dropped on a block that still slides
	if (IsTaken(piece, cell))
		return;
	const Board::Drop drop = mBoard->PlanDrop(piece, cell);
	if (drop.lacksRoom)
		SampleTipsSgl::Open(TextOf(enLanguage::KEY_GIFT_DAILY_2_DESC), TipsType::Warn);
	if (drop.isBagFull)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_TUVO_ADVANCE_BAG_ENOUGH, elementId::IsSoulGem(mBoard->Find(piece)->element));
	mBoard->Carry(drop, piece, cell);
	for (const Board::Push &push : drop.pushes) {
		SetName(push.piece);
		TellMoved(push.piece, push.to);
		SlideHome(push.piece);
	}
	if (drop.kind == Board::Drop::Refused) {
		if (!drop.lacksRoom) // the tip about that has its own sound
			QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_GUIDE_Prohibit);
		return SlideHome(piece);
	}
	TellMoved(piece, cell);
	if (drop.kind == Board::Drop::Combines) {
		GatherGroup(drop.group, cell);
	} else {
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_WAR_PLACE);
		onBoardMoment.Raise(BoardMoment::Dropped);
		SetName(piece);
		SlideHome(piece);
	}
	const Ref<Object> block = BlockOf(piece);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_MAP_EDIT_BLOCK_PUT_SUCCESS, EventArgs_MapEditEnd{GetBlockId(*block), block});
}

// The members rush together, ever faster, so that the new element comes the moment they meet.
void TileMapEdit::GatherGroup(const Board::Group &group, Cell cell)
{
	for (PieceId member : group.members) {
		if (Ref<Object> block = BlockOf(member))
			boardLife::StopBlockOperation(*block);
		Slide(member, boardView::PlaceOf(mBoard->GetLand(), cell), TweenMethod::EaseIn);
	}
	mMeetings.push_back({group, cell, Time::Game() + s_BlockMoveDt});
}

void TileMapEdit::OnFrame()
{
	if (World::HasQuit())
		return EndMeetings();
	while (!mMeetings.empty() && Time::Game() >= mMeetings.front().time)
		CombineFirst();
}

void TileMapEdit::EndMeetings()
{
	while (!mMeetings.empty())
		CombineFirst();
}

bool TileMapEdit::UICombine(int element, int count)
{
	const bool isWanted = element == elementId::WorkerEgg || elementId::IsSoulGem(element);
	const Board::Group group = isWanted ? mBoard->Gather(element, count) : Board::Group();
	if (group.members.empty())
		return false;
	const Cell cell = mBoard->Find(group.members[0])->area.anchor;
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, BlockOf(group.members[0]));
	mBoard->Carry({.kind = Board::Drop::Combines, .group = group}, group.members[0], cell);
	GatherGroup(group, cell);
	return true;
}

bool TileMapEdit::MoveAllBlocks(Cell way)
{
	if (!mBoard->MoveAll(way))
		return false;
	for (const auto &[piece, block] : mBlocks) {
		SetName(piece);
		block->SetLocalPosition(HomeOf(piece));
	}
	return true;
}

// Sends the members of a group back to their cells, as too few of them are left to combine.
void TileMapEdit::GoBack(const Board::Group &group)
{
	for (PieceId member : group.members) {
		const Ref<Object> block = BlockOf(member);
		if (!block)
			continue;
		const Vec3 place = block->LocalPosition();
		RemoveBlock(member);
		MakeBlock(member)->SetLocalPosition(place);
		SlideHome(member);
	}
}

void TileMapEdit::CombineFirst()
{
	const auto [group, cell, time] = mMeetings.front();
	mMeetings.erase(mMeetings.begin());
	const Board::Outcome outcome = mBoard->Combine(group, cell);
	if (outcome.members == 0)
		return GoBack(group);
	for (PieceId member : group.members)
		RemoveBlock(member);
	const Vec3 from = boardView::PlaceOf(mBoard->GetLand(), cell);
	boardLife::HandleCombine(group.element, outcome, from);
	for (const Board::Made &made : outcome.made) {
		Ref<Object> block = SpringOut(made, from);
		if (!block)
			continue;
		PopOut(*block);
		AddShine(*block);
		AddBornEffect(*block);
		boardLife::HandleMade(*block, HomeOf(made.piece));
		const Vec3 middle = boardView::MiddleOf(*block) - block->Position();
		Effects::PlayParticle("effect_hecheng", GetObject(), HomeOf(made.piece) + middle, 1);
		if (&made == &outcome.made.front())
			Announce(*block);
	}
	for (const Board::Made &made : outcome.leftovers)
		SpringOut(made, from);
	StirAround(cell);
	onBoardMoment.Raise(BoardMoment::Dropped);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_SAVE, 1);
}

// Tells other blocks of a new building, because it changes which elements lead to the next building. Taps a new
// building site, so that the work on it begins.
void TileMapEdit::Announce(Object &block) const
{
	const int element = GetBlockId(block);
	auto &events = GlobalEventManager::GetInstance();
	if (mBoard->RuleOf(element)->isBuilding)
		events.SetEvent(EVENT_NOTIFY_BLOCK_CHANGE, element);
	if (ElementFactory::GetInstance().KindItem(element).mHumanCost > 0)
		events.SetEvent(EVENT_MAP_CLICK_BLOCK, Ref<Object>(block));
}

// Creates the block of an element that a combine has made, and makes it jump out of the cell on which the group came
// together. An element without room goes into a bubble.
Ref<Object> TileMapEdit::SpringOut(const Board::Made &made, Vec3 from)
{
	if (!made.piece) {
		boardLife::Keep(made.element, from);
		return nullptr;
	}
	Ref<Object> block = MakeBlock(made.piece);
	if (!block)
		return nullptr;
	ComeFrom(*block, from, {});
	return block;
}

// Makes a block swell and shrink back once.
void TileMapEdit::PlayScaleEffect(Object &block)
{
	Bounce(block, 0.25f, TweenMethod::EaseInOut, {{0, 0}, {0.5f, 1}, {1, 0}});
}

void TileMapEdit::PopOut(Object &block)
{
	const Ref<OrientedBlock> self = block.Get<OrientedBlock>();
	const float most = 0.25f / self->m_blockSizeX; // buildings sway less
	Bounce(block, most, TweenMethod::Linear, {{0, -0.6f}, {0.24f, 1}, {0.5f, -0.35f}, {0.75f, 0.12f}, {1, 0}});
}

// Pushes the elements around a cell aside for a moment.
void TileMapEdit::StirAround(Cell cell)
{
	constexpr float way = 0.12f, seconds = 0.5f;
	const Vec3 middle = boardView::PlaceOf(mBoard->GetLand(), cell);
	for (int y = cell.y - 1; y <= cell.y + 1; y++)
		for (int x = cell.x - 1; x <= cell.x + 1; x++) {
			const PieceId piece = mBoard->AnchoredAt({x, y});
			const Ref<Object> block = mBoard->CanPickUp(piece) ? BlockOf(piece) : nullptr;
			const Ref<Object> shown = block ? ShownPart(*block) : nullptr;
			Vec3 away = block ? block->LocalPosition() - middle : Vec3(0);
			away.y = 0;
			if (shown && shown->LocalPosition() == Vec3(0) && away != Vec3(0))
				MoveLook(*shown, glm::normalize(away) * way, seconds, {{0, 0}, {0.25f, 1}, {0.6f, -0.3f}, {1, 0}});
		}
}

void TileMapEdit::ShowGroundOf(Cell cell)
{
	const PieceId piece = mBoard->At(cell);
	const Ref<Object> block = BlockOf(piece);
	if (!block)
		return;
	ShowOnGround(*block, mBoard->GetLand(), mBoard->Find(piece)->area.anchor);
	if (mBoard->IsOpen(piece))
		boardLife::StartBlockOperation(*block);
}
