#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// Words that players may not use in names, signatures and chat.
class ReservedWordsManager : public TableOwner<ReservedWordsManager> {
public:
	void Initlize();

	// Returns whether a text contains such a word. Always false in the builds for TARGET_google and TARGET_ios.
	bool HasKey(std::string_view key) const;
	// Returns the first such word in a text, in every build; empty when there is none.
	std::string GetKey(std::string_view key) const;

private:
	ConfigTable<QVGame::ReservedWords> mReservedWordsItemList;
};
