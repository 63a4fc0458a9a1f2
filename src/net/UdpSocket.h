#pragma once

#include "net/ReliableUdp.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/udp.hpp>

// The client's end of a reliable connection over datagrams. Only for the main thread.
class UdpSocket {
public:
	// Throws a std::system_error when there is no such host.
	UdpSocket(const std::string &host, int port);
	~UdpSocket();

	// Queues a payload for the next Update. Returns false when too much is waiting already.
	bool Send(std::string_view payload) { return mLink.Send(payload); }
	// To be called in every frame: sends what is due, and returns what has arrived.
	std::string Update(int milliseconds);
	bool IsBroken() const { return mLink.IsBroken(); }

private:
	boost::asio::io_context mIo;
	boost::asio::ip::udp::socket mSocket{mIo};
	ReliableUdp mLink;
};
