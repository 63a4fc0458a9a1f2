#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>

#include <algorithm>
#include <cstdint>
#include <functional>
#include <utility>

// Limits how many new players the server takes: 30 at once, which is enough for any household, and then one a minute. A
// program that asks for thousands would fill the disk and everybody's rankings.
class NewPlayers {
public:
	// Returns whether one more player can begin now, and counts him. `now` is in milliseconds.
	bool TakePlace(std::int64_t now)
	{
		mPlaces = std::min(mPlaces + std::max(0.0, double(now - mSince) / TimeForOne), AtOnce);
		mSince = now;
		if (mPlaces < 1)
			return false;
		mPlaces--;
		return true;
	}

private:
	static constexpr double AtOnce = 30, TimeForOne = 60'000;

	double mPlaces = AtOnce;
	std::int64_t mSince = 0;
};

// How many connections may wait for a login, and how many may be open at the WebDoor. When there are more, the oldest
// one is closed: whoever says nothing takes a place that others need.
inline constexpr std::size_t MostStrangers = 64;

// Listens on a port that only this machine can reach, and hands each new connection to a callback.
class Door {
public:
	using Welcome = std::function<void(boost::asio::ip::tcp::socket)>;
	Door(boost::asio::io_context &io, Welcome welcome) : mAcceptor(io), mPause(io), mWelcome(std::move(welcome)) {}

	// Starts to listen on `port`, and returns its number. A `port` of 0 stands for the usual one, or for any free one
	// when the usual one is taken. Throws a std::runtime_error that names the port when it cannot be opened.
	int Open(int port, int usual = 0);
	void Shut();

private:
	void Listen(int port);
	void Accept();

	boost::asio::ip::tcp::acceptor mAcceptor;
	boost::asio::steady_timer mPause; // before the next try, when accepting has failed
	const Welcome mWelcome;
};
