#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/enum_info.h"

// The small texts in which screens tell each other what to do: "ChangeEquipment?changeItemId=12". Nothing in
// them is escaped. Whatever can't be read raises an error.
namespace Orvale::Query {

std::string Create(std::string_view type, const std::vector<std::string>& parameters = {});  // "key=value"
template <engine::DescribedEnumeration Action>
std::string Create(Action action, const std::vector<std::string>& parameters = {}) {
    return Create(engine::ToText(action), parameters);
}

std::string GetQueryType(std::string_view query);
std::string GetString(std::string_view key, std::string_view query);
std::string GetStringWithEqualSign(std::string_view key, std::string_view query);  // written as "||"
int GetInt(std::string_view key, std::string_view query);
float GetFloat(std::string_view key, std::string_view query);
bool GetBool(std::string_view key, std::string_view query);

std::int64_t ToEnum(const engine::EnumInfo& names, std::string_view text);
template <engine::DescribedEnumeration T>
T ToEnum(std::string_view text) {
    return static_cast<T>(ToEnum(DescribedEnum(T{}), text));
}
template <class T>
T GetEnum(std::string_view key, std::string_view query) {
    return ToEnum<T>(GetString(key, query));
}
template <class T>
T GetQueryTypeEnum(std::string_view query) {
    return ToEnum<T>(GetQueryType(query));
}

}  // namespace Orvale::Query
