#include "server/Doors.h"

#include <stdexcept>
#include <string>

using boost::asio::ip::tcp;

int Listen(tcp::acceptor &acceptor, int port, int usual)
{
	if (port == 0 && usual != 0) {
		try {
			return Listen(acceptor, usual);
		} catch (const std::runtime_error &) { // another program has it, or the server of other gardens
			acceptor.close();
		}
	}
	const tcp::endpoint here(boost::asio::ip::address_v4::loopback(), port);
	acceptor.open(here.protocol());
	acceptor.set_option(tcp::acceptor::reuse_address(true));
	boost::system::error_code error;
	acceptor.bind(here, error);
	if (!error)
		acceptor.listen(tcp::acceptor::max_listen_connections, error);
	if (error == boost::asio::error::address_in_use)
		throw std::runtime_error("another program has port " + std::to_string(port));
	if (error)
		throw std::runtime_error("port " + std::to_string(port) + ": " + error.message());
	return acceptor.local_endpoint().port();
}
