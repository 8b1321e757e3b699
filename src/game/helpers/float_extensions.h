#pragma once

#include "core/number_texts.h"

namespace Orvale {

struct FloatExtensions : NumberTexts<float> {
    static std::string ConvertSecAndMiliSec(float seconds);  // "09:70": seconds and hundredths

    static float RoundToK(float value);   // to thousands
    static float RoundTo00(float value);  // to hundreds

    // An amount of cash as large as the player's missions make it, in thousands.
    static float ScaleByProgress(float amount);
};

}  // namespace Orvale
