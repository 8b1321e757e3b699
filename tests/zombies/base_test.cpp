// What all enemies share: the ways to hurt them, their conditions, being pulled, and being seen.
#include <map>

#include "battle/gameplay.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "engine/data/resources.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/scene/bones.h"
#include "engine/scene/template.h"
#include "skills/abilities/sp_ab.h"
#include "terms/d_layer.h"
#include "terms/skill_type.h"
#include "tests/support/arena.h"
#include "zombies/zombie_traits.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena;

constexpr int kPlain = 2, kClassic = 7, kSlow = 104;

// ---- Damage

TEST(EnemyDamage, OneWithoutAReactionStillKillsWithAllThatFollows) {
    Arena game;
    const auto enemy = game.Enter(1, 9);
    EXPECT_TRUE(enemy->BeHitWithoutAnim(game.Player(), 60, 0));
    game.Frame();
    EXPECT_EQ(enemy->CurTotalHP(), 40);
    EXPECT_EQ(enemy->behitCount, 0);

    EXPECT_TRUE(enemy->BeHitWithoutAnim(game.Player(), 60, 500));
    EXPECT_FALSE(enemy->BeHitWithoutAnim(game.Player(), 60, 0));
    game.WaitUntilGone(*enemy);
    EXPECT_EQ(Gameplay::instance()->currentZombieDestroyed, 1);
}

TEST(EnemyDamage, NobodyLivesOnWithLessThanAPoint) {
    constexpr double kDamage = 20;
    using Way = void (*)(Arena&, ZombieBase&);
    const Way ways[] = {
        [](Arena& game, ZombieBase& enemy) { game.Hit(enemy, ZombiePart::BodyUpper, kDamage); },
        [](Arena& game, ZombieBase& enemy) {
            enemy.BeHitSkill({.player = game.Player(), .part = ZombiePart::BodyUpper, .damage = kDamage});
        },
        [](Arena& game, ZombieBase& enemy) { enemy.BeHitWithoutAnim(game.Player(), kDamage, 0); }};
    Arena game;
    for (const Way& hit : ways) {
        const auto enemy = game.Enter(1, 9);
        game.MakeTough(*enemy);
        enemy->SetCurTotalHP(2 * kDamage + 0.6);
        hit(game, *enemy);
        EXPECT_FALSE(enemy->isDead());
        hit(game, *enemy);
        EXPECT_TRUE(enemy->isDead());
        game.WaitUntilGone(*enemy);
    }
}

TEST(EnemyDamage, TheGrenadesOfOneGunDoWhatTheirAbilitySays) {
    struct Grenades : SpAb {
        void FindZombies(engine::SceneObject*, Vec3) override {}
        void OnFirstHit(PlayerController&, engine::SceneObject*, Vec3, bool) override {}
        void OnFirstHit(PlayerController&) override {}
    } ability;
    SkillSpAbConfig config;
    config.totalDam = 3;
    ability.fireSpABConfig = &config;
    Arena game;
    const auto enemy = game.Enter(1, 9);
    for (const int gun : {-1, 19}) {
        ability.GunId = gun;
        SkillHit hit{.player = game.Player(),
                     .damage = 1e6,
                     .skillType = Skill_Type::FireMiniGrenade,
                     .spab = &ability};
        enemy->CheckShowDamageInfo(hit);
        EXPECT_EQ(hit.damage, gun == 19 ? 3 : 1e6);
    }
}

// ---- Conditions

TEST(EnemyConditions, PoisonTakesItsShareUntilItsTimeIsUp) {
    Arena game({kPlain});
    const auto enemy = game.Enter(kPlain, 18);
    const double whole = enemy->TotalHP();
    enemy->CrystalToxicEffect(game.Player(), 0, 1, 0.1);
    game.Run(3);
    EXPECT_FALSE(enemy->beingToxic);
    EXPECT_NEAR(enemy->CurTotalHP(), whole * 0.95 * 0.95, 1e-6);
}

TEST(EnemyConditions, OneThatIsDrainedInItsShellDiesWhenItComesOut) {
    for (const bool burns : {true, false}) {
        SCOPED_TRACE(burns ? "fire" : "poison");
        Arena game({kSlow});
        const auto snail = game.Enter(kSlow, 15);
        game.RunUntil([&] { return snail->IsOutOfReach(); }, "the snail to hide", 30);
        if (burns)
            snail->SetZombieOnFire(game.Player(), snail->TotalHP(), 0.5f, true, ZombiePart::None);
        else
            snail->CrystalToxicEffect(game.Player(), snail->TotalHP(), 0.5f, 0);
        game.RunUntil([&] { return snail->isDespawned; }, "its body to go", 20);
        EXPECT_EQ(Gameplay::instance()->currentZombieDestroyed, 1);
    }
}

TEST(EnemyConditions, TheEndOfASlowDoesNotBreakTheIce) {
    Arena game({kClassic});
    const auto enemy = game.Enter(kClassic, 18);
    game.Run(1);
    for (const bool isForced : {false, true}) {
        isForced ? enemy->ForceSlowZombie(0.5f, -1) : enemy->SlowZombie(0.5f, 0.2f);
        enemy->FreezeZombie("ice", nullptr);
        if (isForced) enemy->ForceUnSlowZombie();
        game.Run(0.5f);
        const Vec3 place = enemy->Position();
        enemy->UnfreezeZombie("stun");
        game.Run(1);
        EXPECT_LT(Distance(place, enemy->Position()), 0.05f);
        EXPECT_LT(enemy->moveSpeed, 0.1f * enemy->originalSpeed);
        enemy->UnfreezeZombie("ice");
        EXPECT_FLOAT_EQ(enemy->moveSpeed, enemy->originalSpeed);
    }
}

TEST(EnemyConditions, EachOneEndsAtItsUsualPace) {
    using Step = std::function<void(ZombieBase&)>;
    const struct {
        const char* name;
        Step begin, end;
        float share;
    } kConditions[] = {
        {"a slow that keeps the gait", [](ZombieBase& z) { z.SlowNotChangeMoveType(0.5f, 1); }, {}, 0.5f},
        {"slow actions", [](ZombieBase& z) { z.SlowZombieActionSpeed(0.25f); },
         &ZombieBase::RestoreZombieActionSpeed, 0.75f},
        {"a lock", [](ZombieBase& z) { z.LockZombieInDuration(1, nullptr, true, nullptr); }, {}, 0},
        {"ice", [](ZombieBase& z) { z.DoFreezeSkill(Arena::Player(), 1); }, {}, 0},
    };
    Arena game({kPlain, kClassic});
    for (const int row : {kPlain, kClassic}) {
        for (const auto& condition : kConditions) {
            SCOPED_TRACE(std::to_string(row) + ", " + condition.name);
            const auto enemy = game.Enter(row, 18);
            game.Run(1);
            const float usual = enemy->moveSpeed;
            condition.begin(*enemy);
            game.Run(0.5f);
            EXPECT_NEAR(enemy->moveSpeed, std::max(usual * condition.share, enemy->minAnimSpeed), 0.01f);
            if (condition.end) condition.end(*enemy);
            game.Run(1.5f);
            EXPECT_FLOAT_EQ(enemy->moveSpeed, usual);
            EXPECT_EQ(enemy->attackSpdModifier, 1);
            EXPECT_FALSE(enemy->BeingCC() || enemy->stune_eff);
            enemy->DeadImmediately();
            game.WaitUntilGone(*enemy);
        }
    }
}

// ---- Pulled by a skill

TEST(EnemyPull, EndsAtItsPointOrWithTheOneItLeadsTo) {
    Arena game;
    const auto enemy = game.Stand(8, -2), other = game.Stand(8, 3);
    const Vec3 point = Lerp(enemy->Position(), other->Position(), 0.3f);
    enemy->SetMoveToPosition(point, 4, false);
    game.RunUntil([&] { return !enemy->IsMoveToPosition; }, "its arrival", 2);
    EXPECT_LT(Distance(enemy->Position(), point), 0.2f);

    enemy->SetMoveToZombie(other, 4, true);
    game.Run(3);
    EXPECT_TRUE(enemy->IsMoveToPosition);
    EXPECT_NEAR(Distance(enemy->Position(), other->Position()), enemy->LossyRadius, 0.2f);
    other->DeadImmediately();
    game.Run(0.3f);
    EXPECT_FALSE(enemy->IsMoveToPosition);
}

// ---- Sight

TEST(EnemySight, APostHidesTheMiddleOfAHeadAndAWallAllOfIt) {
    Arena game;
    const auto enemy = game.Stand(8);
    const Vec3 eye = game.Player().Position();
    const auto wall = engine::SceneObject::Create("Wall");
    wall->SetLayer(engine::Index(DLayer::Ground));
    wall->SetPosition(Lerp(eye, enemy->headCollider->Position(), 0.8f));
    const auto box = wall->Add<engine::BoxCollider>();
    for (const float width : {0.02f, 2.0f}) {
        box->SetSize({width, 6, width});
        game.Run(0.1f);
        EXPECT_TRUE(enemy->isBehindWall(eye));
        EXPECT_EQ(enemy->isBehindWallExtent(eye), width > 1);
        EXPECT_FALSE(enemy->isExposed());
    }
    box->SetEnabled(false);
    EXPECT_FALSE(enemy->isBehindWall(eye));
    EXPECT_TRUE(enemy->isExposed());
    box->SetEnabled(true);
    EXPECT_TRUE(enemy->isExposed()) << "for the rest of its life";
}

TEST(EnemyBodies, TheFallenLieInOnePieceWithTheirFeetDown) {
    constexpr int kDeer = 146, kTaserPolice = 182, kGunner = 183, kTrafficPolice = 184;
    const std::vector rows{kDeer, kTaserPolice, kGunner, kTrafficPolice};
    Arena game(rows);
    for (const int row : rows) {
        const auto enemy = game.Enter(row, 8);
        game.Run(0.7f);
        std::map<engine::Ref<engine::SceneObject>, Vec3> limbs;
        for (const auto& joint : enemy->Object().GetAllBelow<engine::LimbJoint>(true))
            limbs[&joint->Object()] = joint->Object().LocalPosition();
        while (!enemy->isDead()) {
            game.Hit(*enemy, ZombiePart::BodyUpper, enemy->TotalHP());
            game.Frame();
        }
        game.Run(2.5f);
        for (const auto& [limb, place] : limbs)
            EXPECT_LT(Distance(limb->LocalPosition(), place), 0.2f) << row << ": " << limb->Name();
        for (const char* foot : {"FootL", "FootR"})
            if (const auto bone = engine::FindBone(enemy->Object(), foot))
                EXPECT_LT(bone->Position().y - enemy->Position().y, 0.5f) << row << ": " << foot;
        game.WaitUntilGone(*enemy);
    }
}

TEST(EnemyTraits, AreSaidByEachTemplate) {
    engine::test::Game game;
    int kinds = 0;
    for (const std::string folder : {"Prefab/Zombie/", "bundles/"})
        for (const std::string& file : engine::Resources::FilesBelow(folder)) {
            const std::string path = folder + file.substr(0, file.find('.'));
            if (!file.ends_with(".json") ||
                engine::Resources::Text(path).value_or("").find("\"zombieModel\"") == std::string::npos)
                continue;
            EXPECT_TRUE(engine::Template::Named(path)->Content().Get<ZombieTraits>())
                << path << ": what can it suffer? A body such as Upright brings the usual traits";
            ++kinds;
        }
    EXPECT_GT(kinds, 60);
}

}  // namespace
