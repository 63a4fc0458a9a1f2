#include "engine/Preferences.h"

#include "engine/Files.h"
#include "engine/Log.h"

#include <nlohmann/json.hpp>

#include <cstdio>
#include <filesystem>
#include <map>
#include <variant>

namespace {
using Note = std::variant<int, float, std::string>;

std::map<std::string, Note, std::less<>> notes;
std::string path;
bool hasFailed = false;

Note NoteFrom(const nlohmann::json &value)
{
	if (value.is_number_integer())
		return value.get<int>();
	if (value.is_number())
		return value.get<float>();
	return value.get<std::string>();
}

void Read(const std::string &content)
{
	const nlohmann::json json = nlohmann::json::parse(content);
	std::map<std::string, Note, std::less<>> read;
	for (const auto &[key, value] : json.get_ref<const nlohmann::json::object_t &>())
		read[key] = NoteFrom(value);
	notes = std::move(read);
}

void SetAside(const std::string &reason)
{
	const std::string aside = path + ".damaged";
	std::rename(path.c_str(), aside.c_str());
	LogError("the preferences could not be read and begin anew; the old file is now " + aside + " (" + reason + ")");
}

void Write()
{
	if (path.empty())
		return;
	nlohmann::json content = nlohmann::json::object();
	for (const auto &[key, note] : notes)
		std::visit([&, &key = key](const auto &value) { content[key] = value; }, note);
	const bool isWritten =
		WriteFile(path, content.dump(1, '\t', false, nlohmann::json::error_handler_t::replace) + "\n");
	if (!isWritten && !hasFailed)
		LogError("the preferences cannot be written to " + path + "; changes last until the game ends");
	hasFailed = !isWritten;
}

template <class T>
const T *Find(std::string_view key)
{
	auto note = notes.find(key);
	return note == notes.end() ? nullptr : std::get_if<T>(&note->second);
}

void Set(std::string_view key, Note value)
{
	auto [note, isNew] = notes.try_emplace(std::string(key));
	if (!isNew && note->second == value)
		return;
	note->second = std::move(value);
	Write();
}
}

int Preferences::GetInt(std::string_view key, int otherwise)
{
	const int *value = Find<int>(key);
	return value ? *value : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise)
{
	const float *value = Find<float>(key);
	return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise)
{
	const std::string *value = Find<std::string>(key);
	return value ? *value : std::string(otherwise);
}

bool Preferences::Has(std::string_view key)
{
	return notes.contains(key);
}

void Preferences::SetInt(std::string_view key, int value)
{
	Set(key, value);
}

void Preferences::SetFloat(std::string_view key, float value)
{
	Set(key, value);
}

void Preferences::SetText(std::string_view key, std::string_view value)
{
	Set(key, std::string(value));
}

void Preferences::Delete(std::string_view key)
{
	auto note = notes.find(key);
	if (note == notes.end())
		return;
	notes.erase(note);
	Write();
}

void Preferences::Open(const std::string &file)
{
	Close();
	path = file;
	if (!std::filesystem::exists(file))
		return;
	try {
		Read(ReadFile(file).value());
	} catch (const std::exception &error) {
		SetAside(error.what());
	}
}

void Preferences::Close()
{
	notes.clear();
	path.clear();
	hasFailed = false;
}
