#include "engine/Record.h"

#include "engine/UnknownFields.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <map>

namespace {
constexpr int DeepestRecord = 64;

#ifdef FENRO_SANITIZE
constexpr bool isSanitized = true; // memory is not reused, so the sanitizer finds reads after the end of a record
#else
constexpr bool isSanitized = false;
#endif

std::map<std::string_view, const RecordInfo *> &Records()
{
	static std::map<std::string_view, const RecordInfo *> records;
	return records;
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

// A list of records is a vector of one pointer each, whatever their type. Treated as this type, all lists share the
// same code, which would otherwise be compiled hundreds of times.
using RecordList = std::vector<AnyRecordRef>;
static_assert(sizeof(RecordRef<RecordInfo>) == sizeof(AnyRecordRef));

// Calls `call` with a value of the C++ type in which a struct holds numbers of this field type.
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

template <class T>
T Load(const void *number)
{
	T value;
	std::memcpy(&value, number, sizeof value);
	return value;
}

// Returns a number as it is written: the value of its varint, or its plain bits.
inline std::uint64_t BitsOf(FieldType type, const void *number)
{
	switch (type) {
	case FieldType::Int32:
		return std::int64_t(Load<std::int32_t>(number));
	case FieldType::SInt32:
		return ZigZag(Load<std::int32_t>(number));
	case FieldType::SInt64:
		return ZigZag(Load<std::int64_t>(number));
	case FieldType::Bool:
		return Load<std::uint8_t>(number);
	case FieldType::UInt32:
	case FieldType::Fixed32:
	case FieldType::SFixed32:
	case FieldType::Float:
		return Load<std::uint32_t>(number);
	default:
		return Load<std::uint64_t>(number);
	}
}

void SetBits(FieldType type, void *number, std::uint64_t bits)
{
	switch (type) {
	case FieldType::Bool:
		As<bool>(number) = bits != 0;
		return;
	case FieldType::SInt32:
		bits = std::uint32_t(bits) >> 1 ^ -(std::uint32_t(bits) & 1);
		[[fallthrough]];
	case FieldType::Int32:
	case FieldType::UInt32:
	case FieldType::Fixed32:
	case FieldType::SFixed32:
	case FieldType::Float:
		std::memcpy(number, &bits, 4);
		return;
	case FieldType::SInt64:
		bits = bits >> 1 ^ -(bits & 1);
		[[fallthrough]];
	default:
		std::memcpy(number, &bits, 8);
	}
}
static_assert(std::endian::native == std::endian::little);

// The fields of a record that the schemas here do not know, as a newer game may have written them. In a record that is
// held by another one, such as a worker of a board, they are kept in their binary form, and written back with it. A
// pointer to them lies right after the record in memory; nearly always there are none.
using Unknown = std::string *;

std::size_t UnknownPlace(const RecordInfo &info)
{
	return (info.size + alignof(Unknown) - 1) & -alignof(Unknown);
}

Unknown &UnknownOf(const RecordInfo &info, const void *record)
{
	return As<Unknown>(static_cast<char *>(const_cast<void *>(record)) + UnknownPlace(info));
}

// Writes from the end to the beginning, as the length of a record comes before its content. Each step takes the
// beginning of what is written so far, and returns the new one. There always is some room before it, so that numbers
// can be written without checking the buffer.
class RecordWriter {
public:
	std::string Write(const RecordInfo &info, const void *record)
	{
		char *head = WriteRecord(mEnd, info, record, 0);
		return std::string(head, mEnd);
	}

private:
	char *WriteRecord(char *head, const RecordInfo &info, const void *record, int depth)
	{
		const FieldInfo *const first = info.fields.data(), *field = first + info.fields.size();
		if (const Unknown unknown = depth > 0 ? UnknownOf(info, record) : nullptr)
			head = PutUnknown(head, *unknown);
		head = RoomForNumbers(head, field - first);
		while (field != first) {
			field--;
			const void *value = static_cast<const char *>(record) + field->offset;
			if (field->form == FieldForm::Int) {
				const std::int64_t number = field->type == FieldType::Int32 ? std::int64_t(Load<std::int32_t>(value))
																			: Load<std::uint32_t>(value);
				if (number != field->standard || field->rule == FieldRule::Required)
					head = PutKey(PutVarint(head, number), *field);
			} else if (field->form == FieldForm::MaybeRecord && !As<AnyRecordRef>(value)) {
				continue; // absent, like nearly all records of an SCMessage
			} else if (field->form == FieldForm::Long) {
				const auto number = Load<std::int64_t>(value);
				if (number != field->standard || field->rule == FieldRule::Required)
					head = PutKey(PutVarint(head, number), *field);
			} else if (field->form == FieldForm::Number) {
				head = WriteNumber(head, *field, value);
			} else {
				head = RoomForNumbers(WriteOther(head, info, *field, value, depth), field - first);
			}
		}
		return head;
	}

	[[gnu::noinline]] static char *WriteNumber(char *head, const FieldInfo &field, const void *value)
	{
		const std::uint64_t bits = BitsOf(field.type, value);
		if (bits == std::uint64_t(field.standard) && field.rule != FieldRule::Required)
			return head;
		return PutNumber(head, field, bits);
	}

	[[gnu::noinline]] char *WriteOther(
		char *head, const RecordInfo &info, const FieldInfo &field, const void *value, int depth)
	{
		if (depth == DeepestRecord)
			throw FormatError(std::string(info.name) + " is nested too deeply");
		if (field.rule == FieldRule::Repeated)
			return WriteList(head, info, field, value, depth);
		if (field.type == FieldType::Record)
			return PutRecord(head, info, field, field.record(), As<AnyRecordRef>(value), depth);
		const auto &text = As<std::string>(value);
		return text.empty() && field.rule != FieldRule::Required ? head : PutText(head, field, text);
	}

	char *WriteList(char *head, const RecordInfo &info, const FieldInfo &field, const void *value, int depth)
	{
		if (field.type == FieldType::Record) {
			const auto &list = As<RecordList>(value);
			const RecordInfo &rowInfo = field.record();
			for (std::size_t i = list.size(); i-- > 0;)
				head = PutRecord(head, info, field, rowInfo, list[i], depth);
		} else if (field.type >= FieldType::Text) {
			const auto &list = As<std::vector<std::string>>(value);
			for (std::size_t i = list.size(); i-- > 0;)
				head = PutText(head, field, list[i]);
		} else {
			WithType(field.type, [&](auto number) {
				const auto &list = As<std::vector<decltype(number)>>(value);
				head = RoomForNumbers(head, list.size());
				for (std::size_t i = list.size(); i-- > 0;) {
					std::uint64_t bits = 0;
					number = list[i];
					std::memcpy(&bits, &number, sizeof number);
					head = PutNumber(head, field, BitsOf(field.type, &bits));
				}
			});
		}
		return head;
	}

	[[gnu::always_inline]] char *PutRecord(char *head, const RecordInfo &holder, const FieldInfo &field,
		const RecordInfo &info, const AnyRecordRef &record, int depth)
	{
		if (!record)
			throw FormatError(std::string(holder.name) + " lacks its record " + field.name);
		const std::size_t behind = mEnd - head;
		head = WriteRecord(head, info, record.Get(), depth + 1);
		return PutKey(PutVarint(head, mEnd - head - behind), field);
	}

	[[gnu::noinline]] char *PutUnknown(char *head, const std::string &fields)
	{
		head = Room(head, fields.size()) - fields.size();
		std::memcpy(head, fields.data(), fields.size());
		return head;
	}

	char *PutText(char *head, const FieldInfo &field, const std::string &text)
	{
		head = Room(head, text.size()) - text.size();
		std::memcpy(head, text.data(), text.size());
		return PutKey(PutVarint(head, text.size()), field);
	}

	[[gnu::always_inline]] static char *PutNumber(char *head, const FieldInfo &field, std::uint64_t bits)
	{
		switch (WireOf(field.type)) {
		case WireType::Four:
			head -= 4;
			std::memcpy(head, &bits, 4);
			break;
		case WireType::Eight:
			head -= 8;
			std::memcpy(head, &bits, 8);
			break;
		default:
			head = PutVarint(head, bits);
		}
		return PutKey(head, field);
	}

	[[gnu::always_inline]] static char *PutKey(char *head, const FieldInfo &field)
	{
		if (field.key < 0x80) {
			*--head = char(field.key);
			return head;
		}
		*--head = char(field.key >> 7);
		*--head = char(field.key | 0x80);
		return head;
	}

	[[gnu::always_inline]] static char *PutVarint(char *head, std::uint64_t number)
	{
		if (number < 0x80) {
			*--head = char(number);
			return head;
		}
		if (number < 0x4000) {
			*--head = char(number >> 7);
			*--head = char(number | 0x80);
			return head;
		}
		return PutLongVarint(head, number);
	}

	[[gnu::always_inline]] static char *PutLongVarint(char *head, std::uint64_t number)
	{
		const int length = (std::bit_width(number) + 6) / 7;
		if (length > 8) {
			char *place = head - length;
			for (; number >= 0x80; number >>= 7)
				*place++ = char(number | 0x80);
			*place = char(number);
			return head - length;
		}
		// Writes all bytes at once: seven bits in each, and a mark on all but the last. This also writes before the
		// number, where the rest is yet to come.
		number = (number & 0x00fffffff0000000) << 4 | (number & 0x000000000fffffff);
		number = (number & 0x0fffc0000fffc000) << 2 | (number & 0x00003fff00003fff);
		number = (number & 0x3f803f803f803f80) << 1 | (number & 0x007f007f007f007f);
		number = (number | 0x8080808080808080) << (64 - 8 * length) & 0x7fffffffffffffff;
		std::memcpy(head - 8, &number, 8);
		return head - length;
	}

	// Makes room for `length` bytes, and for the length and the key before them.
	char *Room(char *head, std::size_t length)
	{
		return std::size_t(head - mBuffer.get()) < length + 32 ? Grow(head, length + 32) : head;
	}
	char *RoomForNumbers(char *head, std::size_t count) { return Room(head, count * 16); }

	[[gnu::noinline]] char *Grow(const char *head, std::size_t length)
	{
		const std::size_t size = mEnd - head, capacity = 2 * size + length;
		std::unique_ptr<char[]> buffer(new char[capacity]);
		mEnd = buffer.get() + capacity;
		std::memcpy(mEnd - size, head, size);
		mBuffer = std::move(buffer);
		return mEnd - size;
	}

	static constexpr std::size_t longestMessage = 32 << 10;

	std::unique_ptr<char[]> mBuffer{new char[longestMessage]};
	char *mEnd = mBuffer.get() + longestMessage;
};

[[noreturn]] void Fail()
{
	throw FormatError("a record is damaged or cut off");
}

// Decodes the bytes up to mEnd. Each step takes the position at which it begins, and returns the one after what it has
// read.
class RecordReader {
public:
	explicit RecordReader(const char *end) : mEnd(end) {}

	void Read(const char *next, const RecordInfo &info, void *record, int depth)
	{
		if (depth > DeepestRecord)
			throw FormatError("records are nested too deeply");
		const FieldInfo *const first = info.fields.data(), *const last = first + info.fields.size();
		const FieldInfo *field = first;
		while (next != mEnd) {
			std::uint64_t key, number;
			next = TakeVarint(next, key);
			// Fields mostly come in the order of their tags.
			if (field == last || key < field->key)
				field = first;
			while (field != last && field->key < key)
				field++;
			if (field == last || field->key != key) {
				next = ReadUnexpected(next, key, info, record, depth);
				continue;
			}
			void *value = static_cast<char *>(record) + field->offset;
			if (field->form <= FieldForm::Long) {
				next = TakeVarint(next, number);
				std::memcpy(value, &number, field->form == FieldForm::Long ? 8 : 4);
			} else {
				next = ReadOther(next, *field, value, depth);
			}
		}
	}

private:
	[[gnu::noinline]] const char *ReadOther(const char *next, const FieldInfo &field, void *value, int depth)
	{
		const bool isList = field.rule == FieldRule::Repeated;
		if (field.type < FieldType::Text) {
			std::uint64_t bits;
			next = TakeBits(next, WireOf(field.type), bits);
			if (isList)
				AddNumber(field.type, value, bits);
			else
				SetBits(field.type, value, bits);
			return next;
		}
		const char *end;
		next = TakeLength(next, end);
		if (field.type == FieldType::Record) {
			AnyRecordRef &record = isList ? As<RecordList>(value).emplace_back() : As<AnyRecordRef>(value);
			const RecordInfo &info = field.record();
			if (!record)
				record = AnyRecordRef(info);
			RecordReader(end).Read(next, info, record.Get(), depth + 1);
		} else if (isList) {
			As<std::vector<std::string>>(value).emplace_back(next, end);
		} else {
			As<std::string>(value).assign(next, end);
		}
		return end;
	}

	// Reads a list of numbers in one piece, as other programs may write it, and keeps fields that the schema lacks.
	[[gnu::noinline]] const char *ReadUnexpected(
		const char *next, std::uint64_t key, const RecordInfo &info, void *record, int depth)
	{
		auto field = std::ranges::find(info.fields, key >> 3, &FieldInfo::tag);
		if (field == info.fields.end()) {
			const char *behind = Skip(next, key, depth);
			if (depth > 0)
				Keep(UnknownOf(info, record), key, {next, behind});
			return behind;
		}
		if (field->rule != FieldRule::Repeated || field->type >= FieldType::Text ||
			WireType(key & 7) != WireType::Length)
			return Skip(next, key, depth);
		const char *end;
		next = TakeLength(next, end);
		for (RecordReader list(end); next != end;) {
			std::uint64_t bits;
			next = list.TakeBits(next, WireOf(field->type), bits);
			AddNumber(field->type, static_cast<char *>(record) + field->offset, bits);
		}
		return end;
	}

	static void Keep(Unknown &unknown, std::uint64_t key, std::string_view value)
	{
		if (!unknown)
			unknown = new std::string;
		for (; key >= 0x80; key >>= 7)
			*unknown += char(key | 0x80);
		*unknown += char(key);
		*unknown += value;
	}

	static void AddNumber(FieldType type, void *list, std::uint64_t bits)
	{
		WithType(type, [&](auto number) {
			SetBits(type, &bits, bits);
			std::memcpy(&number, &bits, sizeof number);
			As<std::vector<decltype(number)>>(list).push_back(number);
		});
	}

	const char *TakeBits(const char *next, WireType wire, std::uint64_t &bits)
	{
		if (wire == WireType::Varint)
			return TakeVarint(next, bits);
		const int length = wire == WireType::Four ? 4 : 8;
		if (mEnd - next < length)
			Fail();
		bits = 0;
		std::memcpy(&bits, next, length);
		return next + length;
	}

	[[gnu::always_inline]] const char *TakeVarint(const char *next, std::uint64_t &number)
	{
		if (next == mEnd)
			Fail();
		number = std::uint8_t(*next);
		return number < 0x80 ? next + 1 : TakeLongVarint(next, number);
	}

	const char *TakeLongVarint(const char *next, std::uint64_t &number)
	{
		number = 0;
		for (int shift = 0; shift < 70; shift += 7) {
			if (next == mEnd)
				Fail();
			const std::uint64_t byte = std::uint8_t(*next++);
			number |= (byte & 0x7f) << shift;
			if (byte < 0x80)
				return next;
		}
		Fail();
	}

	const char *TakeLength(const char *next, const char *&end)
	{
		std::uint64_t length;
		next = TakeVarint(next, length);
		if (length > std::uint64_t(mEnd - next))
			Fail();
		end = next + length;
		return next;
	}

	const char *Skip(const char *next, std::uint64_t key, int depth)
	{
		if (key < 8 || key >> 32)
			Fail();
		std::uint64_t bits;
		const char *end;
		switch (const WireType wire = WireType(key & 7)) {
		case WireType::Varint:
		case WireType::Eight:
		case WireType::Four:
			return TakeBits(next, wire, bits);
		case WireType::Length:
			TakeLength(next, end);
			return end;
		case WireType::GroupStart:
			return SkipGroup(next, key, depth + 1);
		default:
			Fail();
		}
	}

	const char *SkipGroup(const char *next, std::uint64_t start, int depth)
	{
		if (depth > DeepestRecord)
			Fail();
		while (true) {
			std::uint64_t key;
			next = TakeVarint(next, key);
			if (key == start + 1) // the end of the same group
				return next;
			next = Skip(next, key, depth);
		}
	}

	const char *mEnd;
};

// Memory of destroyed records, for the next ones: messages and tables make and destroy small records by the thousand.
// There is a list for every 16 bytes of size.
struct SpareMemory {
	SpareMemory *next;
};
constinit thread_local SpareMemory *spareMemory[16]{};

void *TakeMemory(std::size_t size)
{
	const std::size_t list = (size - 1) / 16;
	if (list < std::size(spareMemory) && spareMemory[list])
		return std::exchange(spareMemory[list], spareMemory[list]->next);
	return ::operator new((list + 1) * 16);
}

void GiveBack(void *memory, std::size_t size)
{
	const std::size_t list = (size - 1) / 16;
	if (list < std::size(spareMemory) && !isSanitized)
		spareMemory[list] = new (memory) SpareMemory{spareMemory[list]};
	else
		::operator delete(memory);
}
}

AnyRecordRef::AnyRecordRef(const RecordInfo &info)
{
	auto *head = static_cast<RecordHead *>(TakeMemory(sizeof(RecordHead) + UnknownPlace(info) + sizeof(Unknown)));
	*head = {&info, 1};
	mRecord = head + 1;
	info.construct(mRecord);
	UnknownOf(info, mRecord) = nullptr;
}

void AnyRecordRef::LetGo()
{
	if (--Head()->holders > 0)
		return;
	const RecordInfo &info = *Head()->info;
	info.destroy(mRecord);
	delete UnknownOf(info, mRecord);
	GiveBack(Head(), sizeof(RecordHead) + UnknownPlace(info) + sizeof(Unknown));
}

std::string *UnknownFields(const RecordInfo &info, void *heldRecord, bool create)
{
	Unknown &unknown = UnknownOf(info, heldRecord);
	if (!unknown && create)
		unknown = new std::string;
	return unknown;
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

std::shared_ptr<void> RecordInfo::make() const
{
	auto holder = std::make_shared<AnyRecordRef>(*this);
	return std::shared_ptr<void>(holder, holder->Get());
}

const FieldInfo *RecordInfo::Find(std::string_view fieldName) const
{
	auto place =
		std::ranges::find(fields, fieldName, [](const FieldInfo &field) { return std::string_view(field.name); });
	return place == fields.end() ? nullptr : &*place;
}

std::string EncodeRecord(const RecordInfo &info, const void *record)
{
	return RecordWriter().Write(info, record);
}

void DecodeRecord(const RecordInfo &info, void *record, std::string_view bytes)
{
	const char *end = bytes.data() + bytes.size();
	RecordReader(end).Read(bytes.data(), info, record, 0);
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
	return Rows(name).size();
}

AnyRecord AnyRecord::Row(std::string_view name, std::size_t index) const
{
	const auto &rows = Rows(name);
	if (index >= rows.size())
		throw FormatError(std::string(name) + " of " + mInfo->name + " has no such row");
	if (!rows[index])
		throw NoneError("read a row that is absent");
	return {Field(name).record(), rows[index].Get()};
}

AnyRecord AnyRecord::AddRow(std::string_view name)
{
	auto &rows = Rows(name);
	const RecordInfo &info = Field(name).record();
	return {info, rows.emplace_back(info).Get()};
}

std::vector<AnyRecordRef> &AnyRecord::Rows(std::string_view name) const
{
	const FieldInfo &field = Field(name);
	if (field.type != FieldType::Record || field.rule != FieldRule::Repeated)
		throw FormatError(std::string(name) + " of " + mInfo->name + " is no list of records");
	return As<RecordList>(At(field));
}
