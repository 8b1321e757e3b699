/*
 * Reads words, whole numbers and lists out of a server's answer, so that callers need not check
 * each member for presence and kind.
 */
#pragma once

#include <string>
#include <string_view>

#include "core/util/parsing.h"
#include "engine/math/numbers.h"

// Members of what a server says. One that is missing, or of another kind, is empty.
namespace Orvale::ServerWords {

inline std::string WordIn(const engine::Value& object, std::string_view member) {
    const engine::Value* value = object.Find(member);
    return value && !value->IsNull() ? DUtil::ToStringJNode(*value) : "";
}

inline int NumberIn(const engine::Value& object, std::string_view member, int missing = 0) {
    const engine::Value* value = object.Find(member);
    // A number sent as text counts too: "12" gives 12. What does not parse, as with an absent
    // member, gives the caller's substitute.
    return value && value->IsNumber() ? engine::ToInt(value->AsNumber())
                                      : engine::ParseInt(WordIn(object, member)).value_or(missing);
}

inline engine::Value::List ListIn(const engine::Value& object, std::string_view member) {
    const engine::Value* value = object.Find(member);
    // Another kind of value gives an empty list, so callers can loop without a check.
    return value && value->IsList() ? value->AsList() : engine::Value::List();
}

}  // namespace Orvale::ServerWords
