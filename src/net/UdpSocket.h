#pragma once

#include "net/ReliableUdp.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/udp.hpp>

// The client's end of a link over datagrams, with nothing lost and everything in order. Main thread.
class UdpSocket {
public:
	// A std::system_error when there is no such host.
	UdpSocket(const std::string &host, int port);
	~UdpSocket();

	// Sent with the next Update. False when too much is waiting already.
	bool Send(std::string_view payload) { return mLink.Send(payload); }
	// Once a frame: sends what is due, and returns what has arrived.
	std::string Update(int milliseconds);
	bool IsBroken() const { return mLink.IsBroken(); }

private:
	boost::asio::io_context mIo;
	boost::asio::ip::udp::socket mSocket{mIo};
	ReliableUdp mLink;
};
