#pragma once

#include "core/number_texts.h"

namespace Orvale {

// Whole numbers are written as the floating point numbers that they become: above 16,777,216 an int loses its
// last digits.
struct IntExtensions : NumberTexts<float> {};
struct LongExtensions : NumberTexts<double> {};

}  // namespace Orvale
