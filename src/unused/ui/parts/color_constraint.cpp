/*
 * Sets the target's colour each frame to the weighted mean of the sources that have a graphic.
 */
#include "unused/ui/parts/color_constraint.h"

namespace Orvale {

DESCRIBE(ColorConstraint::ColorSource, graphic, weight)
DESCRIBE(ColorConstraint, targetGraphic, sources)

void ColorConstraint::OnFrame() {
    if (!targetGraphic || sources.empty()) return;
    engine::Colour sum = engine::Colour::Clear();
    float weights = 0;
    for (const ColorSource& source : sources) {
        if (!source.graphic) continue;
        sum = sum + source.graphic->Colour() * source.weight;
        weights += source.weight;
    }
    // Weights 1 and 3 count as a quarter and three quarters. A total of 0 skips the division.
    targetGraphic->SetColour(weights > 0 ? sum * (1 / weights) : sum);
}

}  // namespace Orvale
