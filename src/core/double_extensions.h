#pragma once

#include "core/number_texts.h"

namespace Orvale {

// The texts of NumberTexts for amounts of type double.
struct DoubleExtensions : NumberTexts<double> {
    // Uses the same units as ConvertNumericOutBattle, but cuts decimals off: 1,999,500 gives 1999 and "K".
    // Some screens count up to the number, so they need it without its unit.
    static std::pair<int, std::string> GetNumberAndUnit(double value);
};

}  // namespace Orvale
