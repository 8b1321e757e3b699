#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"

namespace Orvale {

// A symbol of the slot machine. On a fast reel two ghosts blur it.
class SpinMachineReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(SpinMachine::Type type);
    void ShowAmount(float patternFactor);  // of this kind, as a spin pays it now
    void FakeRollEffect(float factor);     // from 0, still, to 1

    SpinMachine::Type shown = SpinMachine::Type::None;

private:
    engine::Ref<engine::Image> _icon, _iconFakeTop, _iconFakeBottom;
    engine::Ref<engine::Label> _amount;
    engine::Curve _alphaRealCurve, _alphaFakeCurve;
};

// A level as a row of marks: those that are reached shine.
class SpinMachineLevelDisplay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetLevel(int level, int maxLevel);

private:
    engine::ListOf<engine::Image> _levels;
};

}  // namespace Orvale
