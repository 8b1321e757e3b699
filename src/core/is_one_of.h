#pragma once

#include <algorithm>
#include <initializer_list>

namespace Orvale {

template <class T>
constexpr bool IsOneOf(const T& value, std::initializer_list<T> values) {
    return std::find(values.begin(), values.end(), value) != values.end();
}

}  // namespace Orvale
