#include "engine/World.h"
#include "net/PBNetworkWrapper.h"
#include "net/UdpSocket.h"
#include "net/WebSocketManager.h"
#include "records/gs_message.h"
#include "support/Patience.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>

#include <future>

using boost::asio::ip::tcp;
using boost::asio::ip::udp;

TEST(UdpSocket, TalksToAServer)
{
	boost::asio::io_context io;
	udp::socket server(io, {boost::asio::ip::address_v4::loopback(), 0});
	server.non_blocking(true);
	ReliableUdp serverEnd;
	udp::endpoint client;

	UdpSocket socket("127.0.0.1", server.local_endpoint().port());
	socket.Send("question");
	std::string question, answer;
	auto step = [&] {
		answer += socket.Update(1);
		char datagram[2000];
		boost::system::error_code error;
		if (std::size_t size = server.receive_from(boost::asio::buffer(datagram), client, 0, error))
			serverEnd.Input({datagram, size});
		while (auto message = serverEnd.Receive())
			question += *message;
		if (question == "question" && answer.empty())
			serverEnd.Send("answer");
		for (const std::string &due : serverEnd.Update(1))
			server.send_to(boost::asio::buffer(due), client);
	};
	StepUntil(step, [&] { return answer.starts_with("answer"); });
}

TEST(WebSocketManager, TalksToAServer)
{
	boost::asio::io_context io;
	tcp::acceptor acceptor(io, {boost::asio::ip::address_v4::loopback(), 0});
	auto server = std::async(std::launch::async, [&] {
		boost::beast::websocket::stream<tcp::socket, false> client(acceptor.accept());
		client.accept();
		boost::beast::flat_buffer message;
		client.read(message);
		client.binary(client.got_binary());
		client.write(message.data());
	});

	std::vector<std::string> heard;
	WebSocketManager::mConnectResultEvent.Add([&](const std::string &error) { heard.push_back("connected" + error); });
	WebSocketManager::mReceiveEvent.Add([&](std::string_view message) { heard.emplace_back(message); });
	WebSocketManager::mErrorEvent.Add([&] { heard.push_back("lost"); });
	PBNetworkWrapper::InitWebSocket();
	PBNetworkWrapper::mRecvEvent.Add([&](const auto &message) { heard.push_back(std::to_string(message.iCmd)); });
	const std::string echo("\0\5\x08\x9c\x4e", 5); // a whole message of the game
	WebSocketManager::Connect("ws://127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()) + "/game");
	WebSocketManager::SendData(echo);
	StepUntil(WebSocketManager::Update, [&] { return heard.size() == 4; });
	EXPECT_EQ(heard, (std::vector<std::string>{"connected", echo, "10012", "lost"}));

	acceptor.close();
	heard.clear();
	WebSocketManager::Connect("ws://127.0.0.1:1");
	StepUntil(WebSocketManager::Update, [&] { return heard.size() == 1; });
	EXPECT_EQ(heard[0], "connectedConnection refused");
	World::End();
}
