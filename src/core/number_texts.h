#pragma once

#include <string>
#include <utility>

namespace Orvale {

// How the game writes amounts: in full while they are small, then in units of K, M, B, T, AA, AB and so on.
// What DoubleExtensions and FloatExtensions have in common; each works in its own precision, which decides
// last digits.
template <class Real>
struct NumberTexts {
    static constexpr Real DETECT_DEFINE = 999'999'986'991'104, T_DEFINE = 999'999'995'904;
    static constexpr Real B_DEFINE = 1'000'000'000, M_DEFINE = 1'000'000, K_DEFINE = 1'000;

    static std::string ConvertNumeric(Real value);                     // "1,235"
    static std::string ConvertNumericInBattle(Real value);             // "1.50K"; from a thousand on
    static std::string ConvertNumericOutBattle(Real value);            // "1,234.56K"; from a million on
    static std::string ConvertNumericOutBattleWithOutDot(Real value);  // "1,235K"; from a million on

    // The units beyond T: 0 is "AA", 27 is "BB".
    static std::string GetUnit(int index);

protected:
    // The amount in the largest unit of which there are at least `least`; without a unit when there is none.
    static std::pair<Real, std::string> InUnit(Real value, Real least);
};

extern template struct NumberTexts<double>;
extern template struct NumberTexts<float>;

}  // namespace Orvale
