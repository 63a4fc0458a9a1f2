#include "config/HelpInforFactory.h"

#include "config/TableOwnerMaking.h"

template class TableOwner<HelpInforFactory>;

void HelpInforFactory::Initlize()
{
	mHelpDic.Load();
}
