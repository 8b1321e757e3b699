#include "tests/support/spending.h"

#include "config/tables/guns/config_weapon.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "guns/gun_system.h"
#include "meta/cards/screens/upgrade_card_view.h"
#include "meta/skins/weapon_skin_view.h"
#include "tests/support/guide.h"

namespace Orvale::test {

namespace {

bool CanBuyLevel() {
    return GunSystem::instance()->CanUpgradeGun() && GunSystem::instance()->HasEnoughMoneyToUpgradeGun();
}

// The cheapest gun that the player lacks, if he can pay it, and if it costs no more than the next level or
// there is no next level at the moment. Otherwise null.
const ItemConfig* GunToBuy() {
    const ItemConfig* gun = WeaponSkinView::GetCheapestGun();
    const DSystem& system = *DSystem::instance();
    const GunSystem& guns = *GunSystem::instance();
    const bool isWanted = !guns.CanUpgradeGun() || gun->price <= guns.GetGunUpgradePrice();
    return isWanted && !system.CheckHaveGun(gun->idItem) && system.gameMoney() >= gun->price ? gun : nullptr;
}

}  // namespace

void SpendOnTheMap(RealGame& game) {
    ClaimDailyGift(game);
    if (!CanBuyLevel() && !GunToBuy()) return;
    game.Play("tap ShopIcon\nwait 1 seconds");
    // Each round buys one thing. The loop ends when a round has spent nothing.
    std::int64_t cashBefore = -1;  // no amount, so the first round always runs
    while (DSystem::instance()->gameMoney() != cashBefore) {
        cashBefore = DSystem::instance()->gameMoney();
        if (const ItemConfig* gun = GunToBuy())
            game.Play("tap Guns/" + gun->picName +
                      "\ntap BuyGun\ntap Yes\nwait 6 seconds\ntap Continue\nwait 1 seconds");
        else if (CanBuyLevel())
            game.Play("tap Upgrade\nwait 0.2 seconds");
    }
    game.Run(1);  // seconds: the animation of the last upgrade
    while (engine::FindFirst<CardPresentation>()) game.Play("tap btnExit\nwait 1 seconds");
    game.Play("tap backBtn\nwait 0.5 seconds");
    game.GoToMap();
}

}  // namespace Orvale::test
