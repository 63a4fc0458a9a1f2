#pragma once

#include "engine/Handler.h"
#include "engine/Record.h"
#include "engine/Ref.h"
#include "garden/rules/Board.h"

#include <cstdint>
#include <map>
#include <vector>

class ProgressManager;
namespace GSProto {
struct stGameRecord;
struct stProgress;
}

// A countdown on the board. It runs by the server's clock, so it goes on while the game is closed.
class Progress : public Referable {
public:
	enum Type { TimedDisappear, TimedProducer, TimedOutput, EnergyRecovery };

	float LeftTime() const; // seconds
	bool IsEnd() const { return LeftTime() <= 0; }
	float Duration() const { return m_Duration; }

	void Restart();  // a whole period from now on
	void Continue(); // the next period follows the last one without a gap, however long ago that ended
	void ReduceTime(float seconds);
	void End();

private:
	friend class ProgressManager;

	ProgressManager *mKeeper = nullptr;
	std::int64_t m_StartTime = 0; // server time in milliseconds
	std::int64_t m_EndTime = 0;
	float m_Duration = 0;
	bool mIsWaiting = false; // loaded, and nobody has asked for it yet
};

// The countdowns of a map. Each belongs to an element, one of a type, and moves and goes with it; the recovery of
// energy belongs to none. They are saved with the elements.
class ProgressManager {
public:
	explicit ProgressManager(const Board &board) : mBoard(board) {}

	// For the element that stands on a cell, in place of an older one of this type. One that came with the map and that
	// nobody has asked for yet goes on from where it was.
	Ref<Progress> CreateProgress(float duration, int x, int y, int type);
	void RemoveProgress(const Ref<Progress> &progress);
	// So many seconds pass at once for all that ripens.
	void TickTimeOutputLapses(float seconds);

	// The server's clock was set back by so much while somebody plays. Nobody waits longer for that.
	void SetBack(std::int64_t milliseconds);

	// Those of elements that are not there are dropped. True when the clock was set back since they were saved: then
	// they are other ones now.
	bool Load(const std::vector<RecordRef<GSProto::stProgress>> &records);
	GSProto::stGameRecord GetProgressList();

	Handler<> onChange;

private:
	using Key = std::pair<PieceId, int>; // and the type

	const Board &mBoard;
	std::map<Key, Owned<Progress>> m_AllProgress;
};
