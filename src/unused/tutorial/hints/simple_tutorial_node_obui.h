/*
 * Declares an introduction overlay that is initialised with a control and its tutorial entries and
 * keeps one box.
 */
#pragma once

#include "unused/tutorial/hints/introduction_overlay.h"

namespace Orvale {

// Introduces a control.
class SimpleTutorialNodeOBUI : public IntroductionOverlay {
    DESCRIBED(IntroductionOverlay)
public:
    void Init(const engine::Box& control, const std::vector<SimpleTutorial>& tutorial);

private:
    engine::Ref<engine::Box> Page;
};

}  // namespace Orvale
