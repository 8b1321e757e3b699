#pragma once

#include <vector>

#include "config/tables/liveops/config_est_spin_machine.h"
#include "engine/math/vector.h"

namespace Orvale {

struct Prize;

// The rules of the event's slot machine. A spin draws one of the patterns for the slots that are open: so
// many of them stop at one kind of reward, and each of the others at another kind.
struct SpinMachine {
    using Type = SpinMachineRewardType;
    using Pattern = SpinMachineRewardPatternRecord;

    static const SpinMachineLevelRecord& Level();  // the player's
    static int MaxLevel();
    static bool IsAtTop();
    static int SlotCount();  // at the highest level
    static int RequiredLevel(int slot);
    static const std::vector<Pattern*>& Patterns();

    static const Pattern& Draw();
    static std::vector<Type> Stops(const Pattern& pattern);
    static int Amount(Type type, float patternFactor);
    static Prize PrizeOf(const Pattern& pattern);

    // Takes the coins and gives the reward; false for whoever is short of them.
    static bool Pay(const Pattern& pattern, engine::Vec3 from);
    static bool LevelUp();  // for tokens
};

}  // namespace Orvale
