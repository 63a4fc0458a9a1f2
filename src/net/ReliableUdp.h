#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// Brings messages over datagrams that may get lost, doubled or change places. Each message has a number, stays here
// until the other side has it, and is asked for again when it is missing there. It has no socket of its own: UdpSocket
// carries the datagrams.
class ReliableUdp {
public:
	// Cut into messages of at most 1300 bytes. False, and nothing is taken, when there is no room for all of them.
	bool Send(std::string_view payload);
	// The datagrams to send now.
	std::vector<std::string> Update(int milliseconds);
	// A datagram has arrived.
	void Input(std::string_view datagram);
	// The next message, strictly in the order of sending.
	std::optional<std::string> Receive();

	// The other side has closed, or what arrived cannot be right: no more messages will come.
	bool IsBroken() const { return mIsBroken; }
	// The datagram that tells the other side that this one has closed.
	static std::string CloseDatagram() { return "\1"; }

private:
	bool ReadRecord(std::string_view &rest);
	void OnRequest(int id);
	void OnMessage(int id, std::string_view payload);
	void AskForMissing();
	void AnswerRequests();
	void SendWaiting();
	void Pack(int tag, int id, std::string_view payload = {});

	std::deque<std::string> mSendQueue; // not sent yet
	std::deque<std::string> mHistory;   // sent, and the other side may still ask for them
	int mHistoryBegin = 0;              // the id of the first of them
	std::set<int> mAskedFor;

	std::map<int, std::string> mReceived; // from mReceiveNext on, with gaps
	int mReceiveNext = 0;
	int mReceiveEnd = 0; // after the highest id that has arrived

	std::vector<std::string> mDatagrams;
	int mTick = 0;
	int mLastSend = 0;
	int mLastHeartbeat = 0;
	int mLastAcknowledge = 0;
	bool mIsBroken = false;
};
