#include "support/Peer.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

namespace {
constexpr int Patience = 10'000; // milliseconds

void Require(bool isDone, const char *what)
{
	if (!isDone)
		throw std::runtime_error(std::string("peer: ") + what);
}

bool IsReady(int socket, short what, int milliseconds = Patience)
{
	pollfd wanted{socket, what, 0};
	return poll(&wanted, 1, milliseconds) == 1;
}

sockaddr_in Here(int port)
{
	sockaddr_in address{};
	address.sin_family = AF_INET;
	address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
	address.sin_port = htons(port);
	return address;
}

void CloseSocket(int &socket)
{
	if (socket >= 0)
		close(socket);
	socket = -1;
}
}

Peer::Peer() : mListener(socket(AF_INET, SOCK_STREAM, 0))
{
	sockaddr_in address = Here(0);
	socklen_t size = sizeof address;
	Require(bind(mListener, reinterpret_cast<sockaddr *>(&address), size) == 0, "no free port");
	Require(listen(mListener, 8) == 0, "cannot listen");
	getsockname(mListener, reinterpret_cast<sockaddr *>(&address), &size);
	mPort = ntohs(address.sin_port);
}

Peer::Peer(int port) : mPort(port), mSocket(socket(AF_INET, SOCK_STREAM, 0))
{
	const sockaddr_in address = Here(port);
	Require(connect(mSocket, reinterpret_cast<const sockaddr *>(&address), sizeof address) == 0, "nobody listens");
}

Peer::~Peer()
{
	Close();
	StopListening();
}

void Peer::Accept()
{
	Close();
	Require(IsReady(mListener, POLLIN), "nobody connects");
	mSocket = accept(mListener, nullptr, nullptr);
}

void Peer::Send(std::string_view bytes)
{
	while (!bytes.empty()) {
		Require(IsReady(mSocket, POLLOUT), "nobody reads");
		ssize_t count = send(mSocket, bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
		Require(count > 0, "cannot send");
		bytes.remove_prefix(count);
	}
}

std::size_t Peer::SendUntilStuck(std::string_view source)
{
	std::size_t sent = 0;
	while (IsReady(mSocket, POLLOUT, 20)) {
		std::string_view rest = source.substr(sent % source.size());
		ssize_t count = send(mSocket, rest.data(), rest.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
		Require(count > 0, "cannot send");
		sent += count;
	}
	return sent;
}

std::string Peer::Receive(std::size_t count)
{
	std::string bytes;
	while (bytes.size() < count) {
		Require(IsReady(mSocket, POLLIN), "nobody sends");
		char chunk[65536];
		ssize_t got = recv(mSocket, chunk, std::min(sizeof chunk, count - bytes.size()), 0);
		if (got <= 0)
			break;
		bytes.append(chunk, got);
	}
	return bytes;
}

bool Peer::IsLeft() const
{
	char byte;
	const ssize_t got = recv(mSocket, &byte, 1, MSG_PEEK | MSG_DONTWAIT);
	return got == 0 || (got < 0 && errno != EAGAIN);
}

void Peer::Close()
{
	CloseSocket(mSocket);
}

void Peer::StopListening()
{
	CloseSocket(mListener);
}
