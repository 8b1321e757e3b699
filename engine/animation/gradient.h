#pragma once

#include <vector>

#include "engine/data/value.h"
#include "engine/math/colour.h"

namespace engine {

// Colours between the places 0 and 1. Colour and alpha have separate keys. Between two keys the values are
// mixed, and before the first and after the last key they don't change.
class Gradient {
public:
    struct ColourKey {
        float at = 0;
        Colour colour;  // the alpha of this colour is not used
    };
    struct AlphaKey {
        float at = 0;
        float alpha = 1;
    };

    Gradient() = default;  // white
    Gradient(Colour from, Colour to);
    Gradient(std::vector<ColourKey> colours, std::vector<AlphaKey> alphas);

    Colour At(float place) const;
    const std::vector<ColourKey>& Colours() const { return colours; }
    const std::vector<AlphaKey>& Alphas() const { return alphas; }

private:
    std::vector<ColourKey> colours;
    std::vector<AlphaKey> alphas;
};

// In a data file, a gradient can have one of these forms:
//   "#FFCB8A80"                             one colour with its alpha
//   ["#FFCB8A", "#FF000000"]                colours at equal distances
//   [[0.2, "#FFCB8A80"], [1, "#FF000000"]]  colours with their places
//   { "colours": [[0, "#FFCB8A"]], "alphas": [[0.2, 0.5], [1, 0]] }  separate keys for the alpha
void ReadValue(Gradient& gradient, const Value& value);
Value WriteValue(const Gradient& gradient);

}  // namespace engine
