#include "net/ReliableUdp.h"

#include "engine/Log.h"

#include <algorithm>
#include <utility>

namespace {
// Times are in ticks of a millisecond.
constexpr int GENERAL_PACKAGE = 1300;
constexpr int SEND_QUEUE_LEN = 50;
constexpr int RCV_QUEUE_LEN = 100;
constexpr int HIS_QUEUE_LEN = 100;
constexpr int SendDelay = 5;
constexpr int IdleInterval = 10;

// The kinds of records. From Data on, the tag also holds the length of the payload.
enum Tag { Nothing, Close, Request, Missing, Acknowledge, Data };

// Returns the full id, of which only the lower half is sent: the one nearest to a known id.
int WidenId(int low, int known)
{
	return known + std::int16_t(low - known);
}

std::optional<int> TakeNumber(std::string_view &rest, std::size_t size)
{
	if (rest.size() < size)
		return {};
	int number = 0;
	for (std::uint8_t byte : rest.substr(0, size))
		number = number << 8 | byte;
	rest.remove_prefix(size);
	return number;
}
}

bool ReliableUdp::Send(std::string_view payload)
{
	std::size_t pieces = (payload.size() + GENERAL_PACKAGE - 1) / GENERAL_PACKAGE;
	if (mSendQueue.size() + pieces > SEND_QUEUE_LEN)
		return false;
	for (; !payload.empty(); payload.remove_prefix(std::min<std::size_t>(payload.size(), GENERAL_PACKAGE)))
		mSendQueue.emplace_back(payload.substr(0, GENERAL_PACKAGE));
	return true;
}

std::vector<std::string> ReliableUdp::Update(int milliseconds)
{
	mTick += milliseconds;
	if (mTick - mLastSend < SendDelay || mIsBroken)
		return {};
	mLastSend = mTick;
	AskForMissing();
	AnswerRequests();
	SendWaiting();
	if (mTick - mLastAcknowledge >= IdleInterval) {
		mLastAcknowledge = mTick;
		Pack(Acknowledge, mReceiveNext);
	}
	return std::exchange(mDatagrams, {});
}

void ReliableUdp::AskForMissing()
{
	for (int id = mReceiveNext; id < mReceiveEnd; id++)
		if (!mReceived.contains(id))
			Pack(Request, id);
	// When the last message got lost, nothing shows that it is missing. So the next id is requested in any case.
	if (mTick - mLastHeartbeat < IdleInterval)
		return;
	mLastHeartbeat = mTick;
	Pack(Request, mReceiveEnd);
}

void ReliableUdp::AnswerRequests()
{
	for (int id : std::exchange(mAskedFor, {})) {
		int place = id - mHistoryBegin;
		if (place < 0)
			Pack(Missing, id);
		else
			Pack(Data, id, mHistory[place]);
	}
}

void ReliableUdp::SendWaiting()
{
	for (; !mSendQueue.empty() && mHistory.size() < HIS_QUEUE_LEN; mSendQueue.pop_front()) {
		mHistory.push_back(std::move(mSendQueue.front()));
		Pack(Data, mHistoryBegin + int(mHistory.size()) - 1, mHistory.back());
	}
}

// Adds a record to the last datagram, or to a new one when it does not fit.
void ReliableUdp::Pack(int tag, int id, std::string_view payload)
{
	std::string record;
	tag += int(payload.size());
	if (tag >= 0x80)
		record += char(tag >> 8 | 0x80);
	record += char(tag);
	record += char(id >> 8);
	record += char(id);
	record += payload;
	if (mDatagrams.empty() || mDatagrams.back().size() + record.size() > GENERAL_PACKAGE)
		mDatagrams.emplace_back();
	mDatagrams.back() += record;
}

void ReliableUdp::Input(std::string_view datagram)
{
	while (!datagram.empty() && !mIsBroken) {
		if (!ReadRecord(datagram)) {
			LogError("rcv len error:" + std::to_string(datagram.size()));
			mIsBroken = true;
		}
	}
}

bool ReliableUdp::ReadRecord(std::string_view &rest)
{
	bool isLong = rest[0] & 0x80;
	std::optional<int> tag = TakeNumber(rest, isLong ? 2 : 1);
	if (!tag)
		return false;
	*tag &= 0x7fff;
	if (*tag == Nothing)
		return true;
	if (*tag == Close) {
		mIsBroken = true;
		return true;
	}

	std::optional<int> id = TakeNumber(rest, 2);
	std::size_t size = std::max(0, *tag - Data);
	if (!id || rest.size() < size)
		return false;
	std::string_view payload = rest.substr(0, size);
	rest.remove_prefix(size);
	int historyEnd = mHistoryBegin + int(mHistory.size());
	switch (*tag) {
	case Request:
		OnRequest(WidenId(*id, historyEnd));
		break;
	case Missing:
		mIsBroken = WidenId(*id, mReceiveEnd) >= mReceiveNext;
		break;
	case Acknowledge:
		for (int end = std::min(WidenId(*id, historyEnd), historyEnd); mHistoryBegin < end; mHistoryBegin++)
			mHistory.pop_front();
		break;
	default:
		OnMessage(WidenId(*id, mReceiveEnd), payload);
	}
	return true;
}

void ReliableUdp::OnRequest(int id)
{
	int next = mHistoryBegin + int(mHistory.size());
	if (id < next)
		mAskedFor.insert(id);
	else
		mIsBroken = id > next; // the next id may be requested at any time, see AskForMissing
}

void ReliableUdp::OnMessage(int id, std::string_view payload)
{
	if (id < mReceiveNext)
		return;
	if (id >= mReceiveNext + RCV_QUEUE_LEN - 1) {
		LogError("Pass Msg:" + std::to_string(id));
		return;
	}
	mReceived.try_emplace(id, payload);
	mReceiveEnd = std::max(mReceiveEnd, id + 1);
}

std::optional<std::string> ReliableUdp::Receive()
{
	auto next = mReceived.find(mReceiveNext);
	if (next == mReceived.end())
		return {};
	mReceiveNext++;
	return std::move(mReceived.extract(next).mapped());
}
