#include "server/WebServer.h"

#include <boost/algorithm/string/replace.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http.hpp>
#include <nlohmann/json.hpp>

#include <memory>

namespace {
namespace http = boost::beast::http;
using boost::asio::ip::tcp;
using boost::system::error_code;

// One question and its answer.
struct Visit {
	boost::beast::tcp_stream stream;
	boost::beast::flat_buffer buffer;
	http::request<http::string_body> request;
	http::response<http::string_body> response;
};

std::string StartDocument(int gamePort, int webPort)
{
	std::string document = R"({
	"version": "1.11.0.1000", "min_version": "1.0.0.0", "maintenance": "0", "build_mode": "",
	"news_url": "http://127.0.0.1:WEB_PORT/news", "tv_url": "http://127.0.0.1:WEB_PORT/tv",
	"ip_data": [{"ip": "127.0.0.1", "port": "GAME_PORT", "arraignment": "0", "zoneId": "1", "locId": "20001"}]
})";
	boost::replace_all(document, "WEB_PORT", std::to_string(webPort));
	boost::replace_all(document, "GAME_PORT", std::to_string(gamePort));
	return document;
}

std::string LanguageIn(const std::string &form)
{
	const std::size_t field = form.find("lang=");
	return field == form.npos ? "" : form.substr(field + 5, form.find('&', field) - field - 5);
}
}

int WebServer::Open(int port, int gamePort)
{
	tcp::endpoint here(boost::asio::ip::address_v4::loopback(), port);
	mAcceptor.open(here.protocol());
	mAcceptor.set_option(tcp::acceptor::reuse_address(true));
	mAcceptor.bind(here);
	mAcceptor.listen();
	port = mAcceptor.local_endpoint().port();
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
	visit->stream.expires_after(std::chrono::seconds(10));
	http::async_read(visit->stream, visit->buffer, visit->request, [this, visit](error_code error, std::size_t) {
		if (error)
			return;
		const auto &request = visit->request;
		const std::string address(request.target().data(), request.target().size());
		visit->response.body() =
			request.method() == http::verb::get ? AnswerPage(address) : AnswerForm(address, request.body());
		visit->response.prepare_payload();
		http::async_write(visit->stream, visit->response, [visit](error_code, std::size_t) {});
	});
}

// The terms and what is said about privacy; whatever else is asked for is the start document.
std::string WebServer::AnswerPage(const std::string &address) const
{
	constexpr std::pair<std::string_view, int> pages[] = {{"/terms", 62117}, {"/privacy/", 62119}, {"/privacy", 62118}};
	for (const auto &[page, text] : pages)
		if (address.starts_with(page))
			return mData.Text(LanguageIn(address), text);
	return mStartDocument;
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
