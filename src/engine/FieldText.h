#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// How the fields of components are written in templates, and how they are copied. A type can be used for fields when
// FieldText<T> has a Read for it; most types need nothing else.

// Thrown when a text in a template does not fit its field. The reader of the template adds the file and the line.
class FieldError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// Finds what a text names in the template that is being read. Paths begin at the template's root, or with "./" at the
// object that the text belongs to; "." is that object itself, "/" the root.
class FieldReader {
public:
	virtual ~FieldReader() = default;
	// Returns the object at this path or, when a class is given, the object's first component of that class. Throws
	// when there is none.
	virtual Referable &FindTarget(std::string_view path, std::string_view className) = 0;
	// Returns the nearest component of that class, on the object that the text belongs to or above it. Throws when
	// there is none.
	virtual Referable &FindAbove(std::string_view className) = 0;
};

template <class T>
struct FieldText;

// The functions that read and copy fields of one type. All fields of a type share one FieldKind.
struct FieldKind {
	void (*read)(void *field, std::string_view text, FieldReader &reader);
	void (*copy)(void *to, const void *from);
	bool (*isNone)(const void *field); // whether a field names nothing; null for types of plain values
};

template <class T>
void CopyField(T &to, const T &from)
{
	if constexpr (requires { FieldText<T>::Copy(to, from); })
		FieldText<T>::Copy(to, from);
	else
		to = from;
}

template <class T>
constexpr auto NoneTest() -> bool (*)(const void *)
{
	if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || !std::is_constructible_v<bool, const T &>)
		return nullptr;
	else
		return [](const void *field) { return !bool(*static_cast<const T *>(field)); };
}

template <class T>
inline constexpr FieldKind fieldKind = {
	[](void *field, std::string_view text, FieldReader &reader) {
		FieldText<T>::Read(*static_cast<T *>(field), text, reader);
	},
	[](void *to, const void *from) { CopyField(*static_cast<T *>(to), *static_cast<const T *>(from)); },
	NoneTest<T>(),
};

std::string_view Trim(std::string_view text);
// Removes the quotes and resolves the escapes (\n, \", \\) of a quoted text. Returns any other text as it is.
std::string Unquote(std::string_view text);
// Splits "[a, b, c]" into its parts. A text without brackets is a list of one, an empty text an empty list.
std::vector<std::string_view> SplitList(std::string_view text);
// Reads exactly `count` numbers, as in "1 2.5 -3". Throws when there are fewer or more.
void ReadNumbers(std::string_view text, float *numbers, int count);
double ReadNumber(std::string_view text);
// Reads a colour like "#rrggbb" or "#rrggbbaa".
Color ReadHexColor(std::string_view text);

template <class T>
	requires std::is_arithmetic_v<T>
struct FieldText<T> {
	static void Read(T &field, std::string_view text, FieldReader &) { field = T(ReadNumber(text)); }
};

template <>
struct FieldText<bool> {
	static void Read(bool &field, std::string_view text, FieldReader &);
};

template <>
struct FieldText<std::string> {
	static void Read(std::string &field, std::string_view text, FieldReader &) { field = Unquote(text); }
};

template <>
struct FieldText<Vec2> {
	static void Read(Vec2 &field, std::string_view text, FieldReader &) { ReadNumbers(text, &field.x, 2); }
};

template <>
struct FieldText<Vec3> {
	static void Read(Vec3 &field, std::string_view text, FieldReader &) { ReadNumbers(text, &field.x, 3); }
};

template <>
struct FieldText<Rect> {
	static void Read(Rect &field, std::string_view text, FieldReader &) { ReadNumbers(text, &field.left, 4); }
};

template <>
struct FieldText<Color> {
	static void Read(Color &field, std::string_view text, FieldReader &) { field = ReadHexColor(text); }
};

// An enumeration is written as its number, or by name where EnumNames lists the names in the order of their numbers.
template <class T>
struct EnumNames {
	static constexpr std::string_view names[] = {""};
};
int ReadEnum(std::string_view text, const std::string_view *names, std::size_t count);
template <class T>
	requires std::is_enum_v<T>
struct FieldText<T> {
	static void Read(T &field, std::string_view text, FieldReader &)
	{
		field = T(ReadEnum(text, EnumNames<T>::names, std::size(EnumNames<T>::names)));
	}
};

// A handle is written as the path of its target; "none" or nothing leaves it empty. In a copy it points into the copy
// when its target was copied too.
void ReadHandle(AnyRef &handle, std::string_view text, FieldReader &reader, std::string_view className);
void CopyHandle(AnyRef &to, const AnyRef &from);
template <class T>
struct FieldText<Ref<T>> {
	static void Read(Ref<T> &field, std::string_view text, FieldReader &reader)
	{
		ReadHandle(field, text, reader, ClassName<T>());
	}
	static void Copy(Ref<T> &to, const Ref<T> &from) { CopyHandle(to, from); }
};

template <class T>
struct FieldText<std::vector<T>> {
	static void Read(std::vector<T> &field, std::string_view text, FieldReader &reader)
	{
		const std::vector<std::string_view> parts = SplitList(text);
		field = std::vector<T>(parts.size());
		for (std::size_t i = 0; i < parts.size(); i++)
			FieldText<T>::Read(field[i], parts[i], reader);
	}
	static void Copy(std::vector<T> &to, const std::vector<T> &from)
	{
		to = std::vector<T>(from.size());
		for (std::size_t i = 0; i < from.size(); i++)
			CopyField(to[i], from[i]);
	}
};
