#include "liveops/raid_boss/raid_boss_manager_qz2.h"

namespace Orvale {

RaidBossManager_QZ2::RaidBossManager_QZ2() = default;
RaidBossManager_QZ2::~RaidBossManager_QZ2() = default;

int RaidBossManager_QZ2::CurrentBossId() const { return 0; }
int RaidBossManager_QZ2::GetMileStoneCurrentBoss() const { return 0; }

}  // namespace Orvale
