#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// If several tutorials are waiting, the one with the highest number runs first.
DESCRIBED_ENUM(TutorialPriority, int, None = 0, FarmUnlock = 234, EventLiveOps = 235, EventShortTime = 236,
               TowerPass = 237, TowerOpen = 238, TowerUnlock = 239, RaidPass = 240, RaidBossOpen = 241,
               RaidBossUnlock = 242, CardSystemOpen = 243, CardSystemUnlock = 244, GachaCardBox = 245,
               ZombieCategory = 246, Bank = 247, SupplyBox = 248, QuestPass = 249, Quest = 250, Spinner = 251,
               SkinCollection = 252, FreeSkin = 253, Mail = 254, Default = 255)

}  // namespace Orvale
