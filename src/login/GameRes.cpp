#include "login/GameRes.h"

#include "config/DailyTaskFactory.h"
#include "config/FightTeamFactory.h"
#include "config/HelpInforFactory.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/MailFactory.h"
#include "config/PVEFactory.h"
#include "config/PlayerFactory.h"
#include "config/ReservedWordsManager.h"
#include "config/SegmentManager.h"
#include "config/SoundManager.h"
#include "config/TankFactory.h"
#include "config/WelfareFactory.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "login/LoginManager.h"
#include "model/BuildingLvUpFactory.h"
#include "model/ShopFactory.h"
#include "net/QVNetworkManager.h"
#include "tutorial/GuideFactory.h"
#include "windows/UIRootCacheManager.h"

void GameRes::Init()
{
	UIRootCacheManager::GetInstance().Initlize();
	LocManager::GetInstance().Initlize();
	ReservedWordsManager::GetInstance().Initlize();
	SegmentManager::GetInstance().Initlize();
	TeamSegmentManager::GetInstance().Initlize();
	ShopFactory::GetInstance().Initlize();
	ItemFactory::GetInstance().Initlize();
	TankFactory::GetInstance().Initlize();
	PlayerFactory::GetInstance().Initlize();
	FightTeamFactory::GetInstance().Initlize();
	SoundManager::GetInstance().Initlize();
	MailFactory::GetInstance().Initlize();
	DailyTaskFactory::GetInstance().Initlize();
	GuideFactory::GetInstance().Initlize();
	PVEFactory::GetInstance().Initlize(false);
	ElementFactory::GetInstance().Initlize();
	HelpInforFactory::GetInstance().Initlize();
	WelfareFactory::GetInstance().Initlize();
	BuildingLvUpFactory::GetInstance().Initlize();
}

void GameRes::ReturnBoot()
{
	if (Ref<LoginManager> login = LoginManager::GetInstanceWithoutCreate())
		login->LeaveRoad();
	QVNetworkManager::Close();
	LoadScene("UILogo");
}
