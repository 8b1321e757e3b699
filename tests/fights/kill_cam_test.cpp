#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/kill_cam/last_shot_action.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "engine/services/vibrator.h"
#include "engine/text/format.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"

namespace {

using namespace Orvale;
using engine::Time;

class KillCam : public testing::Test {
protected:
    explicit KillCam(const std::string& gun = "AK47") : game({1}, gun) {
        for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
        CameraSlowMotion::instance()->LastShot100 = true;
    }

    void Kill(ZombiePart part, float metres) {
        const auto enemy = game.Enter(1, metres);
        game.Hit(*enemy, part, enemy->TotalHP() * 10);
        game.Run(0.1f);
    }
    void WaitForItsEnd() {
        game.RunUntil([] { return !CameraSlowMotion::IsRunning(); }, "the kill-cam's end", 8);
    }
    static void ExpectAllAsBefore(float timeScale) {
        EXPECT_EQ(Time::Scale(), timeScale);
        EXPECT_EQ(Time::PhysicsStep(), 0.02f);
        EXPECT_TRUE(engine::Camera::Main() == test::Arena::Player().mainCamera);
    }

    test::Arena game;
};

TEST_F(KillCam, ShowsEveryPartNearAndFar) {
    using enum ZombiePart;
    int shown = 0;
    for (const ZombiePart part :
         {Head, BodyUpper, BodyBelow, LeftArmUpper, RightArmBelow, LeftLegUpper, RightLegBelow}) {
        SCOPED_TRACE(engine::ToText(part));
        const bool isFar = ++shown % 2 == 0;
        Kill(part, isFar ? 18 : 8);
        ASSERT_TRUE(CameraSlowMotion::IsRunning());
        EXPECT_EQ(Time::Scale(), 0);
        EXPECT_EQ(LastShotAction::instance()->LastShotType,
                  isFar ? LastShotType::Normal : LastShotType::ShortRange);
        WaitForItsEnd();
        ExpectAllAsBefore(1);
        game.Run(5);
    }
    EXPECT_EQ(engine::Vibrator::Current().pulses, shown);
    game.Shoot();
}

TEST_F(KillCam, NeedsItsDistanceAndThePlayersSwitch) {
    Kill(ZombiePart::Head, 4);
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
    game.Run(5);
    DSystem::instance()->userData->isEnableXRay = false;
    Kill(ZombiePart::Head, 8);
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
}

TEST_F(KillCam, APauseHoldsThroughItsImpactAndItsEnd) {
    Kill(ZombiePart::Head, 8);
    game.Hud().IGMBtnOnClick();
    game.RunUntil([] { return !CameraSlowMotion::IsRunning() || Time::Scale() != 0; }, "the kill-cam's end",
                  8);
    ExpectAllAsBefore(0);
}

class KillCamLeft : public KillCam, public testing::WithParamInterface<float> {};

TEST_P(KillCamLeft, EndsWithTheBattle) {
    Kill(ZombiePart::BodyUpper, 8);
    game.Play(engine::Format("wait {0} seconds", GetParam()));
    ASSERT_TRUE(CameraSlowMotion::IsRunning());
    DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);
    game.Play("wait 1 seconds");
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Time::PhysicsStep(), 0.02f);
}

// In the flight, while the body opens, after the impact, and on the way back.
INSTANTIATE_TEST_SUITE_P(AfterSeconds, KillCamLeft, testing::Values(0.1f, 1.0f, 1.6f, 2.6f));

TEST_F(KillCam, ComesForSureAsTheBattleGoesOnAndThenRests) {
    CameraSlowMotion::instance()->LastShot100 = false;
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission())
        row->XrayFirstZombieActiveRatio = 0.25f, row->XrayIncreaseRatio = 1, row->XrayDelayTime = 15;
    for (const auto& [wait, isShown] : {std::pair{20.0f, true}, {6.0f, false}, {10.0f, true}}) {
        game.Run(wait);
        Kill(ZombiePart::Head, 8);
        EXPECT_EQ(CameraSlowMotion::IsRunning(), isShown) << wait;
        WaitForItsEnd();
    }
}

TEST_F(KillCam, APauseAtAnyMomentLeavesAllAsBefore) {
    for (float moment = 0; moment < 3; moment += 0.2f) {
        SCOPED_TRACE(moment);
        Kill(ZombiePart::BodyUpper, 8);
        game.Play(engine::Format("wait {0} seconds", moment));
        game.Hud().IGMBtnOnClick();
        game.Play("wait 0.7 seconds");
        EXPECT_EQ(Time::Scale(), 0);
        game.Play("call PauseGameUI.OnButtonResumeClick");
        WaitForItsEnd();
        game.Play("wait 5 seconds");
        ExpectAllAsBefore(1);
    }
}

TEST_F(KillCam, WithoutABulletForTheGunTheEnemyJustDies) {
    const int gun = std::exchange(game.Gun().gunID, 13);
    const auto enemy = game.Enter(1, 8);
    game.Hit(*enemy, ZombiePart::Head, enemy->TotalHP() * 10);
    game.RunUntil(CameraSlowMotion::IsRunning, "the enemy to commit", 1);
    game.Run(0.1f);
    game.Gun().gunID = gun;
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
    EXPECT_TRUE(enemy->isDead());
    ExpectAllAsBefore(1);
}

TEST_F(KillCam, TheWinWaitsForTheLastEnemys) {
    Gameplay& director = *Gameplay::instance();
    director.totalZombie = director.currentZombieDestroyed + 1;
    Kill(ZombiePart::Head, 8);
    EXPECT_EQ(LastShotAction::instance()->LastShotType, LastShotType::ShortRangeLastZombie);
    EXPECT_FALSE(DSystem::instance()->isWin);
    WaitForItsEnd();
    game.RunUntil([] { return DSystem::instance()->isWin; }, "the win", 10);
}

}  // namespace
