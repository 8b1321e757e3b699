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
std::string FormatScoreWithUnit(float value);      // "1,5K" for 1500 and, without the sign, for -1500
std::string GetStringDamage(double damage);        // "9999", and from 10,000 on "12k"
std::string ConvertFloatToString(float value);     // "1.50"

int RoundNumber(int value);  // rounds 100 to 999 down to hundreds, and larger numbers down to thousands

}  // namespace Orvale::DUtil
