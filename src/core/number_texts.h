#pragma once

#include <string>
#include <utility>

namespace Orvale {

// Writes amounts as players see them: small ones in full, larger ones in units. The units are K, M, B, T, AA,
// AB and so on; each is a thousand times the one before. DoubleExtensions and FloatExtensions are based on
// this. They calculate with different precision, so the last digits of their texts can differ.
template <class Real>
struct NumberTexts {
    // The sizes of the units AA and T. These are the floats nearest to 10^15 and 10^12.
    static constexpr Real DETECT_DEFINE = 999'999'986'991'104, T_DEFINE = 999'999'995'904;
    static constexpr Real B_DEFINE = 1'000'000'000, M_DEFINE = 1'000'000, K_DEFINE = 1'000;

    static std::string ConvertNumeric(Real value);  // "1,235", without a unit

    // In battles units begin at a thousand: "1.50K".
    static std::string ConvertNumericInBattle(Real value);
    // On other screens units begin at a million: "1,234.56K", or "1,235K" without decimals.
    static std::string ConvertNumericOutBattle(Real value);
    static std::string ConvertNumericOutBattleWithOutDot(Real value);

    // The name of a unit beyond T: 0 is "AA", 1 is "AB", 27 is "BB".
    static std::string GetUnit(int index);

protected:
    // The least number that may stand before a unit.
    static constexpr Real kLeastInBattle = 1, kLeastOutBattle = 1000;

    // Converts the amount to the largest unit in which it is still at least `least`. If there is no such
    // unit, the amount stays as it is and the unit's name is empty.
    static std::pair<Real, std::string> InUnit(Real value, Real least);
};

extern template struct NumberTexts<double>;
extern template struct NumberTexts<float>;

}  // namespace Orvale
