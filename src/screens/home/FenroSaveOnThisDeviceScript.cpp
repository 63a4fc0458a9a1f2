#include "screens/home/FenroSaveOnThisDeviceScript.h"

#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "engine/DateTime.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "model/OwnPlayer.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "screens/home/FenroSetUpScript.h"

DESCRIBE(FenroSaveOnThisDeviceScript, mThisDeviceLevel, mThisDeviceDiamond, mThisDevicePlayTime, mTheServerLevel,
	mTheServerDiamond, mTheServerPlayTime, OnRestoreDataByServerClick, OnColseSaveOnThisDeviceClick)

namespace {
constexpr int LastPlayed = 1212;

std::string PlayedAt(DateTime time)
{
	return TextOf(LastPlayed) + "\n" + timeTexts::Moment(time);
}
}

void FenroSaveOnThisDeviceScript::SetDisplay(const GSProto::CMD_QUERY_BINDACCOUNT_SC &answer)
{
	GetObject().SetActive(true);
	mThisDeviceLevel->SetText(ToText(PlayInfoData::iCurrentLevel()));
	mThisDeviceDiamond->SetText(ToText(BoardCounters::GetInstance().Get(eP_Diamond)));
	mThisDevicePlayTime->SetText(PlayedAt(DateTime::Now()));

	mTheServerLevel->SetText(ToText(PlayerFactory::GetInstance().GetLevelByTotal(answer.iPlayerExp)));
	mTheServerDiamond->SetText(ToText(answer.iPlayerDiamond));
	const std::uint32_t lastLogin = answer.netAccountSegment ? answer.netAccountSegment->iLastLoginTime : 0;
	mTheServerPlayTime->SetText(lastLogin > 0 ? PlayedAt(DateTime::UnixStart().PlusSeconds(lastLogin).ToLocal()) : "");
}

void FenroSaveOnThisDeviceScript::OnRestoreDataByServerClick()
{
	GetObject().SetActive(false);
	GetObject().GetAbove<FenroSetUpScript>()->GoOver();
}

void FenroSaveOnThisDeviceScript::OnColseSaveOnThisDeviceClick()
{
	GetObject().SetActive(false);
}
