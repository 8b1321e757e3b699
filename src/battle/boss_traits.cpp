#include "battle/boss_traits.h"

#include <algorithm>

namespace Orvale {

std::span<const BossTraits> BossTraits::All() {
    using enum ZombieModel;
    constexpr WayIn kWalks = WayIn::WalkingBoss, kStands = WayIn::StandingBoss;
    // clang-format off
    static constexpr BossTraits kBosses[] = {
        {.kind = Rocky, .wayIn = kWalks, .fallsAtOnce = true, .escortReturns = true, .escortIsReplaced = true},
        {.kind = Troll, .fallsAtOnce = true, .escortNeverWaits = true},
        {.kind = Butcher, .fallsAtOnce = true, .escortIsReplaced = true},
        {.kind = Chief, .wayIn = kWalks, .fallsAtOnce = true, .escortReturns = true, .escortIsReplaced = true},
        {.kind = Queen, .wayIn = kStands, .escortNeverWaits = true},
        {.kind = GiantSnake, .wayIn = kStands, .escortIsReplaced = true},
        {.kind = Sailor, .wayIn = kStands, .escortIsReplaced = true},
        {.kind = BossSurgeon, .fallsAtOnce = true, .escortIsReplaced = true},
        {.kind = RipperBoss, .wayIn = kWalks, .speed = 15, .escortReturns = true},

        // Players know these bosses by other names, for example Iron Sailor: see docs/bosses.md.
        {.kind = Sailor2022, .wayIn = kStands, .isUnstoppable = true, .escortReturns = true, .escortIsReplaced = true},
        {.kind = Rocky2022, .wayIn = kStands, .isUnstoppable = true, .escortReturns = true, .escortIsReplaced = true},
        {.kind = Chief2023, .wayIn = kStands, .isUnstoppable = true, .escortReturns = true, .escortIsReplaced = true},
        {.kind = RipperBoss2023, .wayIn = kWalks, .speed = 15, .isUnstoppable = true, .escortReturns = true},
        {.kind = Queen2024, .wayIn = kStands, .isUnstoppable = true, .escortNeverWaits = true},

        // The bosses of the squad raid, and the armoured car of the hijack.
        {.kind = RockyRaidboss, .wayIn = kWalks, .isOfMissions = false},
        {.kind = ChiefRaidboss, .wayIn = kWalks, .isOfMissions = false},
        {.kind = Humvee_1, .wayIn = WayIn::Vehicle, .isOfMissions = false, .isUnstoppable = true},
    };
    // clang-format on
    return kBosses;
}

const BossTraits& BossTraits::Of(ZombieModel kind) {
    static constexpr BossTraits kNoBoss;
    const auto boss = std::ranges::find(All(), kind, &BossTraits::kind);
    return boss == All().end() ? kNoBoss : *boss;
}

}  // namespace Orvale
