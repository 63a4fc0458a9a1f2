#include "model/MailFactory.h"

void MailFactory::Initlize()
{
	LoadTables(mMailItemDic);
}
