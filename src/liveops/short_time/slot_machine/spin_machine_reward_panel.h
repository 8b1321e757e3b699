#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"

namespace Orvale {

class SpinMachineReward;

// A row for one pattern of the slot machine: the symbols that win, the reward, and how likely the pattern is.
class SpinMachineRewardRow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh(const SpinMachine::Pattern& pattern);

private:
    engine::ListOf<SpinMachineReward> _rewardPatterns;  // the symbols that win, and "any" for the other slots
    engine::Ref<SpinMachineReward> _finalReward;
    engine::Ref<engine::Label> _rewardRate;
};

// The list of everything that the slot machine can pay with the slots that are open.
class SpinMachineRewardPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide();

private:
    engine::ListOf<SpinMachineRewardRow> _rows;
};

}  // namespace Orvale
