#include "elements/CombineReport.h"

#include "config/QVAudioSgl.h"
#include "elements/HealthBubble.h"
#include "elements/JumpNumManager.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/TaskReports.h"
#include "model/Ledger.h"
#include "records/gs_hero.h"
#include "windows/HeldTasks.h"

namespace {
constexpr int AnyCombine = 122; // the task of the day that counts all combines
constexpr int GreatCombine = 5; // elements at once, which give two; three or four give only one

// Each result counts by itself; several at once also count as a great combine.
void ReportProgress(const QVGame::ElementItem &next, int results)
{
	std::string archives;
	auto add = [&archives](const std::string &entry) {
		if (!entry.empty())
			archives += (archives.empty() ? "" : "#") + entry;
	};
	if (next.mCombineDayTaskType > 0)
		TaskReports::playerDayTaskAdd(next.mCombineDayTaskType, std::max(1, results));
	for (int i = 0; i < std::max(1, results); i++)
		add(next.mCombineArchiveType);
	if (results >= 2) {
		if (next.mCombine2DayTaskType > 0)
			TaskReports::playerDayTaskAdd(next.mCombine2DayTaskType, 1);
		add(next.mCombine2ArchiveType);
	}
	TaskReports::playerArchiveAdd(archives);
}
}

void ReportCombine(int element, const Board::Outcome &outcome, Vec3 place)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const QVGame::ElementItem &row = elements.KindItem(element);
	TaskReports::playerDayTaskAdd(AnyCombine, 1);
	QVAudioSgl::GetInstance().PlayUISoundEffect(row.mSFX_Combine);
	BoardCounters::GetInstance().Add(eP_FenrodCount, 1);
	if (outcome.results == 0)
		return; // the building stands already, and its parts are left over
	const auto &next = elements.ElementItem(row.mNextId);
	ReportProgress(next ? *next : row, outcome.results); // an egg may hatch into several kinds: its own row counts
	if (next && outcome.members == GreatCombine)
		JumpNumManager::GetInstance().PlaySuperFenroTip(place, 0, 1);
	if (outcome.members == GreatCombine)
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_WIN_APPLAUSE);
	// Each result sends healing to sick land.
	for (std::size_t i = 0; i < outcome.made.size() && row.mWaterCount > 0; i++)
		HealthBubble::Create(place, row.mWaterCount, HeldTasks::All);
	if (row.mShopItemId <= 0)
		return;
	// If the server refuses, what was combined comes back.
	Ledger::Begin({.request = {.iCmd = GSProto::CMD_GETAWARD_TANK,
					   .csGetawardTank = GSProto::CMD_GETAWARD_TANK_CS{.iElementID = element,
						   .iElementCount = outcome.members,
						   .iGetAwardCount = outcome.results}},
		.handedOver = {{.iType = GSProto::enAwardType_Element,
			.iId = element,
			.iVal = outcome.members - int(outcome.leftovers.size())}}});
}
