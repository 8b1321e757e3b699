#pragma once

#include <string>

#include "engine/math/numbers.h"
#include "engine/text/format.h"

// Amounts that need not be whole, as the player's language writes them.
namespace Orvale::DUtil {

// "1,234.5". Three decimals at most also hide the noise of single precision: 0.15f * 100 is 15.
inline std::string DecimalText(double value) { return engine::ToText(value, "#,##0.###"); }
inline std::string PercentText(double percent) {
    return DecimalText(engine::RoundToEven(percent * 100) / 100) + "%";
}

}  // namespace Orvale::DUtil
