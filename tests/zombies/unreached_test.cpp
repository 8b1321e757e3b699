// What enemies can do although no mission asks for it yet.
#include <gtest/gtest.h>

#include "battle/level/victim.h"
#include "config/tables/enemies/config_zombie_behavior.h"
#include "tests/support/arena.h"
#include "tests/zombies/unused_kinds.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/gear/zombie_equipment.h"

namespace Orvale::test {
namespace {

using engine::Vec3;
using Style = ZombieStateManager::Style;

constexpr int kWalker = 2, kMachinist = 7, kOneRipper = 226;

void AwaitBlow(Arena& game) {
    game.Player().SetCurHP(game.Player().maxHP());
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "a blow", 40);
}

// ---- Scripts

class Scripts : public testing::Test {
protected:
    // Rows of ZombieBehavior. Trigger 1 is two seconds, and 2 half of his health.
    void Follow(const std::string& rows, const std::string& action) {
        ConfigManager& configs = *ConfigManager::instance();
        configs.configZombieBehavior()->LoadFromString(
            "Id\tBehavior\tTarget\tParam\tEndAction\tChangeBehaviorTrigger\n" + rows);
        configs.configBehaviorTrigger()->LoadFromString("Id\tCondition\tParam\n1\t1\t2\n2\t4\t50\n");
        configs.configZombieTargetPos()->LoadFromString(
            "Id\tName\tPosX\tPosY\tPosZ\tRadius\n1\tA\t-2\t0\t8\t1\n2\tB\t2\t0\t8\t1\n");
        enemy->SetAction(action);
        enemy->ApplyNextBehavior();
    }
    bool IsAt(Vec3 place) const { return Distance(enemy->Position(), place) < 1.6f; }

    static constexpr Vec3 kA{-2, 0, 8}, kB{2, 0, 8};
    Arena game{{kMachinist}};
    Arena::Enemy enemy = game.Enter(kMachinist, 10);
};

TEST_F(Scripts, ATeleportStaysOnTheGroundAndLeadsOnAtOnce) {
    Follow("1\t4\tB\t0\t0\t\n2\t1\t\t0\t0\t1\n3\t2\tPlayer\t0\t0\t\n", "1;x;9;2;3");
    EXPECT_TRUE(IsAt(kB));
    EXPECT_NEAR(enemy->Position().y, 0, 0.1f);
    EXPECT_EQ(enemy->curBehavior, ZombieBehavior::Stand);
    AwaitBlow(game);
}

TEST_F(Scripts, APatrolGoesOnUntilItsTriggerFires) {
    Follow("1\t2\tA|B\t2\t0\t2\n2\t2\tPlayer\t0\t0\t\n", "1;2");
    for (const Vec3 place : {kA, kB, kA}) game.RunUntil([&] { return IsAt(place); }, "the next point", 20);
    game.Hit(*enemy, ZombiePart::BodyUpper, enemy->totalHP / 2);
    AwaitBlow(game);
}

TEST_F(Scripts, OneWhoEscapesIsGone) {
    Follow("1\t2\tA\t2\t1\t\n", "1");
    game.RunUntil([&] { return enemy->isDespawned; }, "his escape", 20);
    EXPECT_TRUE(enemy->hasEscape);
}

TEST_F(Scripts, AVictimsDeathLosesTheMission) {
    const auto victim = game.Add<Victim>();
    victim->SetUp(kA, "Hostage", 1.5f, enemy->damage * 1.5);
    victim->victimObj = victim->Object();
    Follow("1\t3\tHostage\t0\t0\t\n", "1");
    enemy->curVictim = victim;  // the place lists none
    enemy->CurTargetPos = kA;
    enemy->curTargetPosRadius = victim->Radius;
    enemy->ChangeDestination();
    game.RunUntil([] { return DSystem::instance()->IsGameEnd(); }, "the end", 30);
    EXPECT_LE(victim->CurHP, 0);
    EXPECT_FALSE(DSystem::instance()->IsWin());
}

// ---- The classic walker's gear

TEST(ClassicGear, AShieldBearerWalksOnWithoutHisShield) {
    Arena game({kMachinist});
    const auto enemy = game.Enter(kMachinist, 6);
    ZombieEquipment& gear = *enemy->zombieEquipment;
    std::vector<EquipType> lost;
    enemy->ZombieDisappear();
    game.WaitUntilGone(*enemy);
    gear.InitEquipment(
        {.shieldId = 1}, [&](EquipType slot) { lost.push_back(slot); }, 1);
    game.EnterAgain(*enemy, kMachinist);
    ASSERT_EQ(enemy->stateManager->style, Style::Shield);
    AwaitBlow(game);

    gear.BeHit(gear.shield->totalHp - 1, EquipType::Shield, {}, nullptr);
    EXPECT_TRUE(gear.hasShield);
    gear.BeHit(1, EquipType::Shield, {}, nullptr);
    EXPECT_EQ(lost, std::vector{EquipType::Shield});
    EXPECT_EQ(enemy->stateManager->style, Style::Walk);
    AwaitBlow(game);
}

TEST(ClassicGear, AWeaponAddsItsDamageUntilItFalls) {
    Arena game({kMachinist});
    const auto enemy = game.Enter(kMachinist, 6);
    const double bare = enemy->damage;
    enemy->zombieEquipment->InitEquipment({.handWeaponId = 2}, nullptr, 1);
    EXPECT_GT(enemy->damage, bare);
    AwaitBlow(game);
    game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
    game.Frame();
    EXPECT_FALSE(enemy->zombieEquipment->hasHandWeapon);
    EXPECT_EQ(enemy->damage, bare);
}

// ---- What skills will do to both families

class EitherFamily : public testing::TestWithParam<int> {
protected:
    EitherFamily() { game.Run(1); }

    Arena game{{GetParam()}};
    Arena::Enemy enemy = game.Enter(GetParam(), 8);
};

TEST_P(EitherFamily, WalksOnAfterFloatingAndBeingSmashed) {
    const Vec3 ground = enemy->Position();
    enemy->StartZeroGravityEffect();
    enemy->SetPosition(ground + Vec3::Up() * 2);
    std::vector<int> smashes;
    const float seconds = enemy->BeSmash(
        3, 1, [&](ZombieBase&, int step) { smashes.push_back(step); }, false);
    EXPECT_EQ(seconds, 2.875f);
    game.Run(seconds + 0.1f);
    EXPECT_EQ(smashes, (std::vector{0, 2}));
    enemy->FloatingInAir(false);
    enemy->EndZeroGravityEffect();
    EXPECT_EQ(enemy->Position(), ground);
    AwaitBlow(game);
    EXPECT_GT(enemy->HeadPosition().y, 1.2f);
}

TEST_P(EitherFamily, WalksOnAfterATimedRagdoll) {
    enemy->ApplyRagdollByGunForceInSecond(Vec3::Forward(), enemy->bodyPart->Position(), 1, 2000, false);
    game.Run(2);
    AwaitBlow(game);
    EXPECT_GT(enemy->HeadPosition().y, 1.2f);
}

TEST_P(EitherFamily, StandsInItsNextLifeHoweverItsLastEnded) {
    for (const bool isSmashed : {false, true}) {
        if (isSmashed)
            enemy->BeSmash(3, 1, nullptr, false);
        else
            enemy->ApplyRagdollByGunForceInSecond(Vec3::Forward(), enemy->bodyPart->Position(), 5, 2000,
                                                  false);
        game.Run(1.5f);
        game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
        game.WaitUntilGone(*enemy);
        game.EnterAgain(*enemy, GetParam(), 8);
        game.Run(0.5f);
        EXPECT_GT(enemy->HeadPosition().y, 1.3f) << isSmashed;
        EXPECT_LT((enemy->HeadPosition() - enemy->Position()).Flat().Length(), 0.6f) << isSmashed;
    }
}

TEST_P(EitherFamily, ExplodesAfterItsDeathAmongThoseNear) {
    const auto near = game.Enter(GetParam(), 8, 1.5f), far = game.Enter(GetParam(), 16);
    game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
    game.Frame();
    enemy->ExploseAfterDead(25, 4);
    EXPECT_NEAR(near->CurTotalHP(), 0.75 * near->totalHP, 0.5);
    EXPECT_EQ(far->CurTotalHP(), far->totalHP);
    game.WaitUntilGone(*enemy);
}

INSTANTIATE_TEST_SUITE_P(NewerAndClassic, EitherFamily, testing::Values(kWalker, kMachinist));

TEST(ClassicBodies, AreReloadedWithoutWhatIsLost) {
    Arena game({kMachinist});
    const auto enemy = game.Enter(kMachinist);
    enemy->bodyPart->CalReloadModel(ZombiePart::LeftArmBelow | ZombiePart::Head, enemy->Object());
    EXPECT_EQ(enemy->skinnedMesh.at(0)->Name(), "ZM002_Cutoff_0021_H");
}

// ---- Entrances

TEST(Entrances, OfTheUnusedKindsEndOnTheGround) {
    for (const auto& [kind, way] :
         {std::pair{"Dog", AppearanceType::CreepOut}, {"Scientist", AppearanceType::JumpUp}}) {
        SCOPED_TRACE(kind);
        const std::string name = kind;
        Arena game({kLentRow}, "AK47", [&] { RowOfUnusedKind(name); });
        const auto enemy = game.Enter(kLentRow, 7, 0, way);
        AwaitBlow(game);
        EXPECT_NEAR(enemy->Position().y, 0, 0.2f);
    }
}

TEST(Entrances, ARipperFallsFromAbove) {
    Arena game({kOneRipper});
    const auto enemy = game.Enter(kOneRipper, 14, 0, AppearanceType::Falldown);
    EXPECT_GT(enemy->Position().y, 5);
    game.RunUntil([&] { return enemy->GetCurrentState() == ZombieState::Move; }, "its walk", 10);
    EXPECT_NEAR(enemy->Position().y, 0, 0.2f);
}

TEST(ClassicToad, HopsOverTheJunglesGround) {
    Arena game({kLentRow}, "AK47", [] { RowOfUnusedKind("Toad"); });
    DSystem::instance()->curSceneID = SceneID::Jungle1;
    const auto toad = game.Enter(kLentRow, 10);
    float highest = 0, lowest = 0;
    const auto hasBurst = [&] {
        highest = std::max(highest, toad->Position().y);
        lowest = std::min(lowest, toad->Position().y);
        return game.Player().CurrentHpRate() < 1;
    };
    game.RunUntil(hasBurst, "its burst", 30);
    EXPECT_GT(highest, 0.4f);
    EXPECT_GT(lowest, -0.3f);
}

}  // namespace
}  // namespace Orvale::test
