#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/base64.h"
#include "engine/data/value.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

// Small functions that read numbers and JSON, remove characters from texts, and encode texts.
namespace Orvale::DUtil {

std::optional<engine::Value> JsonIn(std::string_view text);  // nothing if the text is not valid JSON
// Despite its name, this only removes all double quotes.
inline std::string StringReplace(std::string_view text) { return engine::Replace(text, "\"", ""); }
// Writes a JSON value without any double quotes.
inline std::string ToStringJNode(const engine::Value& node) { return StringReplace(node.ToJson()); }
std::string AntiSpace(std::string_view text);  // removes all white space

inline std::string MyEscapeURL(std::string_view text) { return engine::EscapeForUrl(text); }
inline std::string GetBase64Encode(std::string_view text) { return engine::ToBase64(text); }
inline std::string GetBase64Decode(std::string_view text) { return engine::FromBase64(text); }
std::array<std::uint8_t, 4> IntToBytes(int value);  // the highest byte first

// Whether the text is a whole number. "1.5" is not one.
inline bool IsNumber(std::string_view text) { return engine::ParseInt(text).has_value(); }
float FloatParse(std::string_view text);  // raises an error if the text is not a number

}  // namespace Orvale::DUtil
