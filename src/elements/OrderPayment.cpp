#include "elements/OrderPayment.h"

#include "board/BoardSession.h"
#include "board/SaveSchedule.h"
#include "board/TileMapEditorManager.h"
#include "board/rules/Search.h"
#include "config/AwardList.h"
#include "core/GameManager.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "elements/ElementFactory.h"
#include "elements/OpenOrderMenuAfterClick.h"
#include "engine/Text.h"
#include "model/ShopSystem.h"
#include "net/Request.h"
#include "records/gs_economy.h"
#include "ui/UINetTipsSgl.h"

#include <algorithm>

DESCRIBE(OrderPayment)

namespace {
constexpr char NoteName[] = "FenroOrderPayment";

const Board *HomeBoard()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	return manager && TileMapEditorManager::IsMainGame() && !manager->IsGuest() ? manager->GetBoard() : nullptr;
}
}

void OrderPayment::Start(int order, int diamonds, std::string_view materials)
{
	Begin({.order = order, .diamonds = diamonds, .materials = std::string(materials)});
}

void OrderPayment::SpeedUp(int order, int diamonds)
{
	Begin({.order = order, .isSpeedUp = true, .diamonds = diamonds});
}

// A second tap asks for the same once more.
void OrderPayment::Begin(const Note &note)
{
	OrderPayment &self = GetInstance();
	for (Note &other : self.mNotes)
		if (other.order == note.order && other.isSpeedUp == note.isSpeedUp && !other.isDone) {
			other.isAsked = false;
			return;
		}
	self.mNotes.push_back(note);
	self.mNotes.back().key = ShopSystem::NewExchangeKey();
	self.Write();
}

void OrderPayment::OnCreated()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&OrderPayment::OnReceive>(this));
	Read();
}

void OrderPayment::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&OrderPayment::OnReceive>(this));
}

// One a line: key, order, whether it speeds up, diamonds, materials.
void OrderPayment::Read()
{
	mNotes.clear();
	for (const std::string &line : Split(GameManager::GetInstance().GetPlayerPrefs(NoteName), '\n')) {
		const std::vector<std::string> parts = Split(line, ' ');
		if (parts.size() != 5)
			continue;
		mNotes.push_back({.key = TryReadInt(parts[0]).value_or(0),
			.order = TryReadInt(parts[1]).value_or(0),
			.isSpeedUp = parts[2] == "1",
			.diamonds = TryReadInt(parts[3]).value_or(0),
			.materials = parts[4],
			.isFromBefore = true});
	}
}

void OrderPayment::Write() const
{
	std::string lines;
	for (const Note &note : mNotes)
		lines +=
			Format("{0} {1} {2} {3} {4}\n", note.key, note.order, int(note.isSpeedUp), note.diamonds, note.materials);
	GameManager::GetInstance().SetPlayerPrefs(NoteName, lines);
}

void OrderPayment::OnFrame()
{
	if (mNotes.empty() || !HomeBoard())
		return;
	for (Note &note : mNotes)
		if (!note.isDone && !note.isAsked)
			GoOn(note);
	const bool isSaved = !BoardSession::GetInstance().HasUnsaved(SaveMapFlags::TileLayer1);
	if (std::erase_if(mNotes, [=](const Note &note) { return note.isDone && isSaved; }))
		Write();
}

void OrderPayment::GoOn(Note &note)
{
	const auto &order = ElementFactory::GetInstance().ElementProduceItem(note.order);
	const Board &board = *HomeBoard();
	const bool isCooking = order && FindOpen(board, order->mCookingElement);
	const bool isOver = !order || (note.isSpeedUp ? !isCooking : isCooking || FindOpen(board, order->mFinishElement));
	note.isAsked = true;
	if (note.isFromBefore && isOver) {
		note.isDone = true;
	} else if (note.diamonds > 0 && !note.hasDiamonds) {
		ShopSystem::SendElementChangeItemRequest(note.diamonds, GSProto::enExchange_DiamondConsume, 0, note.key);
	} else if (!note.materials.empty()) {
		std::vector<RecordRef<GSProto::ItemInfo>> items;
		for (const Award &material : ReadAwardList(note.materials))
			items.emplace_back(GSProto::ItemInfo{.iItemID = material.id, .iCount = material.value});
		SendRequest(GSProto::CMD_ITEMBAG, &GSProto::CSMessage::csItemBag,
			{.iAction = GSProto::enITEMBAGType_Use, .lstItemExt = items, .iSeqID = note.key});
		UINetTipsSgl::Show();
	} else {
		Finish(note);
	}
}

void OrderPayment::OnReceive(const GSProto::SCMessage &message)
{
	switch (message.iCmd) {
	case GSProto::CMD_QUERY_SEGMENT: // the last answer of every sign-in, perhaps of another player
		Read();
		break;
	case GSProto::CMD_EXCHANGE_SOMETHING:
		OnAnswer(message.scExchangeThing->iSeqID, message.scExchangeThing->iResult == 0, true);
		break;
	case GSProto::CMD_ITEMBAG:
		OnAnswer(message.scItemBag->iSeqID, message.scItemBag->iResult == 0, false);
		break;
	}
}

// What is refused ends there. Diamonds that went before it come back.
void OrderPayment::OnAnswer(int key, bool isTaken, bool isDiamonds)
{
	const auto note = std::ranges::find(mNotes, key, &Note::key);
	if (key == 0 || note == mNotes.end() || note->isDone)
		return;
	if (!isTaken) {
		const int diamonds = note->hasDiamonds ? note->diamonds : 0;
		mNotes.erase(note);
		Write();
		if (diamonds > 0)
			ShopSystem::SendChangeDiamondRequest(diamonds);
		return;
	}
	note->hasDiamonds |= isDiamonds;
	if (isDiamonds && !note->materials.empty())
		note->isAsked = false;
	else if (HomeBoard())
		Finish(*note);
	else
		note->isAsked = false; // when the player is back
}

void OrderPayment::Finish(Note &note)
{
	note.isDone = true;
	const auto order = ElementFactory::GetInstance().ElementProduceItem(note.order);
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	if (note.isSpeedUp) {
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_SPEED_UP);
		events.SetEvent(EVENT_FINISH_ORDER_IMMEDIATELY, EventArgs_FinishOrderImmediately{order->mCookingElement});
	} else {
		events.SetEvent(EVENT_START_ORDER, EventArgs_StartOrder{order->mElementProducer, order->mCookingElement});
	}
	events.SetEvent(EVENT_UI_ORDERSHOP_REFRESH);
}
