#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <vector>

// A list or a map that can be written as JSON and read back: `nlohmann::json(wrapped)` and
// `json.get<Serialization<int>>()`.
template <class... Content>
class Serialization;

template <class T>
class Serialization<T> {
public:
	Serialization() = default;
	explicit Serialization(std::vector<T> target) : target(std::move(target)) {}

	const std::vector<T> &ToList() const { return target; }
	void Clear() { target.clear(); }

private:
	std::vector<T> target;

	NLOHMANN_DEFINE_TYPE_INTRUSIVE(Serialization, target)
};

// A map becomes two lists. If one is longer than the other, its rest is ignored.
template <class TKey, class TValue>
class Serialization<TKey, TValue> {
public:
	Serialization() = default;
	explicit Serialization(std::map<TKey, TValue> target) : target(std::move(target)) {}

	const std::map<TKey, TValue> &ToDictionary() const { return target; }

private:
	friend void to_json(nlohmann::json &json, const Serialization &map)
	{
		json = {{"keys", nlohmann::json::array()}, {"values", nlohmann::json::array()}};
		for (const auto &[key, value] : map.target) {
			json["keys"].push_back(key);
			json["values"].push_back(value);
		}
	}
	friend void from_json(const nlohmann::json &json, Serialization &map)
	{
		const auto keys = json.at("keys").get<std::vector<TKey>>();
		const auto values = json.at("values").get<std::vector<TValue>>();
		map.target.clear();
		for (std::size_t i = 0; i < std::min(keys.size(), values.size()); i++)
			map.target[keys[i]] = values[i];
	}

	std::map<TKey, TValue> target;
};
