#include "engine/core/type_info.h"

#include <cxxabi.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <cstring>
#include <map>
#include <memory>

#include "engine/core/contain.h"
#include "engine/core/describe.h"
#include "engine/core/newer_records.h"
#include "engine/core/there_are.h"
#include "engine/scene/asset.h"
#include "engine/text/text.h"

namespace engine {

namespace {

struct RegisteredType {
    const TypeInfo& (*type)();  // makes the TypeInfo when it is first called
    std::string qualified;
};

// Every described type by its short name. Static variables that DESCRIBE defines fill this before main runs.
std::multimap<std::string, RegisteredType, std::less<>>& Registry() {
    static std::multimap<std::string, RegisteredType, std::less<>> registry;
    return registry;
}

std::string Demangle(const char* mangled) {
    const std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(mangled, /*buffer=*/nullptr, /*length=*/nullptr, /*status=*/nullptr), &std::free);
    return text ? text.get() : mangled;
}

std::string ShortName(std::string_view qualified) {
    const auto end = std::min(qualified.find('<'), qualified.size());  // "::" may also occur behind "<"
    const auto start = qualified.substr(0, end).rfind("::");
    return std::string(start == qualified.npos ? qualified : qualified.substr(start + 2));
}

}  // namespace

const Field* TypeInfo::FindField(std::string_view wanted) const {
    for (const TypeInfo* type = this; type; type = type->base)
        for (const Field& field : type->fields)
            if (field.name == wanted) return &field;
    return nullptr;
}

const Operation* TypeInfo::FindOperation(std::string_view wanted) const {
    for (const TypeInfo* type = this; type; type = type->base)
        for (const Operation& operation : type->operations)
            if (operation.name == wanted) return &operation;
    return nullptr;
}

const TypeInfo* TypeInfo::Find(std::string_view name) {
    const std::string shortName = ShortName(name);
    const auto [first, last] = Registry().equal_range(shortName);
    if (first == last) return nullptr;
    const bool isShort = shortName == name;
    if (isShort) {
        const bool isOnlyOne = std::next(first) == last;
        if (isOnlyOne) return &first->second.type();
        throw Error("there are several types called " + shortName + ": write " + first->second.qualified +
                    " or " + std::next(first)->second.qualified);
    }
    // The outer namespaces and classes may be left out of a qualified name.
    for (auto entry = first; entry != last; ++entry)
        if (entry->second.qualified == name || entry->second.qualified.ends_with("::" + std::string(name)))
            return &entry->second.type();
    return nullptr;
}

const TypeInfo& TypeInfo::Named(std::string_view name) {
    if (const TypeInfo* type = Find(name)) return *type;
    throw Error("there is no type called " + std::string(name));
}

std::vector<const TypeInfo*> TypeInfo::DerivedFrom(const TypeInfo& base) {
    std::vector<const TypeInfo*> types;
    for (const auto& [name, entry] : Registry()) {
        const TypeInfo& type = entry.type();
        if (type.create && type.IsA(base)) types.push_back(&type);
    }
    return types;
}

std::string ShortTypeName(const char* mangledName) { return ShortName(Demangle(mangledName)); }

thread_local bool ForeignRecords::areExpected = false;

void ReadFields(void* object, const TypeInfo& type, const Value& value, ReferenceFinder* finder) {
    const bool isForeign = ForeignRecords::AreExpected();
    if (isForeign && value.IsNull()) return;
    for (const auto& [name, member] : value.AsObject()) {
        const Field* field = type.FindField(name);
        if (isForeign && (!field || member.IsNull())) continue;
        if (!field && NewerRecords::AreRead()) continue;  // only a newer version of the game has this field
        if (!field) throw Error(type.name + " has no field \"" + name + "\"" + ThereAreFields(type));
        try {
            field->type->read(field->In(object), member, finder);
        } catch (const Error& error) {
            throw Error(type.name + "." + name + ": " + error.what());
        }
    }
}

Value WriteFields(const void* object, const TypeInfo& type) {
    Value::Members members;
    type.EachField(
        [&](const Field& field) { members.emplace_back(field.name, field.type->write(field.In(object))); });
    return members;
}

void CopyFields(void* to, const void* from, const TypeInfo& type) {
    type.EachField([&](const Field& field) {
        if (!field.staticAddress) field.type->copy(field.In(to), field.In(from));
    });
}

Value CallOperation(void* object, const TypeInfo& type, std::string_view name,
                    std::span<const Value> arguments) {
    const Operation* operation = type.FindOperation(name);
    if (!operation) throw Error(type.name + " has no operation \"" + std::string(name) + "\"");
    if (arguments.size() < operation->parameters)
        throw Error(type.name + "." + operation->name + " needs " + std::to_string(operation->parameters) +
                    " arguments");
    return operation->call(object, arguments);
}

// ---- Enumerations

// `text` is what stands between the braces of the declaration, such as "None = 0, Splash, Fire = 1 << 4".
EnumInfo::EnumInfo(const char* name, std::string_view text) : name(name) {
    constexpr int kAnyBase = 0;  // lets strtoll read 0x10 as well as 16
    std::int64_t value = 0;
    while (!text.empty()) {
        const auto comma = std::min(text.find(','), text.size());
        std::string_view member = text.substr(0, comma);
        text.remove_prefix(std::min(comma + 1, text.size()));
        if (const auto equals = member.find('='); equals != member.npos) {
            std::string number(Trim(member.substr(equals + 1)));
            std::erase(number, '\'');  // C++ allows 1'000
            char* end = nullptr;
            value = std::strtoll(number.c_str(), &end, kAnyBase);
            if (const auto shift = number.find("<<"); shift != number.npos)
                value <<= std::strtoll(number.c_str() + shift + 2, &end, kAnyBase);
            if (*end) throw Error(this->name + ": write the value of a member as a number, not " + number);
            member = member.substr(0, equals);
        }
        member = Trim(member);
        if (member.empty()) continue;  // a comma may follow the last member
        members.push_back({std::string(member), value});
        ++value;
    }
}

const EnumInfo::Member* EnumInfo::Find(std::string_view wanted) const {
    for (const Member& member : members)
        if (member.name == wanted) return &member;
    for (const Member& member : members)
        if (std::ranges::equal(member.name, wanted, {}, ::toupper, ::toupper)) return &member;
    return nullptr;
}

std::string_view EnumInfo::NameOf(std::int64_t value) const {
    for (const Member& member : members)
        if (member.value == value) return member.name;
    return {};
}

std::int64_t EnumInfo::Parse(std::string_view text) const {
    text = Trim(text);
    if (const Member* member = Find(text)) return member->value;
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) {
        std::vector<std::string> names;
        for (const Member& member : members) names.push_back(member.name);
        throw Error("\"" + std::string(text) + "\" is not a valid " + name + ThereAre(names));
    }
    return number;
}

// ---- Registration

namespace detail {

Registration::Registration(const TypeInfo& (*type)(), const char* mangledName) {
    std::string qualified = Demangle(mangledName);
    const std::string shortName = ShortName(qualified);
    const auto [first, last] = Registry().equal_range(shortName);
    for (auto entry = first; entry != last; ++entry)
        if (entry->second.qualified == qualified) {
            std::fprintf(stderr, "error: the type %s is described twice\n", qualified.c_str());
            std::abort();
        }
    Registry().emplace(shortName, RegisteredType{type, std::move(qualified)});
}

const TypeInfo& FinishType(TypeInfo& info, const char* mangledName, const Hooks& hooks) {
    info.hooks = hooks;
    info.qualified = Demangle(mangledName);
    info.name = ShortName(info.qualified);
    if (info.base && info.base->toleratesAbsence) info.toleratesAbsence = true;  // derived types inherit this
    return info;
}

void RedirectFields(void* object, const TypeInfo& type, Replace replace, void* context) {
    type.EachField([&](const Field& field) {
        if (field.type->redirect && !field.staticAddress)
            field.type->redirect(field.In(object), replace, context);
    });
}

// ---- Values

std::int64_t ReadWhole(const Value& value) {
    if (value.IsText()) {
        std::int64_t number = 0;
        ReadIntegerCell(&number, sizeof number, /*isSigned=*/true, value.AsText());
        return number;
    }
    return value.AsInteger();
}

namespace {
bool FitsInto(int bits, bool isSigned, std::int64_t value) {
    if (bits == 64) return true;
    const int bitsForValue = isSigned ? bits - 1 : bits;
    const std::int64_t limit = std::int64_t{1} << bitsForValue;
    const std::int64_t least = isSigned ? -limit : 0;
    return value >= least && value < limit;
}
}  // namespace

void ReadInteger(void* field, std::size_t size, bool isSigned, std::int64_t value) {
    const int bits = static_cast<int>(size) * 8;
    if (!FitsInto(bits, isSigned, value)) throw Error(std::to_string(value) + " is out of range");
    std::memcpy(field, &value, size);  // little-endian: the lowest bytes come first
}

namespace {
std::string_view TrimCell(std::string_view cell) {
    cell = Trim(cell);
    const bool hasPlus = cell.size() > 1 && cell.starts_with('+') && cell[1] != '-';  // "+-5" is no number
    if (hasPlus) cell.remove_prefix(1);  // std::from_chars accepts a minus, but no plus
    return cell;
}

template <class Number>
void ParseCell(Number& field, std::string_view cell, const char* kind) {
    const std::string_view text = TrimCell(cell);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc::result_out_of_range) throw Error("\"" + std::string(cell) + "\" is out of range");
    if (text.empty() || error != std::errc() || end != text.data() + text.size())
        throw Error("\"" + std::string(cell) + "\" is not a valid " + kind);
    field = number;
}
}  // namespace

void ReadIntegerCell(void* field, std::size_t size, bool isSigned, std::string_view cell) {
    const bool maySurpassInt64 = size == 8 && !isSigned;
    if (maySurpassInt64) return ParseCell(*static_cast<std::uint64_t*>(field), cell, "integer");
    std::int64_t number = 0;
    ParseCell(number, cell, "integer");
    ReadInteger(field, size, isSigned, number);
}

void ReadRealCell(float& field, std::string_view cell) { ParseCell(field, cell, "number"); }
void ReadRealCell(double& field, std::string_view cell) { ParseCell(field, cell, "number"); }

void ReadBoolCell(bool& field, std::string_view cell) {
    const std::string_view text = TrimCell(cell);
    const auto is = [&](std::string_view word) { return std::ranges::equal(text, word, {}, ::tolower); };
    if (is("true") || text == "1")
        field = true;
    else if (is("false") || text == "0")
        field = false;
    else
        throw Error("\"" + std::string(cell) + "\" is neither true nor false");
}

void NoCell(const char* type) { throw Error(std::string("a table can't hold this type: ") + type); }

Referable* FindReference(const Value& value, const TypeInfo& target, ReferenceFinder* finder) {
    if (value.IsNull() || value == Value("")) return nullptr;
    if (!finder) throw Error("a reference can't be used here");
    return finder->Find(value.AsText(), target);
}

Value WriteReference(const Referable* object) {
    if (!object) return {};
    if (object->IsA(Asset::DescribedType())) return static_cast<const Asset*>(object)->Path();
    return engine::Describe(object);
}

}  // namespace detail

void ReadValue(bool& field, const Value& value) {
    if (value.IsText())
        detail::ReadBoolCell(field, value.AsText());
    else
        field = value.IsInteger() ? value.AsInteger() != 0 : value.AsBool();
}
void ReadValue(double& field, const Value& value) {
    if (value.IsText())
        detail::ReadRealCell(field, value.AsText());
    else
        field = value.AsNumber();
}
void ReadValue(float& field, const Value& value) {
    double number = 0;
    ReadValue(number, value);
    field = static_cast<float>(number);
}
void ReadValue(std::string& field, const Value& value) {
    if (value.IsNull())
        field.clear();
    else
        field = value.IsText() ? value.AsText() : value.ToJson();  // such as "5" for the number 5
}

namespace {

// Reads a list with one number for each part.
void ReadParts(std::initializer_list<float*> parts, const Value& value) {
    const Value::List& list = value.AsList();
    if (list.size() != parts.size()) throw Error("needs " + std::to_string(parts.size()) + " numbers");
    auto number = list.begin();
    for (float* part : parts) {
        ReadValue(*part, *number);
        ++number;
    }
}

// Also accepts a single number, which all parts get.
void ReadVector(std::initializer_list<float*> parts, const Value& value) {
    if (!value.IsNumber()) return ReadParts(parts, value);
    for (float* part : parts) ReadValue(*part, value);
}

}  // namespace

void ReadValue(Vec2& field, const Value& value) { ReadVector({&field.x, &field.y}, value); }
void ReadValue(Vec3& field, const Value& value) { ReadVector({&field.x, &field.y, &field.z}, value); }
void ReadValue(Vec4& field, const Value& value) {
    ReadVector({&field.x, &field.y, &field.z, &field.w}, value);
}
void ReadValue(Rotation& field, const Value& value) {
    Vec3 angles;  // degrees
    ReadValue(angles, value);
    field = Rotation::Euler(angles);
}
void ReadValue(Colour& field, const Value& value) {
    if (value.IsText()) {
        const auto colour = Colour::Parse(value.AsText());
        if (!colour) throw Error("\"" + value.AsText() + "\" is not a colour");
        field = *colour;
        return;
    }
    const bool isOpaque = value.AsList().size() == 3;  // a list without a number for `a`
    if (isOpaque) {
        field.a = 1;
        ReadParts({&field.r, &field.g, &field.b}, value);
    } else {
        ReadParts({&field.r, &field.g, &field.b, &field.a}, value);
    }
}
Value WriteValue(const Vec2& field) { return Value::List{field.x, field.y}; }
Value WriteValue(const Vec3& field) { return Value::List{field.x, field.y, field.z}; }
Value WriteValue(const Vec4& field) { return Value::List{field.x, field.y, field.z, field.w}; }
Value WriteValue(const Rotation& field) { return WriteValue(field.EulerAngles()); }
Value WriteValue(const Colour& field) { return "#" + field.ToHex(); }

}  // namespace engine
