#include "ui/MessageBoxData.h"

#include "config/LocManager.h"
#include "engine/Text.h"

namespace {
// The texts of a box that offers more: its title, and the name of what is missing.
struct Shortage {
	int title;
	int name;
};
Shortage ShortageOf(enMessageGetMoreType type)
{
	switch (type) {
	case enMessageGetMoreType::enType_Piece:
		return {enLanguage::KEY_STR_563, enLanguage::KEY_JIESUAN_TITLE13};
	case enMessageGetMoreType::enType_SkillPiece:
		return {enLanguage::KEY_RUNE_NAME10, enLanguage::KEY_RUNE_NAME11};
	case enMessageGetMoreType::enType_Gold:
		return {enLanguage::KEY_NOGOLD_TIP, enLanguage::KEY_GOLD_NAME};
	case enMessageGetMoreType::enType_Diamond:
		return {enLanguage::KEY_MESSAGEBOX_NODIAMIND, enLanguage::KEY_DIAMOND_NAME};
	default:
		return {};
	}
}
}

MessageBoxData MessageBoxData::GetMore(enMessageGetMoreType type)
{
	const LocManager &texts = LocManager::GetInstance();
	const Shortage shortage = ShortageOf(type);
	return {.mMessageBoxType = enMessageBoxType::enType_OK_CANCEL,
		.mTitle = texts.GetText(shortage.title),
		.mContent = Format(texts.GetText(enLanguage::KEY_MESSAGEBOX_NOGOLDMES), texts.GetText(shortage.name)),
		.mLeftBtnDes = texts.GetText(enLanguage::KEY_FEEDBACK_CANCEL),
		.mRightBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_NOGOLDBUTTON)};
}
