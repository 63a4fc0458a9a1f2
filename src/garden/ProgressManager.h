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
	bool mIsWaiting = false; // loaded with the map, and not yet taken over by CreateProgress
};

// The countdowns of a map, saved with its elements. An element has at most one of each type, which moves and disappears
// with it; the recovery of energy belongs to no element.
class ProgressManager {
public:
	explicit ProgressManager(const Board &board) : mBoard(board) {}

	// Starts a countdown for the element on a cell, in place of an older one of this type. But the first call after the
	// map was loaded returns the countdown that came with it, which goes on from where it was.
	Ref<Progress> CreateProgress(float duration, int x, int y, int type);
	void RemoveProgress(const Ref<Progress> &progress);
	// Shortens the countdowns of all producers by some seconds.
	void TickTimeOutputLapses(float seconds);

	// To be called when the server's clock was set back by this much during play. Moves all countdowns with it, so that
	// none takes longer.
	void SetBack(std::int64_t milliseconds);

	// Loads the saved countdowns, except for damaged ones and those of elements that are missing. Returns true when the
	// clock was set back since they were saved: their times have changed then, and must be saved again.
	bool Load(const std::vector<RecordRef<GSProto::stProgress>> &records);
	GSProto::stGameRecord GetProgressList();

	Handler<> onChange;

private:
	using Key = std::pair<PieceId, int>; // the element (0 for energy), and the Progress::Type

	const Board &mBoard;
	std::map<Key, Owned<Progress>> m_AllProgress;
};
