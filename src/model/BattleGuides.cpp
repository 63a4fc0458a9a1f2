#include "model/BattleGuides.h"

#include "config/PlayerFactory.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "model/OwnPlayer.h"

namespace {
// A tutorial. If segmentKey is set, it is due only from the rank in that global value on.
struct Guide {
	const char *word;
	int segmentKey;
	int PlayInfoData::*segment;
};
constexpr Guide guides[] = {
	{"MiscGuide", 0, nullptr},
	{"1V1Guide", enGlobal::KEY_1V1FIGHTSTART_SEGMENT, &PlayInfoData::mSegmentID},
	{"5V5Guide", enGlobal::KEY_TEAMFIGHTSTART_SEGMENT, &PlayInfoData::mSegmentID},
	{"OneHitGuide", enGlobal::KEY_ONEHITSTART_SEGMENT, &PlayInfoData::mTeamSegmentID},
	{"CoustomGuide", enGlobal::KEY_CUSTOMSTART_SEGMENT, &PlayInfoData::mSegmentID},
	{"FirstFightGuide", 0, nullptr},
};
constexpr int firstFight = 5;

bool IsGuide(int kind)
{
	return kind >= 0 && kind < int(std::size(guides));
}

std::string GuideKey(int kind)
{
	return Preferences::GetText(LocalConstKey::UserUUID) +
		   std::to_string(Preferences::GetInt(LocalConstKey::ZoneId, -1)) + guides[kind].word;
}
}

bool BattleGuides::GetGuideOpen(int kind)
{
	if (!IsGuide(kind) || Preferences::GetInt(GuideKey(kind), 1) == 0)
		return true;
	const Guide &guide = guides[kind];
	if (!guide.segment)
		return false;
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return true;
	const std::string first = PlayerFactory::GetInstance().GetGlobalValue(guide.segmentKey);
	return (*profile).*guide.segment < TryReadInt(first).value_or(0);
}

void BattleGuides::SetGuideOpen(int kind)
{
	if (!IsGuide(kind))
		return;
	Preferences::SetInt(GuideKey(kind), 0);
	if (kind == firstFight)
		Preferences::SetInt("IsGuideFin", 1);
}
