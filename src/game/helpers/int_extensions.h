#pragma once

#include "engine/math/numbers.h"
#include "game/helpers/float_extensions.h"

namespace Orvale {

// Whole numbers are written as the floating point numbers that they become: above 16,777,216 an int loses its
// last digits.
struct IntExtensions : NumberTexts<float> {
    static int ScaleByProgress(int amount) {
        return engine::ToInt(FloatExtensions::ScaleByProgress(static_cast<float>(amount)));
    }
};
struct LongExtensions : NumberTexts<double> {};

}  // namespace Orvale
