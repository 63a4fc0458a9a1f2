#include "config/MailFactory.h"

void MailFactory::Initlize()
{
	LoadTables(mMailItemDic);
}
