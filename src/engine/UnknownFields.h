#pragma once

#include "engine/Record.h"

// Returns the fields that a newer game has written into a record and that this one does not know, in their binary form.
// They are written back with the record. Only a record that is held by a RecordRef has room for them.
std::string *UnknownFields(const RecordInfo &info, void *heldRecord, bool create);

// Returns null when there are none, unless `create` is set. Throws when the record itself is absent.
template <class T>
std::string *UnknownFields(const RecordRef<T> &record, bool create = false)
{
	return UnknownFields(T::Info(), &*record, create);
}
