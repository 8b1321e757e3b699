#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/enum_info.h"

// Writes and reads queries. These are short texts by which screens tell each other what to do, such as
// "ChangeEquipment?changeItemId=12". Here the type is "ChangeEquipment", and the parameter "changeItemId" has
// the value 12. A value can't contain "&" or "=". If a parameter is missing or has the wrong type, the
// functions raise an error. Only GetBool accepts any text.
namespace Orvale::Query {

// Each parameter is a text of the form "key=value".
std::string Create(std::string_view type, const std::vector<std::string>& parameters = {});
template <engine::DescribedEnumeration Action>
std::string Create(Action action, const std::vector<std::string>& parameters = {}) {
    return Create(engine::ToText(action), parameters);
}

std::string GetQueryType(std::string_view query);
std::string GetString(std::string_view key, std::string_view query);
// For values that contain "=". In the query, each "=" has to be written as "||". This function turns "||"
// back into "=".
std::string GetStringWithEqualSign(std::string_view key, std::string_view query);
int GetInt(std::string_view key, std::string_view query);
float GetFloat(std::string_view key, std::string_view query);
// "1" and "true" (also "True") give true, and any other text gives false.
bool GetBool(std::string_view key, std::string_view query);

// The member of an enumeration with the name `text`.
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
