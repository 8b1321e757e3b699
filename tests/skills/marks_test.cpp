// The skills that mark, hang in the air and lie in wait, each set off in a real battle.
#include <gtest/gtest.h>

#include "game/time_scale_manager.h"
#include "player/i_enemy_target.h"
#include "skills/frame/burns.h"
#include "skills/frame/riding_mark.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using engine::Vec3;
using Enemy = test::Arena::Enemy;

class MarksArena : public test::SkillBattle {
public:
    MarksArena(const std::string& gun, DamageType kind) : SkillBattle(gun, 60, kind) {}
};

// ---- Marks

class Marks : public testing::TestWithParam<const char*> {
protected:
    test::Arena game;
    std::shared_ptr<SkillLaunch> launch = std::make_shared<SkillLaunch>();
    int bursts = 0;

    Marks() { launch->player = game.Player(); }
    engine::Ref<SkillMark> Put(ZombieBase& enemy, float seconds) {
        const auto mark = engine::Template::Named(std::string("Prefab/Skill/") + GetParam() + "/Mark");
        return launch->AddMark(
            enemy, mark, [this](Vec3, ZombieBase*) { ++bursts; }, seconds);
    }
};

TEST_P(Marks, GoWithTheirEnemyAndBurstOnce) {
    const Enemy walker = game.Enter(1, 12), other = game.Enter(1, 12, 3), last = game.Stand(8, -3);
    const auto mark = Put(*walker, 1);
    Put(*walker, 1);
    game.Run(0.8f);
    EXPECT_LT(Distance(mark->Position(), walker->Position()), 3);
    EXPECT_EQ(bursts, 0);
    game.Run(0.4f);
    EXPECT_EQ(bursts, 2) << "two on one enemy burst twice, when their time is up";

    Put(*other, 9);
    game.Hit(*other, ZombiePart::Head, 1e9);
    game.Run(0.2f);
    EXPECT_EQ(bursts, 3) << "with his death";
    game.WaitUntilGone(*other);
    game.EnterAgain(*other, 1);
    EXPECT_FALSE(launch->MarkOn(*other));

    Put(*last, 9);
    DSystem::instance()->endBattle = true;
    game.Run(0.2f);
    EXPECT_EQ(bursts, 4) << "with the battle";
    EXPECT_TRUE(MarksArena::Out().empty());
}

INSTANTIATE_TEST_SUITE_P(Each, Marks,
                         testing::Values("Entropic", "Cupid", "Prometheus", "SpookyClown", "InfernosWrath"));

// ---- What is easy to miss

TEST(MarkSkillsInBattle, AMarkedEnemyWhoIsShotTakesHisNeighboursAlong) {
    MarksArena game("M1911", DamageType::SpookyClown);
    const Enemy shot = game.Stand(9), near = game.Stand(9, 2), far = game.Stand(18);
    game.SetOff(*near);
    game.Run(3);
    const double before = game.Taken(*near), beforeFar = game.Taken(*far);
    game.Hit(*shot, ZombiePart::Head, 1e9);
    game.Run(0.2f);
    EXPECT_NEAR(game.Taken(*near) - before, 4, 0.1);
    EXPECT_EQ(game.Taken(*far), beforeFar);
}

TEST(MarkSkillsInBattle, AHeatWaveBurnsTheNeighbourOfWhoIsShot) {
    test::SkillBattle game("MP5", 20, DamageType::HeatWave);
    const Enemy shot = game.Stand(9), near = game.Stand(9, 2), far = game.Stand(9, -4);
    game.AimAt(shot->bodyPart->Position());
    game.PullTrigger(true);
    game.Run(3);
    EXPECT_GT(game.Taken(*near), 0);
    EXPECT_EQ(game.Taken(*far), 0);
}

TEST(MarkSkillsInBattle, BoltsStrikeOnWhereTheirTargetDied) {
    MarksArena game("M4A1", DamageType::Entropic);
    const Enemy target = game.Enter(1, 9), near = game.Stand(9, 3);
    game.SetOff(*target);
    game.Hit(*target, ZombiePart::Head, 1e9);
    game.WaitUntilGone(*target);
    game.EnterAgain(*target, 1, 30);
    const double before = game.Taken(*near);
    game.Run(1.2f);
    EXPECT_GE(game.Taken(*near), before + 4.7);
    EXPECT_EQ(target->CurTotalHP(), target->TotalHP()) << "they don't follow his next life";
}

TEST(MarkSkillsInBattle, ACloudSwallowsTheWeakOnce) {
    MarksArena game("Blaster", DamageType::Phosgene);
    const Enemy strong = game.Stand(9), weak = game.Stand(9, 2);
    const Vec3 size = weak->Object().LocalScale();
    game.SetOff(*strong);
    game.Run(2);  // it is about to burst
    weak->SetCurTotalHP(29 * MarksArena::kDamage);
    game.RunUntil([&] { return weak->isDead(); }, "his end", 3);
    game.WaitUntilGone(*weak);
    game.EnterAgain(*weak, 1, 30);
    EXPECT_EQ(weak->Object().LocalScale(), size);
    game.Run(2);
    EXPECT_EQ(weak->CurTotalHP(), weak->TotalHP()) << "his next life does not burn";
    EXPECT_FALSE(strong->isDead());
}

TEST(MarkSkillsInBattle, AHeartsStunOutlastsItsBurst) {
    MarksArena game("MP5", DamageType::Cupid);
    const Enemy enemy = game.Stand(9);
    game.SetOff(*enemy);
    game.Run(15);  // the hearts have burst two seconds ago
    EXPECT_TRUE(Holds::Has(*enemy, Hold::Burn) || Burns::Count() == 1);
    EXPECT_TRUE(enemy->beingFrozen);
    game.RunUntilAllIsOver();
    EXPECT_FALSE(enemy->beingFrozen);
}

TEST(MarkSkillsInBattle, ABallOfPorcelainDrawsInAPlainWalker) {
    MarksArena game("Magnum", DamageType::Porcelain);
    const Enemy centre = game.Stand(9), walker = game.Stand(12.2f);  // not between two balls
    game.SetOff(*centre);
    game.Run(2.6f);
    const Vec3 place = centre->Position();
    const float before = Distance(walker->Position(), place);
    game.Run(4);
    EXPECT_LT(Distance(walker->Position(), place), before - 0.8f);
}

TEST(MarkSkillsInBattle, AChargedShotWithoutATargetFallsBelowItsCube) {
    MarksArena game("AK47", DamageType::CyberCube);
    const Enemy target = game.Enter(1, 9);
    const Vec3 place = target->Position();
    SkillLaunch killer;
    killer.player = game.Player();
    killer.Hit(*target, 1, {.kills = true});
    game.SetOff(*target);
    game.Run(9);
    const auto cube = game.Out().at(0)->Find("HugeCube");
    EXPECT_TRUE(cube->IsActive());
    EXPECT_LT(Distance(cube->Position(), place), 2.5f);
}

TEST(MarkSkillsInBattle, NoEnemyGoesForCupidsGun) {
    MarksArena game("MP5", DamageType::Cupid);
    const Enemy enemy = game.Enter(1, 9);
    game.SetOff(*enemy);
    game.Run(0.5f);
    auto* gun = dynamic_cast<IEnemyTarget*>(game.Out().at(0).Get());
    ASSERT_TRUE(gun);
    EXPECT_EQ(gun->Priority(), 0);
    EXPECT_FALSE(gun->IsMain());
    EXPECT_FALSE(gun->isDead());
    gun->BeHit(1e9, ZombieModel::Homeless);
    game.Run(1);
    EXPECT_FALSE(gun->isDead());
    EXPECT_NE(enemy->targetPlayer(), gun);
}

TEST(MarkSkillsInBattle, AStunInRealTimeStandsStillInAPause) {
    test::Arena game;
    SkillLaunch launch;
    launch.player = game.Player();
    const Enemy enemy = game.Stand(9);
    const auto isHeld = [&] { return Holds::Has(*enemy, Hold::Stun); };
    SlowMotion slow;
    slow.Set(0.25f);
    launch.Hold(*enemy, {.seconds = 2, .inRealTime = true});
    game.Run(1.5f);
    EXPECT_TRUE(isHeld());
    TimeScaleManager::SetTimeScale(0);
    game.Run(3);
    EXPECT_TRUE(isHeld());
    TimeScaleManager::ResumeTimeScale();
    game.Run(0.7f);
    EXPECT_FALSE(isHeld());
}

}  // namespace
