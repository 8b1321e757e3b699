#include "battle/gameplay.h"
#include "core/stuck_report.h"
#include "engine/animation/animator.h"
#include "engine/data/settings_store.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "terms/d_layer.h"
#include "tests/support/arena.h"
#include "zombies/zombie_normal_new.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena;
using enum ZombiePart;

bool IsIn(const ZombieBase& enemy, std::string_view state) {
    return enemy.GetAnimator()->State().name == state;
}

float MetresWalked(Arena& game, const ZombieBase& enemy, float seconds) {
    const Vec3 from = enemy.Position();
    game.Run(seconds);
    return Distance(from, enemy.Position());
}

TEST(Walker, EachLookHasItsGaitAndSpeed) {
    Arena game({1, 2, 3});
    for (const auto& [row, gait] :
         {std::pair{2, MoveSuperType::Walk}, {3, MoveSuperType::WalkFast}, {1, MoveSuperType::Run}}) {
        const auto enemy = game.Enter(row, 9).As<ZombieNormalNew>();
        game.Run(1);
        EXPECT_EQ(enemy->moveSuperType, gait);
        EXPECT_NEAR(MetresWalked(game, *enemy, 1), enemy->originalSpeed, 0.15f);
        enemy->DeadImmediately();
    }
}

TEST(Walker, EveryWayInEndsOnTheGroundAndWalking) {
    Arena game;
    using enum AppearanceType;
    for (const AppearanceType way : {ClimbUp, Falldown, Angry, Jump_Any_Height, Broken_Ceiling}) {
        SCOPED_TRACE(engine::ToText(way));
        const auto enemy = game.Enter(1, 9, 0, way);
        EXPECT_TRUE(enemy->CCImmune());
        game.RunUntil([&] { return IsIn(*enemy, "Run"); }, "its first step", 5);
        EXPECT_FALSE(enemy->CCImmune());
        EXPECT_NEAR(enemy->Position().y, 0, 0.3f);
        enemy->DeadImmediately();
        game.WaitUntilGone(*enemy);
    }
}

TEST(Walker, HitsCountByThePartThatTheyMeet) {
    Arena game;
    const auto enemy = game.Enter(1);
    game.Hit(*enemy, Head, 10);
    EXPECT_EQ(enemy->CurTotalHP(), 85);
    game.Hit(*enemy, LeftArmBelow, 10);
    EXPECT_EQ(enemy->CurTotalHP(), 75);
    EXPECT_NEAR(enemy->curLArmHP, 30, 1e-4);

    enemy->SetCurTotalHP(1000);
    for (const ZombiePart limb : {LeftArmUpper, RightArmUpper}) game.Hit(*enemy, limb, 41);
    EXPECT_FALSE(enemy->isDead());
    game.Hit(*enemy, LeftLegUpper, 41);
    EXPECT_TRUE(enemy->isDead()) << "of its third limb";
}

TEST(Walker, FlinchesAndWalksOnEvenUnderSteadyFire) {
    Arena game({2});
    const auto enemy = game.Enter(2, 9);
    game.Run(1);
    game.Hit(*enemy, BodyUpper, 1);
    game.Run(0.15f);
    EXPECT_TRUE(IsIn(*enemy, "Hit"));
    EXPECT_LT(MetresWalked(game, *enemy, 0.2f), 0.02f);

    float walked = 0;
    for (int shot = 0; shot < 60; ++shot) {
        game.Hit(*enemy, BodyUpper, 0.1);
        walked += MetresWalked(game, *enemy, 0.1f);
    }
    EXPECT_GT(walked, 1);
}

TEST(Walker, StrikesOnceInItsIntervalAlsoWhenItCrawls) {
    for (const bool crawls : {false, true}) {
        Arena game;
        const auto enemy = game.Enter(1, 4).As<ZombieNormalNew>();
        if (crawls) game.Hit(*enemy, RightLegBelow, 41);
        const auto health = [&] { return game.Player().CurrentHpRate(); };
        game.RunUntil([&] { return health() < 1; }, "a blow", 10);
        const double blow = 1 - health();
        game.Run(5);
        EXPECT_NEAR(1 - health(), 3 * blow, 1e-6);
        EXPECT_EQ(enemy->bodyState == BodyState::LostLeg, crawls);
        EXPECT_EQ(enemy->HeadPosition().y < 1, crawls);
        EXPECT_GT(engine::Camera::Main()->ToScreen(enemy->HeadPosition()).y, 0) << "in view";
    }
}

TEST(Walker, ADeathCountsOnceAndTheBodyFalls) {
    Arena game;
    const auto enemy = game.Enter(1);
    int deaths = 0;
    enemy->OnZombieDie.Add([&] { ++deaths; });
    game.Hit(*enemy, BodyUpper, 100);
    game.Run(2);
    enemy->Dead(Head, AnimSkill::None, AnimStrength::Normal);
    EXPECT_EQ(deaths, 1);
    EXPECT_LT(enemy->HeadPosition().y, 0.8f);
    EXPECT_GT(enemy->HeadPosition().y, -0.1f);
    game.WaitUntilGone(*enemy);
    EXPECT_EQ(Gameplay::instance()->currentZombieDestroyed, 1);
}

// Once his clip plays, nothing can.
TEST(Walker, WhoIsThrownUpBeforeHeHasComeInLandsOnTheGround) {
    Arena game;
    using enum AppearanceType;
    for (const AppearanceType way : {Normal, ClimbUp, Falldown, Angry, Jump_Any_Height, Broken_Ceiling}) {
        const auto enemy = game.Enter(1, 9).As<ZombieNormalNew>();
        enemy->animator->BeginAnew();
        enemy->StartAction(enemy->zombieID, way, enemy->Position(), 0, 180);
        enemy->ThrowUp(1);
        game.Run(0.3f);
        EXPECT_TRUE(enemy->isThrowUp);
        game.Run(4);
        EXPECT_NEAR(enemy->Position().y, 0, 0.3f) << engine::ToText(way);
        enemy->DeadImmediately();
        game.WaitUntilGone(*enemy);
    }
}

TEST(Walker, OneThatDiedStunnedOrUnderATextureComesBackAsNew) {
    Arena game;
    const auto enemy = game.Enter(1, 9);
    game.Run(0.5f);
    enemy->FreezeZombie("stun", engine::SceneObject::Create("Stars"));
    enemy->SetTexture(nullptr, 0, 100);
    EXPECT_LT(MetresWalked(game, *enemy, 0.5f), 0.05f);
    game.Hit(*enemy, BodyUpper, 100);
    game.WaitUntilGone(*enemy);

    game.EnterAgain(*enemy, 1, 9);
    EXPECT_FALSE(enemy->beingFrozen);
    EXPECT_GT(MetresWalked(game, *enemy, 1.5f), 2);
}

TEST(Walker, OneThatIsStuckOutOfSightGoesInEveryLife) {
    Arena game;
    const auto enemy = game.Enter(1, 9);
    const auto wall = engine::SceneObject::Create("Wall");
    wall->SetLayer(engine::Index(DLayer::Ground));
    wall->SetPosition(Lerp(game.Player().Position(), enemy->Position(), 0.5f));
    wall->Add<engine::BoxCollider>()->SetSize({4, 6, 4});
    for (int life = 0; life < 2; ++life) {
        if (life > 0) game.EnterAgain(*enemy, 1, 9);
        game.ExpectError("is stuck");
        enemy->StopMove();
        game.RunUntil([&] { return enemy->isDespawned; }, "the stuck one to go", 25);
    }
    StuckReport report;
    engine::FromJson(report, engine::SettingsStore::GetText(StuckReport::KEY));
    ASSERT_EQ(report.Battles.size(), 1u);
    EXPECT_EQ(report.Battles[0].Zombies.size(), 1u);
}

TEST(Walker, OneBeforeThePlayerIsNotStuckWhileTheViewIsBehindAWall) {
    Arena game;
    const auto enemy = game.Stand(3);
    const Vec3 eye = game.Player().Position(), ahead = (enemy->Position() - eye).Flat().Normalized();
    const auto wall = engine::SceneObject::Create("Wall");
    wall->SetLayer(engine::Index(DLayer::Ground));
    wall->SetPosition(eye + ahead * 10);
    wall->Add<engine::BoxCollider>()->SetSize({4, 6, 4});
    game.Player().mainCamera->SetPosition(eye + ahead * 20);
    enemy->CheckStuck();  // notes his place
    EXPECT_FALSE(enemy->CheckStuck());
}

// Whatever has made him so: the battle would have no end.
TEST(Walker, OneInSightWhomNothingCanHurtGoesAfterAMinute) {
    Arena game;
    const auto enemy = game.Enter(1, 9);
    enemy->SetCurTotalHP(0);  // no hit that could kill him
    game.Run(55);
    EXPECT_FALSE(enemy->isDespawned);
    game.ExpectError("is stuck");
    game.WaitUntilGone(*enemy);
}

TEST(Walker, TheNormalOfAHeadHitPointsOutOfTheHead) {
    Arena game;
    const auto enemy = game.Enter(1);
    const Vec3 side = enemy->Object().Right(), target = enemy->headCollider->GetWorldCenter() + side * 0.12f,
               eye = game.Player().Position();
    std::vector<BulletHit> hits;
    int passed = 0;
    bool isBlocked = false;
    ASSERT_TRUE(enemy->IsBulletHit(eye, eye + (target - eye) * 2, 0, hits, 1, false, passed, isBlocked));
    EXPECT_TRUE(enemy->isHeadshot);
    EXPECT_GT(Dot(hits.at(0).normal, side), 0.3f);
}

TEST(Walker, FireGrowsAndASlowReturnsToTheForcedOne) {
    Arena game({2});
    const auto enemy = game.Enter(2, 12);
    enemy->ForceSlowZombie(0.5f, -1);
    enemy->SlowZombie(0.2f, 0.3f);
    game.Run(0.5f);
    EXPECT_FLOAT_EQ(enemy->moveSpeed, enemy->originalSpeed * 0.5f);

    enemy->SetZombieOnFire(game.Player(), 100, None);
    game.RunUntil([&] { return enemy->CurTotalHP() < 90; }, "two ticks", 1);
    EXPECT_NEAR(enemy->CurTotalHP(), 100 - 5 - 5.5, 1e-4);
    game.WaitUntilGone(*enemy);
}

TEST(SkeletonBuilder, GivesABareFigureAllItsParts) {
    engine::test::Game game;
    const auto figure = engine::SceneObject::CreateInert("Holder");
    const auto bare = engine::Template::Named("Prefab/Street/Punk")->Clone(figure.Get());
    bare->Add<ZombieNormalNew>();
    const auto builder = bare->Add<FastCollider>();
    for (int twice = 0; twice < 2; ++twice) builder->AddColliderFast();

    ZombiePart parts = None;
    for (const auto& detector : bare->GetAllBelow<ZombiePartDetectOnHit>(true)) parts |= detector->part;
    EXPECT_EQ(engine::Index(parts), 2047);
    EXPECT_EQ(builder->countNode, 14);
    EXPECT_NEAR(bare->Find<FastCollider>("Root/Pelvis/Spine/Chest/Neck/Head")->GetWorldCenter().y, 1.95f,
                0.05f);
}

}  // namespace
