// The trick of each kind that crawls or swims.
#include <algorithm>
#include <map>
#include <set>

#include "battle/gameplay.h"
#include "battle/level/way_point_path.h"
#include "engine/animation/animator.h"
#include "engine/render/solids.h"
#include "skills/frame/holds.h"
#include "terms/skill_type.h"
#include "tests/places/place_battle.h"
#include "tests/support/arena.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena, test::PlaceBattle;

constexpr int kWalker = 2, kScarab = 100, kLeech = 102, kSnail = 104, kSpider = 106, kHangingSpider = 107,
              kBeetle = 110, kWorm = 112, kPiranhas = 114, kParasite = 116, kGecko = 118, kShark = 120;
constexpr auto kUpTheLeftPost = "-7,3.2,11", kOverTheRightPost = "7,3.2,11|2,5,11";

bool Plays(const ZombieBase& enemy, engine::NameHash state) {
    return enemy.GetAnimator()->State().name == state;
}

bool AHitHurts(ZombieBase& enemy) {
    const double before = enemy.CurTotalHP();
    Arena::Hit(enemy, ZombiePart::BodyUpper, 1);
    return enemy.CurTotalHP() < before;
}

void WaitForBlow(test::GunBattle& game) {
    const double before = game.Player().CurrentHpRate();
    game.RunUntil([&] { return game.Player().CurrentHpRate() < before; }, "a blow");
}

TEST(Scarab, ComesBackOnItsFeet) {
    Arena game({kScarab});
    const auto scarab = game.Enter(kScarab);
    game.Hit(*scarab, ZombiePart::BodyUpper, 1000);
    game.Run(0.2f);
    EXPECT_LT(scarab->Object().Up().y, -0.9f);
    game.WaitUntilGone(*scarab);
    game.EnterAgain(*scarab, kScarab);
    WaitForBlow(game);
    EXPECT_GT(scarab->Object().Up().y, 0.9f);
}

TEST(Leech, WeavesAndDiesOfItsAttack) {
    Arena game({kLeech});
    const auto leech = game.Enter(kLeech, 18);
    float left = 0, right = 0;
    const float middle = leech->Position().x;
    const auto isNear = [&] {
        left = std::min(left, leech->Position().x - middle),
        right = std::max(right, leech->Position().x - middle);
        return leech->curDistanceToTarget < 4;
    };
    game.RunUntil(isNear, "the leech");
    EXPECT_GT(right - left, 1.5f);
    EXPECT_FALSE(leech->CheckAimablePart(*leech->bodyPart));
    WaitForBlow(game);
    EXPECT_TRUE(leech->isDeadAlready);
}

TEST(Snail, LosesNothingInItsShell) {
    Arena game({kSnail});
    const auto snail = game.Enter(kSnail, 15);
    game.RunUntil([&] { return snail->IsOutOfReach(); }, "it to hide", 6);
    EXPECT_FALSE(AHitHurts(*snail));
    game.RunUntil([&] { return !snail->IsOutOfReach(); }, "it to come out", 3);
    EXPECT_TRUE(AHitHurts(*snail));
}

TEST(Snail, ComesOutHoweverSlowItIs) {
    Arena game({kSnail});
    const auto snail = game.Enter(kSnail, 8);
    Holds::Begin(*snail, {.kind = Hold::Slow, .seconds = 100, .strength = 0.3}, game.Player());
    game.RunUntil([&] { return snail->IsOutOfReach(); }, "it to hide", 20);
    game.RunUntil([&] { return !snail->IsOutOfReach(); }, "it to come out", 5);
}

TEST(Worm, DivesWhenItHasLostMoreThanAQuarter) {
    Arena game({kWorm});
    const auto worm = game.Enter(kWorm, 18);
    EXPECT_FALSE(AHitHurts(*worm)) << "in its first burrow";
    game.RunUntil([&] { return !worm->IsOutOfReach(); }, "it to come up", 5);
    const Vec3 first = worm->Position();
    game.Hit(*worm, ZombiePart::BodyUpper, worm->totalHP * 0.24);
    game.Run(1);
    EXPECT_FALSE(worm->IsOutOfReach());
    game.Hit(*worm, ZombiePart::BodyUpper, worm->totalHP * 0.02);
    game.Run(0.2f);
    EXPECT_FALSE(AHitHurts(*worm));
    game.RunUntil([&] { return !worm->IsOutOfReach(); }, "it to come up again", 8);
    EXPECT_NEAR(Distance(worm->Position(), first), 4.5f, 1);
}

// In its shell, under the ground, or behind its guard.
class OutOfReach : public testing::TestWithParam<Hold::Kind> {};

TEST_P(OutOfReach, WhoHasBurntUpThereDiesSoon) {
    constexpr int kEliteJumper = 178;
    for (const int row : {kSnail, kWorm, kEliteJumper}) {
        SCOPED_TRACE(row);
        Arena game({row});
        const auto enemy = game.Enter(row, 15);
        game.RunUntil([&] { return enemy->IsOutOfReach(); }, "it to hide", 10);
        enemy->SetCurTotalHP(1);
        for (const Hold::Kind kind : {GetParam(), Hold::Burn})
            Holds::Begin(*enemy, {.kind = kind, .seconds = 2, .strength = 1}, game.Player());
        game.Run(1);
        EXPECT_TRUE(enemy->isDead());
        game.RunUntil([&] { return enemy->isDeadAlready; }, "its death", 12);
    }
}
INSTANTIATE_TEST_SUITE_P(Held, OutOfReach, testing::Values(Hold::Stun, Hold::Lift));

TEST(Parasite, IsSafeUntilItsHostFalls) {
    Arena game({kWalker, kParasite});
    const auto host = game.Enter(kWalker, 14), rider = game.Enter(kParasite, 17),
               late = game.Enter(kParasite, 22);
    game.RunUntil([&] { return rider->IsOutOfReach(); }, "the ride", 5);
    game.Run(3);
    EXPECT_LT(Distance(rider->Position(), host->headPart->Position()), 0.5f);
    EXPECT_FALSE(AHitHurts(*rider));
    EXPECT_FALSE(rider->CheckAimablePart(*rider->headPart));
    EXPECT_FALSE(late->IsOutOfReach()) << "one host carries one";
    game.Hit(*host, ZombiePart::Head, 1000);
    game.Run(1.5f);
    EXPECT_LT(rider->Position().y, 0.3f);
    EXPECT_FALSE(Gameplay::instance()->ContainKeyParasiticTarget(*rider));
    EXPECT_TRUE(rider->CheckAimablePart(*rider->headPart)) << "guns that lock on find it";
    EXPECT_TRUE(AHitHurts(*rider));
}

TEST(Parasite, ComesDownFromAHostWhoDiesInTheAir) {
    Arena game({kWalker, kParasite});
    const auto host = game.Enter(kWalker, 14), rider = game.Enter(kParasite, 17);
    game.RunUntil([&] { return rider->IsOutOfReach(); }, "the ride", 5);
    Holds::Begin(*host, {.kind = Hold::Lift}, game.Player());
    Holds::Raise(*host, 3);
    game.Run(0.2f);
    EXPECT_GT(rider->Position().y, 3);
    game.Hit(*host, ZombiePart::Head, 1000);
    game.Run(1.5f);
    EXPECT_LT(rider->Position().y, 0.3f);
}

TEST(Gecko, ShowsItselfWhenHitAndWhenItStrikes) {
    Arena game({kGecko});
    const auto gecko = game.Enter(kGecko, 14);
    const auto fade = [&] { return gecko->mainMesh->OwnMaterial().Number("_Fade"); };
    EXPECT_GT(fade(), 0.5f);
    game.Hit(*gecko, ZombiePart::BodyUpper, 1);
    game.Run(0.35f);
    EXPECT_LT(fade(), 0.1f);
    game.Run(1.5f);
    EXPECT_GT(fade(), 0.5f);
    WaitForBlow(game);
    game.Run(0.3f);
    EXPECT_LT(fade(), 0.1f);
}

TEST(Piranhas, AreHitOnlyInTheAir) {
    PlaceBattle game(test::kHarbour);
    game.Send(kPiranhas, 10);
    game.Begin();
    const auto swarm = game.FirstEnemy();
    game.RunUntil([&] { return Plays(*swarm, "SwimAround"); }, "it to circle", 3);
    EXPECT_NEAR(swarm->Position().y, -0.35f, 0.02f);
    EXPECT_FALSE(AHitHurts(*swarm));
    game.Run(0.1f);
    EXPECT_TRUE(Plays(*swarm, "Bubble")) << "a shot brings it on";
    game.RunUntil([&] { return Plays(*swarm, "Attack"); }, "its attack", 20);
    EXPECT_TRUE(AHitHurts(*swarm));
    game.RunUntil([&] { return Plays(*swarm, "Bubble"); }, "it to go back", 3);
    EXPECT_GT(swarm->Position().y, 0) << "in the flood on the quay";
}

TEST(Piranhas, LeapOnAfterASkillHasLiftedThem) {
    PlaceBattle game(test::kHarbour);
    game.Send(kPiranhas, 10);
    game.Begin();
    const auto swarm = game.FirstEnemy();
    game.RunUntil([&] { return Plays(*swarm, "Move"); }, "its leaps", 20);
    game.Run(0.5f);
    swarm->StartZeroGravityEffect();
    game.Run(1);
    swarm->FloatingInAir(false);
    swarm->EndZeroGravityEffect();
    WaitForBlow(game);
}

TEST(Piranhas, CanBeginAnewWhileTheySwim) {
    PlaceBattle game(test::kHarbour);
    game.Send(kPiranhas, 10);
    game.Begin();
    const auto swarm = game.FirstEnemy();
    game.RunUntil([&] { return Plays(*swarm, "SwimAround"); }, "it to circle", 3);
    swarm->GetAnimator()->BeginAnew();
    game.Run(0.1f);
    const engine::Vec3 place = swarm->Position();
    game.Run(3);
    EXPECT_EQ(swarm->Position(), place) << "the last state still moves it";
}

TEST(Shark, ComesOutOfTheWaterAndLeapsAgainAndAgain) {
    PlaceBattle game(test::kHarbour);
    game.Send(kShark, 10);
    game.Begin();
    const auto shark = game.FirstEnemy();
    for (int leap = 0; leap < 3; ++leap) {
        game.RunUntil([&] { return shark->Position().y > 1.3f && shark->curDistanceToTarget < 2; }, "a leap",
                      20);
        game.RunUntil([&] { return shark->curDistanceToTarget > 5; }, "it to swim off", 5);
        shark->CheckStuck();
        EXPECT_FALSE(shark->CheckStuckPosition()) << "it comes by again";
    }
}

TEST(Shark, NeedsNoRoomToCircle) {
    Arena game({kShark});
    game.Enter(kShark, 3);
    WaitForBlow(game);
    WaitForBlow(game);
}

TEST(Climber, GoesWithoutARouteThatIsMalformed) {
    PlaceBattle game(test::kCity);
    game.Send(kBeetle, 0, "1,2|x");
    game.ExpectError("has no route");
    game.Begin();
    const auto beetle = game.FirstEnemy();
    game.RunUntil([&] { return Plays(*beetle, "Attack"); }, "its leap", 20);
}

TEST(Climber, IsNotHeldUpByAWayPoint) {
    for (const int row : {kSpider, kGecko, kBeetle}) {
        Arena game({row});
        const auto climber = game.Enter(row, 20);
        game.Run(1);
        if (row != kSpider) climber->SetAction("");
        const auto point = engine::SceneObject::Create("Way point");
        point->SetPosition(climber->Position() + Vec3{4, 0, -1});
        point->Add<WayPointPath>()->myType = WayPointPath::MyType::Jump;
        climber->SetWayPoint(point);
        WaitForBlow(game);
    }
}

class Crawlers : public testing::TestWithParam<int> {};

TEST_P(Crawlers, GoOnAfterWhatCardsDoToThem) {
    Arena game({GetParam()});
    const auto enemy = game.Enter(GetParam(), 20);
    game.Run(1);
    enemy->FreezeZombie("ice", {});
    game.Run(0.5f);
    const Vec3 frozenAt = enemy->Position();
    game.Run(1);
    EXPECT_LT(Distance(enemy->Position(), frozenAt), 0.05f);
    enemy->UnfreezeZombie("ice");
    enemy->LockZombie(false, {});
    game.Run(1);
    enemy->UnlockZombie();
    game.Run(0.5f);
    enemy->PushBack(Vec3::Forward(), 1);
    game.Run(1);
    enemy->ThrowUp(1);
    game.Run(2);
    WaitForBlow(game);
    if (enemy->isDeadAlready) return;
    game.RunUntil([&] { return !enemy->IsOutOfReach(); }, "it to be in reach");
    enemy->BeHitSkill({.player = game.Player(),
                       .part = ZombiePart::BodyUpper,
                       .skill = AnimSkill::Fire,
                       .damage = 1000,
                       .pointHit = enemy->Position(),
                       .dir = Vec3::Forward(),
                       .skillType = Skill_Type::Fire,
                       .isRagdoll = true});
    game.WaitUntilGone(*enemy);
}

TEST_P(Crawlers, AreGoneSoonAfterDyingFrozen) {
    Arena game({GetParam()});
    const auto enemy = game.Enter(GetParam(), 20);
    game.Run(1);
    game.RunUntil([&] { return !enemy->IsOutOfReach(); }, "it to be in reach");
    enemy->FreezeZombie("ice", {});
    game.Run(0.2f);
    game.Hit(*enemy, ZombiePart::BodyUpper, 1000);
    game.Run(0.1f);
    if (enemy->GetAnimator()->IsEnabled()) {
        EXPECT_GT(enemy->GetAnimator()->Speed(), 0) << "its last clip plays";
    }
    game.WaitUntilGone(*enemy);
}

TEST_P(Crawlers, FallToARealGun) {
    const int row = GetParam();
    const bool swims = row == kPiranhas || row == kShark;
    PlaceBattle game(swims ? test::kHarbour : test::kCity);
    game.Send(row, swims ? 11 : 0,
              row == kSpider          ? kUpTheLeftPost
              : row == kHangingSpider ? kOverTheRightPost
                                      : "");
    game.Equip(0, "AK47");
    game.Begin();
    const auto enemy = game.FirstEnemy();
    if (row == kSpider || row == kHangingSpider)
        game.RunUntil([&] { return Plays(*enemy, "Attack"); }, "it to climb");
    game.Play("call CheatManager.SetBotFights true");
    game.RunUntil([&] { return enemy->isDead(); }, "the bot to kill it", 60);
}

INSTANTIATE_TEST_SUITE_P(Rows, Crawlers,
                         testing::Values(kScarab, kLeech, kSnail, kSpider, kHangingSpider, kBeetle, kWorm,
                                         kPiranhas, kParasite, kGecko, kShark),
                         testing::PrintToStringParamName());

class Climbers : public testing::TestWithParam<test::Place> {};

TEST_P(Climbers, FindTheirWaysInEveryPlace) {
    PlaceBattle game(GetParam());
    game.Send(kSpider, 0, kUpTheLeftPost);
    game.Send(kHangingSpider, 1, kOverTheRightPost);
    game.Send(kBeetle, 2, kUpTheLeftPost);
    game.Send(kGecko, 3, kOverTheRightPost);
    game.Begin();
    game.RunUntil([] { return PlaceBattle::Enemies().size() == 4; }, "all four");
    const auto all = game.Enemies();
    std::map<int, float> highest;
    std::set<int> attacked;
    const auto allHaveAttacked = [&] {
        for (const auto& enemy : all) {
            highest[enemy->zombieID] =
                std::max(highest[enemy->zombieID], enemy->isDeadAlready ? 0 : enemy->Position().y);
            if (Plays(*enemy, "Attack")) attacked.insert(enemy->zombieID);
        }
        return attacked.size() == all.size();
    };
    game.RunUntil(allHaveAttacked, "their attacks", 45);
    EXPECT_GT(highest[kBeetle], 3);
    EXPECT_GT(highest[kGecko], 4.9f);
    const auto one = [&](int row) {
        return *std::ranges::find(all, row, [](const auto& enemy) { return enemy->zombieID; });
    };
    EXPECT_GT(one(kSpider)->Object().Up().x, 0.95f) << "it stands on the post";
    EXPECT_GT(one(kGecko)->Object().Up().y, 0.95f);
    game.RunUntil([&] { return one(kHangingSpider)->Position().y < 2.7f; }, "it to come down its thread", 10);
    game.RunUntil([&] { return one(kHangingSpider)->Position().y > 4.9f; }, "it to go up again", 10);
}

INSTANTIATE_TEST_SUITE_P(Places, Climbers,
                         testing::Values(test::kCity, test::kJungle, test::kManor, test::kHarbour,
                                         test::kRailRoad));

}  // namespace
