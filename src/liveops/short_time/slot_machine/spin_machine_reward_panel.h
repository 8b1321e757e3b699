#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"

namespace Orvale {

class SpinMachineReward;

// One pattern: what the slots show, what it pays, and how often it comes.
class SpinMachineRewardRow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh(const SpinMachine::Pattern& pattern);

private:
    engine::ListOf<SpinMachineReward> _rewardPatterns;
    engine::Ref<SpinMachineReward> _finalReward;
    engine::Ref<engine::Label> _rewardRate;
};

// All that the slot machine can pay with the slots that are open.
class SpinMachineRewardPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide();

private:
    engine::ListOf<SpinMachineRewardRow> _rows;
};

}  // namespace Orvale
