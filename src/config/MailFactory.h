#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// What mails say, by their kind.
class MailFactory : public TableOwner<MailFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::MailItem> &GetItem(int iID) const { return mMailItemDic.Find(iID); }

private:
	ConfigTable<QVGame::Mail> mMailItemDic;
};
