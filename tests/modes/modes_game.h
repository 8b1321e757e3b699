/*
 * Drives a whole game through the modes that open from the map, for the tests of this folder.
 * ModesGame goes to the map when it is built; from there a mode is opened, Start waits until its
 * battle runs, and Leave goes through the result. The static helpers reach the game's single
 * instances, so they need a running game, and Car needs a battle with the vehicle in it.
 */
#pragma once

#include <cstdlib>

#include "config/tables/system/config_feature_ab_test.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/farm/farm_mode_manager.h"
#include "tests/config/table_rows.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"
#include "zombies/kinds/humvee/zombie_humvee.h"

namespace Orvale::test {

inline void ChooseResultPanel() {
    Fill<ConfigFeatureABTestRecord>(ConfigManager::instance()->configFeatureABTest, "FeatureName Variant",
                                    {"Screen_Battle_Result B"});
}

// He loses the game during a button's ad, comes back so many days later, and takes what it has promised.
inline void LoseGameDuringAd(RealGame& game, const std::string& button, int days) {
    // The ad lasts 30 seconds and only one passes before the restart, so it is cut off long before
    // its end.
    game.Play("set Ads.seconds 30\ntap " + button + "\nwait 1 seconds");
    engine::WallClock::Advance(engine::TimeSpan::FromDays(days));
    // Only what was in the last flush survives, so the promise must have been written before the
    // ad was over.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    game.RunUntil([] { return DMessageBox::instance()->IsMessageBoxShowing(); }, "what he was promised", 20);
    game.Play("wait 0.6 seconds\ntap OKBackkey\nwait 1 seconds");
}

// On the map, with the tower and the farm mode open.
class ModesGame : public RealGame {
public:
    explicit ModesGame(std::string_view entries = "{}") : RealGame("modes", entries) { GoToMap(); }

    static DSystem& Player() { return *DSystem::instance(); }
    static FarmModeManager& Farm() { return *FarmModeManager::Instance(); }
    static ZombieHumvee& Car() { return *ZombieHumvee::HumveeOnMap; }
    template <class Wrapper>
    static bool IsOpen() {
        return GUIManager::instance()->IsCurrentView<Wrapper>();
    }

    void OpenFarm() { Play("tap Battle_FarmModeIcon\nwait 1 seconds"); }
    void OpenFarm(int level) {
        OpenFarm();
        // Counted once, before the taps change the current mission. From 6 to 4 the difference is
        // -2, which gives two taps on the button for the previous one.
        const int steps = level - Player().current_FarmModeMission;
        for (int step = 0; step < std::abs(steps); ++step)
            Play(steps > 0 ? "tap btn_NextFarmMode" : "tap btn_PrevFarmMode");
    }
    void OpenTower() { Play("tap TowerModeIcon\nwait 1 seconds"); }
    void Start(const std::string& button = "btnStart") {
        Play("tap " + button);
        WaitForBattle();
        Run(0.5f);
    }
    void Leave() {
        LeaveResult(*this);
        Run(1);
    }
    // The share is of the full health, not of what is left: two calls with 0.25 ask for half of
    // the total.
    static void Wear(double share) { Car().TakeDamage(share * Car().TotalHP()); }
    void WinAtOnce() { KillAllIn(*this); }
    // Takes any RealGame, so it also serves games that are not a ModesGame.
    static void KillAllIn(RealGame& game) {
        RunBattle(game, [] { Player().zombilePool->KillAllActiveZombies(Player().player.Get()); });
    }
};

}  // namespace Orvale::test
