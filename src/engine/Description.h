#pragma once

#include "engine/FieldText.h"
#include "engine/TimedCalls.h"
#include "engine/Value.h"

#include <memory>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

class Component;
class Description;

// A field that templates may fill in.
struct Field {
	const char *name;
	const FieldKind *kind;
	void *(*at)(Component &);
};

// An operation that may be called by its name: by buttons, animation clips, behaviour trees, and delayed calls.
struct Operation {
	const char *name;
	int argumentCount;
	bool isClassLevel; // whether it is a static function
	Value (*call)(Component *, std::span<const Value>);
	timedCalls::Call plain; // a direct call; null for operations with arguments, const ones and static ones
};

// What is known by name about a component class. Two lines make a class known: `DESCRIBED(Door, Component)` in the
// class, and `DESCRIBE(Door, mHandle, Open)` in its source file, with the fields that templates may fill in and the
// operations that may be called by name. Templates and searches for components can then use the class.
class Description {
public:
	// Which callbacks of the frame loop the class overrides. Only those are called.
	struct Callbacks {
		bool frame, fixedStep, late, animate, drawBelow, draw;
	};
	// Either a field or an operation. The name of the unused one is null.
	struct Member {
		Field field{};
		Operation operation{};
	};
	// Descriptions are made at compile time, so that they can be used before any other static object exists.
	constexpr Description(const char *name, const Description &(*base)(), std::unique_ptr<Component> (*make)(),
		Callbacks callbacks, std::span<const Member> members)
		: mName(name), mGetBase(base), mMake(make), mCallbacks(callbacks), mMembers(members)
	{
	}

	// Returns the description of a class by its name, or null when there is no such class.
	static const Description *Find(std::string_view className);

	const char *Name() const { return mName; }
	const Description *Base() const { return mBase; }
	bool IsA(const Description &other) const
	{
		for (const Description *kind = this; kind; kind = kind->mBase)
			if (kind == &other)
				return true;
		return false;
	}
	// Returns the classes that are derived from this one, directly or not, sorted by name.
	const std::vector<const Description *> &Derived() const { return GetParts().derived; }

	// Find a member of this class or of its bases. They return null when there is none of that name.
	const Field *FindField(std::string_view name) const;
	const Operation *FindOperation(std::string_view name) const;
	const std::vector<Field> &OwnFields() const { return GetParts().fields; }

	// Returns null for a class that is only a base.
	std::unique_ptr<Component> Make() const { return mMake ? mMake() : nullptr; }

	const Callbacks &GetCallbacks() const { return mCallbacks; }

	// The components of exactly this class in the loaded scenes, oldest first. Component maintains the list.
	struct Living {
		Component *first = nullptr;
		Component *last = nullptr;
	};
	mutable Living living;

private:
	friend struct DescriptionEntry;
	struct Parts {
		std::vector<Field> fields;
		std::vector<Operation> operations;
		std::vector<const Description *> derived;
	};
	Parts &GetParts() const { return mParts ? *mParts : MakeParts(); }
	Parts &MakeParts() const;

	const char *mName;
	const Description &(*mGetBase)();
	std::unique_ptr<Component> (*mMake)();
	Callbacks mCallbacks;
	std::span<const Member> mMembers;
	mutable const Description *mBase = nullptr; // set by DescriptionEntry
	mutable Parts *mParts = nullptr;
};

// Makes a class known by its name when the program starts.
struct DescriptionEntry {
	explicit DescriptionEntry(const Description &kind);
};

#define DESCRIBED(Class, BaseClass)                                                                                    \
public:                                                                                                                \
	using Described = Class;                                                                                           \
	using DescribedBase = BaseClass;                                                                                   \
	static const Description &StaticDescription();                                                                     \
	const Description &GetDescription() const override                                                                 \
	{                                                                                                                  \
		return StaticDescription();                                                                                    \
	}                                                                                                                  \
                                                                                                                       \
private:

#define DESCRIBE(Class, ...)                                                                                           \
	const Description &Class::StaticDescription()                                                                      \
	{                                                                                                                  \
		using Self = Class;                                                                                            \
		static constexpr Description::Member members[] = {                                                             \
			__VA_OPT__(DESCRIBE_EACH(__VA_ARGS__)) Description::Member{}};                                             \
		static constinit const Description description(#Class, describe::BaseOf<Self>(), describe::MakerOf<Self>(),    \
			{describe::IsOwn(&Self::OnFrame), describe::IsOwn(&Self::OnFixedStep), describe::IsOwn(&Self::OnLate),     \
				describe::IsOwn(&Self::OnAnimate), describe::IsOwn(&Self::OnDrawBelow),                                \
				describe::IsOwn(&Self::OnDraw)},                                                                       \
			std::span(members, std::size(members) - 1));                                                               \
		return description;                                                                                            \
	}                                                                                                                  \
	static const DescriptionEntry describe##Class(Class::StaticDescription());

// Applies DESCRIBE_ONE to each name. More than 86 names do not compile.
#define DESCRIBE_ONE(name) describe::MemberMaker<&Self::name>::Make(#name),
#define DESCRIBE_PARENTHESES ()
#define DESCRIBE_EXPAND(...) DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(__VA_ARGS__))))
#define DESCRIBE_EXPAND3(...) DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(__VA_ARGS__))))
#define DESCRIBE_EXPAND2(...) DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(__VA_ARGS__))))
#define DESCRIBE_EXPAND1(...) __VA_ARGS__
#define DESCRIBE_EACH(...) DESCRIBE_EXPAND(DESCRIBE_NEXT(__VA_ARGS__))
#define DESCRIBE_NEXT(name, ...) DESCRIBE_ONE(name) __VA_OPT__(DESCRIBE_AGAIN DESCRIBE_PARENTHESES(__VA_ARGS__))
#define DESCRIBE_AGAIN() DESCRIBE_NEXT

// Helpers for the macros above.
namespace describe {
template <class Class, class... Args>
constexpr bool IsOwn(void (Class::*)(Args...))
{
	return !std::is_same_v<Class, Component>;
}

template <class Class>
constexpr auto BaseOf() -> const Description &(*)()
{
	if constexpr (std::is_same_v<typename Class::DescribedBase, Component>)
		return nullptr;
	else
		return &Class::DescribedBase::StaticDescription;
}

template <class Class>
constexpr auto MakerOf() -> std::unique_ptr<Component> (*)()
{
	if constexpr (requires { new Class(); })
		return [] { return std::unique_ptr<Component>(new Class()); };
	else
		return nullptr;
}

// Returns the component that an operation takes as its argument: the target itself, or the first of that kind on the
// same object. Returns null when there is none.
Referable *PartOf(const Value &target, const Description &kind);
// Returns an argument, or an empty value when it was left out.
const Value &ArgumentAt(std::span<const Value> arguments, std::size_t index);

template <class T>
decltype(auto) Argument(const Value &value)
{
	using Plain = std::remove_cvref_t<T>;
	if constexpr (std::is_same_v<Plain, Value>)
		return (value);
	else if constexpr (std::is_arithmetic_v<Plain> || std::is_enum_v<Plain>)
		return Plain(value.Number());
	else if constexpr (std::is_same_v<Plain, std::string>)
		return value.Text();
	else if constexpr (requires { Plain::Target::StaticDescription(); })
		return Plain(static_cast<typename Plain::Target *>(PartOf(value, Plain::Target::StaticDescription())));
	else if constexpr (std::derived_from<Plain, AnyRef>)
		return value.AsRef<typename Plain::Target>();
	else {
		static const Plain leftOut{};
		const Plain *content = value.IsNone() ? &leftOut : value.As<Plain>();
		if (!content)
			throw NoneError("called with an argument of another kind");
		return (*content);
	}
}

template <class Result, class Call, class... Args, std::size_t... Index>
Value Apply(Call call, [[maybe_unused]] std::span<const Value> arguments, std::index_sequence<Index...>)
{
	if constexpr (std::is_void_v<Result>) {
		call(Argument<Args>(ArgumentAt(arguments, Index))...);
		return {};
	} else {
		return Value(call(Argument<Args>(ArgumentAt(arguments, Index))...));
	}
}

template <auto Pointer>
struct MemberMaker;

template <class Class, class T, T Class::*Pointer>
	requires(!std::is_function_v<T>)
struct MemberMaker<Pointer> {
	static void *At(Component &component) { return &(static_cast<Class &>(component).*Pointer); }
	static constexpr Description::Member Make(const char *name) { return {.field = {name, &fieldKind<T>, &At}}; }
};

template <class Class, class Result, class... Args, Result (Class::*Pointer)(Args...)>
struct MemberMaker<Pointer> {
	static Value Call(Component *component, std::span<const Value> arguments)
	{
		if constexpr (sizeof...(Args) == 0 && std::is_void_v<Result>) {
			(static_cast<Class *>(component)->*Pointer)();
			return {};
		}
		auto call = [component](Args... args) -> Result {
			return (static_cast<Class *>(component)->*Pointer)(std::forward<Args>(args)...);
		};
		return Apply<Result, decltype(call), Args...>(call, arguments, std::index_sequence_for<Args...>());
	}
	static constexpr Description::Member Make(const char *name)
	{
		if constexpr (sizeof...(Args) == 0)
			return {.operation = {name, 0, false, &Call, &timedCalls::Run<Pointer>}};
		else
			return {.operation = {name, sizeof...(Args), false, &Call, nullptr}};
	}
};

template <class Class, class Result, class... Args, Result (Class::*Pointer)(Args...) const>
struct MemberMaker<Pointer> {
	static Value Call(Component *component, std::span<const Value> arguments)
	{
		auto call = [component](Args... args) -> Result {
			return (static_cast<const Class *>(component)->*Pointer)(std::forward<Args>(args)...);
		};
		return Apply<Result, decltype(call), Args...>(call, arguments, std::index_sequence_for<Args...>());
	}
	static constexpr Description::Member Make(const char *name)
	{
		return {.operation = {name, sizeof...(Args), false, &Call, nullptr}};
	}
};

template <class Result, class... Args, Result (*Pointer)(Args...)>
struct MemberMaker<Pointer> {
	static Value Call(Component *, std::span<const Value> arguments)
	{
		return Apply<Result, decltype(Pointer), Args...>(Pointer, arguments, std::index_sequence_for<Args...>());
	}
	static constexpr Description::Member Make(const char *name)
	{
		return {.operation = {name, sizeof...(Args), true, &Call, nullptr}};
	}
};
}
