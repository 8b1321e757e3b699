// What each gun with a mechanic of its own is bought for, and that nothing of it outlasts its end.
#include <gmock/gmock.h>

#include <cmath>
#include <iostream>
#include <map>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_static_bow_level.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/health_bar.h"
#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/free_middle.h"
#include "engine/render/line.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/ui/canvas_group.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/gun_base.h"
#include "guns/gun_system.h"
#include "guns/parts/minigun_over_heat.h"
#include "guns/pinwheel/big_pinwheel_bullet.h"
#include "guns/pinwheel/pinwheel.h"
#include "guns/pinwheel/pinwheel_parasite.h"
#include "guns/smoking_horizon/smoke_horizon_gun.h"
#include "guns/static_bow/static_bow_arrow.h"
#include "guns/static_bow/static_bow_gun.h"
#include "guns/touch_handler.h"
#include "guns/vulcan/vulcan_gun.h"
#include "player/auto_aim_manager.h"
#include "player/bot_controller.h"
#include "player/camera_controller.h"
#include "skills/companions/hologram_skill.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"

namespace {

using namespace Orvale;
using engine::Input, engine::MouseAim, engine::Time, engine::Vec2, engine::Vec3, test::Arena;
using testing::Each, testing::ElementsAre, testing::Gt;

// Whom special_shots_test.cpp doesn't have.
constexpr const char* kSpecialGuns[] = {"FlameThrower",   "McMilanCS5",    "Minigun",  "SoundBreaker",
                                        "RocketLauncher", "MultiRayLaser", "ChainSaw", "BrokenThor",
                                        "SmokingHorizon", "Vulcan",        "Bee",      "Pinwheel",
                                        "StaticBow"};

double Loss(const Arena::Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }

std::vector<double> Losses(const std::vector<Arena::Enemy>& enemies) {
    std::vector<double> losses;
    for (const auto& enemy : enemies) losses.push_back(Loss(enemy));
    return losses;
}

void ExpectNothingFlies() {
    for (const auto& item : engine::FindAll<FiredItem>())
        EXPECT_TRUE(!item->IsOut() || item.As<PinwheelParasite>()) << item->Name();
}

template <class Special>
Special& InHand() {
    return dynamic_cast<Special&>(*Arena::Gun().CurrentGun);
}

// A finger on the side that turns the view.
class Finger {
public:
    Finger() { Input::Press(kFinger, At({})); }
    ~Finger() { Input::Release(kFinger); }
    static void MoveTo(Vec2 fromMiddle) { Input::Move(kFinger, At(fromMiddle)); }

private:
    static constexpr int kFinger = 1;
    static Vec2 At(Vec2 fromMiddle) {
        const Vec2 size = engine::Screen::Size();
        const bool isRight = TouchHandler::IsOnControlHalf({size.x * 0.9f, 0});
        return Vec2{size.x * (isRight ? 0.75f : 0.25f), size.y / 2} + fromMiddle;
    }
};

// ---- What is special about each

TEST(SpecialGuns, AFlameBurnsTwoAtATime) {
    Arena game({1}, "FlameThrower");
    const std::vector row{game.Stand(3), game.Stand(4.2f), game.Stand(5.4f)};
    game.AimAt(row[2]->bodyPart->Position());
    game.FireOneBullet();
    game.Run(1.5f);
    EXPECT_THAT(Losses(row), ElementsAre(Gt(0), Gt(0), 0));
}

// What flies goes far in a long frame, and meets whoever stands there all the same.
TEST(SpecialGuns, HitAtAnyDistanceHoweverLongTheFramesAre) {
    for (const std::string gun : kSpecialGuns) {
        if (gun == "StaticBow") continue;  // its arrow takes him along
        Arena game({1}, gun);
        const auto enemy = game.Stand(3);
        const Vec3 way = (enemy->Position() - game.Player().Position()).Flat().Normalized();
        for (const float frame : {0.1f, 0.25f})
            for (const float further : {0.0f, 3.0f, 3.0f}) {
                game.Hold(*enemy, enemy->Position() + way * further);
                const Vec3 aim = enemy->bodyPart->Position();
                const auto run = [&](float seconds) {
                    for (; seconds > 0; seconds -= frame) {
                        game.AimAt(aim);
                        engine::FrameLoop::Step(frame);
                    }
                };
                game.PullTrigger(true);
                run(1.5f);
                game.PullTrigger(false);
                run(2.5f);
                EXPECT_GT(Loss(enemy), 0) << gun << " at " << Distance(aim, game.Player().Position())
                                          << " m with frames of " << frame << " s";
            }
    }
}

TEST(SpecialGuns, FlamesDoNothingToASuitUnlessItBurnsAlready) {
    constexpr int kHazmat = 171, kBurningHazmat = 172;
    for (const int row : {kHazmat, kBurningHazmat}) {
        Arena game({row}, "FlameThrower");
        const auto enemy = game.Enter(row, 5);
        game.Hold(*enemy, enemy->Position());
        game.AimAt(enemy->bodyPart->Position());
        game.PullTrigger(true);
        game.Run(2);
        EXPECT_EQ(enemy->CurTotalHP() < enemy->TotalHP(), row == kBurningHazmat);
    }
}

TEST(SpecialGuns, AFlameAtTheHeadIsAHeadShotAlsoOfWhoHasStalks) {
    constexpr int kPunk = 1, kEliteRipper = 228;
    for (const int row : {kPunk, kEliteRipper}) {
        Arena game({row}, "FlameThrower");
        const auto enemy = game.Enter(row, 6);
        game.MakeTough(*enemy);
        for (const ZombiePart aim : {ZombiePart::Head, ZombiePart::LeftLegBelow}) {
            game.AimAt(enemy->GetPart(aim)->fastCollider->GetWorldCenter());
            game.FireOneBullet();
            game.Run(0.6f);
            EXPECT_EQ(enemy->isHeadshot, aim == ZombiePart::Head) << row;
        }
    }
}

TEST(SpecialGuns, OneBulletOfTheHeavyRifleGoesThroughAWholeRow) {
    Arena game({1}, "McMilanCS5");
    const std::vector row{game.Stand(4), game.Stand(6), game.Stand(8), game.Stand(10), game.Stand(12)};
    game.AimAt(row[4]->bodyPart->Position());
    game.FireOneBullet();
    game.Run(0.3f);
    EXPECT_THAT(Losses(row), Each(Gt(0)));
}

TEST(SpecialGuns, TheMinigunRunsUpFirstAndGlowsWhenItHasFiredForLong) {
    Arena game({1}, "Minigun");
    game.AimAtTheSky();
    const auto barrel = game.Gun().gunModelChild->GetBelow<MinigunOverHeat>();
    const int clip = game.Bullets();
    game.PullTrigger(true);
    game.Run(0.1f);
    EXPECT_EQ(game.Bullets(), clip);
    game.RunUntil([&] { return game.Bullets() < clip - 50; }, "fifty shots", 8);
    EXPECT_EQ(barrel->Heat(), 0);
    game.RunUntil([&] { return game.Bullets() < clip - 130; }, "eighty more", 8);
    EXPECT_GT(barrel->Heat(), 0.05f);
}

TEST(SpecialGuns, TheSoundBreakerFlingsTheLimbsOfThoseItKills) {
    Arena game({1}, "SoundBreaker");
    const auto enemy = game.Enter(1, 7);
    game.Gun().damage = enemy->TotalHP() * 2;
    game.AimAt(enemy->bodyPart->Position());
    game.FireOneBullet();
    game.RunUntil([&] { return enemy->isDead(); }, "the blast", 3);
    const Vec3 head = enemy->headPart->Position();
    game.Run(0.6f);
    EXPECT_GT(Distance(enemy->headPart->Position(), head), 1.5f);
}

TEST(SpecialGuns, ARocketLeavesForEachWhoIsLocked) {
    Arena game({1}, "RocketLauncher");
    const std::vector enemies{game.Stand(13, -2.2f), game.Stand(13), game.Stand(13, 2.2f)};
    game.AimAt(enemies[1]->bodyPart->Position());
    game.Run(0.6f);
    EXPECT_EQ(game.Player().autoAimManager->listTarget.size(), 3u);
    game.FireOneBullet();
    game.Run(4);
    EXPECT_THAT(Losses(enemies), Each(Gt(0)));
}

// They fly off their rocket's place, and each does a fifth of what it does.
TEST(SpecialGuns, APieceOfARocketIsNoRocket) {
    Arena game({1}, "RocketLauncher");
    const auto enemy = game.Stand(6);
    const double shot = 5000;
    game.Player().UseRocketLauncherExplosionMini(enemy->bodyPart->Position(), shot, false, false);
    EXPECT_EQ(Loss(enemy), shot);
}

TEST(SpecialGuns, MoreOfTheLaserFanHitsWhoIsNear) {
    Arena game({1}, "MultiRayLaser");
    std::vector<double> losses;
    for (const float distance : {2.5f, 20.0f}) {
        const auto enemy = game.Stand(distance);
        game.AimAt(enemy->bodyPart->Position());
        game.FireOneBullet();
        game.Run(1);
        losses.push_back(Loss(enemy));
        game.Hold(*enemy, enemy->Position() + Vec3::Up() * 50);
    }
    EXPECT_GT(losses[0], 2 * losses[1]);
}

TEST(SpecialGuns, ASawBladeGoesOnToTheNext) {
    Arena game({1}, "ChainSaw");
    engine::Random::Seed(1);  // it strays
    // Each has the next one nearer than the last.
    const std::vector enemies{game.Stand(6), game.Stand(8.6f, 1.5f), game.Stand(10.4f, -0.1f),
                              game.Stand(11.9f, 0.9f)};
    game.AimAt(enemies[0]->bodyPart->Position());
    game.FireOneBullet();
    game.Run(3);
    EXPECT_GE(std::ranges::count_if(Losses(enemies), [](double loss) { return loss > 0; }), 3);
}

// As around the giant snake.
TEST(SpecialGuns, ASawFliesOnThroughTheBoxAroundALargeOne) {
    Arena game({1}, "ChainSaw");
    const auto enemy = game.Stand(12);
    enemy->Get<engine::BoxCollider>()->SetSize({2, 4, 12});
    game.AimAt(enemy->bodyPart->Position());
    game.FireOneBullet();
    game.Run(1.5f);
    EXPECT_GT(Loss(enemy), 0);
}

// As things of skills do.
TEST(SpecialGuns, NoShotCrumblesBeforeWhoIsNear) {
    for (const char* gun : {"ChainSaw", "RocketLauncher", "Bee"}) {
        Arena game({1}, gun);
        game.AimAt(game.Stand(12)->bodyPart->Position());
        game.PullTrigger(true);
        game.RunUntil([] { return bool(engine::FindFirst<FiredItem>()); }, "a shot", 5);
        EXPECT_FALSE(engine::FindFirst<FiredItem>()->Get<engine::GivesWay>()->leavesFlakes) << gun;
    }
}

TEST(SpecialGuns, TheBeamBendsWithADragAndRestsWhenItIsHot) {
    Arena game({1}, "BrokenThor");
    const auto enemy = game.Stand(8);
    game.AimAt(enemy->bodyPart->Position());
    game.PullTrigger(true);
    game.Run(1);
    const BrokenThorController& thor = *game.Gun().brokenThor;
    EXPECT_TRUE(thor.IsStraight);
    EXPECT_GT(Loss(enemy), 0);
    {
        Finger finger;
        for (int step = 1; step <= 10; ++step) {
            finger.MoveTo({step * 12.0f, 0});
            game.Frame();
        }
        EXPECT_FALSE(thor.IsStraight);
        EXPECT_NEAR(game.Gun().curAccuracy, 100 * thor.Heat(), 0.01f) << "no drag widens it";
        const Vec3 end = thor.slidePath.back() - thor.slidePath.front();
        EXPECT_GT(engine::Angle(end, game.Player().Object().Forward()), 5);
    }
    game.Frame();
    EXPECT_TRUE(thor.IsStraight);
    game.RunUntil([&] { return thor.IsOverHeat(); }, "too much heat", 6);
    EXPECT_TRUE(engine::FindObject("brokenThorOverheat")->IsActive());
    const double burnt = Loss(enemy);
    game.Run(1);
    EXPECT_LT(Loss(enemy) - burnt, burnt / 10);
    game.RunUntil([&] { return !thor.IsOverHeat(); }, "the cooling", 4);
}

// A mouse never lifts its finger: bent, the beam would stay so after a turn, and go past whoever he aims at.
TEST(SpecialGuns, ForAMouseTheBeamGoesStraightHoweverHeTurns) {
    Arena game({1}, "BrokenThor");
    const auto enemy = game.Stand(8);
    const auto arrows = [&] { return game.Hud().brokenThorArrows->IsActive(); };
    EXPECT_TRUE(arrows());
    MouseAim::SetOn(true);
    game.PullTrigger(true);
    for (const float way : {1.0f, -1.0f}) {
        for (int frame = 0; frame < 30; ++frame) {
            MouseAim::Move(Vec2{20, 5} * way);
            game.Frame();
        }
        const double before = Loss(enemy);
        for (int frame = 0; frame < 30; ++frame) {
            game.AimAt(enemy->bodyPart->Position());
            MouseAim::Move({frame % 2 ? 0.1f : -0.1f, 0});  // a hand is never still
            game.Frame();
        }
        EXPECT_GT(Loss(enemy), before);
        EXPECT_FALSE(arrows());
    }
    MouseAim::SetOn(false);
    game.Frame();
    EXPECT_TRUE(arrows());
}

TEST(SpecialGuns, ABeamLaidAsideCracklesNoMoreWhenItComesBack) {
    Arena game({1}, "BrokenThor", [] { Arena::Equip(1, "AK47"); });
    const auto enemy = game.Stand(8);
    const auto crackles = [&] {
        return std::ranges::any_of(
            game.Gun().Object().Root().GetAllBelow<engine::SoundSource>(true), [](const auto& source) {
                return source->IsPlaying() && source->Clip()->Path().ends_with("ThorHit");
            });
    };
    game.AimAt(enemy->bodyPart->Position());
    game.PullTrigger(true);
    game.Run(1);
    EXPECT_TRUE(crackles());
    game.PullTrigger(false);
    game.AimAtTheSky();
    for (int change = 0; change < 2; ++change) {
        game.Play("key M");
        game.Run(2);
    }
    ASSERT_TRUE(game.Gun().Is(GUNID::BrokenThor));
    enemy->SetPosition(enemy->Position() + Vec3{0, 0, 30});
    game.Run(0.5f);
    EXPECT_FALSE(crackles());
}

TEST(SpecialGuns, AWallThrowsTheBeamOnToWhoStandsBeforeIt) {
    Arena game({1}, "BrokenThor");
    const auto enemy = game.Stand(11);
    game.AimAt(enemy->Position() - game.Player().Object().Forward().Flat() * 2);  // the ground will do
    game.PullTrigger(true);
    game.Run(1);
    EXPECT_GT(Loss(enemy), 0);
}

TEST(SpecialGuns, TheBeamsStrikesCountWhereverTheyGo) {
    Arena game({1}, "BrokenThor");
    int &shots = *BattleStatistics::shotBulletCount, &hits = *BattleStatistics::hitBulletCount;
    const auto fire = [&] {
        game.PullTrigger(true);
        game.Run(1);
        game.PullTrigger(false);
        game.Run(0.1f);
    };
    game.AimAtTheSky();
    fire();
    const int missed = shots;
    EXPECT_GT(missed, 5);
    EXPECT_EQ(hits, 0);
    game.AimAt(game.Stand(11)->bodyPart->Position());
    fire();
    EXPECT_EQ(hits, shots - missed);
    EXPECT_NEAR(hits, missed, 0.2f * missed);
}

TEST(SpecialGuns, ACirclingFingerSpinsTheLasersUntilTheyBoom) {
    Arena game({1}, "SmokingHorizon");
    const auto beside = game.Stand(3, 12);  // no ray reaches him
    game.AimAtTheSky();
    game.PullTrigger(true);
    game.Run(0.5f);
    EXPECT_EQ(Loss(beside), 0);
    Finger finger;
    float angle = 0;
    game.RunUntil(
        [&] {
            angle += 0.35f;
            finger.MoveTo(Vec2{std::cos(angle), std::sin(angle)} * 70);
            return Loss(beside) > 5 * game.Gun().damage;
        },
        "the boom", 15);
    game.PullTrigger(false);
}

// As a mouse draws circles, too. While they boom the game's other sounds are off.
TEST(SpecialGuns, APauseWhileTheLasersBoomShowsAndChangesThePlayersOwnSoundSwitch) {
    Arena game({1}, "SmokingHorizon");
    const auto& gun = InHand<SmokeHorizonGun>();
    const auto& user = *DSystem::instance()->userData;
    MouseAim::SetOn(true);
    game.PullTrigger(true);
    float angle = 0;
    const auto boom = [&] {
        game.RunUntil(
            [&] {
                angle += 0.35f;
                MouseAim::Move(Vec2{-std::sin(angle), std::cos(angle)} * 80);
                return gun.IsSonicModeOn();
            },
            "the boom", 15);
    };
    boom();
    EXPECT_FALSE(user.isEnableSoundEffect());
    for (const bool isOn : {true, false, true}) {
        game.Play("tap pauseBtn\nwait for Resume");
        DSystem::instance()->userData->SetIsEnableSoundEffect(isOn);
        game.Play("tap Resume\nwait 2 frames");
        EXPECT_TRUE(gun.IsSonicModeOn());
        EXPECT_FALSE(user.isEnableSoundEffect());
        game.Play("tap pauseBtn\nwait for Resume");
        EXPECT_EQ(user.isEnableSoundEffect(), isOn);
        game.Play("tap Resume\nwait 2 frames");
    }
    game.PullTrigger(false);
    game.Run(0.5f);
    EXPECT_TRUE(user.isEnableSoundEffect());
}

TEST(SpecialGuns, TheVulcansVictimsAreStoneForAMoment) {
    Arena game({1}, "Vulcan");
    const auto enemy = game.Stand(8);
    game.AimAt(enemy->bodyPart->Position());
    game.FireOneBullet();
    game.Frame();
    const VulcanGun& vulcan = InHand<VulcanGun>();
    EXPECT_TRUE(vulcan.IsStone(*enemy));
    game.Run(2);
    EXPECT_FALSE(vulcan.IsStone(*enemy));
}

// He stands where only the burst reaches him.
class VulcanClip : public testing::TestWithParam<int> {};

TEST_P(VulcanClip, EndsWithExactlyOneBurst) {
    Arena game({1}, "Vulcan");
    const auto aside = game.Stand(8, 5);
    game.AimAt(game.Stand(8)->bodyPart->Position());
    game.PullTrigger(true);
    double seen = 0;
    int bursts = 0, clips = 0, bullets = game.Bullets();
    for (int frame = 0; clips < 2 && frame < 40 * GetParam(); ++frame) {
        engine::FrameLoop::Step(1.0f / static_cast<float>(GetParam()));
        if (std::exchange(seen, Loss(aside)) < Loss(aside)) ++bursts;
        if (game.Bullets() > std::exchange(bullets, game.Bullets())) ++clips;
    }
    EXPECT_EQ(clips, 2);
    EXPECT_EQ(bursts, 2);
}

INSTANTIATE_TEST_SUITE_P(FramesASecond, VulcanClip, testing::Values(30, 60, 120));

TEST(SpecialGuns, TheBeeTakesTheFarthestWhoWasHit) {
    Arena game({1}, "Bee");
    constexpr int kPellets = 60;  // enough for both
    Arena::Gun().gunConfig->bulletCount = kPellets;
    Arena::Gun().gunConfig->angle = 8;
    const std::vector enemies{game.Stand(8, -0.9f), game.Stand(14, 1)};
    game.AimAt((enemies[0]->bodyPart->Position() + enemies[1]->bodyPart->Position()) / 2);
    game.FireOneBullet();
    game.Run(4);
    const double bee = 2 * kPellets * game.Gun().damage;
    EXPECT_LT(Loss(enemies[0]), bee);
    EXPECT_GT(Loss(enemies[1]), bee);
}

TEST(SpecialGuns, ThePinwheelSendsASawThenItsBladesThenASpider) {
    Arena game({1}, "Pinwheel");
    game.AimAtTheSky();
    const Pinwheel& wheel = InHand<Pinwheel>();
    game.FireOneBullet();
    game.Frame();
    EXPECT_EQ(wheel.FlyingSaws(), 1);
    EXPECT_EQ(game.Bullets(), Pinwheel::TOTAL_BULLET - 1);
    game.Run(1.2f);
    game.FireOneBullet();
    game.Frame();
    EXPECT_EQ(game.Bullets(), 0);
    game.RunUntil([&] { return game.Bullets() == Pinwheel::TOTAL_BULLET; }, "the reload", 6);
    game.Run(0.6f);
    EXPECT_TRUE(engine::FindFirst<PinwheelParasite>());
}

TEST(SpecialGuns, ThePinwheelsSawComesDownWhereItsLineEnds) {
    Arena game({1}, "Pinwheel");
    const Pinwheel& wheel = InHand<Pinwheel>();
    for (const int rate : {60, 240}) {
        game.WaitUntilReady();
        game.AimAt(game.Player().Position() +
                   engine::Rotation::Euler(-3, game.Player().PlayerRotationDefaltY, 0) * Vec3::Forward());
        game.Run(1);
        const Vec3 end = wheel.Find<engine::Line>("Way")->Points().back();
        game.FireOneBullet();
        game.Frame();
        const auto saw = engine::FindFirst<BigPinwheelBullet>();
        for (int frame = 0; frame < 2 * rate && saw->Position().y > end.y; ++frame)
            engine::FrameLoop::Step(1 / static_cast<float>(rate));
        EXPECT_LT(Distance(saw->Position(), end), 0.8f) << rate << " pictures a second";
        game.Hud().ReloadBtnOnClick();
        game.Run(4);
    }
}

// They leave the wheel side by side, and must not throw each other back.
TEST(SpecialGuns, ThePinwheelsBladesFanOut) {
    Arena game({1}, "Pinwheel");
    const std::vector enemies{game.Stand(5, -1.1f), game.Stand(5), game.Stand(5, 1.1f)};
    game.AimAtTheSky();
    game.FireOneBullet();  // the saw
    game.Run(1.2f);
    game.AimAt(enemies[1]->bodyPart->Position());
    game.FireOneBullet();
    game.Run(0.3f);
    EXPECT_THAT(Losses(enemies), Each(Gt(0)));
}

TEST(SpecialGuns, AFullArrowTakesTheWholeRowAlongAndIsSteered) {
    Arena game({1}, "StaticBow");
    const std::vector row{game.Stand(7), game.Stand(9), game.Stand(11)};
    StaticBowGun& bow = InHand<StaticBowGun>();
    game.RunUntil([&] { return bow.IsFullCharge(); }, "the charge", 4);
    EXPECT_EQ(bow.ChargedDamageMultiplier(), StaticBowGun::FULL_CHARGE_MULTIPLIER);
    game.AimAt(row[2]->bodyPart->Position());
    game.PullTrigger(true);
    game.RunUntil([&] { return bow.Ride().IsRiding(); }, "the ride", 2);
    game.RunUntil([&] { return std::ranges::all_of(row, [](const auto& one) { return one->isDead(); }); },
                  "three kills", 3);
    game.PullTrigger(false);
    game.RunUntil([&] { return bow.Ride().IsAtRest(); }, "the way back", 3);
}

// The arrow itself flies on beyond the houses.
TEST(SpecialGuns, TimeRunsAgainSoonAfterAFullArrowHasKilledUnlessHeRidesIt) {
    for (const bool rides : {false, true}) {
        Arena game({1}, "StaticBow");
        const auto enemy = game.Stand(7);
        StaticBowGun& bow = InHand<StaticBowGun>();
        game.RunUntil([&] { return bow.IsFullCharge(); }, "the charge", 4);
        game.AimAt(enemy->bodyPart->Position());
        game.PullTrigger(true);
        game.RunUntil([] { return Time::Scale() < 1; }, "the slow motion", 3);
        game.PullTrigger(rides);
        game.AimAtTheSky();
        game.Run(2.5f);
        EXPECT_EQ(Time::Scale() < 1, rides);
    }
}

TEST(SpecialGuns, AnArrowIsAsStrongAsItsCharge) {
    Arena game({1}, "StaticBow");
    const auto enemy = game.Stand(8);
    StaticBowGun& bow = InHand<StaticBowGun>();
    game.RunUntil([&] { return bow.ChargedDamageMultiplier() > 4; }, "half a charge", 3);
    game.AimAt(enemy->bodyPart->Position());
    game.FireOneBullet();
    game.Run(0.3f);
    EXPECT_GE(Loss(enemy), 4 * game.Gun().damage);
    EXPECT_LE(Loss(enemy), 6 * game.Gun().damage);
}

// Its beat goes on in flight: one that had just gone by would be the last.
TEST(SpecialGuns, AnArrowShocksWhoStandsBesideHowFarItMayHaveFlown) {
    Arena game({1}, "StaticBow");
    const auto enemy = game.Stand(6), beside = game.Stand(6, 1.5f);
    const Vec3 feet = game.Player().Position() - Vec3::Up() * PlayerController::PlayerStandHeight;
    const Vec3 up = game.Player().Object().Forward().Flat().Normalized() + Vec3::Up() * 0.6f;  // no walls
    const Vec3 aside = beside->Position() - enemy->Position();
    for (const auto& one : {enemy, beside}) one->Get<engine::NavigationAgent>()->SetEnabled(false);
    for (const float away : {8.0f, 11.0f, 11.5f, 12.0f, 21.5f, 22.0f}) {
        enemy->SetPosition(feet + up * away);
        beside->SetPosition(enemy->Position() + aside);
        game.WaitUntilReady();
        const double before = Loss(beside);
        game.AimAt(enemy->bodyPart->Position());
        game.FireOneBullet();
        game.Run(1);
        EXPECT_GT(Loss(beside), before) << away;
    }
}

// Each of the dead may charge it for a second.
TEST(SpecialGuns, TheViewFollowsTheBowSmoothlyHoweverFastItCharges) {
    Arena game({1}, "StaticBow");
    StaticBowGun& bow = InHand<StaticBowGun>();
    const engine::Camera& view = *game.Player().mainCamera;
    game.Run(0.5f);
    for (int kills = 0; kills < 3; ++kills) bow.TakeBonusEnergy();
    for (const float end = Time::Now() + 2; Time::Now() < end;) {
        const float zoom = view.FieldOfView();
        const Vec3 place = view.Object().LocalPosition();
        game.Frame();
        EXPECT_LT(std::abs(view.FieldOfView() - zoom), 0.8f);
        EXPECT_LT(Distance(view.Object().LocalPosition(), place), 0.02f);
        if (Time::Now() > end - 1.4f) EXPECT_NEAR(view.FieldOfView(), 39.5f, 0.1f);
    }
}

TEST(SpecialGuns, AReloadIsHeardUntilHeTakesAnotherGun) {
    const auto isHeard = [] {
        return std::ranges::any_of(engine::FindAll<engine::SoundSource>(), [](const auto& source) {
            return source->IsPlaying() && source->Clip()->Path().find("Reload") != std::string::npos;
        });
    };
    for (const std::string gun : kSpecialGuns) {
        if (gun == "BrokenThor") continue;  // its beam only rests
        SCOPED_TRACE(gun);
        Arena game({1}, gun, [] { test::GunBattle::Equip(1, "AK47"); });
        game.FireOneBullet();
        if (gun != "StaticBow") game.Run(0.5f), game.Hud().ReloadBtnOnClick();
        game.RunUntil([&] { return game.Gun().handStatus == TwoHandStatus::Reloading; }, "the reload", 3);
        game.Run(0.2f);
        EXPECT_TRUE(isHeard());
        game.Hud().BtnChangeGunOnClick();
        game.RunUntil([&] { return game.Gun().Is(GUNID::AK47); }, "the other gun", 3);
        game.Run(0.1f);
        EXPECT_FALSE(isHeard());
    }
}

// ---- How strong they are

class EachSpecialGun : public testing::TestWithParam<const char*> {};

// Eight clips or heats against one who stands 8 metres away. docs/balance.md lists what comes out. Blades
// come back to him by chance.
TEST_P(EachSpecialGun, DoesTheDamageOfItsLevel) {
    constexpr int kRounds = 8;
    Arena game({1}, GetParam(), [] {  // whoever a full arrow may kill at once tells nothing
        ConfigManager::instance()->configStaticBowLevel()->GetConfigByLevel(5)->instaKill = false;
    });
    const std::string gun = GetParam();
    const auto enemy = game.Stand(8);
    game.AimAt(enemy->bodyPart->Position());
    game.Run(0.6f);
    const auto* bow = dynamic_cast<StaticBowGun*>(game.Gun().CurrentGun.Get());
    const auto isRecovering = [&] { return game.Gun().IsRecovering(); };
    const float begin = Time::Now();
    double dealt = 0, before = enemy->CurTotalHP();
    bool wasRecovering = false;
    for (int rounds = 0; rounds < kRounds;) {
        game.PullTrigger(!bow || bow->IsFullCharge());
        game.Frame();
        dealt += std::max(before - enemy->CurTotalHP(), 0.0);
        before = enemy->CurTotalHP();
        if (std::exchange(wasRecovering, isRecovering()) && !isRecovering()) ++rounds;
        ASSERT_LT(Time::Now() - begin, 300);
    }
    const double ofLevel = GunSystem::instance()->GetFirePower();
    const double strength = dealt / (Time::Now() - begin) / ofLevel;
    std::cout << "  " << gun << ": " << strength << " times its level's damage\n";
    EXPECT_GE(strength, 0.6);
    EXPECT_LE(strength, 1.6);
    EXPECT_GT(BattleStatistics::Accuracy(), 0);
}

// Whoever has outlived it comes on as fast as before, and nothing of it is left but a spider.
TEST_P(EachSpecialGun, LeavesTheBattleAsItWas) {
    Arena game({1}, GetParam(), [] {
        ConfigManager::instance()->configStaticBowLevel()->GetConfigByLevel(5)->instaKill = false;
        Arena::Equip(1, "AK47");
    });
    const auto enemy = game.Enter(1, 30);
    game.MakeTough(*enemy);
    const auto pace = [&] {
        const Vec3 from = enemy->Position();
        game.Run(1);
        return Distance(from, enemy->Position());
    };
    game.Run(1);
    const float before = pace();
    game.AimAt(enemy->bodyPart->Position());
    game.PullTrigger(true);
    game.Run(3);
    game.PullTrigger(false);
    game.RunUntil([] { return Arena::Gun().handStatus == TwoHandStatus::Idle || Arena::Gun().isReloading; },
                  "free hands", 5);
    game.Hud().BtnChangeGunOnClick();
    game.Run(5);
    EXPECT_NEAR(pace(), before, before / 4);
    game.Run(14);
    ExpectNothingFlies();
}

// ---- Whatever ends a shot, all is as before it

struct View {
    float fieldOfView = Arena::Player().mainCamera->FieldOfView();
    Vec3 place = Arena::Player().mainCamera->Object().LocalPosition();
    float dragFactor = Arena::Player().dragFactor, speed = Time::Scale();
    float hud = engine::FindObject("shown")->Get<engine::CanvasGroup>()->Alpha();
    float healthBars = HealthBar::overrideScale();
};

void ExpectStill(const View& before) {
    const View now;
    EXPECT_NEAR(now.fieldOfView, before.fieldOfView, 0.1f);
    EXPECT_LT(Distance(now.place, before.place), 0.01f);
    EXPECT_EQ(now.dragFactor, before.dragFactor);
    EXPECT_EQ(now.speed, before.speed);
    EXPECT_EQ(now.hud, before.hud);
    EXPECT_EQ(now.healthBars, before.healthBars);
}

// In the middle of what is special about it: a beam, a spinning fan, a flying saw, a ridden arrow.
void BeginShot(Arena& game, const std::string& gun) {
    if (gun == "StaticBow") {
        game.RunUntil([] { return InHand<StaticBowGun>().IsFullCharge(); }, "the charge", 4);
        game.AimAtTheSky();
    }
    game.PullTrigger(true);
    game.Run(0.8f);
    if (gun == "StaticBow") EXPECT_TRUE(InHand<StaticBowGun>().Ride().IsRiding());
}

struct Interruption {
    const char* name;
    void (*happen)(Arena& game);
};

void PrintTo(const Interruption& what, std::ostream* out) { *out << what.name; }

constexpr Interruption kInBattle[] = {
    {"ChangeOfGuns",
     [](Arena& game) {
         const int held = game.Gun().gunID;
         game.PullTrigger(false);
         for (const bool isBack : {false, true}) {
             game.RunUntil(
                 [&] { return game.Gun().handStatus == TwoHandStatus::Idle || game.Gun().isReloading; },
                 "free hands", 5);
             game.Hud().BtnChangeGunOnClick();
             game.RunUntil([&] { return (game.Gun().gunID == held) == isBack; }, "the change", 4);
             game.WaitUntilReady();
         }
     }},
    {"Sights",
     [](Arena& game) {
         for (int time = 0; time < 2; ++time) {
             game.Hud().ADSBtnOnClick();
             game.Run(0.3f);
         }
         game.PullTrigger(false);
     }},
    {"Pause",
     [](Arena& game) {
         game.Hud().IGMBtnOnClick();
         game.Run(1);
         game.Play("wait for Resume\ntap Resume");
         game.PullTrigger(false);
     }},
    {"DeathAndRevival",
     [](Arena& game) {  // as in a raid
         game.Gun().StopShoting();
         game.Gun().Object().SetActive(false);
         game.PullTrigger(false);
         game.Run(2);
         game.Gun().Respawn();
     }},
    {"Release", [](Arena& game) { game.PullTrigger(false); }}};

class SpecialShot : public testing::TestWithParam<std::tuple<const char*, Interruption>> {};

TEST_P(SpecialShot, LeavesNothingBehind) {
    const auto& [gun, interruption] = GetParam();
    Arena game({1}, gun, [] { Arena::Equip(1, "AK47"); });
    game.Run(5);  // the bow draws nearer while it charges
    const View before;
    BeginShot(game, gun);
    interruption.happen(game);
    game.Run(8);
    ExpectStill(before);
    EXPECT_FALSE(game.Player().isLocked);
    game.Run(12);
    ExpectNothingFlies();
}

INSTANTIATE_TEST_SUITE_P(
    All, SpecialShot,
    testing::Combine(testing::Values("BrokenThor", "SmokingHorizon", "ChainSaw", "StaticBow"),
                     testing::ValuesIn(kInBattle)),
    [](const auto& info) { return std::string(std::get<0>(info.param)) + std::get<1>(info.param).name; });

constexpr Interruption kEnds[] = {{"Death",
                                   [](Arena& game) {
                                       game.Player().SetCurHP(0);
                                       game.Player().PlayerDead();
                                       test::LeaveResult(game);
                                   }},
                                  {"Win",
                                   [](Arena& game) {
                                       Gameplay::instance()->Win();
                                       test::LeaveResult(game);
                                   }},
                                  {"GivingUp",
                                   [](Arena& game) {
                                       game.PullTrigger(false);
                                       game.Run(3);
                                       test::GiveUp(game);
                                   }},
                                  {"Closing", [](Arena& game) {
                                       game.Restart();
                                       game.GoToMap();
                                   }}};

class LastSpecialShot : public testing::TestWithParam<std::tuple<const char*, Interruption>> {};

TEST_P(LastSpecialShot, TheNextBattleIsLikeTheFirst) {
    const auto& [gun, end] = GetParam();
    Arena game({1}, gun);
    game.Run(1);
    const View before;
    const float sensitivity = DSystem::instance()->userData->sensitivity;
    BeginShot(game, gun);
    end.happen(game);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(DSystem::instance()->userData->sensitivity, sensitivity);
    game.Equip(0, gun);
    game.Begin(3);
    game.Run(1);
    ExpectStill(before);
}

INSTANTIATE_TEST_SUITE_P(
    All, LastSpecialShot,
    testing::Combine(testing::Values("BrokenThor", "SmokingHorizon", "ChainSaw", "StaticBow"),
                     testing::ValuesIn(kEnds)),
    [](const auto& info) { return std::string(std::get<0>(info.param)) + std::get<1>(info.param).name; });

// ---- In other hands

// A quick second shot spreads at least as far as the first. That holds for the shots of one gun.
TEST(Double, DoesNotSpreadThePlayersShots) {
    constexpr float kWidest = 10;
    Arena game({1}, "M1911", [] { Arena::Equip(0, "M1911", 22); });
    const auto hologram = engine::FindAll<HologramSkill>().at(0);
    hologram->Activate();
    game.RunUntil([&] { return hologram->IsActivated(); }, "the double", 3);
    const auto shoot = [&](PlayerController& who) {
        who.gun->curRadius = kWidest;
        game.Hud().FireDoneEvent(who);
        return game.Hud().cacheRandomAimPos.Length();
    };
    float sum = 0;
    constexpr int kShots = 200;
    for (int shot = 0; shot < kShots; ++shot) {
        sum += shoot(game.Player());
        game.Run(0.1f);
        shoot(*hologram->HoloBot());
        game.Frame();
    }
    EXPECT_NEAR(sum / kShots, kWidest / 2, 0.6f);
}

// He has no HUD, no sounds of his own and no view to shift.
TEST_P(EachSpecialGun, InADoublesHandsLeavesThePlayersViewAlone) {
    Arena game({1}, "M1911", [] {
        Arena::Equip(0, "M1911", 22);
        Arena::Equip(1, GetParam());
    });
    const auto enemy = game.Stand(9);
    game.Run(1);
    const View before;
    const auto hologram = engine::FindAll<HologramSkill>().at(0);
    hologram->Activate();
    game.RunUntil([&] { return hologram->IsActivated(); }, "the double", 3);
    GunController& his = *hologram->HoloBot()->gun;
    his.Init(1, true);
    his.DoIdle();
    const double health = enemy->CurTotalHP();
    game.Run(8);
    EXPECT_LT(enemy->CurTotalHP(), health);
    ExpectStill(before);
}

// Some of their effects stay on the gun.
TEST_P(EachSpecialGun, HidesNoMoreOfThePictureAfterAReload) {
    Arena game({1}, GetParam());
    engine::Screen::SetSize({320, 180});
    game.Run(3);
    const engine::Pixels before = engine::Display::TakeScreenshot();
    game.PullTrigger(true);
    game.Run(0.5f);
    game.PullTrigger(false);
    game.Hud().ReloadBtnOnClick();
    game.Run(8);
    const engine::Pixels after = engine::Display::TakeScreenshot();
    std::size_t changed = 0;
    for (std::size_t i = 0; i < before.data.size(); ++i)
        for (const int shift : {0, 8, 16}) {
            const auto part = [&](const engine::Pixels& picture) {
                return static_cast<int>(picture.data[i] >> shift & 255);
            };
            if (std::abs(part(before) - part(after)) < 80) continue;
            ++changed;
            break;
        }
    EXPECT_LT(changed, before.data.size() / 20);
}

// When its shot and its hit show best, in seconds after the trigger.
const std::map<std::string_view, std::pair<float, float>> kMoments = {
    {"FlameThrower", {0.35f, 1}},    {"McMilanCS5", {0.05f, 0.2f}},  {"Minigun", {1.2f, 1.5f}},
    {"SoundBreaker", {0.1f, 0.35f}}, {"RocketLauncher", {0.25f, 1}}, {"MultiRayLaser", {0.05f, 0.15f}},
    {"ChainSaw", {0.12f, 0.45f}},    {"BrokenThor", {0.6f, 1.2f}},   {"SmokingHorizon", {0.6f, 1.2f}},
    {"Vulcan", {0.2f, 0.8f}},        {"Bee", {0.35f, 1.3f}},         {"Pinwheel", {0.2f, 0.6f}},
    {"StaticBow", {0.1f, 0.45f}}};

// No check: it takes the pictures from which tools/make_guns_sheet.sh makes docs/guns.png.
TEST_P(EachSpecialGun, DISABLED_SitsForItsPictures) {
    const std::string gun = GetParam();
    Arena game({1}, gun, [] {  // in clear air
        ConfigManager::instance()
            ->configBattle()
            ->GetConfigByID(11, true, MissionType::Normal)
            ->strSetWeather = "0";
    });
    const std::vector enemies{game.Stand(7), game.Stand(8.5f, -1.6f), game.Stand(9, 1.5f),
                              game.Stand(11, -0.4f)};
    game.AimAt(enemies[0]->bodyPart->Position());
    engine::Screen::SetSize({1280, 720});
    game.Run(gun == "StaticBow" ? 3.5f : 1);
    const auto shoot = [&](const char* what) {
        engine::Display::SaveScreenshot(engine::Format("build/look/guns/{0}-{1}.png", gun, what));
    };
    shoot("0-held");
    game.PullTrigger(true);
    const auto [shot, hit] = kMoments.at(gun);
    game.Run(shot);
    shoot("1-shot");
    game.Run(hit - shot);
    shoot("2-hit");
}

INSTANTIATE_TEST_SUITE_P(Shipped, EachSpecialGun, testing::ValuesIn(kSpecialGuns),
                         [](const auto& info) { return info.param; });

// ---- Over many battles

TEST(SpecialGuns, KeepMemoryFlatOverTwentyBattles) {
    constexpr std::size_t kGuns = std::size(kSpecialGuns);
    test::GunBattle game("places");
    std::int64_t warm = 0;
    const int battles = test::kIsSanitized ? 6 : 26;
    for (int battle = 0; battle < battles; ++battle) {
        game.Equip(0, kSpecialGuns[static_cast<std::size_t>(battle) % kGuns]);
        game.Equip(1, kSpecialGuns[static_cast<std::size_t>(battle + 1) % kGuns]);
        game.Begin(11);
        CheatManager::instance()->SetBotFights(true);
        game.Run(5);
        game.Hud().BtnChangeGunOnClick();
        game.Run(5);
        DSystem::instance()->IsGameEnd() ? test::LeaveResult(game) : test::GiveUp(game);
        game.ForgetFlushes();
        if (battle == static_cast<int>(kGuns)) warm = test::BytesInUse();  // each has been there
    }
    if (warm > 0) EXPECT_LT(test::BytesInUse() - warm, 3'000'000);
}

TEST(SpecialGuns, APinwheelWearsItsMaterialOnAllItsBlades) {
    Arena game({1}, "Pinwheel");
    const auto material = engine::Assets::Load<engine::Material>("Materials/Cloth");
    InHand<Pinwheel>().SetupMaterial(material);
    int worn = 0;
    for (const auto& solids : game.Gun().gunModelChild->GetAllBelow<engine::Visual>(true))
        worn += solids->SharedMaterial() == material;
    EXPECT_EQ(worn, 8);  // the saw, six blades and the spider
}

}  // namespace
