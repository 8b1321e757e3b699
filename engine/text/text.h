#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

// All texts are UTF-8.
namespace engine {

std::string_view Trim(std::string_view text);  // without the white space at both ends

enum class EmptyParts { Keep, Drop };
// An empty separator gives the whole text as one part.
std::vector<std::string> Split(std::string_view text, std::string_view separator,
                               EmptyParts empty = EmptyParts::Keep);
std::string Join(std::span<const std::string> parts, std::string_view separator);
// Replaces each `what`. An empty `what` changes nothing.
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// ToLower and ToUpper change Latin, Greek and Cyrillic letters; everything else stays as it is. Each letter
// becomes one other letter, except that the capital form of "ß" is "SS".
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// For names and paths: only the letters a-z match their capitals, "ä" does not match "Ä".
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
bool StartsWithIgnoringCase(std::string_view text, std::string_view start);

// Each byte that is not part of valid UTF-8 becomes one U+FFFD, the replacement character.
std::u32string ToCodePoints(std::string_view text);
std::string ToUtf8(std::u32string_view codePoints);  // writes U+FFFD for numbers that are no character

}  // namespace engine
