#pragma once

#include <cstdint>
#include <vector>

#include "core/singleton.h"
#include "terms/mission_type.h"

namespace Orvale {

struct RecommendPackRecord;

// The sale of drones, from Friday to Sunday by the server's clock. It would come with the older raid boss,
// which nobody unlocks, and has no packs.
class DroneSaleMng : public Singleton<DroneSaleMng> {
public:
    DroneSaleMng() { Init(); }

    void Init();
    static bool IsUnlock();
    bool IsActive() const { return IsUnlock() && isActiveSaleOff && !GetPacks().empty(); }
    static std::vector<RecommendPackRecord*> GetPacks() { return {}; }
    bool CanPopupSaleDialog() const { return playMainMissionTime >= 3 || playRaidBossTime >= 1; }
    void ResetPlayTime() { playMainMissionTime = playRaidBossTime = 0; }
    void TrackingPlayBattle(MissionType type);
    static const char* GetTitle() { return "DRONE SALE"; }
    static const char* GetTag() { return "Sale up to 50%"; }

    bool CheatActiveSale = false;  // on any day
    bool isActiveSaleOff = false;
    std::int64_t timeEndSaleOff = 0;  // a file time
    int playMainMissionTime = 0, playRaidBossTime = 0;
};

}  // namespace Orvale
