#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"

namespace Orvale {

// A symbol of the slot machine, on a reel or in the list of rewards. While a reel turns fast, two pale copies
// of the picture, above and below it, make the symbol look blurred.
class SpinMachineReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(SpinMachine::Type type);
    // Shows how much of this reward a spin pays at the machine's current level.
    void ShowAmount(float patternFactor);
    void FakeRollEffect(float factor);  // blurs the symbol, from 0 (sharp) to 1

    SpinMachine::Type shown = SpinMachine::Type::None;  // None stands for any symbol

private:
    engine::Ref<engine::Image> _icon, _iconFakeTop, _iconFakeBottom;
    engine::Ref<engine::Label> _amount;
    engine::Curve _alphaRealCurve, _alphaFakeCurve;  // the opacity of the picture and its copies, by the blur
};

// Shows a level as a row of `maxLevel` marks. The first `level` marks are gold.
class SpinMachineLevelDisplay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetLevel(int level, int maxLevel);

private:
    engine::ListOf<engine::Image> _levels;
};

}  // namespace Orvale
