#include "net/UdpSocket.h"

#include "engine/Log.h"

#include <array>

using boost::asio::ip::udp;
using boost::system::error_code;

UdpSocket::UdpSocket(const std::string &host, int port)
{
	mSocket.connect(*udp::resolver(mIo).resolve(udp::v4(), host, std::to_string(port)).begin());
	mSocket.non_blocking(true);
}

UdpSocket::~UdpSocket()
{
	error_code ignored;
	mSocket.send(boost::asio::buffer(ReliableUdp::CloseDatagram()), 0, ignored);
}

std::string UdpSocket::Update(int milliseconds)
{
	std::array<char, 65536> datagram;
	error_code error;
	while (std::size_t size = mSocket.receive(boost::asio::buffer(datagram), 0, error))
		mLink.Input({datagram.data(), size});

	std::string received;
	while (std::optional<std::string> message = mLink.Receive())
		received += *message;

	for (const std::string &due : mLink.Update(milliseconds)) {
		std::size_t sent = mSocket.send(boost::asio::buffer(due), 0, error);
		if (sent != due.size())
			LogError("Send Fail:" + std::to_string(sent) + "|" + std::to_string(due.size()));
	}
	return received;
}
