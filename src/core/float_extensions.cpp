#include "core/float_extensions.h"

#include "engine/math/numbers.h"

namespace Orvale {

float FloatExtensions::RoundTo00(float value) {
    const float hundreds = value * 0.01f;  // in single precision, which decides some halves
    return static_cast<float>(engine::RoundToEven(hundreds)) * 100;
}

}  // namespace Orvale
