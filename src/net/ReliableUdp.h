#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// Reliable messages over datagrams, which may get lost, arrive twice or out of order. Each message has a number. It is
// kept until the other side has received it, and is requested again when it is missing there. The class has no socket:
// UdpSocket sends and receives the datagrams.
class ReliableUdp {
public:
	// Queues a payload, split into messages of at most 1300 bytes. Returns false, and queues nothing, when there is no
	// room for all of them.
	bool Send(std::string_view payload);
	// Returns the datagrams to send now.
	std::vector<std::string> Update(int milliseconds);
	// To be called for every datagram that arrives.
	void Input(std::string_view datagram);
	// Returns the next message, in the order of sending; nothing when it has not arrived yet.
	std::optional<std::string> Receive();

	// Returns whether the other side has closed, or has sent invalid data. No more messages will come then.
	bool IsBroken() const { return mIsBroken; }
	// Returns the datagram that tells the other side that this one has closed.
	static std::string CloseDatagram() { return "\1"; }

private:
	bool ReadRecord(std::string_view &rest);
	void OnRequest(int id);
	void OnMessage(int id, std::string_view payload);
	void AskForMissing();
	void AnswerRequests();
	void SendWaiting();
	void Pack(int tag, int id, std::string_view payload = {});

	std::deque<std::string> mSendQueue; // messages that are not sent yet
	std::deque<std::string> mHistory;   // sent messages that the other side may still request
	int mHistoryBegin = 0;              // the id of the first message in mHistory
	std::set<int> mAskedFor;            // ids that the other side has requested

	std::map<int, std::string> mReceived; // messages from mReceiveNext on, with gaps
	int mReceiveNext = 0;                 // the id of the next message to return
	int mReceiveEnd = 0;                  // one more than the highest id that has arrived

	std::vector<std::string> mDatagrams;
	int mTick = 0;
	int mLastSend = 0;
	int mLastHeartbeat = 0;
	int mLastAcknowledge = 0;
	bool mIsBroken = false;
};
