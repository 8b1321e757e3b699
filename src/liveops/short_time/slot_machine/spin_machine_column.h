#pragma once

#include <vector>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"

namespace Orvale {

class SpinMachineLevelDisplay;
class SpinMachineReward;

// A reel: a strip with each symbol twice that runs down, slows and stops with one of them in its window.
class SpinMachineColumn : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int requireLevel);
    void SetStatus(bool isLocked);
    void Roll(int rollTimes, SpinMachine::Type type, float initSpeed);
    void CancelRoll();  // it stands where it would have stopped
    bool IsRolling() const { return _rolling; }

private:
    void OnFrame() override;
    void Tick();
    void SetBlur(float factor);

    engine::Ref<engine::Box> _rollObject;
    engine::Ref<engine::SceneObject> _lockGO;
    engine::Ref<SpinMachineLevelDisplay> _requireLevelDisplay;
    engine::ListOf<SpinMachineReward> _rewards;  // from the lowest up
    float _rewardHeight = 200;

    std::vector<SpinMachine::Type> order;
    bool _rolling = false;
    int _rollTimes = 0, _rollCount = 0, _stopIndex = 0;
    float _speed = 0, _fakeRollFactor = 0, _lastTick = 0;
};

}  // namespace Orvale
