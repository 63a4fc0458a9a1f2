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

// A record within another one, or a row of a table: absent, or shared by all who hold it. Reading through an absent one
// throws.
template <class T>
class RecordRef {
public:
	RecordRef() = default;
	RecordRef(T record) : mBlock(new Block(std::move(record))) {}
	RecordRef(const RecordRef &other) : mBlock(other.mBlock) { Hold(); }
	RecordRef(RecordRef &&other) noexcept : mBlock(std::exchange(other.mBlock, nullptr)) {}
	RecordRef &operator=(RecordRef other) noexcept
	{
		std::swap(mBlock, other.mBlock);
		return *this;
	}
	~RecordRef()
	{
		if (mBlock && --mBlock->holders == 0)
			mBlock->end(mBlock);
	}

	explicit operator bool() const { return mBlock != nullptr; }
	// Whether both are the same record, not just equal ones.
	bool operator==(const RecordRef &other) const = default;

	T *Get() const { return mBlock ? &static_cast<Block *>(mBlock)->record : nullptr; }
	T *operator->() const { return &**this; }
	T &operator*() const
	{
		if (!mBlock)
			throw NoneError("read a record that is absent");
		return static_cast<Block *>(mBlock)->record;
	}

	// The record, made anew when it is absent.
	T &Make()
	{
		if (!mBlock)
			*this = RecordRef(T());
		return **this;
	}

private:
	// The count and the end stand apart from the record, so that its type may still be unknown where it is only held.
	struct Base {
		int holders = 1;
		void (*end)(Base *);
	};
	struct Block : Base {
		explicit Block(T &&record)
			: Base{1, [](Base *self) { delete static_cast<Block *>(self); }}, record(std::move(record))
		{
		}
		T record;
	};

	void Hold()
	{
		if (mBlock)
			mBlock->holders++;
	}

	Base *mBlock = nullptr;
};

enum class FieldRule : std::uint8_t { Optional, Required, Repeated };
enum class FieldType : std::uint8_t {
	Int32,
	UInt32,
	SInt32,
	Int64,
	UInt64,
	SInt64,
	Bool, // varints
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

struct FieldInfo {
	std::uint16_t tag;
	FieldRule rule;
	FieldType type;
	std::uint16_t offset;
	const char *name;
	double standard = 0; // an optional number is left out when it has this value
	const RecordInfo &(*record)() = nullptr;
	void *(*make)(void *field) = nullptr; // the record in the field, or a new one at the end of the list
	const void *(*get)(const void *field, std::size_t index) = nullptr; // null when it is absent
	std::size_t (*count)(const void *field) = nullptr;
};

struct RecordInfo {
	const char *name;                  // with its package: "QVGame.ElementItem"
	std::span<const FieldInfo> fields; // by rising tag
	std::shared_ptr<void> (*make)();   // a new record

	const FieldInfo *Find(std::string_view fieldName) const;
};

// By full name; null when there is no such record.
const RecordInfo *FindRecord(std::string_view name);

// The binary form. Encoding fails when a required record is absent, decoding when the bytes are damaged or cut off.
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
	// These throw, saying the field and the record, when there is no field of that name and kind.
	double Number(std::string_view field) const;
	const std::string &Text(std::string_view field) const;
	std::size_t Count(std::string_view field) const;
	AnyRecord Row(std::string_view field, std::size_t index) const;
	AnyRecord AddRow(std::string_view field);
	void SetNumber(std::string_view field, double number);
	void SetText(std::string_view field, std::string text);

private:
	const FieldInfo &Field(std::string_view name) const;
	void *At(const FieldInfo &field) const { return static_cast<char *>(mRecord) + field.offset; }

	const RecordInfo *mInfo;
	void *mRecord;
};

// What the generated tables are made of.
namespace records {
template <class T>
constexpr FieldInfo One(std::uint16_t tag, FieldRule rule, std::uint16_t offset, const char *name)
{
	return {tag, rule, FieldType::Record, offset, name, 0, &T::Info,
		[](void *field) -> void * { return &static_cast<RecordRef<T> *>(field)->Make(); },
		[](const void *field, std::size_t) -> const void * { return static_cast<const RecordRef<T> *>(field)->Get(); },
		nullptr};
}
template <class T>
constexpr FieldInfo Many(std::uint16_t tag, std::uint16_t offset, const char *name)
{
	using List = std::vector<RecordRef<T>>;
	return {tag, FieldRule::Repeated, FieldType::Record, offset, name, 0, &T::Info,
		[](void *field) -> void * { return &static_cast<List *>(field)->emplace_back().Make(); },
		[](const void *field, std::size_t index) -> const void * {
			return (*static_cast<const List *>(field))[index].Get();
		},
		[](const void *field) { return static_cast<const List *>(field)->size(); }};
}
template <class T>
std::shared_ptr<void> Make()
{
	return std::make_shared<T>();
}
struct Registration {
	explicit Registration(std::span<const RecordInfo *const> infos);
};
}
