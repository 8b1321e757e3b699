#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/error.h"

namespace engine {

// Data of any kind that JSON knows. It is what ParseJson returns, and what scripts pass to operations.
// Objects keep the order of their members.
class Value {
public:
    using List = std::vector<Value>;
    using Member = std::pair<std::string, Value>;
    using Members = std::vector<Member>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool value) : data(value) {}
    Value(int value) : data(std::int64_t{value}) {}
    Value(unsigned value) : data(std::int64_t{value}) {}
    Value(std::int64_t value) : data(value) {}
    Value(std::uint64_t value) : data(static_cast<std::int64_t>(value)) {}  // must fit into std::int64_t
    Value(float value) : data(static_cast<double>(value)) {}
    Value(double value) : data(value) {}
    Value(const char* value) : data(std::string(value)) {}
    Value(std::string_view value) : data(std::string(value)) {}
    Value(std::string value) : data(std::move(value)) {}
    Value(List value) : data(std::move(value)) {}
    Value(Members value) : data(std::move(value)) {}

    // Raises an error when the text is not JSON, and when an object has the same member twice.
    static Value ParseJson(std::string_view text);
    // `indent` is the number of spaces for each level. With -1 the whole text is a single line.
    std::string ToJson(int indent = -1) const;

    bool IsNull() const { return data.index() == 0; }
    bool IsBool() const { return std::holds_alternative<bool>(data); }
    bool IsInteger() const { return std::holds_alternative<std::int64_t>(data); }
    bool IsNumber() const { return IsInteger() || std::holds_alternative<double>(data); }
    bool IsText() const { return std::holds_alternative<std::string>(data); }
    bool IsList() const { return std::holds_alternative<List>(data); }
    bool IsObject() const { return std::holds_alternative<Members>(data); }

    // Each of these raises an error when the value is of another kind.
    bool AsBool() const;
    std::int64_t AsInteger() const;  // also accepts a real number without decimals, such as 5.0
    double AsNumber() const;
    const std::string& AsText() const;
    const List& AsList() const;
    List& AsList();
    const Members& AsObject() const;
    Members& AsObject();

    // A member of an object. nullptr when it is missing, or when this value is no object.
    const Value* Find(std::string_view name) const;
    // These two change a null value into an object or a list first.
    Value& operator[](std::string_view name);  // adds a missing member
    void Add(Value element);                   // adds an element to a list

    bool operator==(const Value&) const = default;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Members> data;
};

}  // namespace engine
