#pragma once

#include <array>
#include <concepts>
#include <map>
#include <optional>
#include <tuple>
#include <type_traits>

#include "engine/core/enum_info.h"
#include "engine/core/referable.h"
#include "engine/core/type_info.h"
#include "engine/math/colour.h"
#include "engine/math/rotation.h"

// A description lists those fields and operations (functions) of a type that templates, tables, saved files,
// scripts and events can use by their names. The description is written once:
//
//     class StreetLamp : public engine::Component {
//         DESCRIBED(engine::Component)               // in the class; records say DESCRIBED_RECORD()
//         ...
//     };
//     DESCRIBE(StreetLamp, bulb, health, OnHit)      // in its source file: fields and operations, in order
//
// In text tables, only the cells of texts can be empty. For any other field, DESCRIBE must say what an empty
// cell means: DESCRIBE(Gun, name, (price, "0")).
//
// A field can have any type for which there are functions `ReadValue` and `WriteValue`, below or beside the
// type. It can also be a list, a map, an optional value or a tuple of such types.
namespace engine {

class Component;

// ---- How values of each type are read and written. Other types have their overloads beside them.

void ReadValue(bool& field, const Value& value);
void ReadValue(float& field, const Value& value);
void ReadValue(double& field, const Value& value);
void ReadValue(std::string& field, const Value& value);
void ReadValue(Vec2& field, const Value& value);
void ReadValue(Vec3& field, const Value& value);
void ReadValue(Vec4& field, const Value& value);
void ReadValue(Rotation& field, const Value& value);  // Euler angles in degrees
void ReadValue(Colour& field, const Value& value);    // "#RRGGBB" or a list
inline void ReadValue(Value& field, const Value& value) { field = value; }
inline Value WriteValue(bool field) { return field; }
inline Value WriteValue(float field) { return field; }
inline Value WriteValue(double field) { return field; }
inline Value WriteValue(const std::string& field) { return field; }
inline Value WriteValue(const Value& field) { return field; }
Value WriteValue(const Vec2& field);
Value WriteValue(const Vec3& field);
Value WriteValue(const Vec4& field);
Value WriteValue(const Rotation& field);
Value WriteValue(const Colour& field);

namespace detail {

// `field` is an integer of `size` bytes. Raises an error if the value doesn't fit into it.
void ReadInteger(void* field, std::size_t size, bool isSigned, std::int64_t value);
std::int64_t ReadWhole(const Value& value);  // from a number, or from a text such as "12"
void ReadIntegerCell(void* field, std::size_t size, bool isSigned, std::string_view cell);
void ReadRealCell(float& field, std::string_view cell);
void ReadRealCell(double& field, std::string_view cell);
void ReadBoolCell(bool& field, std::string_view cell);
[[noreturn]] void NoCell(const char* type);  // raises the error that a table can't hold this type
// Null for an empty value. For any other value, a null `finder` is an error.
Referable* FindReference(const Value& value, const TypeInfo& target, ReferenceFinder* finder);
Value WriteReference(const Referable* object);  // the path of an asset, or a description of the object

// ---- Questions about types

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};

// ElementOf<List>::Type exists only for lists.
template <class T>
struct ElementOf {};
template <class T>
struct ElementOf<std::vector<T>> {
    using Type = T;
};
template <class T, std::size_t N>
struct ElementOf<std::array<T, N>> {
    using Type = T;
};

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

template <class T>
struct IsTuple : std::false_type {};
template <class... T>
struct IsTuple<std::tuple<T...>> : std::true_type {};

// Calls the action with the name and the value of each item. In data the items of a tuple are called Item1,
// Item2 and so on.
template <class T, class Action>
void EachItem(T& tuple, Action&& action) {
    int number = 0;
    const auto callWithName = [&](auto& item) {
        ++number;
        action("Item" + std::to_string(number), item);
    };
    std::apply([&](auto&... items) { (callWithName(items), ...); }, tuple);
}

// A plain struct with a description. Types that a Ref can refer to are no records.
template <class T>
concept DescribedRecord = requires {
    T::DescribedType();
}
&&!std::is_base_of_v<Referable, T>;

// ---- Reading and writing fields

template <class T>
void Read(T& field, const Value& value, ReferenceFinder* finder);

// The keys of a map. In data, a map is an object, so its keys are texts there.
template <class Key>
Key ReadKey(const std::string& name) {
    if constexpr (std::is_same_v<Key, std::string>) {
        return name;
    } else {
        Key key{};
        Read(key, name, /*finder=*/nullptr);
        return key;
    }
}
template <class Key>
std::string WriteKey(const Key& key) {
    if constexpr (std::is_same_v<Key, std::string>)
        return key;
    else if constexpr (DescribedEnumeration<Key>)
        return ToText(key);
    else
        return std::to_string(key);
}

// Reads a field of any type. If the type has a ReadValue of its own, this function is used, even for a list
// or a record. `finder` finds the objects to which references refer; without one, references raise an error.
template <class T>
void Read(T& field, const Value& value, ReferenceFinder* finder) {
    if constexpr (IsRef<T>::value) {
        using Target = typename T::Target;
        field = static_cast<Target*>(FindReference(value, Target::DescribedType(), finder));
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (DescribedEnumeration<T>)
            field = static_cast<T>(value.IsText() ? DescribedEnum(field).Parse(value.AsText())
                                                  : ReadWhole(value));
        else
            field = static_cast<T>(ReadWhole(value));
    } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
        ReadInteger(&field, sizeof(T), std::is_signed_v<T>, ReadWhole(value));
    } else if constexpr (requires { ReadValue(field, value); }) {
        ReadValue(field, value);
    } else if constexpr (requires { ReadValue(field, value, finder); }) {
        ReadValue(field, value, finder);
    } else if constexpr (requires { typename ElementOf<T>::Type; }) {
        using Element = typename ElementOf<T>::Type;
        const Value::List& list = value.AsList();
        if constexpr (requires { field.resize(0); }) field.resize(list.size());
        if (field.size() != list.size())  // a std::array has a fixed size
            throw Error("the list must have " + std::to_string(field.size()) + " elements");
        for (std::size_t i = 0; i < list.size(); ++i) {
            Element element{};  // because field[i] of a std::vector<bool> can't be passed as a reference
            Read(element, list[i], finder);
            field[i] = std::move(element);
        }
    } else if constexpr (requires { typename T::mapped_type; }) {
        field = {};
        for (const auto& [name, member] : value.AsObject())
            Read(field[ReadKey<typename T::key_type>(name)], member, finder);
    } else if constexpr (IsOptional<T>::value) {
        field = {};
        if (!value.IsNull()) Read(field.emplace(), value, finder);
    } else if constexpr (IsTuple<T>::value) {
        EachItem(field, [&](const std::string& name, auto& item) {
            if (const Value* member = value.Find(name); member && !member->IsNull())
                Read(item, *member, finder);
        });
    } else {
        static_assert(DescribedRecord<T>,
                      "a field of this type needs ReadValue and WriteValue beside the type");
        ReadFields(&field, T::DescribedType(), value, finder);
    }
}

template <class T>
Value Write(const T& field) {
    if constexpr (IsRef<T>::value) {
        return WriteReference(field.Get());
    } else if constexpr (DescribedEnumeration<T>) {  // a name, but a number for servers
        return ForeignRecords::AreExpected() ? Value(static_cast<std::int64_t>(field)) : Value(ToText(field));
    } else if constexpr (std::is_enum_v<T> || (std::is_integral_v<T> && !std::is_same_v<T, bool>)) {
        return static_cast<std::int64_t>(field);
    } else if constexpr (requires { WriteValue(field); }) {
        return WriteValue(field);
    } else if constexpr (requires { typename ElementOf<T>::Type; }) {
        Value::List list;
        for (const typename ElementOf<T>::Type& element : field) list.push_back(Write(element));
        return list;
    } else if constexpr (requires { typename T::mapped_type; }) {
        Value::Members members;
        for (const auto& [key, member] : field) members.emplace_back(WriteKey(key), Write(member));
        return members;
    } else if constexpr (IsOptional<T>::value) {
        return field ? Write(*field) : Value();
    } else if constexpr (IsTuple<T>::value) {
        Value::Members members;
        EachItem(field, [&](std::string name, const auto& item) {
            members.emplace_back(std::move(name), Write(item));
        });
        return members;
    } else {
        return WriteFields(&field, T::DescribedType());
    }
}

// Whether Write works for the type. If not, the result of an operation is ignored.
template <class T>
constexpr bool CanWrite() {
    if constexpr (std::is_void_v<T>)
        return false;
    else if constexpr (requires { typename ElementOf<T>::Type; })
        return CanWrite<typename ElementOf<T>::Type>();
    else
        return IsRef<T>::value || std::is_arithmetic_v<T> || std::is_enum_v<T> || DescribedRecord<T> ||
               requires(const T& value) {
            WriteValue(value);
        };
}

// Reads a field from a cell of a text table.
template <class T>
void ReadCell(T& field, std::string_view cell) {
    if constexpr (std::is_same_v<T, std::string>)
        field = cell;
    else if constexpr (std::is_same_v<T, bool>)
        ReadBoolCell(field, cell);
    else if constexpr (std::is_integral_v<T>)
        ReadIntegerCell(&field, sizeof(T), std::is_signed_v<T>, cell);
    else if constexpr (std::is_floating_point_v<T>)
        ReadRealCell(field, cell);
    else if constexpr (DescribedEnumeration<T>)
        field = ParseEnum<T>(cell);
    else
        NoCell(__PRETTY_FUNCTION__);  // this text contains the name of T
}

// ---- References in a copy. If an object is cloned together with the objects below it, references between
// them must refer to the copies. RedirectAll changes all references in a field accordingly.

// Returns the object to which a reference to `object` should refer. `context` is what the caller of Redirect
// has passed for this function.
using Replace = Referable* (*)(Referable* object, void* context);

// Whether a field can contain references to redirect. Optional values and tuples are left as they are.
template <class T>
constexpr bool RefersToObjects() {
    if constexpr (requires { typename ElementOf<T>::Type; })
        return RefersToObjects<typename ElementOf<T>::Type>();
    else if constexpr (requires { typename T::mapped_type; })
        return RefersToObjects<typename T::mapped_type>();
    else if constexpr (IsOptional<T>::value || IsTuple<T>::value)
        return false;
    else
        return IsRef<T>::value || DescribedRecord<T> || requires(T & t, Replace r) {
            Redirect(t, r, nullptr);
        };
}

// Calls RedirectAll for all described fields of an object.
void RedirectFields(void* object, const TypeInfo& type, Replace replace, void* context);

template <class T>
void RedirectAll(T& field, Replace replace, void* context) {
    if constexpr (requires { Redirect(field, replace, context); }) {
        Redirect(field, replace, context);
    } else if constexpr (IsRef<T>::value) {
        if (auto* object = field.Get()) field = static_cast<typename T::Target*>(replace(object, context));
    } else if constexpr (requires { typename ElementOf<T>::Type; }) {
        for (auto& element : field) RedirectAll(element, replace, context);
    } else if constexpr (requires { typename T::mapped_type; }) {
        for (auto& [key, value] : field) RedirectAll(value, replace, context);
    } else {
        RedirectFields(&field, T::DescribedType(), replace, context);
    }
}

// True for engine::ListOf, whose data names a widget to copy. Its ReferenceTarget is the type of this widget.
template <class T>
concept HasReferenceTarget = requires {
    typename T::ReferenceTarget;
};

// TargetOf<Field>::Type is the type to which a reference, or a list of references, refers.
template <class T>
struct TargetOf {};
template <class T>
struct TargetOf<Ref<T>> {
    using Type = T;
};
template <class T>
requires requires { typename TargetOf<typename ElementOf<T>::Type>::Type; }
struct TargetOf<T> : TargetOf<typename ElementOf<T>::Type> {};
template <class T>
requires HasReferenceTarget<T>
struct TargetOf<T> {
    using Type = typename T::ReferenceTarget;
};

// Whether the address is inside of the field, or of an element in its list. With this, the error about an
// absent reference finds out the name of the field.
template <class T>
bool Holds(const void* field, const void* address) {
    const auto isWithin = [address](const void* begin, std::size_t size) {
        return address >= begin && address < static_cast<const std::byte*>(begin) + size;
    };
    if constexpr (requires(const T& list) { list.data(); }) {
        const T& list = *static_cast<const T*>(field);
        if (isWithin(list.data(), list.size() * sizeof(*list.data()))) return true;
    }
    return isWithin(field, sizeof(T));
}

// The functions that work with fields of this type. ValueType explains them.
template <class T>
const ValueType& TypeOfValue() {
    static constexpr ValueType type = [] {
        ValueType result{
            .copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
            .read = [](void* field, const Value& value,
                       ReferenceFinder* finder) { Read(*static_cast<T*>(field), value, finder); },
            .write = [](const void* field) { return Write(*static_cast<const T*>(field)); },
            .readCell = [](void* field, std::string_view cell) { ReadCell(*static_cast<T*>(field), cell); },
            .redirect = nullptr,
            .holds = &Holds<T>,
            .target = nullptr,
            .isText = std::is_same_v<T, std::string>,
            .copiesTarget = HasReferenceTarget<T>,
            .number = nullptr};
        if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            result.number = [](const void* field) {
                return static_cast<std::int64_t>(*static_cast<const T*>(field));
            };
        if constexpr (RefersToObjects<T>())
            result.redirect = [](void* field, Replace replace, void* context) {
                RedirectAll(*static_cast<T*>(field), replace, context);
            };
        if constexpr (requires { typename TargetOf<T>::Type; })
            result.target = &TargetOf<T>::Type::DescribedType;
        return result;
    }();
    return type;
}

// ---- The members that DESCRIBE lists

// Either a field or an operation.
struct Member {
    std::optional<Field> field;
    std::optional<Operation> operation;
};

// Calls an operation with arguments from data. If the operation returns a routine, the routine is started.
template <auto member, class Owner, class Result, class... Parameters, std::size_t... I>
Value CallMember(Owner& object, [[maybe_unused]] std::span<const Value> arguments,
                 std::index_sequence<I...>) {
    std::tuple<std::decay_t<Parameters>...> values;
    (Read(std::get<I>(values), arguments[I], /*finder=*/nullptr), ...);
    const auto call = [&]() -> Result { return (object.*member)(std::get<I>(values)...); };
    if constexpr (requires { object.StartRoutine(call()); }) {
        object.StartRoutine(call());
        return {};
    } else if constexpr (CanWrite<std::decay_t<Result>>()) {
        return Write(static_cast<const std::decay_t<Result>&>(call()));
    } else {
        call();
        return {};
    }
}

template <auto member, class Owner, class Result, class... Parameters>
Operation MakeOperation(const char* name) {
    return {name, sizeof...(Parameters), [](void* object, std::span<const Value> arguments) {
                return CallMember<member, Owner, Result, Parameters...>(
                    *static_cast<Owner*>(object), arguments, std::index_sequence_for<Parameters...>());
            }};
}

// Finds out the result and the parameters of an operation, which may be const or not.
template <class Owner, auto member>
struct MemberKind;
template <class Owner, class Class, class Result, class... Parameters, Result (Class::*member)(Parameters...)>
struct MemberKind<Owner, member> {
    static Member Make(const char* name) {
        return {std::nullopt, MakeOperation<member, Owner, Result, Parameters...>(name)};
    }
};
template <class Owner, class Class, class Result, class... Parameters,
          Result (Class::*member)(Parameters...) const>
struct MemberKind<Owner, member> {
    static Member Make(const char* name) {
        return {std::nullopt, MakeOperation<member, Owner, Result, Parameters...>(name)};
    }
};

// Does the same as offsetof, which doesn't accept a pointer to a member. It calculates where the member would
// be in an object at a made-up address. There is no such object, but nothing is read from there.
template <class Owner, auto member>
std::size_t MemberOffset() {
    Owner* const madeUp = reinterpret_cast<Owner*>(alignof(std::max_align_t) * 4096);
    return reinterpret_cast<std::uintptr_t>(&(madeUp->*member)) - reinterpret_cast<std::uintptr_t>(madeUp);
}

// `emptyCell` says what an empty cell of a text table means. Without it, only the cells of texts can be
// empty.
template <class Owner, auto member>
Member MakeMember(const char* name, const char* emptyCell = nullptr) {
    using Pointer = decltype(member);
    if constexpr (std::is_member_object_pointer_v<Pointer>) {
        using Type = std::remove_reference_t<decltype(std::declval<Owner&>().*member)>;
        return {Field{name, MemberOffset<Owner, member>(), &TypeOfValue<Type>(), emptyCell}, {}};
    } else if constexpr (std::is_pointer_v<Pointer>) {  // a static field
        return {Field{name, 0, &TypeOfValue<std::remove_pointer_t<Pointer>>(), emptyCell, member}, {}};
    } else {
        return MemberKind<Owner, member>::Make(name);
    }
}

template <class T>
TypeInfo MakeType(std::initializer_list<Member> members) {
    TypeInfo info;
    info.size = sizeof(T);
    if constexpr (requires { typename T::Super; }) info.base = &T::Super::DescribedType();
    if constexpr (std::is_default_constructible_v<T>) info.create = []() -> void* { return new T(); };
    if constexpr (requires { T::kToleratesAbsence; }) info.toleratesAbsence = T::kToleratesAbsence;
    if constexpr (requires { T::kFrameOrder; }) info.frameOrder = T::kFrameOrder;
    for (const Member& member : members) {
        if (member.field) info.fields.push_back(*member.field);
        if (member.operation) info.operations.push_back(*member.operation);
    }
    return info;
}

// Adds the hooks, and the type's name, which it takes from the compiler's name for the type.
const TypeInfo& FinishType(TypeInfo& info, const char* mangledName, const Hooks& hooks);

// Lets TypeInfo::Find know the type before main begins.
struct Registration {
    Registration(const TypeInfo& (*type)(), const char* mangledName);
};

}  // namespace detail
}  // namespace engine

// For the body of a class that derives from a described class, such as Component or Asset.
#define DESCRIBED(...)                                \
public:                                               \
    using Super = __VA_ARGS__;                        \
    static const ::engine::TypeInfo& DescribedType(); \
    const ::engine::TypeInfo& DynamicType() const override { return DescribedType(); }

// For the body of a record. The argument is the record from which this one derives, if there is one.
#define DESCRIBED_RECORD(...)              \
public:                                    \
    __VA_OPT__(using Super = __VA_ARGS__;) \
    static const ::engine::TypeInfo& DescribedType();

// For the source file: the type, and the names of its fields and operations.
#define DESCRIBE(TYPE, ...)                                                                                  \
    const ::engine::TypeInfo& TYPE::DescribedType() {                                                        \
        static ::engine::TypeInfo info =                                                                     \
            ::engine::detail::MakeType<TYPE>({__VA_OPT__(ENGINE_EACH(TYPE, __VA_ARGS__))});                  \
        static const ::engine::TypeInfo& finished =                                                          \
            ::engine::detail::FinishType(info, typeid(TYPE).name(),                                          \
                                         {ENGINE_HAS(TYPE, OnFrame), ENGINE_HAS(TYPE, OnLateFrame),          \
                                          ENGINE_HAS(TYPE, OnPhysicsStep), ENGINE_HAS(TYPE, OnSceneStart)}); \
        return finished;                                                                                     \
    }                                                                                                        \
    static const ::engine::detail::Registration ENGINE_JOIN(registration, __COUNTER__)(&TYPE::DescribedType, \
                                                                                       typeid(TYPE).name());

// Whether a component or one of its base classes overrides a hook, as the engine calls no other hooks. If the
// hook is not overridden, &T::HOOK is a pointer to a member of Component itself, and has this type. If T
// isn't allowed to name the hook, a base class has overridden it as a private function.
#define ENGINE_HAS(TYPE, HOOK)                                             \
    (![]<class T>(T*) {                                                    \
        return requires {                                                  \
            { &T::HOOK } -> std::same_as<void (::engine::Component::*)()>; \
        };                                                                 \
    }(static_cast<TYPE*>(nullptr)))

// clang-format off
// ENGINE_EACH(T, a, (b, "0")) becomes MakeMember<T, &T::a>("a"), MakeMember<T, &T::b>("b", "0"),
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define ENGINE_JOIN_(a, b) a##b

// ENGINE_KIND is CELL for an item in brackets, and PLAIN for others. Only the brackets turn ENGINE_PROBE into
// a call, which puts CELL in the second place.
#define ENGINE_SECOND(a, b, ...) b
#define ENGINE_PROBE(...) ~, CELL
#define ENGINE_KIND_(...) ENGINE_SECOND(__VA_ARGS__, PLAIN, ~)
#define ENGINE_KIND(item) ENGINE_KIND_(ENGINE_PROBE item)
#define ENGINE_MEMBER(TYPE, item) ENGINE_JOIN(ENGINE_MEMBER_, ENGINE_KIND(item))(TYPE, item)
#define ENGINE_MEMBER_PLAIN(TYPE, item) ::engine::detail::MakeMember<TYPE, &TYPE::item>(#item),
#define ENGINE_MEMBER_CELL(TYPE, item) ENGINE_MEMBER_CELL_(TYPE, ENGINE_OPEN item)
#define ENGINE_MEMBER_CELL_(TYPE, ...) ENGINE_MEMBER_CELL__(TYPE, __VA_ARGS__)
#define ENGINE_MEMBER_CELL__(TYPE, name, text) ::engine::detail::MakeMember<TYPE, &TYPE::name>(#name, text),
#define ENGINE_OPEN(...) __VA_ARGS__  // removes the brackets

// A macro can't call itself. So after four items, ENGINE_EACH4 leaves behind a call that the preprocessor has
// not carried out yet, and ENGINE_EXPAND makes it read the text again and again. If there are too many items,
// the last call remains, and the compiler's message shows its name.
#define ENGINE_AGAIN() DESCRIBE_TAKES_AT_MOST_480_NAMES
#define ENGINE_PARENS ()
#define ENGINE_EACH(TYPE, ...) ENGINE_EXPAND(ENGINE_EACH1(TYPE, __VA_ARGS__))
#define DESCRIBE_TAKES_AT_MOST_480_NAMES(...) ENGINE_EACH1(__VA_ARGS__)
#define ENGINE_EACH1(TYPE, item, ...) ENGINE_MEMBER(TYPE, item) __VA_OPT__(ENGINE_EACH2(TYPE, __VA_ARGS__))
#define ENGINE_EACH2(TYPE, item, ...) ENGINE_MEMBER(TYPE, item) __VA_OPT__(ENGINE_EACH3(TYPE, __VA_ARGS__))
#define ENGINE_EACH3(TYPE, item, ...) ENGINE_MEMBER(TYPE, item) __VA_OPT__(ENGINE_EACH4(TYPE, __VA_ARGS__))
#define ENGINE_EACH4(TYPE, item, ...) \
    ENGINE_MEMBER(TYPE, item) __VA_OPT__(ENGINE_AGAIN ENGINE_PARENS (TYPE, __VA_ARGS__))
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__)))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__)))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__)))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__)))
#define ENGINE_EXPAND1(...) __VA_ARGS__
// clang-format on
