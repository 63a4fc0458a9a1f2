#include "garden/TaskReports.h"

#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "engine/PerRun.h"
#include "engine/Preferences.h"
#include "records/gs_shared.h"
#include "records/kept_unsaved.h"

#include <algorithm>

using GSProto::CMD_IMESSAGELAYER_CS;

TaskReports &TaskReports::GetInstance()
{
	static PerRun<TaskReports> reports;
	return *reports;
}

void TaskReports::playerDayTaskAdd(int iArchiveType, int iAddCount)
{
	GetInstance().mReports.push_back(
		{CMD_IMESSAGELAYER_CS{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerDayTaskAdd,
			.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iParamType = iArchiveType,
			.iParamValue = iAddCount}});
}

void TaskReports::playerArchiveAdd(const std::string &param, eMapMode map)
{
	const std::vector<int> numbers = Global::SplitToIntArray(param, '#');
	if (map != eMM_MainGame || numbers.empty())
		return;
	CMD_IMESSAGELAYER_CS progress{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerArchiveAdd,
		.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
		.iParamType = numbers[0],
		.iParamValue = 1};
	for (std::size_t i = 1; i < numbers.size(); i++)
		progress.lstMessgeProperty.emplace_back(GSProto::stPlayerProperty{.key = numbers[i], .value = 1});
	GetInstance().mReports.push_back({progress});
}

std::vector<CMD_IMESSAGELAYER_CS> TaskReports::TakeUntold()
{
	std::vector<CMD_IMESSAGELAYER_CS> untold;
	for (Report &report : mReports)
		if (!std::exchange(report.isSent, true))
			untold.push_back(report.done);
	return untold;
}

void TaskReports::BeginSave()
{
	for (Report &report : mReports)
		report.isFollowed = report.isSent;
}

bool TaskReports::EndSave()
{
	return std::erase_if(mReports, [](const Report &report) { return report.isFollowed; }) > 0;
}

void TaskReports::Lose()
{
	for (Report &report : mReports)
		report.isSent = report.isFollowed = false;
}

void TaskReports::Note(Kept::Unsaved &page) const
{
	for (const Report &report : mReports)
		page.reports.push_back(Encode(report.done));
}

void TaskReports::Load(const Kept::Unsaved &page)
{
	for (const std::string &report : page.reports)
		mReports.push_back({Decode<CMD_IMESSAGELAYER_CS>(report)});
}
