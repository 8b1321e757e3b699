#pragma once

#include <string>

#include "core/double_extensions.h"
#include "game/helpers/float_extensions.h"
#include "game/helpers/int_extensions.h"

// Amounts, scores and damage as screens show them.
namespace Orvale::DUtil {

// "12,345", or "1,234.56K" for a million and more.
inline std::string GetStringFormatNum(int value) {
    return IntExtensions::ConvertNumericOutBattle(static_cast<float>(value));
}
inline std::string GetStringFormatNum(std::int64_t value) {
    return LongExtensions::ConvertNumericOutBattle(static_cast<double>(value));
}
inline std::string GetStringFormatNum(float value) { return FloatExtensions::ConvertNumericOutBattle(value); }

// Both give "1,234,567". Despite its name, the second one adds no unit.
inline std::string FormatNumberWithComma(double value) { return DoubleExtensions::ConvertNumeric(value); }
inline std::string FormatNumberWithUnit(double value) { return FormatNumberWithComma(value); }

std::string GetRaidbossPointFormat(double value);  // "1.5K"
std::string FormatScoreWithUnit(float value);      // "1,5K" for 1500; a minus sign is left out
std::string GetStringDamage(double damage);        // "9999", but "10k" for 10,000
std::string ConvertFloatToString(float value);     // "1.50"

int RoundNumber(int value);  // rounds 100 to 999 down to hundreds, and larger numbers down to thousands

}  // namespace Orvale::DUtil
