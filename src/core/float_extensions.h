#pragma once

namespace Orvale {

// Single-precision numbers as the game rounds and shows them.
struct FloatExtensions {
    static float RoundTo00(float value);  // to hundreds
};

}  // namespace Orvale
