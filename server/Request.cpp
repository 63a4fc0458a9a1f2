#include "server/Request.h"

#include <ctime>

int TimeZone(std::int64_t seconds)
{
	std::time_t time = seconds;
	std::tm local{};
	localtime_r(&time, &local);
	return int(local.tm_gmtoff / 3600);
}

int Request::DayOf(std::int64_t seconds) const
{
	return int((seconds + TimeZone(seconds) * 3600) / 86400);
}
