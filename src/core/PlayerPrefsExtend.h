#pragma once

#include "engine/Record.h"

#include <string_view>

// Keeps a whole record on this device: a note in the Preferences for each of its texts and numbers, "name.field".
struct PlayerPrefsExtend {
	static void Save(std::string_view name, const AnyRecord &o);
	// A new record; what was never kept has its starting value.
	template <class T>
	static T GetValue(std::string_view name)
	{
		T o;
		Read(name, o);
		return o;
	}
	template <class T>
	static void Del(std::string_view name)
	{
		Forget(name, T::Info());
	}

private:
	static void Read(std::string_view name, AnyRecord o);
	static void Forget(std::string_view name, const RecordInfo &info);
};
