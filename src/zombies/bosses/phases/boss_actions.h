#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

// What a boss does in his fight, by name: his entrance, and then a section for each phase. The opening of a
// section is played once, and its loop until the next phase begins:
//     Appear, Throw, BeginLoop, Charge, SpawnZombies, EndPhase, Rage, BeginLoop, Slam, EndPhase
struct BossActionSet {
    DESCRIBED_RECORD()

    // The share of his health below which each phase begins; the first is there anyway.
    std::vector<float> PhaseHp;
    std::vector<std::string> ActionPhases;
};

// One fight's way through such a set.
class BossActionWalk {
public:
    struct Step {
        std::string action;
        int summons = -1;  // the group of helpers that it brings in
    };

    // Where a section without a loop goes when it has been played: on with itself, or back to the loop before
    // it.
    enum class Unlooped { Repeats, GoesBack };

    BossActionWalk() = default;
    explicit BossActionWalk(const BossActionSet& set, Unlooped unlooped = Unlooped::Repeats);
    // The set of that number, or the first; -1 takes any.
    static const BossActionSet& Choose(const std::vector<BossActionSet>& sets, int actionId);

    int PhaseAt(float health) const;  // a share of 1
    int Phase() const { return static_cast<int>(section); }
    bool IsInFirstOpening() const { return section == 0 && next < sections[0].loop; }
    void Enter(int phase);  // his next action is its first
    void EnterLoop() { next = sections[section].steps.size(); }
    void StepBack() { --next; }     // the last one comes again
    std::size_t StepCount() const;  // of all sections: after so many calls of Next he has seen a whole loop

    const Step& Next();
    // For one who changes his phase only where a loop ends. Back in an earlier phase he skips its opening.
    const Step& NextOf(int phase);
    int LastSummons() const { return lastSummons; }  // of the step that came last

private:
    struct Section {
        std::vector<Step> steps;
        std::size_t loopSection = 0, loop = 0;  // where it goes on when it has been played
    };

    std::vector<Section> sections;
    std::vector<float> thresholds;
    std::size_t section = 0, next = 0;
    int lastSummons = -1;
};

}  // namespace Orvale
