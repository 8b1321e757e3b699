/*
 * Builds the claim rows for an ammo booster, taken free or for an ad, and for an entry of the
 * zombie encyclopedia. Each row brings its own way of putting the holdings into text.
 */
#include "engine/text/format.h"
#include "meta/boosters/booster_manager.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "tests/claims/claims.h"

namespace Orvale::test {
namespace {

Claim BoosterClaim(std::string name, bool hasAd) {
    // With no free charge left the button has to play an ad; with one left it gives the charge at
    // once. The same flag sets the waiting time, so state and row cannot drift apart.
    const auto setUp = [hasAd] {
        BoosterManager::Of(BoosterType::Ammo).RemainFree = hasAd ? 0 : 1;
        BoosterManager::Save();
    };
    const auto holdings = [] {
        const Booster& ammo = BoosterManager::Of(BoosterType::Ammo);
        return engine::Format("{0} charges, {1} points, {2} free, {3} for ads", ammo.RemainItems,
                              ammo.UpgradeProgress, ammo.RemainFree, ammo.RemainAds);
    };
    return {.name = name,
            .setUp = setUp,
            .reach = "tap BuffIcon",
            .button = "AmmoBooster/btnWatchAds",
            .holdings = holdings,
            .hasAd = hasAd,
            .seconds = hasAd ? 6 : 0.5f,
            .profile = "modes"};
}

Claim EntryClaim() {
    // There is no set-up here: the row relies on the profile for an entry that can be claimed, and
    // counts the claimed rewards.
    return {
        .name = "EncyclopediaEntry",
        .reach = "tap ZombieCategoryIcon\nwait 1 seconds\ntap allZombies 2",
        .button = "btnClaim",
        .holdings = [] { return std::to_string(ZombieCategoryController::Instance->ClaimedRewards.size()); },
        .profile = "modes"};
}

}  // namespace

CLAIMS(Supplies,
       (std::vector{BoosterClaim("FreeBooster", false), BoosterClaim("AdBooster", true), EntryClaim()}));

}  // namespace Orvale::test
