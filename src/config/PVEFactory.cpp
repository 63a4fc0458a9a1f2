#include "config/PVEFactory.h"

void PVEFactory::Initlize(bool bIsEditor)
{
	const TableSource source = bIsEditor ? TableSource::BuiltIn : TableSource::Bundle;
	mPvELevelItemDic.Load(source);
	mPvERobotItemDic.Load(source);
}
