#include "social/MailFactory.h"

void MailFactory::Initlize()
{
	LoadTables(mMailItemDic);
}
