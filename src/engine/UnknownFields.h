#pragma once

#include "engine/Record.h"

// What a newer game has written into a record and this one does not know: the fields as they travelled, one behind the
// other. They go back with the record. Only one that another record or a table holds has room for them.
std::string *UnknownFields(const RecordInfo &info, void *heldRecord, bool create);

// None when there are none, unless they are to be created. Throws when the record itself is absent.
template <class T>
std::string *UnknownFields(const RecordRef<T> &record, bool create = false)
{
	return UnknownFields(T::Info(), &*record, create);
}
