#include "engine/text/format.h"
#include "game/d_system.h"
#include "meta/farm/farm_mode_manager.h"
#include "tests/claims/claims.h"

namespace Orvale::test {
namespace {

Claim SweepClaim(std::string name, std::string button, int freePlays, int tickets) {
    using enum FarmModeManager::Payment;
    const auto setUp = [freePlays] {
        FarmModeManager& farm = *FarmModeManager::Instance();
        farm.EnrollMembership();
        farm.CheatAddLimitPerDay(freePlays - farm.Left(Free), false);
    };
    const auto plays = [] {
        FarmModeManager& farm = *FarmModeManager::Instance();
        return engine::Format("{0} free, {1} tickets, {2} for ads", farm.Left(Free), farm.Left(Ticket),
                              farm.Left(Ad));
    };
    const bool hasAd = freePlays + tickets == 0;
    return {.name = name,
            .setUp = setUp,
            .reach = "tap Battle_FarmModeIcon",
            .button = button,
            .holdings = plays,
            .hasAd = hasAd,
            .seconds = hasAd ? 6 : 0.5f,
            .profile = "modes",
            .entries = "{\"hijackTicket\": " + std::to_string(tickets) + "}"};
}

Claim TowerGunClaim(std::string name, std::string button) {
    return {.name = name,
            .reach = "tap TowerModeIcon\nwait 1 seconds\ntap btnStart",
            .button = button,
            .holdings = [] { return DSystem::instance()->CheckHaveGun(10) ? "the rifle" : "no rifle"; },
            .profile = "modes",
            .entries = R"({"current_tower": 2, "payMoney": "900"})"};
}

}  // namespace

CLAIMS(Modes,
       (std::vector{
           SweepClaim("FreeSweep", "btnSweep", 2, 1), SweepClaim("TicketSweep", "btnSweep_Ticket", 0, 2),
           SweepClaim("AdSweep", "btnSweep_Ads", 0, 0), TowerGunClaim("TowerGunForCash", "cashButton"),
           TowerGunClaim("TowerGunForGold", "goldButton")}));

}  // namespace Orvale::test
