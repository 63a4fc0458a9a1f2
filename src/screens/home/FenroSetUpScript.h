#pragma once

#include "engine/services/SignIn.h"
#include "windows/FenroUI.h"

class Button;
class FenroSaveOnThisDeviceScript;
class Grid;
class Label;
struct EventArgs_BindAccountInfo;
struct EventArgs_Mail_RedNotice;

// The settings: sound, music and language, who the player is, and the accounts of other services that can be linked to
// the garden.
class FenroSetUpScript : public FenroUI {
public:
	static void Open();
	static void Close() { UIRootCacheManager::Close<FenroSetUpScript>(); }

	// Links the player's garden to an account of another service. If that account already has a garden, the window asks
	// which of the two is wanted.
	void BindCurrentAccountToSSO(const std::string &type, const std::string &userId, const std::string &token);

protected:
	void OnCreated() override;

private:
	void Refresh();
	void ShowAccounts();

	void OnSoundClick();
	void OnMusicClick();
	void OnLanguageClick();
	void OnMailClick();
	void OnGDPRClick();
	void OnCopyClick();
	void OnLoginClick();
	void OnCloseLoginClick();
	void OnGamesServiceClick();
	void OnSocialNetworkClick();
	void OnDropOut();
	void Test(); // back to the first screen

	static void OnGamesServiceAnswer(bool isSignedIn);
	static void OnSocialNetworkAnswer(const SocialNetwork::Answer &answer);

	void HandleLanguageEvent() { Refresh(); }
	void HandleQueryBindAccountEvent(const EventArgs_BindAccountInfo &event);
	void HandleDoBindAccountEvent(const EventArgs_BindAccountInfo &event);
	void HandleMailNoticeEvent(const EventArgs_Mail_RedNotice &news);
	void SendBindAccountRequest();
	void StopWaiting();

	friend FenroSaveOnThisDeviceScript;
	// Changes over to the garden of the account that was to be linked.
	void GoOver() const;

	// Filled in by the template.
	Ref<Object> mSound, mMusic;
	Ref<Button> mGamesService, mSocialNetwork;
	Ref<Label> mLabelLanguage;
	Ref<Label> mLabelUUID;
	Ref<Label> mLabelChannelID; // the linked account
	Ref<Object> mLoginObj;      // where accounts are linked
	Ref<Grid> mDoors;           // mail, accounts and privacy, one below the other
	Ref<Object> mMailObj;
	Ref<FenroSaveOnThisDeviceScript> mFenroSaveOnThisDevice;

	// The account that is being linked.
	std::string mSSOType;
	std::string mSSOUserID;
	std::string mSSOToken;

	DESCRIBED(FenroSetUpScript, FenroUI)
};
