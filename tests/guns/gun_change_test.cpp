// A table: whoever presses "change gun" while he fires gets the other gun, whatever else happens then, and
// fires on with it as long as he holds the trigger.
#include <gtest/gtest.h>

#include "battle/battle_statistics.h"
#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/arena.h"

namespace {

using namespace Orvale;
using engine::Input, test::Arena;

int Shots() { return *BattleStatistics::shotCount; }

class ChangeTrial : public Arena {
public:
    explicit ChangeTrial(const std::string& gun)
        : Arena({1}, gun, [&] { Equip(1, gun == "AK47" ? "MP5" : "AK47"); }), first(Gun().gunID) {}

    static void Hold(bool isHeld) { isHeld ? Input::PressKey("N") : Input::ReleaseKey("N"); }
    static void Press() {
        Input::PressKey("M");
        Input::ReleaseKey("M");
    }
    bool IsChanged() const { return Gun().gunID != first; }

    // The first gun, with a full clip.
    void TakeUp() {
        Hold(false);
        Run(0.5f);
        WaitUntilReady();
        while (IsChanged()) {
            Hud().BtnChangeGunOnClick();
            Run(1.5f);
            WaitUntilReady();
        }
        Player().bulletController->ResetBullets();
        AimAtTheSky();
    }
    void FireFor(float seconds) {
        Hold(true);
        Run(seconds);
    }
    void FireOne() {
        const int before = Shots();
        RunUntil([&] { return Shots() > before; }, "a shot", 3);
    }
    // He goes on firing with the other gun, until he lets go, and fires again when he pulls the trigger anew.
    void ExpectTheOther(float patience = 2) {
        RunUntil([&] { return IsChanged(); }, "the other gun", patience);
        FireOne();
        Hold(false);
        Run(1);
        const int before = Shots();
        Run(0.3f);
        EXPECT_EQ(Shots(), before) << "the trigger sticks";
        Hold(true);
        FireOne();
    }

    const int first;
};

struct PressAt {
    const char* name;
    void (*play)(ChangeTrial& game);
};

constexpr PressAt kPresses[] = {
    {"just after the shot",
     [](ChangeTrial& game) {
         game.FireFor(0.1f);
         game.Press();
     }},
    {"in a burst",
     [](ChangeTrial& game) {
         game.FireFor(1);
         game.Press();
     }},
    {"after a long one",
     [](ChangeTrial& game) {
         game.FireFor(3);
         game.Press();
     }},
    {"with the wheel",
     [](ChangeTrial& game) {
         engine::MouseAim::SetOn(true);
         game.FireFor(0.4f);
         Input::TurnWheel({0, 1});
         game.Frame();
         engine::MouseAim::SetOn(false);
     }},
    {"three times",
     [](ChangeTrial& game) {
         game.FireFor(0.3f);
         for (int press = 0; press < 3; ++press, game.Run(0.05f)) game.Press();
     }},
    {"with the last bullet",
     [](ChangeTrial& game) {
         game.Player().bulletController->SetBullets(1);
         game.FireFor(0.2f);
         game.Press();
     }},
    {"letting go and firing again",
     [](ChangeTrial& game) {
         game.FireFor(0.3f);
         game.Press();
         game.Hold(false);
         game.Run(0.1f);
         game.Hold(true);
     }},
    {"through the sights",
     [](ChangeTrial& game) {
         game.Hud().ADSBtnOnClick();
         game.Run(0.5f);
         game.FireFor(0.4f);
         game.Press();
     }},
    {"before a pause",
     [](ChangeTrial& game) {
         game.FireFor(0.3f);
         game.Press();
         game.Frame();
         game.Hud().IGMBtnOnClick();
         game.Run(0.5f);
         game.Play("wait for Resume\ntap Resume");
         game.Hold(false);
         game.Frame();
         game.Hold(true);
     }},
    {"before a kill-cam", [](ChangeTrial& game) {
         for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
         CameraSlowMotion::instance()->LastShot100 = true;
         const auto enemy = game.Enter(1, 12);
         game.FireFor(0.3f);
         game.Press();
         game.Frame();
         game.Hit(*enemy, ZombiePart::Head, enemy->TotalHP() * 10);
         game.Run(0.1f);
         game.RunUntil([] { return !CameraSlowMotion::IsRunning(); }, "the film's end", 30);
         CameraSlowMotion::instance()->LastShot100 = false;
     }}};

class GunChange : public testing::TestWithParam<std::string> {};

TEST_P(GunChange, IsHeardWhileHeFires) {
    ChangeTrial game(GetParam());
    for (const PressAt& moment : kPresses) {
        SCOPED_TRACE(moment.name);
        game.TakeUp();
        moment.play(game);
        game.ExpectTheOther();
    }
    game.TakeUp();
    game.FireFor(0.3f);
    game.Press();
    Gameplay::instance()->Win();
    game.Run(1);
    EXPECT_FALSE(game.Gun().IsStopShoting);
}

INSTANTIATE_TEST_SUITE_P(Shipped, GunChange, testing::ValuesIn(test::ShippedGuns()),
                         [](const auto& info) { return info.param; });

TEST(OneGun, FiresOnWhoeverPressesForAnother) {
    Arena game({1}, "AK47", [] { DSystem::instance()->userData->EquipedItems().erase(1); });
    game.AimAtTheSky();
    const auto shotsIn = [&](bool presses) {
        const int before = Shots();
        ChangeTrial::Hold(true);
        game.Run(0.3f);
        if (presses) ChangeTrial::Press();
        game.Run(1);
        ChangeTrial::Hold(false);
        game.Run(0.5f);
        return Shots() - before;
    };
    const int usual = shotsIn(false);
    EXPECT_EQ(shotsIn(true), usual);
}

}  // namespace
