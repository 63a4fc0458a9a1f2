#include "server/Request.h"

#include <algorithm>
#include <ctime>

namespace {
std::uint64_t TakeNumber(std::string_view &bytes)
{
	std::uint64_t number = 0;
	for (int shift = 0; shift < 64 && !bytes.empty(); shift += 7) {
		const unsigned char byte = bytes.front();
		bytes.remove_prefix(1);
		number |= std::uint64_t(byte & 0x7F) << shift;
		if (byte < 0x80)
			return number;
	}
	throw FormatError("a stored record is cut off");
}

std::size_t LengthOfValue(WireType wire, std::string_view &bytes)
{
	switch (wire) {
	case WireType::Varint:
		TakeNumber(bytes);
		return 0;
	case WireType::Eight:
		return 8;
	case WireType::Four:
		return 4;
	case WireType::Length:
		return TakeNumber(bytes);
	default:
		throw FormatError("a stored record has a field of no known form");
	}
}
}

std::string LaterFields(const RecordInfo &info, std::string_view stored)
{
	std::string later;
	while (!stored.empty()) {
		const std::string_view from = stored;
		const std::uint64_t key = TakeNumber(stored);
		const std::size_t length = LengthOfValue(WireType(key & 7), stored);
		if (length > stored.size())
			throw FormatError("a stored record is cut off");
		stored.remove_prefix(length);
		if (std::ranges::find(info.fields, key >> 3, &FieldInfo::tag) == info.fields.end())
			later += from.substr(0, from.size() - stored.size());
	}
	return later;
}

int TimeZone(std::int64_t seconds)
{
	std::time_t time = seconds;
	std::tm local{};
	tzset(); // the machine may have travelled
	localtime_r(&time, &local);
	return int(local.tm_gmtoff / 3600);
}

int Request::DayOf(std::int64_t seconds) const
{
	return int((seconds + TimeZone(seconds) * 3600) / 86400);
}
