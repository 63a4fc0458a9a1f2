#pragma once

#include "engine/Record.h"

#include <string_view>

// Saves a whole record on this device: one entry of the Preferences, "name.field", for each of its texts and numbers.
struct PlayerPrefsExtend {
	static void Save(std::string_view name, const AnyRecord &o);
	// Returns a record with the saved values. Fields that were never saved keep their defaults.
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
