#include "server/WebDoor.h"

#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/http/write.hpp>

#include <sstream>
#include <utility>

namespace http = boost::beast::http;
using boost::asio::ip::tcp;
using boost::system::error_code;

// A connection with its request and answer. Both are read and written by plain functions of Boost.Asio: those of
// Boost.Beast for whole messages would take four times as long to compile.
struct WebDoor::Visit {
	explicit Visit(tcp::socket socket) : socket(std::move(socket)) {}

	tcp::socket socket;
	boost::asio::steady_timer deadline{socket.get_executor()};
	boost::beast::flat_buffer received;
	http::request_parser<http::string_body> question;
	std::string answer;
};

WebDoor::WebDoor(boost::asio::io_context &io, const WebServer &server)
	: mServer(server), mDoor(io, [this](tcp::socket socket) { Welcome(std::move(socket)); })
{
}

bool WebDoor::IsVisited() const
{
	constexpr std::chrono::seconds aStart(8);
	return mLastVisit && std::chrono::steady_clock::now() - *mLastVisit < aStart;
}

void WebDoor::Welcome(tcp::socket socket)
{
	mLastVisit = std::chrono::steady_clock::now();
	const auto visit = std::make_shared<Visit>(std::move(socket));
	mVisits.push_back(visit);
	visit->deadline.expires_after(std::chrono::seconds(10));
	visit->deadline.async_wait([late = std::weak_ptr(visit)](error_code error) {
		if (const auto visit = late.lock(); visit && !error)
			visit->socket.close(error);
	});
	visit->question.eager(true); // also read the body
	Receive(visit);
	MakeRoom();
}

void WebDoor::MakeRoom()
{
	std::erase_if(mVisits, [](const std::weak_ptr<Visit> &visit) { return visit.expired(); });
	error_code ignored;
	if (mVisits.size() > MostStrangers)
		mVisits.front().lock()->socket.close(ignored);
}

void WebDoor::Receive(std::shared_ptr<Visit> visit)
{
	constexpr std::size_t piece = 4096;
	visit->socket.async_read_some(visit->received.prepare(piece), [this, visit](error_code error, std::size_t count) {
		if (error)
			return;
		visit->received.commit(count);
		visit->received.consume(visit->question.put(visit->received.data(), error));
		if (visit->question.is_done())
			Answer(visit);
		else if (!error || error == http::error::need_more)
			Receive(visit);
	});
}

void WebDoor::Answer(std::shared_ptr<Visit> visit)
{
	const auto &question = visit->question.get();
	WebServer::Question asked{.address = std::string(question.target()),
		.language = std::string(question[http::field::accept_language].substr(0, 2))};
	if (question.method() != http::verb::get)
		asked.form = question.body();
	const WebServer::Answer answer = mServer.AnswerTo(asked);

	http::response_header<> header;
	header.set(http::field::content_type, answer.type);
	header.set(http::field::content_length, std::to_string(answer.text.size()));
	std::ostringstream beginning;
	beginning << header;
	visit->answer = beginning.str() + answer.text;
	boost::asio::async_write(visit->socket, boost::asio::buffer(visit->answer), [visit](error_code, std::size_t) {});
}
