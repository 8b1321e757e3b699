#pragma once

#include <cmath>

#include "engine/core/time.h"

namespace Orvale::DUtil {

// What follows something and goes such a part of the way left in a sixtieth of a second goes this part in
// the current frame, so that it follows alike at any frame rate.
inline float FrameShare(float perSixtieth) {
    return 1 - std::pow(1 - perSixtieth, engine::Time::Delta() * 60);
}

}  // namespace Orvale::DUtil
