#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

// All texts are UTF-8.
namespace engine {

std::string_view Trim(std::string_view text);  // without the white space at both ends

enum class EmptyParts { Keep, Drop };
std::vector<std::string> Split(std::string_view text, std::string_view separator,
                               EmptyParts empty = EmptyParts::Keep);
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// Latin, Greek and Cyrillic letters, one for one but for "ß"; everything else stays as it is.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// For names and paths: only a-z match their capitals.
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
bool StartsWithIgnoringCase(std::string_view text, std::string_view start);

// Bytes that are no UTF-8 become U+FFFD, one for each.
std::u32string ToCodePoints(std::string_view text);
std::string ToUtf8(std::u32string_view codePoints);

}  // namespace engine
