#include "board/UnsavedPage.h"

#include "core/LocalConstKey.h"
#include "core/ZipHelper.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Notebook.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "garden/SavedParts.h"
#include "records/gs_board.h"
#include "records/gs_message.h"
#include "records/kept_unsaved.h"

#include <algorithm>
#include <cctype>

using namespace GSProto;

namespace {
constexpr double WriteEvery = 1;
constexpr std::size_t LongestName = 100;

std::string Seal(std::string_view content)
{
	return Encode(Kept::Unsaved{.checksum = Checksum(content)}).append(content);
}

// Throws a FormatError if the checksum of a page is wrong. Pages of older versions have none, and begin with the
// account.
void CheckSeal(std::string_view page)
{
	static const std::size_t length = Encode(Kept::Unsaved{.checksum = 1}).size();
	const bool isOld = page.starts_with(Encode(Kept::Unsaved{.account = " "})[0]);
	if (!isOld && (page.size() < length || page != Seal(page.substr(length))))
		throw FormatError("its checksum is another one");
}

// Decodes everything that is read later, so that it cannot fail then.
void CheckRequests(const Kept::Unsaved &page)
{
	for (const auto &save : page.saves) {
		if (FindSavedPart(&SavedPart::kind, save->kind).kind == 0)
			throw FormatError("it saves no part of a map");
		const auto request = Decode<CSMessage>(save->request);
		if (request.csSavePlayerDIYMap)
			Gunzip(request.csSavePlayerDIYMap->stPlayerMap->strMap);
		else
			Decode<stExternInfo>(ZipHelper::Decompress(request.csSsavePlayerdiymapExterninfo->byExternBuf));
	}
	for (const std::string &report : page.reports)
		Decode<CMD_IMESSAGELAYER_CS>(report);
	for (const auto &deal : page.deals)
		Decode<CSMessage>(deal->request);
}

// Returns the name of an account's page. The account's id comes from a server, which must not be able to name other
// files.
std::string PageOf(const std::string &account)
{
	std::string name = Format("unsaved {0} {1}", Preferences::GetInt(LocalConstKey::ZoneId, -1), account);
	std::ranges::replace_if(
		name, [](unsigned char letter) { return letter != ' ' && letter != '-' && !std::isalnum(letter); }, '_');
	return name.substr(0, LongestName);
}
}

Kept::Unsaved UnsavedPage::Open(const std::string &account)
{
	*this = {};
	if (account.empty())
		return {};
	mAccount = account;
	mName = PageOf(account);
	mWritten = Notebook::Read(mName);
	if (mWritten.empty())
		return {};
	try {
		CheckSeal(mWritten);
		auto page = Decode<Kept::Unsaved>(mWritten);
		CheckRequests(page);
		if (page.account == account)
			return page;
	} catch (const std::exception &error) {
		LogError(std::string("what this device had kept for the server is damaged, and the server's garden counts: ") +
				 error.what());
	}
	return {};
}

bool UnsavedPage::IsDue() const
{
	return Time::Real() >= mWriteAt && Notebook::IsWritten();
}

void UnsavedPage::Write(Kept::Unsaved content)
{
	mWriteAt = Time::Real() + WriteEvery;
	const bool isEmpty =
		content.saves.empty() && content.counters.empty() && content.reports.empty() && content.deals.empty();
	content.account = mAccount;
	std::string page = isEmpty ? "" : Seal(Encode(content));
	if (page == mWritten)
		return;
	mWritten = page;
	Notebook::Write(mName, std::move(page));
}
