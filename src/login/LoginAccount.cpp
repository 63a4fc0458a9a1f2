#include "board/BoardSession.h"
#include "config/PreRunManager.h"
#include "config/TextOf.h"
#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "core/VersionData.h"
#include "elements/CustomerOrders.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/NotesClaim.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "garden/BoardCounters.h"
#include "login/GardenChoice.h"
#include "login/GardenKeys.h"
#include "login/LoginEvents.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "login/UILogo.h"
#include "model/Actor.h"
#include "model/GameManager.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "platform/AdManager.h"
#include "platform/IAPTools.h"
#include "platform/NativeBridgeManager.h"
#include "records/gs_login.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "tutorial/GuideManager.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

// The part of LoginManager that signs in, and loads everything until the board opens: account, profile, assets,
// progress, tutorial.

namespace {
constexpr int Refused = 403; // CMD_RS_AUTH_SC::iReason
constexpr int NameRefused = 61580;
constexpr float NextAttempt = 0.2f; // seconds

void KeepProfile(const GSProto::AccountProfile &profile)
{
	const Preferences::Together together;
	Preferences::SetInt(LocalConstKey::Age, profile.iAge);
	Preferences::SetInt(LocalConstKey::HeadID, profile.iHeadId);
	Preferences::SetInt(LocalConstKey::Sex, profile.iSex);
	Preferences::SetText(LocalConstKey::Signature, profile.strSignature);
	Preferences::SetText(LocalConstKey::NickName, profile.strName);
	Preferences::SetText(LocalConstKey::Country, profile.strFlag);
}
}

GSProto::GameAccount LoginManager::GetGameAccount() const
{
	GSProto::GameAccount account{.strUUID = Preferences::GetText(LocalConstKey::UserUUID)};
	const bool isSignedInElsewhere = !mSSOUserID.empty();
	if (BuildSystemConfig::IsChannelBuild() || (isSignedInElsewhere && !mSSOType.empty())) {
		account.iAccountType = GSProto::enAccountType_CUSTOM;
		account.customAccount =
			GSProto::AccountCustom{.channelKey = mSSOType, .userSid = mSSOUserID, .userToken = mSSOToken};
	} else if (isSignedInElsewhere && BuildSystemConfig::BUILD_TARGET == BuildSystemConfig::TARGET_google) {
		account.iAccountType = GSProto::enAccountType_GOOGLE;
		account.googleAccount = GSProto::AccountGoogle{.strID = mSSOUserID};
	}
	return account;
}

// Requests the player's progress, which is the next step. OnProgress gets the answer.
void LoginManager::HandleAssetsEvent()
{
	OnStepAnswered(GSProto::CMD_QUERY_ASSETS);
	SendRequest(GSProto::CMD_QUERY_SEGMENT, &GSProto::CSMessage::querySegment, {.accountInfo = GetGameAccount()});
}

void LoginManager::SendRsReq()
{
	StartPingTick(0);
	if (!BuildSystemConfig::IsChannelBuild())
		return SendAuth();
	StopConnectTick();                                // the player may take his time
	NativeBridgeManager::GetInstance().SimpleLogin(); // HandleSDKMsgEvent gets the answer
}

// Two games that are started at once share one garden: the second waits until the first has its account.
void LoginManager::SendAuth()
{
	CancelCalls<&LoginManager::SendAuth>();
	if (!gardenKeys::MaySignIn())
		return CallLater<&LoginManager::SendAuth>(NextAttempt);
	GardenChoice::GetInstance().ForgetAnswer();
	const GSProto::GameAccount account = GetGameAccount();
	SendRequest(GSProto::CMD_RS_AUTH, &GSProto::CSMessage::reqAuth,
		{.accountInfo = account,
			.iVersion = VersionData::VersionString2Int(BuildSystemConfig::BUILD_VERSION),
			.plat = "android",
			.udid = ThisDevice().Model()});
	if (Ref<UILogo> logo = UILogo::GetInstanceWithoutCreate())
		logo->ShowAccount(account.strUUID);
}

void LoginManager::HandleSDKMsgEvent(const EventArgs_SDK_Msg &event)
{
	const SDKMessage &message = event.mSDKMessage;
	switch (message.mMsgType) {
	case enMessageType_Exit:
		UIMessageBoxSgl::PopHidden();
		if (message.mSucc)
			Quit();
		break;
	case enMessageType_Logout:
		ReturnToLogo();
		break;
	case enMessageType_Login:
		if (!message.mSucc)
			return GiveUpSignIn();
		mSSOType = NativeBridgeManager::GetInstance().GetChannel();
		mSSOUserID = message.userSid;
		mSSOToken = message.userToken;
		SendAuth();
		UINetTipsSgl::Show();
		break;
	default:
		break;
	}
}

void LoginManager::OnAuth(const GSProto::SCMessage &message)
{
	if (!message.scAuth) {
		LogError("CMD_RS_AUTH Failed");
		return;
	}
	LogInfo("CMD_RS_AUTH " + std::to_string(message.scAuth->iResult));
	ServerClock::m_ServerTimeMS = std::int64_t(message.scAuth->iTimeMilliseconds);
	if (message.scAuth->iResult != 0)
		OnAuthRefused(*message.scAuth);
	else if (IsOverOtherGarden(message.scAuth->strUUID))
		ReturnToLogo(); // the sign-in starts again there, without any data of the first garden
	else if (GardenChoice::GetInstance().IsRightGarden(message.scAuth))
		OnAuthAccepted(*message.scAuth);
	notesClaim::LetGo();
}

bool LoginManager::IsOverOtherGarden(const std::string &account)
{
	return !UILogo::GetInstanceWithoutCreate() && !account.empty() && !m_CurStrUUID->empty() &&
		   account != *m_CurStrUUID;
}

void LoginManager::WaitForPlayer()
{
	StopConnectTick();
	UINetTipsSgl::Hidden();
	if (Ref<UILogo> logo = UILogo::GetInstanceWithoutCreate())
		logo->WaitForPlayer(true);
}

void LoginManager::GoOn(const GSProto::CMD_RS_AUTH_SC &answer)
{
	WaitForSignIn();
	if (Ref<UILogo> logo = UILogo::GetInstanceWithoutCreate())
		logo->WaitForPlayer(false);
	OnAuthAccepted(answer);
}

void LoginManager::OnAuthAccepted(const GSProto::CMD_RS_AUTH_SC &answer)
{
	if (!answer.strUUID.empty())
		KeepIdentity(answer.strUUID, answer.bNewRole);
	AnalyticsManager::GetInstance().Event("user_login_ok");
	Preferences::SetInt(LocalConstKey::NewGuide, answer.bNewRole ? 1 : 0);
	if (answer.bNewRole)
		CreateProfile();
	else
		SendRequest(GSProto::CM_QUERY_ACCOUNT_PROFILE);
	if (BuildSystemConfig::IsChannelBuild())
		NativeBridgeManager::GetInstance().SimpleLoginDone(true, answer.strUUID, answer.strToken);
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_ON_RS_AUTH_OK);
}

void LoginManager::KeepIdentity(const std::string &account, bool isNew)
{
	if (account != *m_CurStrUUID) {
		m_CurStrUUID = account;
		BoardSession::GetInstance().ForgetPlayer();
		GuideManager::GetInstance().Clear();
		CustomerOrders::ForgetAll();
		IAPTools::GetInstance().mInited = false; // Init will deliver what this player has paid for
		if (GameManager::GetInstance().mActor)
			GameManager::GetInstance().CreateActorFromNet();
	}
	gardenKeys::Keep(account, mSSOUserID.empty());
	if (!mSSOUserID.empty())
		gardenKeys::Link(mSSOType, mSSOUserID, mSSOToken);
	if (isNew)
		AnalyticsManager::GetInstance().Register(account);
	AnalyticsManager::GetInstance().Login(account);
	AnalyticsManager::GetInstance().SetAccountType(mSSOType);
	AnalyticsManager::GetInstance().SetGameServer(std::to_string(Preferences::GetInt(LocalConstKey::ZoneId)));
}

void LoginManager::CreateProfile()
{
	UINetTipsSgl::Hidden();
	Preferences::SetInt(LocalConstKey::DoubleRocker, 0);
	SendRequest(GSProto::CM_SET_ACCOUNT_PROFILE, &GSProto::CSMessage::csSetProfile,
		{.profile = GSProto::AccountProfile{.strName = "PLAYER" + std::to_string(RandomInt(123456, 987654)),
			 .iHeadId = 1,
			 .iSex = 1,
			 .strFlag = Preferences::GetText(LocalConstKey::Country)},
			.bCreate = true});
}

void LoginManager::OnAuthRefused(const GSProto::CMD_RS_AUTH_SC &answer)
{
	AnalyticsManager::GetInstance().Event("user_login_fail");
	const bool isClosed = mLoginJsonData && mLoginJsonData->IsInMaintenance();
	const std::string text = TextOf(isClosed                    ? enLanguage::KEY_DOWNLOAD_SERVERBUSY_TIPS
									: answer.iReason == Refused ? enLanguage::KEY_STR_2511
																: enLanguage::KEY_STR_1938);
	SampleTipsSgl::Open(text);
	if (BuildSystemConfig::IsChannelBuild())
		NativeBridgeManager::GetInstance().SimpleLoginDone(false, text, "");
	GiveUpSignIn();
}

// Returns to the form with the other ways to sign in. Only the logo scene has it.
void LoginManager::GiveUpSignIn()
{
	StopConnectTick();
	notesClaim::LetGo();
	if (Ref<UILogo> logo = UILogo::GetInstanceWithoutCreate())
		logo->ShowLoginForm();
	else
		ReturnToLogo();
}

void LoginManager::OnProfile(const GSProto::SCMessage &message)
{
	if (!message.scQueryProfile || message.scQueryProfile->iResult != 0 || !message.scQueryProfile->profile) {
		LogError("the profile cannot be fetched");
		SampleTipsSgl::Open(PreRunManager::GetInstance().GetText(startText::NoProfile), TipsType::Warn);
		return GiveUpSignIn();
	}
	KeepProfile(*message.scQueryProfile->profile);
	OnLoginSuccess();
}

// Also called with the answer to a new name that the player has chosen.
void LoginManager::OnProfileSet(const GSProto::SCMessage &message)
{
	UINetTipsSgl::Hidden();
	if (!message.scSetProfile || message.scSetProfile->iResult != 0 || !message.scSetProfile->profile) {
		LogError("the profile cannot be set");
		if (OwnProfile())
			SampleTipsSgl::Open(TextOf(NameRefused), TipsType::Warn);
		return;
	}
	KeepProfile(*message.scSetProfile->profile);
	AnalyticsManager::GetInstance().SetAccountName(message.scSetProfile->profile->strName);
	if (message.scSetProfile->bCreate)
		return OnLoginSuccess();
	if (const RecordRef<PlayInfoData> own = OwnProfile()) {
		own->mName = message.scSetProfile->profile->strName;
		OwnPlayer::Get()->SetPlayInfoData(own);
	}
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_REFRESH_HOMEUI, EventArgs_HomeInfo());
}

void LoginManager::OnLoginSuccess()
{
	GameManager &game = GameManager::GetInstance();
	if (!game.mActor)
		game.CreateActorFromNet();
	BoardCounters::GetInstance().ResetProps();
	if (const RecordRef<PlayInfoData> profile = OwnProfile()) {
		// Entries of PlayerNotes belong to an account, and some are read before the rest of the profile has come.
		profile->mUUID = Preferences::GetText(LocalConstKey::UserUUID);
		if (!BoardCounters::GetInstance().IsKnown(eP_Exp))
			profile->mPlayerLevel = 0;
		TankSystem::SendQueryAssetsRequest(); // its answer starts the request for the progress
		PlayerSystem::SendQueryPlayerInfoRequest(Preferences::GetText(LocalConstKey::UserUUID));
		PlayerSystem::SendQuerySevenDayawardRequest(); // a day may have begun meanwhile
		PlayerSystem::SendTaskRequest();               // a screen's question may have been lost with the old connection
	}
	if (!IAPTools::GetInstance().mInited)
		IAPTools::GetInstance().Init();
}

void LoginManager::OnProgress(const GSProto::SCMessage &message)
{
	if (!message.scSegment)
		return;
	UINetTipsSgl::Hidden();
	StopConnectTick();
	StopReLoginTips();
	const GSProto::AccountSegment &progress = *message.scSegment->segmentInfo;
	Preferences::SetInt(LocalConstKey::CurSegmentID, progress.iSegment);
	Preferences::SetInt(LocalConstKey::CurTeamSegmentID, progress.iTeamSegment);
	if (const std::string &account = message.scSegment->accountInfo->strUUID; !account.empty())
		Preferences::SetText(LocalConstKey::UserUUID, account);
	PlayerSystem::SendRedNoticeRequest();
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile) {
		LogError("playInfoData is null");
		return;
	}
	LogInfo("msg.scUpdateGuideStep.iGuideStep:" + std::to_string(progress.iGuideStep));
	profile->mGuideStep = OpenFunctions::TakeBits(profile->mGuideStep, progress.iGuideStep);
	profile->mInvitationCode = progress.strInvitationCode;
	profile->mInvitationList = progress.lstInvitationList;
	profile->mPVENodeID = progress.iGamePVENodeID;
	profile->mFeatures = progress.iFeatures;
	profile->mSeasonPoints = progress.iValiantPoint;
	profile->mPveBossDataList = progress.lstGamePVEData;
	profile->mPveDataList = progress.lstGamePVEDataNormal;
	profile->mExoticList = progress.lstGameExoticData;
	OwnPlayer::Get()->SetPlayInfoData(profile);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_GLOBAL_SEGMENT_EVENT, EventArgs_AchievementInfo{message.scSegment});
}

void LoginManager::OnTutorialAnswer(const GSProto::SCMessage &message)
{
	if (!message.scReqIfSkipGuid)
		return;
	mIsGuide = !message.scReqIfSkipGuid->bSkipGuid && !message.scReqIfSkipGuid->bCurGuidFinish;
	if (mIsGuide) {
		LogInfo("Wait for guide battle");
		return;
	}
	if (!AdManager::IsShowGDPRTip && Preferences::GetText(LocalConstKey::FenroPrivacyPolicyInit).empty()) {
		AdManager::GetInstance().SetPersonalInformation(true);
		Preferences::SetText(LocalConstKey::FenroPrivacyPolicyInit, "true");
	}
	LoadMainScene();
}
