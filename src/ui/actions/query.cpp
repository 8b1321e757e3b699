#include "ui/actions/query.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale::Query {

namespace {
constexpr const char* kNoNumber = "Parram not a number please fix your bug";
}

std::string Create(std::string_view type, const std::vector<std::string>& parameters) {
    return std::string(type) + "?" + engine::Join(parameters, "&");
}

std::string GetQueryType(std::string_view query) { return std::string(query.substr(0, query.find('?'))); }

std::string GetString(std::string_view key, std::string_view query) {
    const std::size_t mark = query.find('?');
    const std::size_t firstParameter = mark == query.npos ? 0 : mark + 1;
    for (const std::string& parameter : engine::Split(query.substr(firstParameter), "&")) {
        const auto keyAndValue = engine::Split(parameter, "=");
        if (keyAndValue.size() > 1 && keyAndValue[0] == key) return keyAndValue[1];
    }
    throw engine::Error(
        engine::Format("Parram not found please fix your bug key: {0}, query {1}", key, query));
}

std::string GetStringWithEqualSign(std::string_view key, std::string_view query) {
    return engine::Replace(GetString(key, query), "||", "=");
}

int GetInt(std::string_view key, std::string_view query) {
    const auto number = engine::ParseInt(GetString(key, query));
    if (!number) throw engine::Error(kNoNumber);
    return *number;
}

float GetFloat(std::string_view key, std::string_view query) {
    const auto number = engine::ParseReal(GetString(key, query));
    if (!number) throw engine::Error(kNoNumber);
    return *number;
}

bool GetBool(std::string_view key, std::string_view query) {
    const std::string value = engine::ToLower(GetString(key, query));
    return value == "true" || value == "1";
}

std::int64_t ToEnum(const engine::EnumInfo& names, std::string_view text) {
    if (const auto* member = names.Find(text)) return member->value;
    throw engine::Error("Parram not a enum please fix your bug: " + names.name);
}

}  // namespace Orvale::Query
