#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

// The list of a boss's actions. It begins with his entrance. Then comes a section for each phase of the
// fight. The actions before "BeginLoop" are the opening of the phase and come once. Those after it are
// repeated until the next phase begins. In this list the entrance is "Appear", and there are two phases:
//     Appear, Throw, BeginLoop, Charge, SpawnZombies, EndPhase, Rage, BeginLoop, Slam, EndPhase
struct BossActionSet {
    DESCRIBED_RECORD()

    // For each phase, the share of the boss's health below which it begins. The first value has no effect,
    // because the fight begins with the first phase.
    std::vector<float> PhaseHp;
    std::vector<std::string> ActionPhases;
};

// Goes through such a list during one fight, and says what the boss does next.
class BossActionWalk {
public:
    struct Step {
        std::string action;
        int summons = -1;  // for "SpawnZombies": the index of the group of helpers who come; else -1
    };

    // What follows after a section without a "BeginLoop": the same section again, or the loop of the one
    // before it.
    enum class Unlooped { Repeats, GoesBack };

    BossActionWalk() = default;
    explicit BossActionWalk(const BossActionSet& set, Unlooped unlooped = Unlooped::Repeats);
    // The list with this index, or a random one for -1. An index that is too large gives the first list.
    static const BossActionSet& Choose(const std::vector<BossActionSet>& sets, int actionId);

    int PhaseAt(float health) const;  // `health` goes from 1 down to 0
    int Phase() const { return static_cast<int>(section); }
    bool IsInFirstOpening() const { return section == 0 && next < sections[0].loop; }

    // These three functions change what Next will give: the first action of a phase, the first action of the
    // present loop, or the latest action once more.
    void Enter(int phase);
    void EnterLoop() { next = sections[section].steps.size(); }  // after the last step comes the loop
    void StepBack() { --next; }

    // How many actions all phases have together. Whoever calls Next so many times gets each action of the
    // present loop.
    std::size_t StepCount() const;

    const Step& Next();
    // For a boss who may change his phase only at the end of a loop: changes to `phase` then. He may also go
    // back to an earlier phase, and skips its opening in that case.
    const Step& NextOf(int phase);
    int LastSummons() const { return lastSummons; }  // Step::summons of the latest action

private:
    struct Section {
        std::vector<Step> steps;
        std::size_t loopSection = 0, loop = 0;  // the section and the step that follow after its last step
    };

    std::vector<Section> sections;
    std::vector<float> thresholds;
    std::size_t section = 0, next = 0;  // the next action: its section, and its place in it
    int lastSummons = -1;
};

}  // namespace Orvale
