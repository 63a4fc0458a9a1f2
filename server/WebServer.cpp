#include "server/WebServer.h"

#include <initializer_list>
#include <utility>

namespace {
using Replacement = std::pair<std::string_view, std::string_view>;

// Makes the replacements one after the other, each everywhere in the text.
std::string Replaced(std::string text, std::initializer_list<Replacement> replacements)
{
	for (const auto &[old, next] : replacements)
		for (std::size_t at = text.find(old); at != text.npos; at = text.find(old, at + next.size()))
			text.replace(at, old.size(), next);
	return text;
}

// Returns the start-up document. Its second entry in ip_data is for games that are newer than this server, which may
// run since before an update.
std::string StartDocument(int gamePort, int webPort)
{
	return Replaced(R"({
	"version": "VERSION", "min_version": "1.0.0.0", "maintenance": "0", "build_mode": "",
	"news_url": "http://127.0.0.1:WEB_PORT/news", "tv_url": "http://127.0.0.1:WEB_PORT/tv",
	"app_update_url": "http://127.0.0.1:WEB_PORT/download",
	"user_config_share_url": "http://127.0.0.1:WEB_PORT/invite/{0}",
	"ip_data": [{"ip": "127.0.0.1", "port": "GAME_PORT", "arraignment": "0", "zoneId": "1", "locId": "20001"},
		{"ip": "127.0.0.1", "port": "GAME_PORT", "arraignment": "1", "zoneId": "1", "locId": "20001"}]
})",
		{{"VERSION", FENRO_VERSION}, {"WEB_PORT", std::to_string(webPort)}, {"GAME_PORT", std::to_string(gamePort)}});
}

std::string LanguageIn(const std::string &form)
{
	const std::size_t field = form.find("lang=");
	return field == form.npos ? "" : form.substr(field + 5, form.find('&', field) - field - 5);
}

std::string Page(const std::string &words)
{
	return R"(<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Fenro</title>
<style>
body { background: #e9f1d5; color: #3d3222; font: 20px/1.6 sans-serif }
p { background: #fffaf0; border-radius: 16px; max-width: 30em; margin: 3em auto; padding: 1.5em 2em }
</style>
<p>)" + Replaced(words, {{"&", "&amp;"}, {"<", "&lt;"}, {"\n", "<br>"}}) +
		   "</p>\n";
}
}

void WebServer::NamePorts(int gamePort, int webPort)
{
	mStartDocument = StartDocument(gamePort, webPort);
}

WebServer::Answer WebServer::AnswerTo(const Question &question) const
{
	if (question.form)
		return {"text/plain; charset=utf-8", AnswerForm(question.address, *question.form)};
	const std::string chosen = LanguageIn(question.address); // the address may name a language
	const std::string words = Words(question.address, chosen.empty() ? question.language : chosen);
	if (words.empty())
		return {"application/json", mStartDocument};
	return {"text/html; charset=utf-8", Page(words)};
}

// Returns the text of the page at this address; empty when there is none, and the start-up document is to be sent.
std::string WebServer::Words(std::string_view address, const std::string &language) const
{
	constexpr std::pair<std::string_view, int> pages[] = {
		{"/terms", 62117}, {"/privacy/", 62119}, {"/privacy", 62118}, {"/download", 90230}, {"/invite", 90231}};
	for (const auto &[page, text] : pages)
		if (address.starts_with(page))
			return mData.Text(language, text);
	return "";
}

// Returns the news or the live information, in the language that the form names.
std::string WebServer::AnswerForm(std::string_view address, const std::string &form) const
{
	constexpr int news = 90221, live = 90222;
	const std::string language = LanguageIn(form);
	if (address.starts_with("/news"))
		return mData.Text(language, news);
	if (!address.starts_with("/tv"))
		return "";
	const std::string title = Replaced(mData.Text(language, live), {{"\\", "\\\\"}, {"\"", "\\\""}, {"\n", "\\n"}});
	return R"({"groups":[{"list":[],"title":")" + title + "\"}]}";
}
