#pragma once

#include <boost/asio/ip/tcp.hpp>

#include <algorithm>
#include <cstdint>

// How many new players the server takes: as many as a household and its tries need, and then one a minute. A program
// that asks for thousands would fill the disk and everybody's rankings.
class NewPlayers {
public:
	// Whether one more can begin now. The clock is in milliseconds.
	bool TakePlace(std::int64_t now)
	{
		if (mSince > 0)
			mPlaces = std::clamp(mPlaces + double(now - mSince) / TimeForOne, 0.0, AtOnce);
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

// Whoever connects and says nothing keeps a place that others need. From this many on the first of them has to go.
inline constexpr std::size_t MostStrangers = 64;

// Opens a port for this machine only, and gives its number: the wanted one, or with 0 the usual one if it is free, and
// else any other. A std::runtime_error names the port when that does not go.
int Listen(boost::asio::ip::tcp::acceptor &acceptor, int port, int usual = 0);
