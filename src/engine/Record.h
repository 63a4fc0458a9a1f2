#pragma once

#include "engine/FormatError.h"
#include "engine/Ref.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Records are the plain structs that the build makes from the schemas in proto/: messages of the game server, rows of
// the configuration tables, the state of a board. This is what they have in common: how they hold each other, what is
// known of their fields, and their binary form.

struct RecordInfo;

// The part of a RecordRef that does not depend on its record's type. So the type may be incomplete where a record is
// only held, and the codec needs no code of its own for each type.
class AnyRecordRef {
public:
	AnyRecordRef() = default;
	explicit AnyRecordRef(const RecordInfo &info);
	AnyRecordRef(const AnyRecordRef &other) : mRecord(other.mRecord)
	{
		if (mRecord)
			Head()->holders++;
	}
	AnyRecordRef(AnyRecordRef &&other) noexcept : mRecord(std::exchange(other.mRecord, nullptr)) {}
	AnyRecordRef &operator=(AnyRecordRef other) noexcept
	{
		std::swap(mRecord, other.mRecord);
		return *this;
	}
	~AnyRecordRef()
	{
		if (mRecord)
			LetGo();
	}

	explicit operator bool() const { return mRecord != nullptr; }
	void *Get() const { return mRecord; }

private:
	// The type of a record, and the number of references to it. Lies in memory right before the record.
	struct alignas(16) RecordHead {
		const RecordInfo *info;
		int holders;
	};
	RecordHead *Head() const { return static_cast<RecordHead *>(mRecord) - 1; }
	void LetGo();

	void *mRecord = nullptr;
};

// A reference to a record within another one, or to a row of a table. The record is absent, or shared by all references
// to it. Reading through an absent one throws.
template <class T>
class RecordRef : public AnyRecordRef {
public:
	RecordRef() = default;
	RecordRef(T record) : AnyRecordRef(Info()) { *Get() = std::move(record); }

	T *Get() const { return static_cast<T *>(AnyRecordRef::Get()); }
	T *operator->() const { return &**this; }
	T &operator*() const
	{
		if (!*this)
			throw NoneError("read a record that is absent");
		return *Get();
	}
	// Whether both are the same record, not just equal ones.
	bool operator==(const RecordRef &other) const { return Get() == other.Get(); }

	// Returns the record, and makes it first when it is absent.
	T &Make()
	{
		if (!*this)
			AnyRecordRef::operator=(AnyRecordRef(Info()));
		return *Get();
	}

private:
	static const RecordInfo &Info();
};

enum class FieldRule : std::uint8_t { Optional, Required, Repeated };
enum class FieldType : std::uint8_t {
	Int32,
	UInt32,
	Int64,
	UInt64,
	SInt32,
	SInt64,
	Bool, // the last one that is written as a varint
	Fixed32,
	SFixed32,
	Float,
	Fixed64,
	SFixed64,
	Double,
	Text,
	Bytes,
	Record,
};

// The encoding of the value after a field's tag.
enum class WireType : std::uint8_t { Varint = 0, Eight = 1, Length = 2, GroupStart = 3, GroupEnd = 4, Four = 5 };

constexpr WireType WireOf(FieldType type)
{
	if (type <= FieldType::Bool)
		return WireType::Varint;
	if (type <= FieldType::Float)
		return WireType::Four;
	return type <= FieldType::Double ? WireType::Eight : WireType::Length;
}

// The cases that the codec tells apart first: whole numbers of 4 and 8 bytes, other numbers, records that may be
// absent.
enum class FieldForm : std::uint8_t { Int, Long, Number, MaybeRecord, Other };

constexpr FieldForm FormOf(FieldRule rule, FieldType type)
{
	if (rule == FieldRule::Repeated)
		return FieldForm::Other;
	if (type == FieldType::Record && rule == FieldRule::Optional)
		return FieldForm::MaybeRecord;
	if (type <= FieldType::UInt64)
		return type <= FieldType::UInt32 ? FieldForm::Int : FieldForm::Long;
	return type < FieldType::Text ? FieldForm::Number : FieldForm::Other;
}

// SInt32 and SInt64 are written so that small negative numbers are short, too: 0, -1, 1, -2 as 0, 1, 2, 3.
constexpr std::uint64_t ZigZag(std::int64_t number)
{
	return std::uint64_t(number) << 1 ^ std::uint64_t(number >> 63);
}

struct FieldInfo {
	constexpr FieldInfo(int tag, FieldRule rule, FieldType type, std::size_t offset, const char *name,
		std::int64_t standard = 0, const RecordInfo &(*record)() = nullptr)
		: tag(tag), key(tag << 3 | int(WireOf(type))), offset(offset), rule(rule), type(type), form(FormOf(rule, type)),
		  name(name), standard(type == FieldType::SInt32 || type == FieldType::SInt64 ? ZigZag(standard) : standard),
		  record(record)
	{
	}

	std::uint16_t tag;
	std::uint16_t key; // what is written before the value: the tag, and the value's WireType
	std::uint16_t offset;
	FieldRule rule;
	FieldType type;
	FieldForm form;
	const char *name;
	std::int64_t standard; // the default, as it would be written: an optional number with this value is left out
	const RecordInfo &(*record)();
};

struct RecordInfo {
	const char *name;                  // the full name, with its package: "QVGame.ElementItem"
	std::span<const FieldInfo> fields; // the fields, sorted by tag
	std::size_t size;
	void (*construct)(void *memory);
	void (*destroy)(void *record);

	std::shared_ptr<void> make() const;
	const FieldInfo *Find(std::string_view fieldName) const;
};

// Finds a record type by its full name. Returns null when there is none.
const RecordInfo *FindRecord(std::string_view name);

// Write and read a record's binary form. Encoding throws a FormatError when a required record is absent, decoding when
// the bytes are damaged or cut off; the record then holds what came before.
std::string EncodeRecord(const RecordInfo &info, const void *record);
void DecodeRecord(const RecordInfo &info, void *record, std::string_view bytes);

template <class T>
std::string Encode(const T &record)
{
	return EncodeRecord(T::Info(), &record);
}
template <class T>
T Decode(std::string_view bytes)
{
	T record;
	DecodeRecord(T::Info(), &record, bytes);
	return record;
}

// A record of any kind, read and written by the names of its fields: for tables whose columns are named by data.
class AnyRecord {
public:
	AnyRecord(const RecordInfo &info, void *record) : mInfo(&info), mRecord(record) {}
	template <class T>
	AnyRecord(T &record) : AnyRecord(T::Info(), &record)
	{
	}

	const RecordInfo &Info() const { return *mInfo; }
	// These functions throw when there is no field of that name and kind. The message names the field and the record.
	double Number(std::string_view field) const;
	const std::string &Text(std::string_view field) const;
	std::size_t Count(std::string_view field) const;
	AnyRecord Row(std::string_view field, std::size_t index) const;
	AnyRecord AddRow(std::string_view field);
	void SetNumber(std::string_view field, double number);
	void SetText(std::string_view field, std::string text);

private:
	const FieldInfo &Field(std::string_view name) const;
	std::vector<AnyRecordRef> &Rows(std::string_view field) const;
	void *At(const FieldInfo &field) const { return static_cast<char *>(mRecord) + field.offset; }

	const RecordInfo *mInfo;
	void *mRecord;
};

// Helpers for the code that the build makes from the schemas.
namespace records {
template <class T>
constexpr RecordInfo Describe(const char *name, std::span<const FieldInfo> fields)
{
	return {name, fields, sizeof(T), [](void *memory) { new (memory) T; },
		[](void *record) { static_cast<T *>(record)->~T(); }};
}
struct Registration {
	explicit Registration(std::span<const RecordInfo *const> infos);
};
}

// A RecordRef can also hold a struct that has no schema, because only the program itself uses it.
template <class T>
const RecordInfo &RecordRef<T>::Info()
{
	if constexpr (requires { T::Info(); }) {
		return T::Info();
	} else {
		static constexpr RecordInfo info = records::Describe<T>("", {});
		return info;
	}
}
