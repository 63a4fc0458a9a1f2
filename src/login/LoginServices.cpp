#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/Encoding.h"
#include "engine/Preferences.h"
#include "login/LoginManager.h"
#include "login/WebTexts.h"
#include "model/OwnPlayer.h"
#include "model/ServerEvents.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "windows/UINetTipsSgl.h"

// The part of LoginManager that serves the screens: addresses and news from the web, and requests about accounts.

namespace {
constexpr char NewsDigest[] = "NewsJsonMD5"; // the MD5 of the news that were fetched last
}

Routine LoginManager::SetAnnouncement()
{
	if (!mLoginJosnData || mLoginJosnData->news_url.empty())
		co_return;
	const WebAnswer news = co_await AskForText(mLoginJosnData->news_url);
	UINetTipsSgl::Hidden();
	if (!news.error.empty() || news.text.empty())
		co_return;
	mNewsJosn = news.text;
	const std::string digest = Md5(news.text);
	const bool isNew = digest != Preferences::GetText(NewsDigest);
	Preferences::SetText(NewsDigest, digest);
	GlobalEventManager::GetInstance().SetEvent(EVENT_NEWS_RED, EventArgs_Mail_RedNotice{isNew});
}

Routine LoginManager::SetLive()
{
	if (!mLoginJosnData || mLoginJosnData->tv_url.empty())
		co_return;
	const WebAnswer live = co_await AskForText(mLoginJosnData->tv_url);
	UINetTipsSgl::Hidden();
	if (live.error.empty())
		mLiveInfoJosn = live.text;
	SendRequest(GSProto::CMD_MAIL_RED_NOTICE);
}

void LoginManager::SendQueryBindAccountRequest(
	int accountType, const std::string &strAccountID, const std::string &strChannel, const std::string &token)
{
	GSProto::GameAccount account;
	switch (accountType) {
	case GSProto::enAccountType_GOOGLE:
		account.strUUID = "google*" + strAccountID;
		account.googleAccount = GSProto::AccountGoogle{.strID = strAccountID, .strIDToken = token};
		break;
	case GSProto::enAccountType_GAMECENTER:
		account.strUUID = "apple*" + strAccountID;
		account.gameCenterAccount = GSProto::AccountGameCenter{.strPlayerID = strAccountID, .strAccessToken = token};
		break;
	case GSProto::enAccountType_CUSTOM:
		account.strUUID = strChannel + "*" + strAccountID;
		account.customAccount =
			GSProto::AccountCustom{.channelKey = strChannel, .userSid = strAccountID, .userToken = token};
		break;
	default:
		accountType = GSProto::enAccountType_Guest;
	}
	account.iAccountType = accountType;
	SendRequest(GSProto::CMD_QUERY_BINDACCOUNT, &GSProto::CSMessage::queryBindAccount,
		{.account = account, .bByGameAccount = true});
	UINetTipsSgl::Show();
}

void LoginManager::SendDelAccountRequest()
{
	SendRequest(GSProto::CMD_RS_DELACCOUNT);
}

void LoginManager::SendCDKeyCovertReward(const std::string &strCDKey)
{
	SendRequest(GSProto::CMD_CDKEY_COVERT, &GSProto::CSMessage::csConvertCDKey, {.strCDKey = strCDKey});
}

void LoginManager::CopyTextToClipBoard(const std::string &text)
{
	ThisDevice().SetClipboard(text);
}

void LoginManager::RemoveBannerContent()
{
	if (!mBannerList.empty())
		mBannerList.erase(mBannerList.begin());
}

void LoginManager::SendQueryAssetsRequest(float fDelay)
{
	CallLater<&LoginManager::QueryAssets>(fDelay);
}

void LoginManager::SendQueryAssetsRequest()
{
	if (OwnSystem<TankSystem>())
		TankSystem::SendQueryAssetsRequest();
}
