#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// Help texts.
class HelpInforFactory : public TableOwner<HelpInforFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::HelpInforItem> &GetItem(int iID) const { return mHelpDic.Find(iID); }
	const std::vector<RecordRef<QVGame::HelpInforItem>> &GetAllHelpInforItemList() const { return mHelpDic.Rows(); }

private:
	ConfigTable<QVGame::HelpInfor> mHelpDic;
};
