/*
 * Counts physics steps through a cycle of 40: steps 0 to 9 show one dot, 30 to 39 four.
 */
#include "unused/ui/parts/texts/text_anim.h"

namespace Orvale {

DESCRIBE(TextAnim)

void TextAnim::OnPhysicsStep() {
    constexpr int kStepsPerDot = 10, kMostDots = 4;
    Get<engine::Label>()->SetText(originalText + " " + std::string(counter / kStepsPerDot + 1, '.'));
    counter = (counter + 1) % (kStepsPerDot * kMostDots);
}

}  // namespace Orvale
