#include "engine/Record.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <memory>

namespace {
constexpr int DeepestRecord = 64;

enum WireType { Varint = 0, Eight = 1, Length = 2, GroupStart = 3, GroupEnd = 4, Four = 5 };

std::map<std::string_view, const RecordInfo *> &Records()
{
	static std::map<std::string_view, const RecordInfo *> records;
	return records;
}

constexpr WireType WireOf(FieldType type)
{
	if (type <= FieldType::Bool)
		return Varint;
	if (type <= FieldType::Float)
		return Four;
	return type <= FieldType::Double ? Eight : Length;
}

template <class T>
T &As(void *field)
{
	return *static_cast<T *>(field);
}
template <class T>
const T &As(const void *field)
{
	return *static_cast<const T *>(field);
}

constexpr std::uint64_t ZigZag(std::int64_t number)
{
	return std::uint64_t(number) << 1 ^ std::uint64_t(number >> 63);
}
constexpr std::int64_t UnZigZag(std::uint64_t bits)
{
	return std::int64_t(bits >> 1) ^ -std::int64_t(bits & 1);
}

template <class T>
std::uint64_t BitsOf(T value)
{
	std::uint64_t bits = 0;
	std::memcpy(&bits, &value, sizeof value);
	return bits;
}

// Calls something with a value of the C++ type that a field of this type has in its struct.
template <class Call>
auto WithType(FieldType type, Call call)
{
	switch (type) {
	case FieldType::Int32:
	case FieldType::SInt32:
	case FieldType::SFixed32:
		return call(std::int32_t());
	case FieldType::UInt32:
	case FieldType::Fixed32:
		return call(std::uint32_t());
	case FieldType::Int64:
	case FieldType::SInt64:
	case FieldType::SFixed64:
		return call(std::int64_t());
	case FieldType::UInt64:
	case FieldType::Fixed64:
		return call(std::uint64_t());
	case FieldType::Bool:
		return call(false);
	case FieldType::Float:
		return call(0.0f);
	default:
		return call(0.0);
	}
}

// Writes from the end to the beginning: the length of a record is known when its content already stands there.
class Writer {
public:
	void Write(const RecordInfo &info, const void *record, int depth = 0)
	{
		if (depth > DeepestRecord)
			throw FormatError(std::string(info.name) + " is nested too deeply");
		for (auto field = info.fields.rbegin(); field != info.fields.rend(); ++field) {
			const void *value = static_cast<const char *>(record) + field->offset;
			if (field->type >= FieldType::Text)
				WriteLong(info, *field, value, depth);
			else if (field->rule == FieldRule::Repeated)
				WriteNumbers(*field, value);
			else
				WriteNumber(*field, value);
		}
	}

	std::string Finish() const { return std::string(mHead, End()); }

private:
	void WriteNumber(const FieldInfo &field, const void *value)
	{
		const bool isAlwaysWritten = field.rule == FieldRule::Required;
		WithType(field.type, [&](auto kind) {
			const auto number = As<decltype(kind)>(value);
			if (isAlwaysWritten || number != decltype(kind)(field.standard))
				PutNumber(field, number);
		});
	}

	void WriteNumbers(const FieldInfo &field, const void *value)
	{
		WithType(field.type, [&](auto kind) {
			const auto &list = As<std::vector<decltype(kind)>>(value);
			for (std::size_t i = list.size(); i-- > 0;)
				PutNumber(field, decltype(kind)(list[i]));
		});
	}

	void WriteLong(const RecordInfo &info, const FieldInfo &field, const void *value, int depth)
	{
		if (field.type == FieldType::Record) {
			const bool isList = field.rule == FieldRule::Repeated;
			for (std::size_t i = isList ? field.count(value) : 1; i-- > 0;) {
				const void *record = field.get(value, i);
				if (!record && field.rule == FieldRule::Optional)
					continue;
				if (!record)
					throw FormatError(std::string(info.name) + " lacks its record " + field.name);
				const std::size_t before = Size();
				Write(field.record(), record, depth + 1);
				PutVarint(Size() - before);
				PutTag(field, Length);
			}
		} else if (field.rule == FieldRule::Repeated) {
			const auto &list = As<std::vector<std::string>>(value);
			for (std::size_t i = list.size(); i-- > 0;)
				PutText(field, list[i]);
		} else if (const auto &text = As<std::string>(value); field.rule == FieldRule::Required || !text.empty()) {
			PutText(field, text);
		}
	}

	template <class T>
	void PutNumber(const FieldInfo &field, T number)
	{
		switch (WireOf(field.type)) {
		case Four:
			PutFixed(BitsOf(number), 4);
			break;
		case Eight:
			PutFixed(BitsOf(number), 8);
			break;
		default:
			if (field.type == FieldType::SInt32 || field.type == FieldType::SInt64)
				PutVarint(ZigZag(number));
			else
				PutVarint(std::uint64_t(std::int64_t(number)));
		}
		PutTag(field, WireOf(field.type));
	}

	void PutText(const FieldInfo &field, const std::string &text)
	{
		char *place = Room(text.size());
		std::memcpy(place, text.data(), text.size());
		PutVarint(text.size());
		PutTag(field, Length);
	}

	void PutTag(const FieldInfo &field, WireType type) { PutVarint(std::uint64_t(field.tag) << 3 | type); }

	void PutVarint(std::uint64_t number)
	{
		if (number < 0x80) {
			*Room(1) = char(number);
			return;
		}
		int length = 1;
		for (std::uint64_t rest = number; rest >= 0x80; rest >>= 7)
			length++;
		char *place = Room(length);
		for (; number >= 0x80; number >>= 7)
			*place++ = char(number | 0x80);
		*place = char(number);
	}

	void PutFixed(std::uint64_t bits, int length)
	{
		char *place = Room(length);
		for (int i = 0; i < length; i++, bits >>= 8)
			place[i] = char(bits);
	}

	char *End() const { return mBuffer.get() + mCapacity; }
	std::size_t Size() const { return End() - mHead; }

	char *Room(std::size_t length)
	{
		if (std::size_t(mHead - mBuffer.get()) < length)
			Grow(length);
		return mHead -= length;
	}

	void Grow(std::size_t length)
	{
		const std::size_t size = Size(), capacity = std::max(mCapacity * 2, size + length + 64);
		std::unique_ptr<char[]> buffer(new char[capacity]);
		if (size)
			std::memcpy(buffer.get() + capacity - size, mHead, size);
		mBuffer = std::move(buffer);
		mCapacity = capacity;
		mHead = End() - size;
	}

	std::size_t mCapacity = 256;
	std::unique_ptr<char[]> mBuffer{new char[mCapacity]};
	char *mHead = End();
};

class Reader {
public:
	explicit Reader(std::string_view bytes) : mNext(bytes.data()), mEnd(bytes.data() + bytes.size()) {}

	void Read(const RecordInfo &info, void *record, int depth = 0)
	{
		if (depth > DeepestRecord)
			throw FormatError("records are nested too deeply");
		// Fields mostly come in their order, so the next one is tried first.
		std::size_t likely = 0;
		while (mNext < mEnd) {
			const std::uint64_t key = TakeVarint();
			const std::uint64_t tag = key >> 3;
			const WireType wire = WireType(key & 7);
			if (tag == 0 || tag > 0x1fffffff)
				Fail();
			while (likely < info.fields.size() && info.fields[likely].tag < tag)
				likely++;
			if (likely == info.fields.size() || info.fields[likely].tag != tag)
				likely = FindTag(info, tag);
			if (likely == info.fields.size()) {
				Skip(wire, tag, depth);
				likely = 0;
				continue;
			}
			const FieldInfo &field = info.fields[likely];
			if (!ReadField(field, static_cast<char *>(record) + field.offset, wire, depth))
				Skip(wire, tag, depth);
		}
	}

private:
	[[noreturn]] static void Fail() { throw FormatError("a record is damaged or cut off"); }

	static std::size_t FindTag(const RecordInfo &info, std::uint64_t tag)
	{
		auto place = std::ranges::lower_bound(info.fields, tag, {}, &FieldInfo::tag);
		return place != info.fields.end() && place->tag == tag ? place - info.fields.begin() : info.fields.size();
	}

	// False when the field is of another type than what stands here.
	bool ReadField(const FieldInfo &field, void *value, WireType wire, int depth)
	{
		const WireType own = WireOf(field.type);
		if (own == Length) {
			if (wire != Length)
				return false;
			const std::string_view content = TakeBytes();
			if (field.type == FieldType::Record)
				Reader(content).Read(field.record(), field.make(value), depth + 1);
			else if (field.rule == FieldRule::Repeated)
				As<std::vector<std::string>>(value).emplace_back(content);
			else
				As<std::string>(value).assign(content);
			return true;
		}
		if (wire == own) {
			WithType(field.type, [&](auto kind) {
				const auto number = TakeNumber<decltype(kind)>(field.type);
				if (field.rule == FieldRule::Repeated)
					As<std::vector<decltype(kind)>>(value).push_back(number);
				else
					As<decltype(kind)>(value) = number;
			});
			return true;
		}
		if (wire != Length || field.rule != FieldRule::Repeated)
			return false;
		// Others may write lists of numbers in one piece.
		Reader packed(TakeBytes());
		WithType(field.type, [&](auto kind) {
			while (packed.mNext < packed.mEnd)
				As<std::vector<decltype(kind)>>(value).push_back(packed.TakeNumber<decltype(kind)>(field.type));
		});
		return true;
	}

	template <class T>
	T TakeNumber(FieldType type)
	{
		const WireType wire = WireOf(type);
		if (wire != Varint) {
			const std::uint64_t bits = TakeFixed(wire == Four ? 4 : 8);
			T number;
			std::memcpy(&number, &bits, sizeof number);
			return number;
		}
		const std::uint64_t bits = TakeVarint();
		if (type == FieldType::SInt32)
			return T(UnZigZag(std::uint32_t(bits)));
		return type == FieldType::SInt64 ? T(UnZigZag(bits)) : type == FieldType::Bool ? T(bits != 0) : T(bits);
	}

	std::uint64_t TakeVarint()
	{
		if (mNext < mEnd && !(*mNext & 0x80))
			return std::uint8_t(*mNext++);
		std::uint64_t number = 0;
		for (int shift = 0; shift < 70; shift += 7) {
			if (mNext == mEnd)
				Fail();
			const std::uint8_t byte = *mNext++;
			if (shift < 64)
				number |= std::uint64_t(byte & 0x7f) << shift;
			if (!(byte & 0x80))
				return number;
		}
		Fail();
	}

	std::uint64_t TakeFixed(int length)
	{
		if (mEnd - mNext < length)
			Fail();
		std::uint64_t bits = 0;
		for (int i = 0; i < length; i++)
			bits |= std::uint64_t(std::uint8_t(*mNext++)) << 8 * i;
		return bits;
	}

	std::string_view TakeBytes()
	{
		const std::uint64_t length = TakeVarint();
		if (length > std::uint64_t(mEnd - mNext))
			Fail();
		const char *start = mNext;
		mNext += length;
		return {start, std::size_t(length)};
	}

	void Skip(WireType wire, std::uint64_t tag, int depth)
	{
		switch (wire) {
		case Varint:
			TakeVarint();
			return;
		case Eight:
			TakeFixed(8);
			return;
		case Length:
			TakeBytes();
			return;
		case Four:
			TakeFixed(4);
			return;
		case GroupStart:
			return SkipGroup(tag, depth + 1);
		default:
			Fail();
		}
	}

	void SkipGroup(std::uint64_t tag, int depth)
	{
		if (depth > DeepestRecord)
			Fail();
		while (true) {
			const std::uint64_t key = TakeVarint();
			if ((key & 7) == GroupEnd) {
				if (key >> 3 != tag)
					Fail();
				return;
			}
			Skip(WireType(key & 7), key >> 3, depth);
		}
	}

	const char *mNext;
	const char *mEnd;
};
}

records::Registration::Registration(std::span<const RecordInfo *const> infos)
{
	for (const RecordInfo *info : infos)
		Records().emplace(info->name, info);
}

const RecordInfo *FindRecord(std::string_view name)
{
	auto place = Records().find(name);
	return place == Records().end() ? nullptr : place->second;
}

const FieldInfo *RecordInfo::Find(std::string_view fieldName) const
{
	auto place =
		std::ranges::find(fields, fieldName, [](const FieldInfo &field) { return std::string_view(field.name); });
	return place == fields.end() ? nullptr : &*place;
}

std::string EncodeRecord(const RecordInfo &info, const void *record)
{
	Writer writer;
	writer.Write(info, record);
	return writer.Finish();
}

void DecodeRecord(const RecordInfo &info, void *record, std::string_view bytes)
{
	Reader(bytes).Read(info, record);
}

const FieldInfo &AnyRecord::Field(std::string_view name) const
{
	if (const FieldInfo *field = mInfo->Find(name))
		return *field;
	throw FormatError(std::string(mInfo->name) + " has no field " + std::string(name));
}

double AnyRecord::Number(std::string_view name) const
{
	const FieldInfo &field = Field(name);
	if (field.type >= FieldType::Text || field.rule == FieldRule::Repeated)
		throw FormatError(std::string(name) + " of " + mInfo->name + " is no number");
	return WithType(field.type, [&](auto kind) { return double(As<decltype(kind)>(At(field))); });
}

void AnyRecord::SetNumber(std::string_view name, double number)
{
	const FieldInfo &field = Field(name);
	if (field.type >= FieldType::Text || field.rule == FieldRule::Repeated)
		throw FormatError(std::string(name) + " of " + mInfo->name + " is no number");
	WithType(field.type, [&](auto kind) { As<decltype(kind)>(At(field)) = decltype(kind)(number); });
}

const std::string &AnyRecord::Text(std::string_view name) const
{
	const FieldInfo &field = Field(name);
	if ((field.type != FieldType::Text && field.type != FieldType::Bytes) || field.rule == FieldRule::Repeated)
		throw FormatError(std::string(name) + " of " + mInfo->name + " is no text");
	return As<std::string>(At(field));
}

void AnyRecord::SetText(std::string_view name, std::string text)
{
	const_cast<std::string &>(Text(name)) = std::move(text);
}

std::size_t AnyRecord::Count(std::string_view name) const
{
	const FieldInfo &field = Field(name);
	if (!field.count)
		throw FormatError(std::string(name) + " of " + mInfo->name + " is no list of records");
	return field.count(At(field));
}

AnyRecord AnyRecord::Row(std::string_view name, std::size_t index) const
{
	if (index >= Count(name))
		throw FormatError(std::string(name) + " of " + mInfo->name + " has no such row");
	const FieldInfo &field = Field(name);
	const void *row = field.get(At(field), index);
	if (!row)
		throw NoneError("read a row that is absent");
	return {field.record(), const_cast<void *>(row)};
}

AnyRecord AnyRecord::AddRow(std::string_view name)
{
	Count(name);
	const FieldInfo &field = Field(name);
	return {field.record(), field.make(At(field))};
}
