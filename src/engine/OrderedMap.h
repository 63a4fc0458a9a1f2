#pragma once

#include <list>
#include <stdexcept>
#include <unordered_map>
#include <utility>

// A map that is iterated in the order in which its keys were added; a replaced entry keeps its place. It is used like
// the standard maps. Entries stay where they are in memory until they are erased, even when other entries are added or
// erased.
template <class Key, class Entry>
class OrderedMap {
	using List = std::list<std::pair<const Key, Entry>>;

public:
	using value_type = typename List::value_type;
	using iterator = typename List::iterator;
	using const_iterator = typename List::const_iterator;

	OrderedMap() = default;
	OrderedMap(std::initializer_list<value_type> entries)
	{
		for (const auto &[key, entry] : entries)
			(*this)[key] = entry;
	}
	OrderedMap(const OrderedMap &other) : mEntries(other.mEntries) { IndexAll(); }
	OrderedMap(OrderedMap &&other) noexcept { swap(other); }
	OrderedMap &operator=(OrderedMap other) noexcept
	{
		swap(other);
		return *this;
	}
	void swap(OrderedMap &other) noexcept
	{
		mEntries.swap(other.mEntries);
		mPlaces.swap(other.mPlaces);
	}

	Entry &operator[](const Key &key)
	{
		auto place = find(key);
		if (place == end())
			place = Append(key);
		return place->second;
	}
	// Throws when the key is missing.
	const Entry &at(const Key &key) const
	{
		auto place = find(key);
		if (place == end())
			throw std::out_of_range("no entry with this key");
		return place->second;
	}
	Entry &at(const Key &key) { return const_cast<Entry &>(std::as_const(*this).at(key)); }

	bool contains(const Key &key) const { return mPlaces.contains(key); }
	iterator find(const Key &key)
	{
		auto place = mPlaces.find(key);
		return place == mPlaces.end() ? end() : place->second;
	}
	const_iterator find(const Key &key) const { return const_cast<OrderedMap *>(this)->find(key); }

	// Returns how many entries were erased: 0 or 1.
	std::size_t erase(const Key &key)
	{
		auto place = find(key);
		if (place == end())
			return 0;
		erase(place);
		return 1;
	}
	iterator erase(iterator place)
	{
		mPlaces.erase(place->first);
		return mEntries.erase(place);
	}
	void clear()
	{
		mPlaces.clear();
		mEntries.clear();
	}

	std::size_t size() const { return mEntries.size(); }
	bool empty() const { return mEntries.empty(); }
	iterator begin() { return mEntries.begin(); }
	iterator end() { return mEntries.end(); }
	const_iterator begin() const { return mEntries.begin(); }
	const_iterator end() const { return mEntries.end(); }
	// Returns the entry that was added last.
	value_type &back() { return mEntries.back(); }
	const value_type &back() const { return mEntries.back(); }

	bool operator==(const OrderedMap &other) const { return mEntries == other.mEntries; }

private:
	iterator Append(const Key &key)
	{
		auto place =
			mEntries.emplace(mEntries.end(), std::piecewise_construct, std::forward_as_tuple(key), std::tuple<>());
		mPlaces.emplace(key, place);
		return place;
	}

	void IndexAll()
	{
		for (auto place = mEntries.begin(); place != mEntries.end(); ++place)
			mPlaces.emplace(place->first, place);
	}

	List mEntries;
	std::unordered_map<Key, iterator> mPlaces;
};
