#pragma once

#include "core/number_texts.h"

namespace Orvale {

struct FloatExtensions : NumberTexts<float> {
    static std::string ConvertSecAndMiliSec(float seconds);  // "09:70" for 9 seconds and 70 hundredths

    static float RoundToK(float value);   // to the nearest thousand
    static float RoundTo00(float value);  // to the nearest hundred

    // Multiplies an amount of cash by a factor from ConfigShopBankCashProgression, and rounds it to
    // thousands. The factor grows with the highest mission that the player has won.
    static float ScaleByProgress(float amount);
};

}  // namespace Orvale
