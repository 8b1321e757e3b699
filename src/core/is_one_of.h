#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <ranges>

namespace Orvale {

template <class T>
constexpr bool IsOneOf(const T& value, std::initializer_list<T> values) {
    return std::find(values.begin(), values.end(), value) != values.end();
}

// Searches a list: IsOneOf(kind, kBosses). `field` says what to compare with the value, if that is not the
// whole item: IsOneOf(name, events, &Event::name).
template <class T, std::ranges::input_range List, class Field = std::identity>
constexpr bool IsOneOf(const T& value, List&& values, Field field = {}) {
    return std::ranges::find(values, value, field) != std::ranges::end(values);
}

}  // namespace Orvale
