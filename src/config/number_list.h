#pragma once

#include <concepts>
#include <string_view>
#include <vector>

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

// The numbers in a cell such as "12;5". An empty cell, or a part that is no whole number,
// raises an error.
template <std::integral Number = int>
std::vector<Number> NumberList(std::string_view cell, std::string_view separator = ";") {
    std::vector<Number> numbers;
    for (const std::string& part : engine::Split(cell, separator)) {
        const auto number = engine::ParseInt<Number>(part);
        if (!number) throw engine::Error(engine::Format("\"{0}\" is not a number in \"{1}\"", part, cell));
        numbers.push_back(*number);
    }
    return numbers;
}

}  // namespace Orvale
