#include "garden/FoundElements.h"

#include "engine/PerRun.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"

namespace {
constexpr int WordSize = 32;

int BitOf(int element)
{
	return element > elementId::Step ? element / elementId::Step : element;
}

void Join(std::vector<std::uint32_t> &bits, const std::vector<std::uint32_t> &others)
{
	if (bits.size() < others.size())
		bits.resize(others.size());
	for (std::size_t word = 0; word < others.size(); word++)
		bits[word] |= others[word];
}
}

FoundElements &FoundElements::GetInstance()
{
	static PerRun<FoundElements> elements;
	return *elements;
}

bool FoundElements::IsElementLocked(int element)
{
	return ElementFactory::GetInstance().IsBeNewFound(element) && !GetInstance().IsFound(element);
}

bool FoundElements::CanGetElementAward(int element)
{
	return ElementFactory::GetInstance().IsBeNewFound(element) && GetInstance().HasAward(element);
}

bool FoundElements::Has(const Bits &bits, int element)
{
	const std::size_t bit = BitOf(element);
	return element > 0 && bit / WordSize < bits.size() && bits[bit / WordSize] & 1u << bit % WordSize;
}

bool FoundElements::Set(Bits &bits, int element, bool isSet)
{
	if (element <= 0 || Has(bits, element) == isSet)
		return false;
	const std::size_t bit = BitOf(element);
	if (bit / WordSize >= bits.size())
		bits.resize(bit / WordSize + 1);
	bits[bit / WordSize] ^= 1u << bit % WordSize;
	return true;
}

void FoundElements::ForgetAwards()
{
	mAwards.clear();
	mIsLoaded = false;
}

void FoundElements::Load(const std::vector<std::uint32_t> &found, const std::vector<std::uint32_t> &awards)
{
	Join(mFound, found);
	if (!mIsLoaded)
		Join(mAwards, awards);
	mIsLoaded = true;
}
