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

// Never destroyed: that would wait for a name that is still being looked up.
boost::asio::io_context &io = *new boost::asio::io_context;

struct Client {
	tcp::resolver resolver{io};
	websocket::stream<tcp::socket> stream{io};
	std::string host;
	std::string path;
	boost::beast::flat_buffer message;
	std::deque<std::string> outgoing; // the first one is on its way
	bool isConnected = false;
};
std::shared_ptr<Client> current;

// The next step of a client, unless it has been left meanwhile. An error ends it.
template <class Step>
auto Then(std::shared_ptr<Client> client, Step step)
{
	return [client, step](error_code error, const auto &...results) {
		if (client != current)
			return;
		if (!error) {
			step(client, results...);
			return;
		}
		WebSocketManager::Close();
		if (client->isConnected)
			WebSocketManager::mErrorEvent.Raise();
		else
			WebSocketManager::mConnectResultEvent.Raise(error.message());
	};
}

void ReceiveMessage(std::shared_ptr<Client> client)
{
	client->stream.async_read(client->message, Then(client, [](auto client, auto...) {
		std::string message = boost::beast::buffers_to_string(client->message.data());
		client->message.clear();
		ReceiveMessage(client);
		WebSocketManager::mReceiveEvent.Raise(message);
	}));
}

void SendNext(std::shared_ptr<Client> client)
{
	if (client->outgoing.empty())
		return;
	client->stream.async_write(boost::asio::buffer(client->outgoing.front()), Then(client, [](auto client, auto...) {
		client->outgoing.pop_front();
		SendNext(client);
	}));
}

void OnOpened(std::shared_ptr<Client> client)
{
	client->isConnected = true;
	client->stream.binary(true);
	ReceiveMessage(client);
	SendNext(client);
	WebSocketManager::mConnectResultEvent.Raise("");
}

void OnResolved(std::shared_ptr<Client> client, const tcp::resolver::results_type &addresses)
{
	boost::asio::async_connect(client->stream.next_layer(), addresses, Then(client, [](auto client, auto...) {
		client->stream.async_handshake(client->host, client->path, Then(client, OnOpened));
	}));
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

	current->resolver.async_resolve(tcp::v4(), current->host.substr(0, colon), port, Then(current, OnResolved));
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
