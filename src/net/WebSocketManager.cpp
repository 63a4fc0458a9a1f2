#include "net/WebSocketManager.h"

#include "engine/Log.h"
#include "engine/PerRun.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>

#include <deque>

namespace {
namespace websocket = boost::beast::websocket;
using boost::asio::ip::tcp;
using boost::system::error_code;

// Never destroyed: its destructor would wait for a name that is still being looked up.
boost::asio::io_context &io = *new boost::asio::io_context;

struct Client {
	tcp::resolver resolver{io};
	tcp::resolver::results_type addresses;
	websocket::stream<tcp::socket, false> stream{io}; // without compression
	std::string host;
	std::string path;
	boost::beast::flat_buffer message;
	std::deque<std::string> outgoing; // once connected, the first message is being sent
	bool isConnected = false;
};
std::shared_ptr<Client> current;

// The callback for all steps: calls the next step of a client, unless its connection was dropped meanwhile; an error
// ends the client. There is only this one type, as the compiler would generate the whole code of a websocket again for
// each type of callback.
struct Then {
	std::shared_ptr<Client> client;
	void (*step)(const std::shared_ptr<Client> &client);

	void operator()(error_code error, const auto &...) const
	{
		if (client != current)
			return;
		if (!error)
			return step(client);
		WebSocketManager::Close();
		if (client->isConnected)
			WebSocketManager::mErrorEvent.Raise();
		else
			WebSocketManager::mConnectResultEvent.Raise(error.message());
	}
};

void OnReceived(const std::shared_ptr<Client> &client)
{
	const std::string message = boost::beast::buffers_to_string(client->message.data());
	client->message.clear();
	client->stream.async_read(client->message, Then{client, OnReceived});
	WebSocketManager::mReceiveEvent.Raise(message);
}

void SendNext(const std::shared_ptr<Client> &client);

void OnSent(const std::shared_ptr<Client> &client)
{
	client->outgoing.pop_front();
	SendNext(client);
}

void SendNext(const std::shared_ptr<Client> &client)
{
	if (!client->outgoing.empty())
		client->stream.async_write(boost::asio::buffer(client->outgoing.front()), Then{client, OnSent});
}

void OnOpened(const std::shared_ptr<Client> &client)
{
	client->isConnected = true;
	client->stream.binary(true);
	client->stream.async_read(client->message, Then{client, OnReceived});
	SendNext(client);
	WebSocketManager::mConnectResultEvent.Raise("");
}

void ShakeHands(const std::shared_ptr<Client> &client)
{
	client->stream.async_handshake(client->host, client->path, Then{client, OnOpened});
}

void OnResolved(const std::shared_ptr<Client> &client)
{
	boost::asio::async_connect(client->stream.next_layer(), client->addresses, Then{client, ShakeHands});
}

const bool webSocketEndsWithRun = [] {
	OnRunEnd([] {
		WebSocketManager::Close();
		WebSocketManager::mConnectResultEvent.Clear();
		WebSocketManager::mReceiveEvent.Clear();
		WebSocketManager::mErrorEvent.Clear();
	});
	return true;
}();
}

void WebSocketManager::Connect(std::string_view uri)
{
	Close();
	current = std::make_shared<Client>();
	if (uri.starts_with("ws://"))
		uri.remove_prefix(5);
	std::size_t slash = std::min(uri.find('/'), uri.size());
	current->host = uri.substr(0, slash);
	current->path = slash < uri.size() ? uri.substr(slash) : "/";
	std::size_t colon = std::min(current->host.find(':'), current->host.size());
	std::string port = colon < current->host.size() ? current->host.substr(colon + 1) : "80";

	current->resolver.async_resolve(tcp::v4(), current->host.substr(0, colon), port,
		[client = current](error_code error, const tcp::resolver::results_type &addresses) {
			client->addresses = addresses;
			Then{client, OnResolved}(error);
		});
}

void WebSocketManager::SendData(std::string_view message)
{
	if (!current) {
		LogError("WebSocket: not connected, a message is dropped");
		return;
	}
	current->outgoing.emplace_back(message);
	if (current->isConnected && current->outgoing.size() == 1)
		SendNext(current);
}

void WebSocketManager::Update()
{
	io.restart();
	io.poll();
}

void WebSocketManager::Close()
{
	if (!current)
		return;
	error_code ignored;
	current->resolver.cancel();
	current->stream.next_layer().close(ignored);
	current = nullptr;
}
