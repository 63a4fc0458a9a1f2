#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>

#include <string>

// What the game reads from the web when it starts: which servers there are, and the news.
class WebServer {
public:
	explicit WebServer(boost::asio::io_context &io) : mAcceptor(io) {}

	// Gives the port: the wanted one, or with 0 any free one.
	int Open(int port, int gamePort);
	void Shut();

private:
	void Accept();

	boost::asio::ip::tcp::acceptor mAcceptor;
	std::string mStartDocument;
};
