#include <gtest/gtest.h>

#include "tests/support/arena.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale::test {
namespace {

class ClassicWalker : public testing::Test {
protected:
    static constexpr int kMachinist = 7;

    void Enter(float ahead, AppearanceType way = AppearanceType::Normal) {
        enemy = game.Enter(kMachinist, ahead, 0, way)->Object().Get<ZombieWalkingBase>();
    }
    void Await(ZombieState state) {
        game.RunUntil([&] { return enemy->stateManager->currentState == state; },
                      "state " + std::to_string(int(state)), 15);
    }
    void AwaitHisBlow() {
        game.Player().SetCurHP(game.Player().maxHP());
        game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "his blow", 40);
    }
    float Away() const { return (enemy->Object().Position() - game.Player().Position()).Flat().Length(); }

    Arena game{{kMachinist}};
    engine::Ref<ZombieWalkingBase> enemy;
};

TEST_F(ClassicWalker, WalksFlinchesStrikesAndDiesInEveryLife) {
    Enter(5);
    for (int life = 0; life < 4; ++life) {
        Await(ZombieState::Move);
        game.Hit(*enemy, ZombiePart::BodyUpper, 1);
        Await(ZombieState::BeHit);
        AwaitHisBlow();
        EXPECT_LT(Away(), 3.3f);
        game.Hit(*enemy, life % 2 ? ZombiePart::Head : ZombiePart::BodyUpper, 1e9);
        game.WaitUntilGone(*enemy);
        game.EnterAgain(*enemy, kMachinist);
    }
}

TEST_F(ClassicWalker, GoesTheSameWayInEachFrame) {  // there are fewer steps of physics
    Enter(16);
    Await(ZombieState::Move);
    game.Run(1);
    for (int frame = 0; frame < 12; ++frame) {
        const float before = Away();
        game.Frame();
        EXPECT_NEAR(before - Away(), enemy->moveSpeed * engine::Time::Delta(), 0.003);
    }
}

TEST_F(ClassicWalker, ComesInEveryWayThatHeHas) {
    using enum AppearanceType;
    for (const AppearanceType way :
         {ClimbUp, CreepOut, Falldown, FallDown_Ragdoll, Jump_Window_1 /* he has no such clip */}) {
        SCOPED_TRACE(int(way));
        Enter(6, way);
        AwaitHisBlow();
        EXPECT_GT(enemy->headPart->Position().y - enemy->Object().Position().y, 1);
        game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
        game.WaitUntilGone(*enemy);
    }
}

TEST_F(ClassicWalker, CrawlsOnWithoutALeg) {
    Enter(6);
    Await(ZombieState::Move);
    enemy->curLLegHP = 1;
    game.Hit(*enemy, ZombiePart::LeftLegBelow, 2);
    game.RunUntil([&] { return enemy->stateManager->style == ZombieStateManager::Style::Crawl; }, "crawling",
                  5);
    AwaitHisBlow();
    EXPECT_LT(enemy->bodyPart->Position().y - enemy->Object().Position().y, 0.9f);
    game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
    game.WaitUntilGone(*enemy);
}

TEST_F(ClassicWalker, WalksOnAfterAPush) {
    Enter(6);
    Await(ZombieState::Move);
    const float before = Away();
    enemy->PushBackV2(4);
    game.Run(0.4f);
    EXPECT_GT(Away(), before);
    AwaitHisBlow();
}

TEST_F(ClassicWalker, WalksOnAfterBeingThrownUp) {
    Enter(6);
    Await(ZombieState::Move);
    enemy->ThrowUp(1);
    game.Run(0.4f);
    EXPECT_GT(enemy->Object().Position().y, 1);
    AwaitHisBlow();
    EXPECT_NEAR(enemy->Object().Position().y, 0, 0.2f);
}

TEST_F(ClassicWalker, FleesForAWhile) {
    Enter(6);
    Await(ZombieState::Move);
    const float before = Away();
    ASSERT_TRUE(enemy->SetFear(4));
    game.Run(4);
    EXPECT_GT(Away(), before);
    AwaitHisBlow();
}

TEST_F(ClassicWalker, DozesUntilHisScriptWakesHim) {
    Enter(10);
    enemy->SetAction("1;2");
    enemy->ApplyNextBehavior();
    game.Run(1);
    const float before = Away();
    game.Run(3);
    EXPECT_NEAR(Away(), before, 0.1f);
    game.Hit(*enemy, ZombiePart::BodyUpper, 1);
    game.Run(3);
    EXPECT_LT(Away(), before - 1);
}

}  // namespace
}  // namespace Orvale::test
