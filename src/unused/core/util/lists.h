#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/text.h"

// Lists as texts in saved values: "a;b;".
namespace Orvale::DUtil {

std::string List2String(const std::vector<std::string>& list);
inline std::vector<std::string> String2List(std::string_view text) {
    return engine::Split(text, ";", engine::EmptyParts::Drop);
}
std::string ListInt2String(const std::vector<int>& list);
std::vector<int> String2ListInt(std::string_view text);  // raises an error for what is no number

// Lists and arrays are the same here. An empty list makes no array at all.
inline std::optional<std::vector<std::string>> ConvertListStringToArray(std::vector<std::string> list) {
    return list.empty() ? std::nullopt : std::optional(std::move(list));
}
inline std::optional<std::vector<std::string>> ConvertArrayStringToList(
    std::optional<std::vector<std::string>> array) {
    return array;
}
inline std::vector<int> ArrayIntToList(std::vector<int> array) { return array; }
inline std::vector<std::int16_t> ArrayShortToList(std::vector<std::int16_t> array) { return array; }
inline std::vector<std::string> ArrayStringToList(std::vector<std::string> array) { return array; }

template <class Map>
void AddValueToDic(Map& map, int key, int value) {
    map[key] += value;
}

}  // namespace Orvale::DUtil
