#include "config/tables/enemies/animation_tables.h"

#include <gtest/gtest.h>

#include "engine/test/game.h"
#include "tests/support/arena.h"
#include "zombies/classic/animation/animation_loader.h"
#include "zombies/classic/animation/animation_manager.h"
#include "zombies/classic/state_managers.h"

namespace Orvale::test {
namespace {

AnimationConditions Conditions(const std::string& text) {
    TransitionDataRecord row;
    row.condition = text;
    return {AnimationSet(), row, "Walk:7"};
}

TEST(AnimationTables, ATransitionNeedsAllItsTests) {
    engine::test::Game game;
    const AnimationVars vars{
        .boolVar = {{"Angry", true}}, .intVar = {{"Status", 3}}, .floatVar = {{"Speed", 0.5f}}};
    for (const auto& [text, holds] : {std::pair{"", true},
                                      {"int<Status>==<3>", true},
                                      {"int<Status>!=<3>", false},
                                      {"bool<Angry>==<true>,float<Speed>==<0.5>", true},
                                      {"bool<Angry>==<true>,int<Status>==<4>", false}})
        EXPECT_EQ(Conditions(text).isEligible(vars), holds) << text;
    EXPECT_THROW(Conditions("int<Status>"), engine::Error);
    EXPECT_THROW(Conditions("int<Other>==<1>").isEligible(vars), engine::Error);
}

TEST(AnimationTables, WhatIsNotReadAsItWasMeantIsNamedWithItsPlace) {
    engine::test::Game game;
    for (const auto& [text, count] :
         {std::pair{"int<Status>>=<3>", 1}, {"long<Status>==<3>", 0}, {"ExitTime", 0}}) {
        game.ExpectError("Walk:7");
        EXPECT_EQ(Conditions(text).count(), count) << text;
    }
}

TEST(AnimationTables, TheWalkersSetsBeginIdle) {
    engine::test::Game game;
    using enum AnimGlobalState;
    for (const AnimGlobalState name : {Walk, Crawl, BringShield, Female, Male, Athlete, Scientist, Spitter,
                                       CrawlCeiling, Desmodus, Boomer, Dog, Toad}) {
        const auto set = AnimationLoader::instance()->Load(name);
        ASSERT_FALSE(set->stateData.empty()) << int(name);
        EXPECT_EQ(set->AnimationOf(0)->name, "Idle");
        EXPECT_GE(set->GetStateType(AnimationStateType::Dead), 0);
    }
}

// What every manager does with the common requests, whatever its tables make of them.
template <class Manager>
class StateManagers : public testing::Test {};
using Managers =
    testing::Types<ZombieWalkStateManager, ZombieAthleteStateManager, ZombieScientistStateManager,
                   ZombieCrawlStateManager, ZombieShieldStateManager, ZombieCeilingStateManager,
                   ZombieDesmodusStateManager, ZombieBoomerStateManager, ZombieToadStateManager,
                   ZombieDogStateManager, ZombieTrollStateManager, ZombieBossStateManager>;
TYPED_TEST_SUITE(StateManagers, Managers);

TYPED_TEST(StateManagers, ABlowLocksOutWalkingButNotDeath) {
    constexpr int kMachinist = 7;
    Arena game({kMachinist});
    const Arena::Enemy enemy = game.Enter(kMachinist, 10);
    const auto manager = std::make_shared<TypeParam>();
    manager->zombie = enemy.Get();
    manager->animManager = enemy->animManager;
    const auto asked = [&] {
        return ZombieState{manager->animManager->animVars().GetInteger("CurrentStatus")};
    };

    manager->Move();
    EXPECT_EQ(asked(), ZombieState::Move);
    manager->Attack(AnimAttackType{1});
    EXPECT_EQ(asked(), ZombieState::Attack);
    EXPECT_TRUE(manager->IsLock(AnimLock::Attacking));
    manager->Move();
    EXPECT_EQ(asked(), ZombieState::Attack);
    manager->Dead(ZombiePart::Head, AnimSkill::None, AnimStrength::Normal);
    EXPECT_EQ(asked(), ZombieState::Dead);
    EXPECT_TRUE(manager->IsLock(AnimLock::BeingDead));
}

}  // namespace
}  // namespace Orvale::test
