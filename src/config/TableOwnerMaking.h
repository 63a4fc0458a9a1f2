#pragma once

#include "config/TableOwner.h"
#include "engine/PerRun.h"

// For the source file of each class that owns tables:
//
//     template class TableOwner<SoundManager>;
template <class T>
T &TableOwner<T>::GetInstance()
{
	static PerRun<T> instance;
	return *instance;
}
