#include "social/MailItemScript.h"

#include "engine/DateTime.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "social/MailText.h"

DESCRIBE(MailItemScript, mBg, mMailState, mSelectBox, mTitle, mDate, OnSelectBoxClick)

void MailItemScript::SetDisplay(const RecordRef<GSProto::MailUnit> &data)
{
	if (!mData || mData->strMailUUID != data->strMailUUID)
		SetSelectBoxState(false);
	mData = data;
	const bool hasNews = !data->bHaveRead || !data->szAttachment.empty();
	mMailState->SetSprite(hasNews ? "ic_mail_att" : "ic_mail_att_empty");
	mTitle->SetText(MailText::TitleOf(*data));
	const std::string sent = DateTime::UnixStart().PlusSeconds(double(data->iSendSec)).ToLocal().ToText();
	mDate->SetText(sent.substr(0, sent.find(' ')));
}

void MailItemScript::SetNormal()
{
	mBg->SetColor({1, 1, 1, 1});
}

void MailItemScript::SetHightLight()
{
	mBg->SetColor({1, 0.86f, 0.55f, 1});
}

void MailItemScript::SetSelectBoxState(bool isSelected)
{
	bIsSelect = isSelected;
	mSelectBox->SetSprite(isSelected ? "bg_progress_1_check" : "bg_progress_1_uncheck");
}
