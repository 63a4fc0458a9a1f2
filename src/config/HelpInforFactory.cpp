#include "config/HelpInforFactory.h"

void HelpInforFactory::Initlize()
{
	mHelpDic.Load();
}
