/*
 * Exercises the farm mode and the tower: sweeps, plays started by ticket or ad, guns bought at a
 * floor, and whole battles. A row sets the remaining plays, tickets or current floor beforehand
 * and taps its way to a button; where a battle follows, the `battle` function plays it out.
 * FarmPlays and CashCharges turn the state into text, so that a spent play or booster charge shows
 * as a difference. The rows share one profile.
 */
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "meta/boosters/booster_manager.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/tower/tower_info_view.h"
#include "tests/claims/claims.h"
#include "tests/modes/modes_game.h"

namespace Orvale::test {
namespace {

using enum DayTries::Payment;

// Free, Ticket and Ad come from the `using enum` above. The best damage is written without
// decimals, so 1234.6 appears as 1235.
std::string FarmPlays() {
    FarmModeManager& farm = ModesGame::Farm();
    return engine::Format("{0} free, {1} tickets, {2} for ads, level {3}, best {4:F0}", farm.Left(Free),
                          farm.Left(Ticket), farm.Left(Ad), farm.UserFarmModeData().currentMission,
                          farm.UserFarmModeData().highestDamage);
}

Claim SweepClaim(std::string name, std::string button, int freePlays, int tickets) {
    const auto setUp = [freePlays] {
        FarmModeManager& farm = *FarmModeManager::Instance();
        farm.EnrollMembership();
        // Adds the difference to the wanted number. With one free play left, asking for 2 adds 1
        // and asking for 0 adds -1.
        farm.CheatAddLimitPerDay(freePlays - farm.Left(Free), false);
    };
    // An ad is expected only when there are neither free plays nor tickets, as in AdSweep. Such a
    // row also gets 6 seconds instead of half a second.
    const bool hasAd = freePlays + tickets == 0;
    return {.name = name,
            .setUp = setUp,
            .reach = "tap Battle_FarmModeIcon",
            .button = button,
            .holdings = FarmPlays,
            .hasAd = hasAd,
            .seconds = hasAd ? 6 : 0.5f,
            .profile = "modes",
            .entries = "{\"hijackTicket\": " + std::to_string(tickets) + "}"};
}

// The ad becomes a free play, which only the win spends.
Claim FarmAdStartClaim() {
    return {.name = "FarmAdStart",
            .setUp = [] { ModesGame::Farm().CheatAddLimitPerDay(-1, false); },
            .reach = "tap Battle_FarmModeIcon",
            .button = "btnStart_Ads",
            .holdings = FarmPlays,
            .hasAd = true,
            .seconds = 6,
            .profile = "modes"};
}

// Starts with a comma because it is usually appended to another text.
std::string CashCharges() {
    return engine::Format(", {0} charges", BoosterManager::Of(BoosterType::Cash).RemainItems);
}
// Called in setUp before a battle, so that the charges in the holdings can show whether the battle
// used one.
void BoostCash() { BoosterManager::Claim(BoosterType::Cash, BoosterManager::Payment::Free); }

// `wear` is the share of the car's health that it loses before the time runs out.
Claim FarmBattleClaim(std::string name, bool byTicket, double wear) {
    // Negating the bool gives -1 for a ticket row, which takes away a free play, and 0 otherwise.
    // The wear is set before RunBattle, which plays the battle through: the won rows pass 1 and
    // the lost row 0.5.
    return {.name = name,
            .setUp = [byTicket] { BoostCash(), ModesGame::Farm().CheatAddLimitPerDay(-byTicket, false); },
            .reach = "tap Battle_FarmModeIcon",
            .button = byTicket ? "btnStart_Ticket" : "btnStart",
            .holdings = [] { return FarmPlays() + CashCharges(); },
            .battle = [wear](RealGame& game) { ModesGame::Wear(wear), RunBattle(game); },
            .profile = "modes",
            .entries = R"({"hijackTicket": 2})"};
}

// The third floor lends a gun and gives a skin, the fifth pays gold.
Claim TowerFloorClaim(std::string name, int floor) {
    // No comma stands between the last two places, since CashCharges brings its own.
    const auto holdings = [] {
        return engine::Format("floor {0}, skin {1}, holds {2}{3}", TowerInfoView::CurTower(),
                              ModesGame::Player().HaveSkin("XM1014", 2),
                              SaveText::Of(ModesGame::Player().userData->equipedItems), CashCharges());
    };
    // The equipped guns are fixed at the start, so a lent gun that stayed behind would show in the
    // text. The doubled braces are literal ones in Format: floor 3 gives {"current_tower": 3,
    // "equipedItems": "0|25|"}.
    return {.name = name,
            .setUp = [] { BoostCash(), ModesGame::Player().UnlockGunByEvent("AK47", 0); },
            .reach = "tap TowerModeIcon\nwait 1 seconds",
            .button = "btnStart",
            .holdings = holdings,
            .battle = ModesGame::KillAllIn,
            .profile = "modes",
            .entries = engine::Format(R"({{"current_tower": {0}, "equipedItems": "0|25|"}})", floor)};
}

// The button is on the panel that follows a battle, so the battle belongs to the preparation here.
// In the other battle rows it comes after the button.
Claim ResultPanelAdClaim() {
    return {.name = "ResultPanelAd",
            .open = ChooseResultPanel,
            .playFirst = [](RealGame& game) { game.StartBattle(5), ModesGame::KillAllIn(game); },
            .reach = "wait for panelBattleResult\nwait 4 seconds",
            .button = "btnWatchAds",
            .holdings = CashCharges,
            .hasAd = true,
            .seconds = 6,
            .profile = "modes"};
}

// The two rows differ only in the button that pays. The holdings tell whether gun 10 is owned and
// leave the price out.
Claim TowerGunClaim(std::string name, std::string button) {
    return {.name = name,
            .reach = "tap TowerModeIcon\nwait 1 seconds\ntap btnStart",
            .button = button,
            .holdings = [] { return DSystem::instance()->CheckHaveGun(10) ? "the rifle" : "no rifle"; },
            .profile = "modes",
            .entries = R"({"current_tower": 2, "payMoney": "900"})"};
}

}  // namespace

// The extra parentheses keep the macro from splitting the list at its commas, as braces alone do
// not protect them.
CLAIMS(Modes,
       (std::vector{
           SweepClaim("FreeSweep", "btnSweep", 2, 1), SweepClaim("TicketSweep", "btnSweep_Ticket", 0, 2),
           SweepClaim("AdSweep", "btnSweep_Ads", 0, 0), TowerGunClaim("TowerGunForCash", "cashButton"),
           TowerGunClaim("TowerGunForGold", "goldButton"), ResultPanelAdClaim(), FarmAdStartClaim(),
           FarmBattleClaim("FarmWonByFreePlay", false, 1), FarmBattleClaim("FarmWonByTicket", true, 1),
           FarmBattleClaim("FarmLost", false, 0.5), TowerFloorClaim("FloorWithSkin", 3),
           TowerFloorClaim("FloorWithGold", 5)}));

}  // namespace Orvale::test
