#include "login/QVZoneList.h"

#include "config/PreRunManager.h"
#include "config/enLanguage.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/ui/Label.h"
#include "login/LoginEvents.h"
#include "login/LoginManager.h"
#include "login/QVZoneItem.h"

DESCRIBE(QVZoneList, mDropList, mCurZone, mZones, mLabelGuest, mLabelSocialSSO, mLabelAccount, mLoginBtns,
	OnCloseDropListClick)

namespace {
constexpr int mMaxFrame = 10;
}

void QVZoneList::OnStart()
{
	const PreRunManager &texts = PreRunManager::GetInstance();
	mLabelGuest->SetText(texts.GetText(enLanguage::KEY_LOGIN_GUEST));
	mLabelSocialSSO->SetText(texts.GetText(enLanguage::KEY_LOGIN_FACEBOOK));
	mLabelAccount->SetText(texts.GetText(enLanguage::KEY_LOGIN_GOOGLE));
	if (BuildSystemConfig::BUILD_TARGET != BuildSystemConfig::TARGET_banshu)
		return;
	// Reviewers sign in as guests only.
	for (std::size_t i = 1; i < mLoginBtns.size(); i++)
		mLoginBtns[i]->SetActive(false);
	const Vec3 place = mLoginBtns.at(0)->LocalPosition();
	mLoginBtns[0]->SetLocalPosition({0, place.y, place.z});
}

void QVZoneList::Open()
{
	mCurZone->onClickEvent = Bind<&QVZoneList::OnZoneClicked>(this);
	for (const Ref<QVZoneItem> &row : mZones)
		row->onClickEvent = Bind<&QVZoneList::OnZoneChanged>(this);
	SelectZone(Preferences::GetInt(LocalConstKey::ZoneId, -1));
	mDropList->SetActive(false);
	GetObject().SetActive(true);
}

const NetZone &QVZoneList::GetSelectedZone() const
{
	return mCurZone->GetData();
}

void QVZoneList::SelectZone(int id)
{
	const LoginManager &login = LoginManager::GetInstance();
	if (login.mZones.empty())
		return;
	const NetZone *zone = login.GetNetZone(id);
	if (!zone) {
		zone = &login.mZones[0];
		Preferences::SetInt(LocalConstKey::ZoneId, zone->mId);
	}
	mCurZone->SetDisplay(*zone, false);
}

// Updates the rows every few frames, as the measured delays arrive one after the other.
void QVZoneList::OnFrame()
{
	if (mCurFrame == 0)
		SetDisplay();
	mCurFrame = mCurFrame < mMaxFrame ? mCurFrame + 1 : 0;
}

void QVZoneList::SetDisplay()
{
	const std::vector<NetZone> &zones = LoginManager::GetInstance().mZones;
	const int chosen = Preferences::GetInt(LocalConstKey::ZoneId, -1);
	SelectZone(chosen); // a measurement may have chosen another one
	for (std::size_t i = 0; i < mZones.size() && !zones.empty(); i++) {
		if (i >= zones.size()) {
			mZones[i]->GetObject().SetActive(false);
			continue;
		}
		mZones[i]->SetDisplay(zones[i], zones[i].mId == chosen);
		mZones[i]->SetFastState(i == 0);
	}
}

void QVZoneList::OnZoneClicked(const NetZone &)
{
	mDropList->SetActive(!mDropList->IsActive());
	if (!mDropList->IsActive())
		return;
	SetDisplay();
	LoginManager::GetInstance().TestHosts();
}

void QVZoneList::OnZoneChanged(const NetZone &zone)
{
	mDropList->SetActive(false);
	mCurZone->SetDisplay(zone, false);
	Preferences::SetInt(LocalConstKey::ZoneId, zone.mId);
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_ZONE_CHANGE, EventArgs_ZoneChange{zone.mId});
}

void QVZoneList::OnCloseDropListClick()
{
	mDropList->SetActive(false);
}
