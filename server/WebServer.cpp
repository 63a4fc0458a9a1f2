#include "server/WebServer.h"

#include "server/Doors.h"

#include <boost/algorithm/string/replace.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http.hpp>
#include <nlohmann/json.hpp>

#include <memory>

namespace http = boost::beast::http;
using boost::asio::ip::tcp;
using boost::system::error_code;

// One question and its answer.
struct WebServer::Visit {
	boost::beast::tcp_stream stream;
	boost::beast::flat_buffer buffer;
	http::request<http::string_body> request;
	http::response<http::string_body> response;
};

namespace {
std::string StartDocument(int gamePort, int webPort)
{
	std::string document = R"({
	"version": "VERSION", "min_version": "1.0.0.0", "maintenance": "0", "build_mode": "",
	"news_url": "http://127.0.0.1:WEB_PORT/news", "tv_url": "http://127.0.0.1:WEB_PORT/tv",
	"app_update_url": "http://127.0.0.1:WEB_PORT/download",
	"user_config_share_url": "http://127.0.0.1:WEB_PORT/invite/{0}",
	"ip_data": [{"ip": "127.0.0.1", "port": "GAME_PORT", "arraignment": "0", "zoneId": "1", "locId": "20001"}]
})";
	boost::replace_all(document, "VERSION", FENRO_VERSION);
	boost::replace_all(document, "WEB_PORT", std::to_string(webPort));
	boost::replace_all(document, "GAME_PORT", std::to_string(gamePort));
	return document;
}

std::string LanguageIn(const std::string &form)
{
	const std::size_t field = form.find("lang=");
	return field == form.npos ? "" : form.substr(field + 5, form.find('&', field) - field - 5);
}

// The page's own choice, or the first that the browser asks for: "zh-CN,zh;q=0.9".
std::string LanguageOf(const http::request<http::string_body> &request)
{
	const std::string chosen = LanguageIn(std::string(request.target()));
	return chosen.empty() ? std::string(request[http::field::accept_language].substr(0, 2)) : chosen;
}

std::string Page(std::string words)
{
	for (const auto &[sign, escape] : {std::pair("&", "&amp;"), {"<", "&lt;"}, {"\n", "<br>"}})
		boost::replace_all(words, sign, escape);
	return R"(<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Fenro</title>
<style>
body { background: #e9f1d5; color: #3d3222; font: 20px/1.6 sans-serif }
p { background: #fffaf0; border-radius: 16px; max-width: 30em; margin: 3em auto; padding: 1.5em 2em }
</style>
<p>)" + words +
		   "</p>\n";
}
}

int WebServer::Open(int port, int usual, int gamePort)
{
	port = Listen(mAcceptor, port, usual);
	mStartDocument = StartDocument(gamePort, port);
	Accept();
	return port;
}

void WebServer::Shut()
{
	mAcceptor.close();
	mPause.cancel();
}

bool WebServer::IsVisited() const
{
	constexpr std::chrono::seconds aStart(8);
	return mLastVisit && std::chrono::steady_clock::now() - *mLastVisit < aStart;
}

void WebServer::Accept()
{
	mAcceptor.async_accept([this](error_code error, tcp::socket socket) {
		if (error == boost::asio::error::operation_aborted)
			return;
		if (!error) {
			mLastVisit = std::chrono::steady_clock::now();
			Serve(std::move(socket));
			MakeRoom();
			return Accept();
		}
		mPause.expires_after(std::chrono::milliseconds(500));
		mPause.async_wait([this](error_code error) {
			if (!error)
				Accept();
		});
	});
}

void WebServer::Serve(tcp::socket socket)
{
	auto visit = std::make_shared<Visit>(Visit{boost::beast::tcp_stream(std::move(socket)), {}, {}, {}});
	mVisits.push_back(visit);
	visit->stream.expires_after(std::chrono::seconds(10));
	http::async_read(visit->stream, visit->buffer, visit->request, [this, visit](error_code error, std::size_t) {
		if (error)
			return;
		Answer(*visit);
		visit->response.prepare_payload();
		http::async_write(visit->stream, visit->response, [visit](error_code, std::size_t) {});
	});
}

void WebServer::MakeRoom()
{
	std::erase_if(mVisits, [](const std::weak_ptr<Visit> &visit) { return visit.expired(); });
	if (mVisits.size() > MostStrangers)
		mVisits.front().lock()->stream.close();
}

void WebServer::Answer(Visit &visit) const
{
	const std::string address(visit.request.target());
	const bool isForm = visit.request.method() != http::verb::get;
	const std::string words = isForm ? "" : Words(address, LanguageOf(visit.request));
	visit.response.set(http::field::content_type, isForm          ? "text/plain; charset=utf-8"
												  : words.empty() ? "application/json"
																  : "text/html; charset=utf-8");
	visit.response.body() = isForm          ? AnswerForm(address, visit.request.body())
							: words.empty() ? mStartDocument
											: Page(words);
}

// What the player reads in the browser. Whatever else is asked for is the start document.
std::string WebServer::Words(const std::string &address, const std::string &language) const
{
	constexpr std::pair<std::string_view, int> pages[] = {
		{"/terms", 62117}, {"/privacy/", 62119}, {"/privacy", 62118}, {"/download", 90230}, {"/invite", 90231}};
	for (const auto &[page, text] : pages)
		if (address.starts_with(page))
			return mData.Text(language, text);
	return "";
}

// News and live information, in the language that the form names.
std::string WebServer::AnswerForm(std::string_view address, const std::string &form) const
{
	constexpr int news = 90221, live = 90222;
	const std::string language = LanguageIn(form);
	if (address.starts_with("/news"))
		return mData.Text(language, news);
	if (!address.starts_with("/tv"))
		return "";
	const nlohmann::json group = {{"title", mData.Text(language, live)}, {"list", nlohmann::json::array()}};
	return nlohmann::json({{"groups", {group}}}).dump();
}
