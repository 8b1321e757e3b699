#pragma once

#include <vector>

#include "engine/data/value.h"
#include "engine/math/colour.h"

namespace engine {

// A colour that changes on the way from 0 to 1. Colour and alpha have keys of their own; before the first
// key and after the last one the value stays.
class Gradient {
public:
    struct ColourKey {
        float at = 0;
        Colour colour;  // its alpha is not used
    };
    struct AlphaKey {
        float at = 0;
        float alpha = 1;
    };

    Gradient() = default;  // white
    Gradient(Colour from, Colour to);
    Gradient(std::vector<ColourKey> colours, std::vector<AlphaKey> alphas);

    Colour At(float way) const;
    const std::vector<ColourKey>& Colours() const { return colours; }
    const std::vector<AlphaKey>& Alphas() const { return alphas; }

private:
    std::vector<ColourKey> colours;
    std::vector<AlphaKey> alphas;
};

// In data a gradient is a colour; a list of colours, evenly apart; or a list of pairs such as
// [0.2, "#FFCB8A80"]. A colour brings its alpha. An object with "colours" and "alphas" (pairs such as
// [0.2, 0.5]) keeps the two apart.
void ReadValue(Gradient& gradient, const Value& value);
Value WriteValue(const Gradient& gradient);

}  // namespace engine
