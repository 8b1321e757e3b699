#include "liveops/raid_boss/raid_boss_flow.h"

#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "ui/screens/mission/battle_needs.h"

namespace Orvale {

DESCRIBE(RaidBossFlow)

RaidBossFlow::RaidBossFlow()
    : IconFlow({.unlock = "RaidBoss",
                .firstShow = &FirstShow,
                .priority = TutorialPriority::RaidBossUnlock,
                .text = 101807,
                .track = "RAIDBOSS_UNLOCK",
                .firstDownload = &FirstDownload,
                .content = "Raidboss"}) {}

bool RaidBossFlow::IsContentReady() const {
    const bool isReady = MissingBundles::AreCached(RaidBossManager_QZ2::GetListBundleNames());
    *RaidBossManager_QZ2::IsBundleDownloaded = isReady;  // nothing reads this at present
    return isReady;
}

}  // namespace Orvale
