#pragma once

#include <vector>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"

namespace Orvale {

class SpinMachineLevelDisplay;
class SpinMachineReward;

// A slot (reel) of the machine. A strip of symbols runs down behind a window, slows down, and stops at one of
// them. The strip contains all symbols twice, one set above the other, so that it can turn without an end.
class SpinMachineColumn : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Creates the strip of symbols. `requireLevel` is the level of the machine that opens this slot.
    void Init(int requireLevel);
    void SetStatus(bool isLocked);
    // Turns the strip `rollTimes` times, and then on to the symbol `type`. The speed is in units of the
    // layout a second.
    void Roll(int rollTimes, SpinMachine::Type type, float initSpeed);
    void CancelRoll();  // ends the turning at once, at the symbol where the strip would have stopped
    bool IsRolling() const { return _rolling; }

private:
    void OnFrame() override;
    void Tick();  // the sound of a symbol that passes
    void SetBlur(float factor);

    engine::Ref<engine::Box> _rollObject;      // the strip of symbols
    engine::Ref<engine::SceneObject> _lockGO;  // shows while the slot is locked
    engine::Ref<SpinMachineLevelDisplay> _requireLevelDisplay;
    engine::ListOf<SpinMachineReward> _rewards;  // the symbols on the strip, from the lowest up
    float _rewardHeight = 200;                   // the distance between two symbols, in units of the layout

    std::vector<SpinMachine::Type> order;  // the symbols in the order of the strip, each once
    bool _rolling = false;
    int _rollTimes = 0, _rollCount = 0;  // whole turns: how many the strip makes, and how many it has made
    int _stopIndex = 0;                  // how many symbols the strip goes down after its last whole turn
    float _speed = 0;                    // before the strip slows down, in units of the layout a second
    float _fakeRollFactor = 0;           // how blurred the symbols look, from 0 to 1
    float _lastTick = 0;                 // the time of the last sound, in seconds
};

}  // namespace Orvale
