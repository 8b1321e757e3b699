#pragma once

#include <string>

#include "core/double_extensions.h"
#include "game/helpers/float_extensions.h"
#include "game/helpers/int_extensions.h"

// Amounts, scores and damage as screens show them.
namespace Orvale::DUtil {

inline std::string GetStringFormatNum(int value) {
    return IntExtensions::ConvertNumericOutBattle(static_cast<float>(value));
}
inline std::string GetStringFormatNum(std::int64_t value) {
    return LongExtensions::ConvertNumericOutBattle(static_cast<double>(value));
}
inline std::string GetStringFormatNum(float value) { return FloatExtensions::ConvertNumericOutBattle(value); }

inline std::string FormatNumberWithComma(double value) { return DoubleExtensions::ConvertNumeric(value); }
inline std::string FormatNumberWithUnit(double value) { return FormatNumberWithComma(value); }

std::string GetRaidbossPointFormat(double value);  // "1.5K"
std::string FormatScoreWithUnit(float value);      // "1,5K", also for -1500; units of ConfigCurrency
std::string GetStringDamage(double damage);        // "9999", then "12k"
std::string ConvertFloatToString(float value);     // "1.50"

int RoundNumber(int value);  // down to hundreds, from 1,000 on down to thousands

}  // namespace Orvale::DUtil
