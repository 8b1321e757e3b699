/*
 * Works out whether the weekend sale is on and when it ends, and counts battles played during it.
 * Init decides once from the server's clock, so it must run again after the server time arrives or
 * the day changes.
 */
#include "unused/shop/drone_sale_mng.h"

#include "game/d_system.h"
#include "game/server_config_manager.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

bool DroneSaleMng::IsUnlock() { return DSystem::IsRaidbossUnlock(); }

void DroneSaleMng::Init() {
    constexpr int kFriday = 5, kSaturday = 6;
    // Cleared first, so the sale stays off when there is no server time or the day is wrong.
    isActiveSaleOff = false;
    if (!ServerConfigManager::instance()->HaveServerTime) return;
    const DateTime now = ServerConfigManager::instance()->Now();
    const int day = now.DayOfWeek();
    if (day != 0 && day < kFriday && !CheatActiveSale) return;
    isActiveSaleOff = true;
    // Sunday is day 0. On Friday, 2 days left gives midnight plus 3 days less a second, which is
    // Sunday 23:59:59. A sale forced on a Wednesday ends that same night.
    const int daysLeft = day == kFriday ? 2 : day == kSaturday ? 1 : 0;
    timeEndSaleOff =
        (now.Date() + TimeSpan((daysLeft + 1) * TimeSpan::kDay - TimeSpan::kSecond)).ToFileTime();
}

void DroneSaleMng::TrackingPlayBattle(MissionType type) {
    if (IsActive()) ++(type == MissionType::RaidBoss ? playRaidBossTime : playMainMissionTime);
}

}  // namespace Orvale
