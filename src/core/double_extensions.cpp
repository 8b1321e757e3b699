#include "core/double_extensions.h"

#include <cmath>

#include "engine/math/numbers.h"

namespace Orvale {

std::pair<int, std::string> DoubleExtensions::GetNumberAndUnit(double value) {
    if (std::isinf(value)) return {0, "Infinity"};
    const auto [number, unit] = InUnit(engine::RoundToEven(value), kLeastOutBattle);
    return {engine::ToInt(number), unit};
}

}  // namespace Orvale
