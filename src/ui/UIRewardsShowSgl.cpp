#include "ui/UIRewardsShowSgl.h"

#include "engine/Log.h"

void UIRewardsShowSgl::Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards)
{
	LogInfo("the player does not see yet what was won: " + std::to_string(awards.size()) + " awards");
}
