#include "social/MailMainScript.h"

#include "config/ItemFactory.h"
#include "config/MailFactory.h"
#include "config/ShopItemInfo.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/WidgetTouch.h"
#include "login/StartDocument.h"
#include "model/Ledger.h"
#include "model/ServerEvents.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "net/Request.h"
#include "screens/home/UIBubblesScript.h"
#include "social/MailItemScript.h"
#include "social/MailText.h"
#include "ui/Links.h"
#include "ui/QVGridScript.h"
#include "ui/VornBagItemScript.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(MailMainScript, Open, mMailItemGrid, mMailListObj, mTools, mHaveMail, mDontHaveMail, mTitle, mValidity, mText,
	mTextView, mRewardRoot, mRewardItemTemplate, mGetBtn, mDelBtn, mUpdateBtn, mLink, mBack, OnLinkClick, OnGetAwards,
	OnGeAllAwards, OnDel, OnOneKeyDel, OnDelSelect, OnAllSelectClick, OnSelectReadClick, OnUpdateClick,
	OnMailCloseClick, OnCloseBackCall)

using GSProto::MailUnit;

namespace {
constexpr int KeptFor = 639;
constexpr int ChooseFirst = 1743;
constexpr int ChooseLetter = 59210;
constexpr int PresentsFirst = 59211;
constexpr int PresentRefused = 59212;
constexpr int Nothing = -1; // the index when no mail is selected

bool IsAttachmentMail(const MailUnit &mail)
{
	return !mail.szAttachment.empty();
}

bool IsNewer(const RecordRef<MailUnit> &one, const RecordRef<MailUnit> &other)
{
	return one->iSendSec != other->iSendSec ? one->iSendSec > other->iSendSec : one->strMailUUID < other->strMailUUID;
}

void TellRefusal(bool isTaken)
{
	if (!isTaken && UIRootCacheManager::GetFuncNoCreate<MailMainScript>())
		SampleTipsSgl::Open(TextOf(PresentRefused), TipsType::Warn);
}

void SendDelete(const std::vector<std::string> &mails)
{
	SendRequest(GSProto::CMD_MAIL_DELETE, &GSProto::CSMessage::csMailDelete, {.mailList = mails});
}
}

void MailMainScript::Open(const RecordRef<GSProto::CMD_MAIL_LIST_SC> &data)
{
	Ref<MailMainScript> window = UIRootCacheManager::GetFunc<MailMainScript>();
	if (!window)
		return;
	window->mData = data;
	window->SelectFirst();
}

void MailMainScript::OnCreated()
{
	GlobalEventManager &bus = GlobalEventManager::GetInstance();
	bus.SubscribeEvent(EVENT_MAIL_DELETE, Bind<&MailMainScript::HandleMailDelEvent>(this));
	bus.SubscribeEvent(EVENT_MAIL_GETATTACHMENT, Bind<&MailMainScript::HandleMailGetAttachEvent>(this));
	mMailItemGrid->onSetCell.Set(Bind<&MailMainScript::SetCell>(this));
	mMailItemGrid->onCellClick.Set(Bind<&MailMainScript::OnCellClick>(this));
	mBack->SetActive(UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroSetUp));
}

void MailMainScript::SelectFirst()
{
	std::ranges::sort(mData->mailList, IsNewer);
	mMailItemGrid->SetCount(int(mData->mailList.size()));
	Select(0);
}

void MailMainScript::Select(int index)
{
	nowSelectIndex = index;
	const bool hasMail = !mData->mailList.empty();
	if (const RecordRef<MailUnit> mail = Selected())
		Read(*mail);
	else
		ShowNothing();
	TellRedPoint();
	mHaveMail->SetActive(hasMail);
	mLink->SetActive(false);
	mMailListObj->SetActive(hasMail);
	for (const Ref<Object> &tool : mTools)
		tool->SetActive(mData->mailList.size() > 1);
	mDontHaveMail->SetActive(!hasMail);
	mMailItemGrid->SetCount(int(mData->mailList.size()), false);
	mMailItemGrid->SetAllCellNormal();
	if (nowSelectIndex != Nothing)
		mMailItemGrid->SetHightLight(nowSelectIndex, 0);
}

void MailMainScript::ShowNothing()
{
	mTitle->SetText("");
	mValidity->SetText("");
	mText->SetText(TextOf(ChooseLetter));
	mTextView->ResetPosition();
	ShowAttachments({});
	for (const Ref<Object> &button : {mUpdateBtn, mGetBtn, mDelBtn})
		button->SetActive(false);
}

void MailMainScript::TellRedPoint() const
{
	const bool hasNews = std::ranges::any_of(
		mData->mailList, [](const auto &mail) { return !mail->bHaveRead || IsAttachmentMail(*mail); });
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAIL_REDPOINT, EventArgs_Mail_RedNotice{hasNews});
}

void MailMainScript::Read(MailUnit &mail)
{
	if (!mail.bHaveRead)
		SendRequest(GSProto::CMD_MAIL_READ, &GSProto::CSMessage::csReadMail, {.strMailUUID = mail.strMailUUID});
	mail.bHaveRead = true;

	const auto [title, body] = MailText::Of(mail);
	mTitle->SetText(title);
	mText->SetText(body);
	mTextView->ResetPosition();
	const int hours = mail.iRemaindSec / 3600;
	mValidity->SetText(Format(TextOf(KeptFor), hours / 24, hours % 24));
	ShowAttachments(mail);
	const bool needsUpdate = MailText::AsksForUpdate(mail);
	mUpdateBtn->SetActive(needsUpdate);
	mGetBtn->SetActive(!needsUpdate && IsAttachmentMail(mail));
	mDelBtn->SetActive(!needsUpdate && !IsAttachmentMail(mail));
}

void MailMainScript::ShowAttachments(const MailUnit &mail)
{
	for (const Ref<Object> &old : mRewardRoot->GetObject().Children())
		DestroyNow(old);
	for (const auto &award : mail.szAttachment)
		if (const std::optional<ShopItemInfo> row = ItemFactory::GetInstance().GetShopItemInfo(*award)) {
			Ref<Object> cell = AddChild(mRewardRoot->GetObject(), mRewardItemTemplate);
			cell->SetLocalScale(Vec3(0.7f));
			cell->Get<VornBagItemScript>()->SetDisPlay(*row);
		}
	mRewardRoot->LayOut();
}

RecordRef<MailUnit> MailMainScript::Selected() const
{
	const auto &mails = mData->mailList;
	return nowSelectIndex >= 0 && nowSelectIndex < int(mails.size()) ? mails[nowSelectIndex] : RecordRef<MailUnit>();
}

void MailMainScript::SetCell(QVBaseCellScript &cell)
{
	static_cast<MailItemScript &>(cell).SetDisplay(mData->mailList.at(cell.Index()));
}

void MailMainScript::OnCellClick(QVBaseCellScript &cell)
{
	Select(cell.Index());
}

void MailMainScript::Remove(const std::string &uuid)
{
	std::erase_if(mData->mailList, [&](const auto &mail) { return mail->strMailUUID == uuid; });
}

void MailMainScript::HandleMailGetAttachEvent(const EventArgs_Mail_GetAttachment &event)
{
	Remove(event.uuid);
	// The next mail shows the same button: a second click would take its present, and delete it unread.
	WidgetTouch::AskAnew();
	SelectFirst();
}

void MailMainScript::HandleMailDelEvent(const EventArgs_Mail_Delete &event)
{
	if (!event.data)
		return;
	for (const std::string &uuid : event.data->mailList)
		Remove(uuid);
	for (const Ref<MailItemScript> &cell : Cells())
		cell->SetSelectBoxState(false);
	// Selects no mail: the next one must not count as read, nor be deleted, before the player wants it.
	Select(Nothing);
}

void MailMainScript::TakePresent(const MailUnit &mail, Vec3 from)
{
	if (mail.szAttachment.empty())
		return;
	Deal::Awards present;
	for (const auto &award : mail.szAttachment)
		present.push_back(*award);
	Ledger::Begin({.request = {.iCmd = GSProto::CMD_MAIL_GET_ATTACHMENT,
					   .csMailGetAttachment = GSProto::CMD_MAIL_GET_ATTACHMENT_CS{.strMailUUID = mail.strMailUUID}},
		.gift = present,
		.once = "mail " + mail.strMailUUID,
		.from = from,
		.onEnd = TellRefusal});
}

void MailMainScript::OnGetAwards()
{
	if (const RecordRef<MailUnit> mail = Selected())
		TakePresent(*mail, mGetBtn->Position());
}

void MailMainScript::OnGeAllAwards()
{
	for (const auto &mail : mData->mailList)
		TakePresent(*mail, mGetBtn->Position());
}

void MailMainScript::OnDel()
{
	if (const RecordRef<MailUnit> mail = Selected())
		SendDelete({mail->strMailUUID});
}

void MailMainScript::OnOneKeyDel()
{
	std::vector<std::string> mails;
	for (const auto &mail : mData->mailList)
		if (mail->bHaveRead && !IsAttachmentMail(*mail))
			mails.push_back(mail->strMailUUID);
	SendDelete(mails);
}

// Deletes the selected mails, except those with a present that has not been taken yet.
void MailMainScript::OnDelSelect()
{
	std::vector<std::string> mails;
	bool hasPresents = false;
	for (const Ref<MailItemScript> &cell : Cells()) {
		if (!cell->GetSelectState())
			continue;
		if (IsAttachmentMail(*cell->GetMailUnitData()))
			hasPresents = true;
		else
			mails.push_back(cell->GetMailUnitData()->strMailUUID);
	}
	if (hasPresents || mails.empty())
		SampleTipsSgl::Open(TextOf(hasPresents ? PresentsFirst : ChooseFirst));
	SendDelete(mails);
}

void MailMainScript::OnAllSelectClick()
{
	for (const Ref<MailItemScript> &cell : Cells())
		cell->SetSelectBoxState(true);
}

void MailMainScript::OnSelectReadClick()
{
	for (const Ref<MailItemScript> &cell : Cells())
		cell->SetSelectBoxState(cell->GetMailUnitData()->bHaveRead);
}

std::vector<Ref<MailItemScript>> MailMainScript::Cells() const
{
	std::vector<Ref<MailItemScript>> cells;
	for (const Ref<QVBaseCellScript> &cell : mMailItemGrid->Cells())
		cells.push_back(cell->GetObject().Get<MailItemScript>());
	return cells;
}

void MailMainScript::OnUpdateClick()
{
	if (const auto &document = *startDocument::accepted)
		ThisDevice().OpenAddress(document->app_update_url);
}

void MailMainScript::OnLinkClick()
{
	const RecordRef<MailUnit> mail = Selected();
	const auto &row = MailFactory::GetInstance().GetItem(mail ? mail->iMailId : 0);
	if (row)
		FollowLink(row->mLink);
}

void MailMainScript::HandleRewardOperaEvent(const std::vector<GSProto::AwardUnit> &rewardList)
{
	for (const GSProto::AwardUnit &award : rewardList) {
		const auto &item = ItemFactory::GetInstance().GetItem(award.iId);
		const auto &row = ShopFactory::GetInstance().GetShopItemByItemID(award.iId);
		if (award.iType != GSProto::enAwardType_Item || !item || item->mItemType != GSProto::enItemType_Chest || !row)
			continue;
		return ShopSystem::SendBuyShopItemRequest(row->mID);
	}
}

// Returns to the window below.
void MailMainScript::OnCloseBackCall()
{
	TellRedPoint();
	UIBubblesScript::DropMap();
	Close();
}

void MailMainScript::OnMailCloseClick()
{
	UIBubblesScript::DropMap();
	Close();
	UIRootCacheManager::Close(enFuncName_FenroSetUp);
}
