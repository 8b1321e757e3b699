#include "config/tables/enemies/config_boss_action.h"

namespace Orvale {

// An empty cell counts as the text beside its field.
DESCRIBE(BossActionRecord, Id, ZombieModel, BossSubId, ActionStateId, (MainHp, "1"), (WeakpointHp, "0.05"),
         (DmgToPlayer, "0.1"), (Loop, "1"), (DmgReceive, "1"), (IdleTime, "0.5"), (SlowMotionDelay, "0"),
         (SlowMotionTime, "0"), (KnockBackTime, "0.5"), (StoneIndex, "1"), (Quantity, "1"), (AnimTime, "3"),
         (Speed, "1"), (Size, "1"), (StoneRandomRange, "1.5"), (Distance, "0"), (WeakpointDmgRate, "1"))
CONFIG_TABLE(ConfigBossAction)

BossActionRecord* ConfigBossAction::GetRecord(int zombieModel, int subId) const {
    return FindFirst(
        [&](const auto& action) { return action.ZombieModel == zombieModel && action.BossSubId == subId; });
}

BossActionRecord* ConfigBossAction::GetRecord(int zombieModel, int subId, int actionStateId) const {
    return FindFirst([&](const auto& action) {
        return action.ZombieModel == zombieModel && action.BossSubId == subId &&
               action.ActionStateId == static_cast<float>(actionStateId);
    });
}

}  // namespace Orvale
