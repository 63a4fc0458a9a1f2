#include "social/MailText.h"

#include "config/GameTool.h"
#include "config/MailFactory.h"
#include "config/TextOf.h"
#include "core/BuildSystemConfig.h"
#include "core/VersionData.h"
#include "engine/Json.h"
#include "engine/Text.h"

#include "records/gs_mail.h"

#include <utility>

namespace {
constexpr int Letter = 1000;
constexpr int VersionNotice = 2000;
constexpr int GardenNews = 99; // both of its values are in one parameter
constexpr int TitleOfGardenNews = 1902, BodyOfGardenNews = 1903;
constexpr char Unknown[] = "Need To Update Data";

std::string Parameter(const GSProto::MailUnit &mail, std::size_t i)
{
	return i < mail.paramList.size() ? mail.paramList[i]->strVal : "";
}

bool IsTooOld(const GSProto::MailUnit &mail)
{
	return VersionData::VersionString2Int(BuildSystemConfig::BUILD_VERSION) < mail.iRequireVer;
}

// Returns the text of a notice about a new version. There is one text for versions that are too old, and one for all
// others.
MailText NoticeOf(const GSProto::MailUnit &mail)
{
	const std::vector<Json> texts = Json::Parse(Parameter(mail, 0))["m_data"].Items();
	const std::size_t which = IsTooOld(mail) ? 0 : 1;
	if (which >= texts.size())
		return {};
	return {GameTool::Base64Decode(texts[which]["title"].Text()), GameTool::Base64Decode(texts[which]["body"].Text())};
}

constexpr std::size_t MostValues = 32;

template <std::size_t... Places>
std::string WithValues(const std::string &text, const GSProto::MailUnit &mail, std::index_sequence<Places...>)
{
	return Format(text, Parameter(mail, Places)...);
}

std::string BodyOf(const GSProto::MailUnit &mail, const QVGame::MailItem &row)
{
	const std::string text = TextOf(row.mDes);
	if (mail.iMailId > 100 && mail.iMailId < 300)
		return Format(text, mail.iMailId % 100);
	if (mail.iMailId > 300 && mail.iMailId < 4000)
		return Format(text, row.mLocParam, row.mLocParam2);
	return mail.paramList.empty() ? text : WithValues(text, mail, std::make_index_sequence<MostValues>());
}
}

bool MailText::AsksForUpdate(const GSProto::MailUnit &mail)
{
	return mail.iMailId == VersionNotice && !mail.paramList.empty() && IsTooOld(mail);
}

std::string MailText::TitleOf(const GSProto::MailUnit &mail)
{
	const auto &row = MailFactory::GetInstance().GetItem(mail.iMailId);
	if (!row)
		return Unknown;
	std::string title;
	if (mail.iMailId == Letter)
		title = Parameter(mail, 0);
	else if (mail.iMailId == VersionNotice)
		title = NoticeOf(mail).title;
	return title.empty() ? TextOf(row->mTitle) : title;
}

MailText MailText::Of(const GSProto::MailUnit &mail)
{
	const std::string title = TitleOf(mail);
	const auto &row = MailFactory::GetInstance().GetItem(mail.iMailId);
	if (!row)
		return {title, Unknown};
	switch (mail.iMailId) {
	case Letter:
		return {title, Parameter(mail, 1)};
	case VersionNotice:
		return {title, NoticeOf(mail).body};
	case GardenNews: {
		std::vector<std::string> values = Split(Parameter(mail, 0), '#');
		values.resize(2);
		return {TextOf(TitleOfGardenNews), Format(TextOf(BodyOfGardenNews), values[0], values[1])};
	}
	}
	return {title, BodyOf(mail, *row)};
}
