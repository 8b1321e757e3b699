#pragma once

#include <string>

#include "engine/math/numbers.h"
#include "engine/text/format.h"

// Writes numbers with decimals as the player's language does.
namespace Orvale::DUtil {

// "1,234.5". There are three decimals at most, which also hides rounding errors of floats: 0.15f * 100 gives
// "15".
inline std::string DecimalText(double value) { return engine::ToText(value, "#,##0.###"); }
// "12.35%" for 12.346. There are two decimals at most.
inline std::string PercentText(double percent) {
    return DecimalText(engine::RoundToEven(percent * 100) / 100) + "%";
}

}  // namespace Orvale::DUtil
