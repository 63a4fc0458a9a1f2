#pragma once

#include <string>
#include <string_view>

// The server's end of the link, in the hands of a test: it listens on a free port of this machine and does what it is
// told. Every wait ends after ten seconds at the latest, with an exception.
class Peer {
public:
	Peer();
	// Takes the client's end instead: connects to the server on this port.
	explicit Peer(int port);
	~Peer();
	Peer(const Peer &) = delete;

	int Port() const { return mPort; }
	// Waits for the next connection, which replaces the one before.
	void Accept();
	void Send(std::string_view bytes);
	// Sends the source over and over until the other side, which does not read, is full. Returns how many bytes were
	// sent.
	std::size_t SendUntilStuck(std::string_view source);
	// Waits for this many bytes. Returns fewer only when the other side has closed.
	std::string Receive(std::size_t count);
	// Whether the other side has closed, and all that it sent has been received.
	bool IsLeft() const;
	void Close();
	void StopListening();

private:
	int mListener = -1;
	int mPort;
	int mSocket = -1;
};
