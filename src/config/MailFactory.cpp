#include "config/MailFactory.h"

#include "config/TableOwnerMaking.h"

template class TableOwner<MailFactory>;

void MailFactory::Initlize()
{
	LoadTables(mMailItemDic);
}
