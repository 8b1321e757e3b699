#include "core/number_texts.h"

#include <cmath>

#include "engine/math/numbers.h"
#include "engine/text/format.h"

namespace Orvale {

namespace {

template <class Real>
Real RoundToWhole(Real value) {
    return static_cast<Real>(engine::RoundToEven(value));
}

// Rounds down, so that the text never shows more than the real amount.
template <class Real>
Real CutToHundredths(Real value) {
    return std::floor(value * 100) / 100;
}

template <class Real>
std::string WholeOrHundredths(Real value) {
    return engine::ToText(value, value == std::floor(value) ? "N0" : "N2");
}

}  // namespace

template <class Real>
std::string NumberTexts<Real>::ConvertNumeric(Real value) {
    return engine::ToText(value, "N0");
}

template <class Real>
std::string NumberTexts<Real>::ConvertNumericInBattle(Real value) {
    if (std::isinf(value)) return "Infinity";
    // Only floats are rounded first: 999.6 gives "1K" as a float, and "1,000" as a double.
    if constexpr (std::is_same_v<Real, float>) value = RoundToWhole(value);
    const auto [number, unit] = InUnit(value, kLeastInBattle);
    if (unit.empty()) return ConvertNumeric(number);
    // Hundredths of the units from AA on are rounded down. Those of K to T are rounded to the nearest.
    const bool isBeyondTrillions = unit.size() > 1;
    return WholeOrHundredths(isBeyondTrillions ? CutToHundredths(number) : number) + unit;
}

template <class Real>
std::string NumberTexts<Real>::ConvertNumericOutBattle(Real value) {
    if (std::isinf(value)) return "Infinity";
    const auto [number, unit] = InUnit(RoundToWhole(value), kLeastOutBattle);
    return unit.empty() ? ConvertNumeric(number) : WholeOrHundredths(CutToHundredths(number)) + unit;
}

template <class Real>
std::string NumberTexts<Real>::ConvertNumericOutBattleWithOutDot(Real value) {
    if (std::isinf(value)) return "Infinity";
    const auto [number, unit] = InUnit(RoundToWhole(value), kLeastOutBattle);
    return ConvertNumeric(number) + unit;
}

template <class Real>
std::string NumberTexts<Real>::GetUnit(int index) {
    return {static_cast<char>('A' + index / 26), static_cast<char>('A' + index % 26)};
}

template <class Real>
std::pair<Real, std::string> NumberTexts<Real>::InUnit(Real value, Real least) {
    if (value >= DETECT_DEFINE * least) {
        value /= DETECT_DEFINE;
        int index = 0;
        // Unlike the smaller units, exactly 1000 AA stay "1,000AA", because only more than that is converted.
        for (; value > 1000 * least; ++index) value /= 1000;
        return {value, GetUnit(index)};
    }
    constexpr std::pair<Real, const char*> kUnits[] = {
        {T_DEFINE, "T"}, {B_DEFINE, "B"}, {M_DEFINE, "M"}, {K_DEFINE, "K"}};
    for (const auto& [size, unit] : kUnits)
        if (value >= size * least) return {value / size, unit};
    return {value, ""};
}

template struct NumberTexts<double>;
template struct NumberTexts<float>;

}  // namespace Orvale
