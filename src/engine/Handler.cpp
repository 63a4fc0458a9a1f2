#include "engine/Handler.h"

#include <unordered_map>

namespace {
constexpr int SearchLimit = 16; // a list of fewer handlers is searched from its end
}

void SharedFunction::LetGo() noexcept
{
	if (--mBody->holders == 0)
		delete mBody;
}

struct AnyMulticast::Places {
	struct Hash {
		std::size_t operator()(const AnyHandler &handler) const
		{
			return std::hash<void *>()(handler.mObject) * 31 +
				   std::hash<void *>()(reinterpret_cast<void *>(handler.mCall));
		}
	};
	std::unordered_map<AnyHandler, int, Hash> of;
};

AnyMulticast::AnyMulticast() noexcept = default;
AnyMulticast::~AnyMulticast() = default;

AnyMulticast::AnyMulticast(const AnyMulticast &other)
{
	*this = other;
}

AnyMulticast &AnyMulticast::operator=(const AnyMulticast &other)
{
	if (this == &other)
		return *this;
	Clear();
	for (const Entry &entry : other.mEntries)
		if (!entry.removed)
			Add(AnyHandler(entry.handler));
	return *this;
}

void AnyMulticast::Add(AnyHandler &&handler)
{
	if (!handler)
		return;
	Compact();
	const int position = mEntries.size();
	int previous = -1;
	if (mLast || position >= SearchLimit) {
		if (!mLast)
			IndexAll();
		auto [place, isNew] = mLast->of.try_emplace(handler, position);
		if (!isNew)
			previous = std::exchange(place->second, position);
	}
	mEntries.push_back({std::move(handler), 0, previous});
	mCount++;
}

void AnyMulticast::Remove(const AnyHandler &handler)
{
	const int position = FindLast(handler);
	if (position < 0)
		return;
	if (mLast) {
		if (mEntries[position].previousEqual < 0)
			mLast->of.erase(handler);
		else
			mLast->of[handler] = mEntries[position].previousEqual;
	}
	MarkRemoved(position);
	Compact();
}

void AnyMulticast::Clear()
{
	for (std::size_t i = 0; i < mEntries.size(); i++)
		if (!mEntries[i].removed)
			MarkRemoved(i);
	mLast.reset();
	Compact();
}

int AnyMulticast::FindLast(const AnyHandler &handler) const
{
	if (mLast) {
		auto place = mLast->of.find(handler);
		return place == mLast->of.end() ? -1 : place->second;
	}
	for (int i = int(mEntries.size()) - 1; i >= 0; i--)
		if (!mEntries[i].removed && mEntries[i].handler == handler)
			return i;
	return -1;
}

void AnyMulticast::MarkRemoved(int position)
{
	mEntries[position].removed = ++mClock;
	mCount--;
}

void AnyMulticast::IndexAll()
{
	if (!mLast)
		mLast = std::make_unique<Places>();
	mLast->of.clear();
	for (int i = 0; i < int(mEntries.size()); i++) {
		if (mEntries[i].removed)
			continue;
		auto [place, isNew] = mLast->of.try_emplace(mEntries[i].handler, i);
		mEntries[i].previousEqual = isNew ? -1 : place->second;
		place->second = i;
	}
}

// Removes the gaps in the list once they are as many as the handlers, and drops handlers whose owner is gone.
void AnyMulticast::Compact()
{
	if (mDepth > 0)
		return;
	const int holes = int(mEntries.size()) - mCount;
	if (!mHasDead && (holes < SearchLimit || holes < mCount))
		return;
	mHasDead = false;
	std::erase_if(mEntries, [](const Entry &entry) { return entry.removed || !entry.handler.IsCallable(); });
	mCount = mEntries.size();
	if (mCount >= SearchLimit)
		IndexAll();
	else
		mLast.reset();
}
