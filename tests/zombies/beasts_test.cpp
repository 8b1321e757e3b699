// The trick of each kind on four legs or in the air.
#include <algorithm>

#include "battle/gameplay.h"
#include "battle/level/area_manager.h"
#include "effects/effect_pool_manager.h"
#include "effects/health_bar.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "tests/places/place_battle.h"
#include "tests/support/arena.h"
#include "ui/parts/my_progress_bar.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena, test::PlaceBattle;

constexpr int kClerk = 2, kPouncingDog = 141, kHellhound = 189, kBat = 142, kToad = 144, kBurstingToad = 145,
              kDeer = 146, kHedgehog = 148, kCrocodile = 150, kRaven = 152, kMadGenius = 154;
constexpr int kPasture = 14;

double Health() { return Arena::Player().CurrentHpRate(); }

void WaitForState(test::GunBattle& game, const ZombieBase& enemy, const char* state, float seconds = 30) {
    game.RunUntil([&] { return enemy.GetAnimator()->State().name == engine::NameHash{state}; }, state,
                  seconds);
}

void WaitUntilHurt(test::GunBattle& game) {
    const double before = Health();
    game.RunUntil([&] { return Health() < before; }, "a blow", 30);
}

TEST(Dog, PouncesFromAfarUnlessItIsHurtBadlyWhileItCrouches) {
    for (const double share : {0.2, 0.3}) {
        Arena game({kPouncingDog});
        const auto dog = game.Enter(kPouncingDog, 14);
        WaitForState(game, *dog, "Pounce");
        EXPECT_GT(dog->curDistanceToTarget, 6);
        game.Run(0.3f);
        game.Hit(*dog, ZombiePart::BodyUpper, dog->totalHP * share);
        game.Run(1.25f);
        EXPECT_EQ(Health() < 1, share < 0.25);
        WaitUntilHurt(game);  // then it bites like any dog
        EXPECT_NEAR(dog->curDistanceToTarget, 2.3f, 0.6f);
    }
}

TEST(Hellhound, BitesHardOnceUnlessItLosesHalfItsHealthBefore) {
    constexpr int kBehindPlayer = 35;
    for (const char* hurtIn : {"", "LeapIn", "Menace"}) {
        PlaceBattle game(test::kCity);
        game.Send(kHellhound, kBehindPlayer);
        game.Begin();
        CheatManager::instance()->SetIsImmortal(false);
        const auto hound = game.FirstEnemy();
        const float began = engine::Time::Now();
        if (*hurtIn) {
            WaitForState(game, *hound, hurtIn);
            Arena::Hit(*hound, ZombiePart::BodyUpper, hound->totalHP * 0.51);
        }
        WaitUntilHurt(game);
        const bool isHeavy = !*hurtIn;
        EXPECT_NEAR(game.Player().maxHP() - game.Player().curHP(), isHeavy ? 12 : 1, 0.01) << hurtIn;
        if (isHeavy) EXPECT_NEAR(engine::Time::Now() - began, 2.5f, 0.1f);
    }
}

TEST(Toad, LashesFromAfarOrBurstsAtThePlayer) {
    for (const int row : {kToad, kBurstingToad}) {
        Arena game({row});
        const auto toad = game.Enter(row, 14);
        WaitUntilHurt(game);
        EXPECT_EQ(toad->isDeadAlready, row == kBurstingToad);
        EXPECT_EQ(toad->curDistanceToTarget > 4, row == kToad);
    }
}

class DeerIn : public testing::TestWithParam<test::Place> {};

TEST_P(DeerIn, GrazesUntilAGunHitsIt) {
    PlaceBattle game(GetParam());
    game.Send(kDeer, kPasture);
    game.Begin();
    const auto deer = game.FirstEnemy();
    WaitForState(game, *deer, "Patrol");
    deer->BeHitWithoutAnim(nullptr, 1, 0);
    float left = 100, right = -100;
    for (int second = 0; second < 30; ++second, game.Run(1))
        left = std::min(left, deer->Position().x), right = std::max(right, deer->Position().x);
    EXPECT_GT(right - left, 2);
    EXPECT_GT(deer->Position().z, 12);

    Arena::Hit(*deer, ZombiePart::BodyUpper, 1);
    WaitForState(game, *deer, "Angry", 2);
    WaitForState(game, *deer, "Thrust", 10);
    WaitForState(game, *deer, "Attack", 6);
}

INSTANTIATE_TEST_SUITE_P(Places, DeerIn,
                         testing::Values(test::kCity, test::kJungle, test::kManor, test::kHarbour,
                                         test::kRailRoad));

TEST(Hedgehog, CurledUpItLosesNothingAndAnswersWithOneVolley) {
    Arena game({kHedgehog});
    const auto hedgehog = game.Enter(kHedgehog, 20);
    game.RunUntil([&] { return hedgehog->IsOutOfReach(); }, "it to curl up", 6);
    game.Hit(*hedgehog, ZombiePart::BodyUpper, 10);
    game.Hit(*hedgehog, ZombiePart::BodyUpper, 10);
    EXPECT_EQ(hedgehog->CurTotalHP(), hedgehog->totalHP);
    WaitUntilHurt(game);
    const double afterFirstSpike = Health();
    game.RunUntil([&] { return !hedgehog->IsOutOfReach(); }, "it to uncurl", 4);
    EXPECT_EQ(Health(), afterFirstSpike);
    game.Hit(*hedgehog, ZombiePart::BodyUpper, 10);
    EXPECT_LT(hedgehog->CurTotalHP(), hedgehog->totalHP);
}

TEST(Crocodile, FreezesWhileSeenAndRushesWhenHit) {
    PlaceBattle game(test::kCity);
    game.Send(kDeer, kPasture);  // the last of a wave does not pretend
    game.Send(kCrocodile, 3);
    game.Begin();
    game.RunUntil([&] { return game.Enemies().size() == 2; }, "the crocodile");
    const auto crocodile = game.Enemies().back();
    const auto metresInASecond = [&] {
        game.Run(1);
        const Vec3 before = crocodile->Position();
        game.Run(1);
        return Distance(before, crocodile->Position());
    };
    game.AimAt(crocodile->Position());
    EXPECT_LT(metresInASecond(), 0.01f);
    game.AimAtTheSky();
    EXPECT_NEAR(metresInASecond(), 2.2f, 0.4f);
    game.AimAt(crocodile->Position());
    EXPECT_LT(metresInASecond(), 0.01f);
    Arena::Hit(*crocodile, ZombiePart::BodyUpper, 1);
    EXPECT_GT(metresInASecond(), 5);
}

TEST(Bat, AHitStopsAWaveThatIsUnderWay) {
    Arena game({kBat});
    const auto bat = game.Enter(kBat);
    WaitForState(game, *bat, "AttackDone");
    game.Run(0.3f);
    game.Hit(*bat, ZombiePart::BodyUpper, 1);
    game.Run(1.5f);
    EXPECT_EQ(Health(), 1);
    WaitUntilHurt(game);
}

TEST(Bat, StaysUprightWhenItIsDrivenOffItsRoute) {
    PlaceBattle game(test::kCity);
    game.Send(kBat, 1);
    game.Begin();
    const auto bat = game.FirstEnemy();
    game.Run(0.6f);
    bat->SetPosition(bat->Position() + bat->Object().Forward() * 2);
    float most = 0;
    for (int frame = 0; frame < 40; ++frame) {
        game.Frame();
        most = std::max(most, Angle(bat->Object().Up(), Vec3::Up()));
    }
    EXPECT_LT(most, 60);
}

TEST(Bat, FollowsItsTimetable) {
    PlaceBattle game(test::kCity);
    game.Send(kBat, 1, "3|2|5|3");
    game.Begin();
    const auto bat = game.FirstEnemy();
    WaitForState(game, *bat, "AttackLoop");
    EXPECT_LT(bat->Position().x, 0);
    game.Run(14);
    EXPECT_GT(bat->Position().x, 1);
}

TEST(Bat, TakesTheFirstAreaWhenItsActionNamesNone) {
    PlaceBattle game(test::kCity);
    game.Send(kBat, 99, "3|77|5");
    game.ExpectError("is not a list of times and areas");
    game.Begin();
    const auto bat = game.FirstEnemy();
    WaitForState(game, *bat, "AttackLoop");
    EXPECT_EQ(bat->AttackAreaRef, AreaManager::GetAttackAreaPosWithIndex(1));
}

TEST(Raven, StrikesOnceInADiveAndReturnsToItsRound) {
    PlaceBattle game(test::kCity);
    game.Send(kRaven, 0);
    game.Begin();
    CheatManager::instance()->SetIsImmortal(false);
    const auto raven = game.FirstEnemy();
    WaitUntilHurt(game);
    EXPECT_LT(Distance(raven->Position(), game.Player().Position()), 2);
    const double afterDive = Health();
    game.Run(6);
    EXPECT_EQ(Health(), afterDive);
    EXPECT_GT(raven->Position().z, 12);
}

TEST(MadGenius, RaisesTheFallenAndCrashesAmongTheLiving) {
    PlaceBattle game(test::kCity);
    game.Equip(0, "AK47");  // it leaves a body whole
    game.Send(kMadGenius, 0, "0|1");
    game.Send(kClerk, 0);
    game.Begin();
    const auto genius = game.FirstEnemy();
    game.RunUntil([&] { return game.Enemies().size() == 2; }, "the clerk");
    const auto clerk = game.Enemies().back().As<ZombieNormalNew>();
    game.RunUntil([&] { return clerk->Position().z < 11; }, "the clerk to pass");
    clerk->SetCurTotalHP(0.01);
    game.AimAt(clerk->bodyPart->fastCollider->GetWorldCenter());
    clerk->SetZombieOnFire(game.Player(), 1e-9, 20, true, ZombiePart::None);
    clerk->CrystalToxicEffect(game.Player(), 1e-9, 20, 0);
    clerk->ForceSlowZombie(0.02f, 60);  // he rises at his usual pace
    game.Shoot();
    EXPECT_TRUE(clerk->isDead());
    EXPECT_FALSE(clerk->beingFire || clerk->beingToxic) << "each tick would kill him anew";
    game.RunUntil([&] { return !clerk->isDead(); }, "the revival", 10);
    EXPECT_EQ(clerk->CurTotalHP(), clerk->totalHP / 2);

    Arena::Hit(*genius, ZombiePart::BodyUpper, genius->totalHP);
    game.RunUntil([&] { return genius->isDespawned; }, "the crash", 10);
    EXPECT_NEAR(clerk->CurTotalHP() / clerk->totalHP, 0.3, 0.001);

    game.Run(1);
    Arena::Hit(*clerk, ZombiePart::BodyUpper, clerk->totalHP / 10);
    game.Run(0.1f);
    const auto bars = EffectPoolManager::instance()->GetHPBarByGo(clerk->Object());
    EXPECT_TRUE(bars->zombieHP->IsActive());
    Arena::Hit(*clerk, ZombiePart::BodyUpper, clerk->totalHP);
    game.Run(0.1f);
    EXPECT_FALSE(bars->zombieHP->IsActive()) << "he is dead again";
}

TEST(MadGenius, FallsOnThoseBelowHim) {
    Arena game({kMadGenius, kClerk});
    const auto genius = game.Enter(kMadGenius, 12);
    WaitForState(game, *genius, "Attack");
    const auto below = game.Enter(kClerk, 12);
    game.Hold(*below, genius->Position().Flat());
    const Vec3 before = genius->Position();
    Vec3 last = before;
    Arena::Hit(*genius, ZombiePart::BodyUpper, genius->totalHP);
    const auto hasCrashed = [&] {
        if (!genius->isDespawned) last = genius->Position();
        return genius->isDespawned || last.y < 0.5f;
    };
    game.RunUntil(hasCrashed, "the crash", 10);
    EXPECT_LT(Distance(last.Flat(), before.Flat()), 0.5f);
}

TEST(MadGenius, ThrowsNothingThatWasShotOutOfHisHand) {
    Arena game({kMadGenius});
    const auto genius = game.Enter(kMadGenius);
    WaitForState(game, *genius, "Attack");
    genius->Object().GetBelow<EquipmentNew>()->BeHit(1000, false);
    WaitForState(game, *genius, "TakeOut", 2);
    game.Run(1.5f);
    EXPECT_EQ(Health(), 1);
    WaitUntilHurt(game);
}

class Beast : public testing::TestWithParam<int> {};

TEST_P(Beast, GoesOnAfterBeingFrozenHeldPushedAndThrown) {
    Arena game({GetParam()});
    const auto beast = game.Enter(GetParam(), 25);
    game.Run(1);
    beast->FreezeZombie("ice", nullptr);
    game.Run(0.3f);
    const Vec3 frozenAt = beast->Position();
    game.Run(1);
    EXPECT_LT(Distance(beast->Position(), frozenAt), 0.05f);
    beast->UnfreezeZombie("ice");
    beast->LockZombieInDuration(1, {}, false, nullptr);
    game.Run(1.5f);
    beast->PushBack(Vec3::Forward(), 2);
    game.Run(1);
    beast->ThrowUp(1);
    game.Run(2);
    WaitUntilHurt(game);
}

TEST_P(Beast, LivesAgainAfterDyingFrozen) {
    Arena game({GetParam()});
    const auto beast = game.Enter(GetParam(), 25);
    const auto box = beast->Get<engine::BoxCollider>();
    const bool wasTrigger = box->IsTrigger();
    game.Run(1);
    beast->FreezeZombie("ice", nullptr);
    game.Run(0.2f);
    game.Hit(*beast, ZombiePart::BodyUpper, 1000);
    game.WaitUntilGone(*beast);
    game.EnterAgain(*beast, GetParam(), 14);
    EXPECT_EQ(box->IsTrigger(), wasTrigger);
    WaitUntilHurt(game);
}

INSTANTIATE_TEST_SUITE_P(Rows, Beast,
                         testing::Values(kPouncingDog, kBat, kToad, kDeer, kHedgehog, kCrocodile, kRaven,
                                         kMadGenius),
                         testing::PrintToStringParamName());

}  // namespace
