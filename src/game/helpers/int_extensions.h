#pragma once

#include "engine/math/numbers.h"
#include "game/helpers/float_extensions.h"

namespace Orvale {

// Whole numbers are converted to floating point before they are written. So the last digits of an int above
// 16,777,216 can be wrong.
struct IntExtensions : NumberTexts<float> {
    static int ScaleByProgress(int amount) {
        return engine::ToInt(FloatExtensions::ScaleByProgress(static_cast<float>(amount)));
    }
};
struct LongExtensions : NumberTexts<double> {};

}  // namespace Orvale
