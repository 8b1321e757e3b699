#include "battle/gameplay.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/scene/tree_tools.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "tests/support/arena.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/turn_hint.h"
#include "ui/screens/result/control_result.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {
namespace {

using engine::Input, engine::MouseAim;

PlayerController& Player() { return *DSystem::instance()->player; }
int Shots() { return *BattleStatistics::shotCount; }

class ControlsTest : public testing::Test {
protected:
    ControlsTest() {
        game.StartBattle(3);
        game.Run(2);
    }
    // How many shots leave the gun during a script.
    int ShotsIn(const std::string& script) {
        const int before = Shots();
        game.Play(script + "\nwait 1.5 seconds");
        return Shots() - before;
    }

    test::RealGame game;
};

TEST_F(ControlsTest, TheButtonTheKeyAndTheRightMouseButtonFire) {
    EXPECT_GT(ShotsIn("hold BtnFire\nwait 0.2 seconds\nrelease"), 0);
    EXPECT_GT(ShotsIn("key N"), 0);
    EXPECT_GT(ShotsIn("key MouseRight"), 0);
    EXPECT_EQ(ShotsIn(""), 0);
}

TEST_F(ControlsTest, DraggingAimsWhileTheKeyFires) {
    const float yaw = Player().Object().LocalAngles().y;
    EXPECT_GT(ShotsIn("hold key N\ndrag 0.4 0.5 0.5 0.5 0.3\nrelease key N"), 0);
    EXPECT_GT(std::abs(Player().Object().LocalAngles().y - yaw), 2);
}

TEST_F(ControlsTest, MChangesTheGun) {
    const int first = Player().gun->gunID;
    game.Play("key M\nwait 2 seconds");
    EXPECT_NE(Player().gun->gunID, first);
    EXPECT_GT(ShotsIn("key N"), 0);
}

TEST_F(ControlsTest, HiddenButtonsTakeNoPressButEveryRelease) {
    const int gun = Player().gun->gunID;
    game.Play("hold key N\nwait 0.2 seconds");
    MainUIEvent::Current()->SetcontrollUIActive(false);
    game.Play("release key N\nwait 0.5 seconds");
    EXPECT_EQ(ShotsIn("key N\nkey M"), 0);
    EXPECT_EQ(Player().gun->gunID, gun);
}

TEST_F(ControlsTest, ATriggerThatIsPulledInAFilmFiresAfterIt) {
    for (const std::string key : {"N", "MouseRight"}) {
        MainUIEvent::Current()->SetcontrollUIActive(false);
        EXPECT_EQ(ShotsIn("hold key " + key), 0);
        MainUIEvent::Current()->SetcontrollUIActive(true);
        EXPECT_GT(ShotsIn(""), 0);
        game.Play("release key " + key);
        EXPECT_EQ(ShotsIn(""), 0);
    }
}

TEST_F(ControlsTest, ThePauseTakesNoPressButEveryRelease) {
    const int gun = Player().gun->gunID;
    game.Play("hold key N\nwait 0.2 seconds\nback\nwait for Resume\nrelease key N\nwait 0.5 seconds");
    EXPECT_EQ(engine::Time::Scale(), 0);
    EXPECT_EQ(ShotsIn("key M\nhold key N\ntap Resume"), 0);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(Player().gun->gunID, gun);
}

// As the window would, when the game lets it.
class MouseTest : public ControlsTest {
protected:
    MouseTest() { MouseAim::SetOn(true); }
    float TurnedBy(engine::Vec2 moved) {
        const float yaw = Player().destinationRot.EulerAngles().y;
        MouseAim::Move(moved);
        game.Frame();
        return engine::DeltaAngle(yaw, Player().destinationRot.EulerAngles().y);
    }
};

TEST_F(MouseTest, LooksFiresAndPressesTheButtons) {
    const int gun = Player().gun->gunID;
    ASSERT_TRUE(MouseAim::Place());
    EXPECT_NEAR(TurnedBy({100, 0}), 6, 0.1f);
    EXPECT_GT(ShotsIn("hold key MouseLeft\nwait 0.5 seconds\nrelease key MouseLeft"), 0);
    EXPECT_EQ(ShotsIn("key MouseRight"), 0);
    EXPECT_TRUE(Player().isAds);
    EXPECT_NE(Player().bulletController->curBullet(), Player().bulletController->clipSize);
    game.Play("key R\nwait 4 seconds");
    EXPECT_EQ(Player().bulletController->curBullet(), Player().bulletController->clipSize);
    Input::TurnWheel({0, 1});
    game.Run(2);
    EXPECT_NE(Player().gun->gunID, gun);
}

TEST_F(MouseTest, TurnsNothingInAFilmWhereItsLeftButtonIsATouch) {
    MainUIEvent::Current()->SetcontrollUIActive(false);
    game.Frame();
    EXPECT_EQ(TurnedBy({100, 0}), 0);
    EXPECT_TRUE(Input::Touches().empty());
    const int before = Shots();
    Input::PressKey(MouseAim::kLeftButton);
    bool isTouched = false;
    for (int i = 0; i < 3; ++i) {
        game.Frame();
        isTouched |= !Input::Touches().empty();
    }
    EXPECT_TRUE(isTouched);
    game.Run(1);
    EXPECT_EQ(Shots(), before);
}

TEST_F(MouseTest, PointsWhileSomethingLiesOverTheBattle) {
    game.Play("back\nwait for Resume\nwait 0.5 seconds");
    EXPECT_FALSE(MouseAim::Place());
    EXPECT_EQ(TurnedBy({100, 0}), 0);
    game.Play("tap Resume\nwait 0.5 seconds");
    EXPECT_TRUE(MouseAim::Place());
    DSystem::instance()->ShowGamePausedBox();
    game.Run(0.5f);
    EXPECT_FALSE(MouseAim::Place());
}

TEST_F(ControlsTest, GivingUpPaysNothingAndLeavesNoStatistics) {
    const auto cash = DSystem::instance()->gameMoney();
    game.Play("key N\nwait 1 seconds\ntap pauseBtn\ntap GiveUp\ntap Yes");
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->gameMoney(), cash);
    EXPECT_EQ(Shots(), 0);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_FALSE(MainUIEvent::Current());
}

TEST_F(ControlsTest, WhoFallsWhileTheBattleIsLeftWinsNothing) {
    game.Play("tap pauseBtn\ntap GiveUp\ntap Yes");
    game.RunUntil([] { return !MainUIEvent::Current(); }, "the HUD to go");
    Gameplay& battle = *Gameplay::instance();
    for (const auto& enemy : DSystem::instance()->zombilePool->ZombiesActive()) {
        battle.ZombieBeHit(*enemy, 1e9);
        battle.ReallyDead(*enemy);
    }
    game.GoToMap();
    EXPECT_FALSE(DSystem::instance()->IsWin());
}

TEST(TurnButton, GlowsWhileOneBitesWhomHeDoesNotSee) {
    test::Arena game;
    engine::FindNearestBelow(game.Hud().Object(), "btnSwitch")->SetActive(true);
    const auto seen = game.Stand(5), unseen = game.Stand(-5), atHisSide = game.Stand(1, 5);
    const auto glowsAfterBiteOf = [&](ZombieBase& biter) {
        game.Hud().Get<TurnHint>()->NoteBite(biter);
        game.Run(0.1f);
        return static_cast<bool>(engine::FindObject("switchGlow"));
    };
    EXPECT_FALSE(glowsAfterBiteOf(*seen));
    EXPECT_FALSE(glowsAfterBiteOf(*atHisSide)) << "the button turns past him";
    EXPECT_TRUE(glowsAfterBiteOf(*unseen));
    Player().SetPlayerRotation(engine::Rotation::Euler(0, 180, 0) * Player().Turn());
    game.Run(1);
    EXPECT_FALSE(engine::FindObject("switchGlow"));
}

}  // namespace
}  // namespace Orvale
