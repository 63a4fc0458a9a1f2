#include "server/Doors.h"

#include "engine/Log.h"

#include <chrono>
#include <stdexcept>
#include <string>

using boost::asio::ip::tcp;
using boost::system::error_code;

int Door::Open(int port, int usual)
{
	try {
		Listen(port == 0 ? usual : port);
	} catch (const std::runtime_error &) {
		if (port != 0 || usual == 0)
			throw;
		mAcceptor.close(); // the usual port is taken, perhaps by the server of other gardens
		Listen(0);
	}
	Accept();
	return mAcceptor.local_endpoint().port();
}

void Door::Listen(int port)
{
	const tcp::endpoint here(boost::asio::ip::address_v4::loopback(), port);
	mAcceptor.open(here.protocol());
	mAcceptor.set_option(tcp::acceptor::reuse_address(true));
	error_code error;
	mAcceptor.bind(here, error);
	if (!error)
		mAcceptor.listen(tcp::acceptor::max_listen_connections, error);
	if (error == boost::asio::error::address_in_use)
		throw std::runtime_error("another program has port " + std::to_string(port));
	if (error)
		throw std::runtime_error("port " + std::to_string(port) + ": " + error.message());
}

void Door::Accept()
{
	mAcceptor.async_accept([this](error_code error, tcp::socket socket) {
		if (!mAcceptor.is_open())
			return;
		if (!error) {
			mWelcome(std::move(socket));
			return Accept();
		}
		LogError("nobody can connect: " + error.message());
		mPause.expires_after(std::chrono::milliseconds(500));
		mPause.async_wait([this](error_code error) {
			if (!error)
				Accept();
		});
	});
}

void Door::Shut()
{
	mAcceptor.close();
	mPause.cancel();
}
