#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// The texts of mails, by the kind of mail.
class MailFactory : public TableOwner<MailFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::MailItem> &GetItem(int iID) const { return mMailItemDic.Find(iID); }

private:
	ConfigTable<QVGame::Mail> mMailItemDic;
};
