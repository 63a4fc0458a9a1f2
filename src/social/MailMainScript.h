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

// The window with the player's mail: the list, newest first, and beside it the selected mail with its attachments. It
// opens when the server sends the list (CMD_MAIL_LIST).
class MailMainScript : public FenroUI {
public:
	static void Open(const RecordRef<GSProto::CMD_MAIL_LIST_SC> &data);
	static void Close() { UIRootCacheManager::Close<MailMainScript>(); }
	// Takes the present of a mail, if the server allows it; the mail is then deleted. Icons fly from a place on the
	// screen.
	static void TakePresent(const GSProto::MailUnit &mail, Vec3 from);
	// Opens the first chest among the rewards of a mail.
	static void HandleRewardOperaEvent(const std::vector<GSProto::AwardUnit> &rewardList);

protected:
	void OnCreated() override;

private:
	void SelectFirst(); // selects the first mail of a list that has changed
	void Select(int index);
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
	std::vector<Ref<Object>> mTools; // the buttons for several mails at once
	Ref<Object> mHaveMail;           // shows the selected mail
	Ref<Object> mDontHaveMail;
	Ref<Label> mTitle, mValidity, mText;
	Ref<ScrollView> mTextView;
	Ref<Grid> mRewardRoot;
	Ref<Object> mRewardItemTemplate;
	Ref<Object> mGetBtn, mDelBtn, mUpdateBtn;
	Ref<Object> mLink; // hidden: mails do not offer links yet
	Ref<Object> mBack; // the button that returns to the settings

	RecordRef<GSProto::CMD_MAIL_LIST_SC> mData;
	int nowSelectIndex = 0; // -1 after a deletion

	DESCRIBED(MailMainScript, FenroUI)
};
