#pragma once

#include "garden/OpenMap.h"
#include "records/gs_board.h"

#include <string>
#include <vector>

namespace Kept {
struct Unsaved;
}

// Reports of what the player has done for the tasks, which the server counts. BoardSession sends them, and repeats them
// after each new connection until the server surely has them: it may count one too many, but never one too few.
class TaskReports {
public:
	static TaskReports &GetInstance();

	// Reports progress in the tasks of the day: the kind of task, and by how much.
	static void playerDayTaskAdd(int iArchiveType, int iAddCount);
	// Reports progress in achievements, which only counts on the home map. "2079#20791" is a kind of achievement, and
	// what it is about.
	static void playerArchiveAdd(const std::string &param, eMapMode map = OpenMap::m_MapMode);

	bool IsEmpty() const { return mReports.empty(); }
	// Returns the reports that have not been sent on this connection, and counts them as sent.
	std::vector<GSProto::CMD_IMESSAGELAYER_CS> TakeUntold();
	// To be called when a save is sent, and when it is answered. The save is sent after the reports, so its answer
	// shows that the server has them, too.
	void BeginSave();
	bool EndSave(); // returns false when no reports were sent before the save
	void Lose();
	void ForgetAll() { mReports.clear(); }

	// Write the reports onto the page of this device, and read them from it (see BoardSession).
	void Note(Kept::Unsaved &page) const;
	void Load(const Kept::Unsaved &page);

private:
	struct Report {
		GSProto::CMD_IMESSAGELAYER_CS done;
		bool isSent = false;
		bool isFollowed = false; // whether a save was sent after the report
	};
	std::vector<Report> mReports;
};
