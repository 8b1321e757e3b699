#pragma once

#include "core/number_texts.h"

namespace Orvale {

struct DoubleExtensions : NumberTexts<double> {
    // As ConvertNumericOutBattle, for screens that show the whole number and its unit apart: 1999 and "K".
    static std::pair<int, std::string> GetNumberAndUnit(double value);
};

}  // namespace Orvale
