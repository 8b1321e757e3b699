#include "engine/data/value.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_set>

#include "engine/math/numbers.h"
#include "engine/text/format.h"

namespace engine {

namespace {

using Json = nlohmann::ordered_json;

// How many lists and objects may be inside each other. Copying, writing and destroying a value call
// themselves for each level, and so would overflow the stack if there were too many.
constexpr std::size_t kMostLevels = 500;

// Builds a Value while the library reads the text and calls these functions. The library's own result would
// not tell whether a member is written twice. A function that returns false ends the reading with an error.
class Reader : public nlohmann::json_sax<Json> {
public:
    Value result;
    std::string error;
    std::size_t errorAt = 0;  // how many characters were read before the error; 0 if the library doesn't tell

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(std::int64_t value) override { return Put(value); }
    bool number_unsigned(std::uint64_t value) override {
        return value > static_cast<std::uint64_t>(INT64_MAX) ? Put(static_cast<double>(value)) : Put(value);
    }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(Json::binary_t&) override { return false; }  // JSON texts have no binary values
    bool start_object(std::size_t) override { return Open(Value::Members{}); }
    bool start_array(std::size_t) override { return Open(Value::List{}); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(std::string& name) override {
        const bool isNew = open.back().names.insert(name).second;
        if (!isNew) {
            error = "the member \"" + name + "\" is written twice";
            return false;
        }
        open.back().value->AsObject().emplace_back(name, Value());
        return true;
    }
    bool parse_error(std::size_t position, const std::string&,
                     const nlohmann::detail::exception& what) override {
        errorAt = position;
        // The library's message begins with details for programmers. Players need only what
        // follows the last colon.
        const std::string_view text = what.what();
        const auto colon = text.rfind(": ");
        error = colon == text.npos ? text : text.substr(colon + 2);
        return false;
    }

private:
    // Adds the value to the innermost open list or object, and returns where it is.
    Value* Place(Value value) {
        if (open.empty()) {
            result = std::move(value);
            return &result;
        }
        Value& parent = *open.back().value;
        if (parent.IsList()) {
            parent.AsList().push_back(std::move(value));
            return &parent.AsList().back();
        }
        Value& member = parent.AsObject().back().second;  // `key` has added it with a null value
        member = std::move(value);
        return &member;
    }
    bool Put(Value value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Value value) {
        if (open.size() == kMostLevels) {
            error = "it is nested too deeply";
            return false;
        }
        open.push_back({Place(std::move(value)), {}});
        return true;
    }
    bool Close() {
        open.pop_back();
        return true;
    }

    struct Level {
        Value* value;  // stays valid, because the parent gets no new elements before this level has ended
        std::unordered_set<std::string> names;  // the members of an object that have been read
    };
    std::vector<Level> open;  // the lists and objects that have not ended yet, the outermost first
};

Json ToLibrary(const Value& value) {
    if (value.IsBool()) return value.AsBool();
    if (value.IsInteger()) return value.AsInteger();
    if (value.IsNumber()) {
        const double number = value.AsNumber();
        // JSON has no infinity and no "not a number". As texts they can be read into number fields again.
        if (!std::isfinite(number)) return ToText(number);
        return number;
    }
    if (value.IsText()) return value.AsText();
    if (value.IsList()) {
        Json list = Json::array();
        for (const Value& element : value.AsList()) list.push_back(ToLibrary(element));
        return list;
    }
    if (value.IsObject()) {
        Json object = Json::object();
        auto& members = object.get_ref<Json::object_t&>();
        for (const auto& [name, member] : value.AsObject()) members.emplace_back(name, ToLibrary(member));
        return object;
    }
    return nullptr;
}

// Returns the data as a `Kind`, or raises an error. `kind` is what the message calls it.
template <class Kind, class Data>
auto& Expect(Data& data, const char* kind) {
    if (auto* value = std::get_if<Kind>(&data)) return *value;
    throw Error(std::string("the value is not ") + kind);
}

}  // namespace

Value Value::ParseJson(std::string_view text) {
    Reader reader;
    const bool isRead = Json::sax_parse(text, &reader);
    if (isRead) return std::move(reader.result);
    if (reader.errorAt == 0) throw Error(reader.error);
    const std::string_view before = text.substr(0, std::min(reader.errorAt, text.size()));
    const auto line = 1 + std::count(before.begin(), before.end(), '\n');
    const auto lineBegins = before.rfind('\n') + 1;  // 0 in the first line, because npos + 1 is 0
    const auto column = before.size() - lineBegins;
    throw Error("line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + reader.error);
}

std::string Value::ToJson(int indent) const {
    // Bytes that are not valid UTF-8 are replaced.
    return ToLibrary(*this).dump(indent, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace);
}

bool Value::AsBool() const { return Expect<bool>(data, "true or false"); }
std::int64_t Value::AsInteger() const {
    const double* real = std::get_if<double>(&data);
    const bool isWhole = real && std::trunc(*real) == *real;
    if (isWhole) return ToInt<std::int64_t>(*real);
    return Expect<std::int64_t>(data, "an integer");
}
double Value::AsNumber() const {
    if (const auto* integer = std::get_if<std::int64_t>(&data)) return static_cast<double>(*integer);
    return Expect<double>(data, "a number");
}
const std::string& Value::AsText() const { return Expect<std::string>(data, "a text"); }
const Value::List& Value::AsList() const { return Expect<List>(data, "a list"); }
Value::List& Value::AsList() { return Expect<List>(data, "a list"); }
const Value::Members& Value::AsObject() const { return Expect<Members>(data, "an object"); }
Value::Members& Value::AsObject() { return Expect<Members>(data, "an object"); }

const Value* Value::Find(std::string_view name) const {
    const Members* members = std::get_if<Members>(&data);
    if (!members) return nullptr;
    for (const Member& member : *members)
        if (member.first == name) return &member.second;
    return nullptr;
}

Value& Value::operator[](std::string_view name) {
    if (IsNull()) data = Members{};
    for (Member& member : AsObject())
        if (member.first == name) return member.second;
    return AsObject().emplace_back(name, Value()).second;
}

void Value::Add(Value element) {
    if (IsNull()) data = List{};
    AsList().push_back(std::move(element));
}

}  // namespace engine
