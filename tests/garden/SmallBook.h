#pragma once

#include "garden/rules/ElementBook.h"

#include <map>
#include <utility>

// The elements of a small board, by their numbers.
class SmallBook : public ElementBook {
public:
	explicit SmallBook(std::map<int, ElementRule> rules) : mRules(std::move(rules)) {}

	const ElementRule *Find(int kind) const override
	{
		auto rule = mRules.find(kind);
		return rule == mRules.end() ? nullptr : &rule->second;
	}

private:
	std::map<int, ElementRule> mRules;
};
