#include "server/WebServer.h"

#include <boost/algorithm/string/replace.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include <memory>

namespace {
namespace http = boost::beast::http;
using boost::asio::ip::tcp;
using boost::system::error_code;

// One question and its answer.
struct Visit {
	tcp::socket socket;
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
}

void WebServer::Accept()
{
	mAcceptor.async_accept([this](error_code error, tcp::socket socket) {
		if (error == boost::asio::error::operation_aborted)
			return;
		Accept();
		if (error)
			return;
		auto visit = std::make_shared<Visit>(Visit{std::move(socket), {}, {}, {}});
		http::async_read(visit->socket, visit->buffer, visit->request, [this, visit](error_code error, std::size_t) {
			if (error)
				return;
			// Forms ask for news, of which there are none.
			visit->response.body() = visit->request.method() == http::verb::get ? mStartDocument : "";
			visit->response.prepare_payload();
			http::async_write(visit->socket, visit->response, [visit](error_code, std::size_t) {});
		});
	});
}
