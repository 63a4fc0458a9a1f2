#pragma once

#include "config/TableOwner.h"
#include "engine/PerRun.h"

// Included by the source file of each class that owns tables, which instantiates the owner:
//
//     template class TableOwner<SoundManager>;
template <class T>
T &TableOwner<T>::GetInstance()
{
	static PerRun<T> instance;
	return *instance;
}
