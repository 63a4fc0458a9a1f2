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

	// For the tasks of the day: which kind, and by how much.
	static void playerDayTaskAdd(int iArchiveType, int iAddCount);
	// For achievements, on the home map only: "2079#20791" is a kind and what it is about.
	static void playerArchiveAdd(const std::string &param, eMapMode map = OpenMap::m_MapMode);

	bool IsEmpty() const { return mReports.empty(); }
	// Those that have not been sent on this connection.
	std::vector<GSProto::CMD_IMESSAGELAYER_CS> TakeUntold();
	// A save is sent after the reports: its answer shows that the server has them, too.
	void BeginSave();
	bool EndSave(); // false when no reports went before the save
	void Lose();
	void ForgetAll() { mReports.clear(); }

	// The page of this device, see BoardSession.
	void Note(Kept::Unsaved &page) const;
	void Load(const Kept::Unsaved &page);

private:
	struct Report {
		GSProto::CMD_IMESSAGELAYER_CS done;
		bool isSent = false;
		bool isFollowed = false; // by a save
	};
	std::vector<Report> mReports;
};
