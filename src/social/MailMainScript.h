#pragma once

#include "records/gs_mail.h"
#include "records/gs_shared.h"
#include "windows/FenroUI.h"

class Grid;
class Label;
class MailItemScript;
class QVBaseCellScript;
class QVGridScript;
class ScrollView;
struct EventArgs_Mail_Delete;
struct EventArgs_Mail_GetAttachment;

// The player's mail: the list, newest first, and beside it the one that is being read, with what is attached to it.
// Asking the server for the list (CMD_MAIL_LIST) opens the window.
class MailMainScript : public FenroUI {
public:
	static void Open(const RecordRef<GSProto::CMD_MAIL_LIST_SC> &data);
	static void Close() { UIRootCacheManager::Close<MailMainScript>(); }
	// Takes the present of a mail, if the server allows it, and deletes the mail. Icons fly from a place on the screen.
	static void TakePresent(const GSProto::MailUnit &mail, Vec3 from);
	// Opens the first chest among the rewards of a mail.
	static void HandleRewardOperaEvent(const std::vector<GSProto::AwardUnit> &rewardList);

protected:
	void OnCreated() override;

private:
	void SelectFirst(); // of a list that has changed
	void Select(int index);
	void ShowTools();
	void ShowNothing();
	void TellRedPoint() const;
	void Read(GSProto::MailUnit &mail);
	void ShowAttachments(const GSProto::MailUnit &mail);
	void Remove(const std::string &uuid);
	RecordRef<GSProto::MailUnit> Selected() const;
	std::vector<Ref<MailItemScript>> Cells() const;

	void SetCell(QVBaseCellScript &cell);
	void OnCellClick(QVBaseCellScript &cell);
	void HandleMailGetAttachEvent(const EventArgs_Mail_GetAttachment &event);
	void HandleMailDelEvent(const EventArgs_Mail_Delete &event);

	void OnGetAwards();
	void OnGeAllAwards();
	void OnDel();
	void OnOneKeyDel();
	void OnDelSelect();
	void OnAllSelectClick();
	void OnSelectReadClick();
	void OnUpdateClick();
	void OnLinkClick();
	void OnMailCloseClick();
	void OnCloseBackCall();

	// Filled in by the template.
	Ref<QVGridScript> mMailItemGrid;
	Ref<Object> mMailListObj;
	Ref<Object> mHaveMail; // where a mail is read
	Ref<Object> mDontHaveMail;
	Ref<Label> mTitle, mValidity, mText;
	Ref<ScrollView> mTextView;
	Ref<Grid> mRewardRoot;
	Ref<Object> mRewardItemTemplate;
	Ref<Object> mGetBtn, mDelBtn, mUpdateBtn;
	Ref<Object> mLink; // mails do not offer theirs yet
	Ref<Object> mBack; // to the settings

	RecordRef<GSProto::CMD_MAIL_LIST_SC> mData;
	int nowSelectIndex = 0; // -1 after a deletion

	DESCRIBED(MailMainScript, FenroUI)
};
