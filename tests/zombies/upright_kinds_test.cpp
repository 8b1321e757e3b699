// The trick of each upright kind pays.
#include <gmock/gmock.h>

#include "battle/level/jumper_manager.h"
#include "effects/particle_effects.h"
#include "engine/animation/animator.h"
#include "engine/input/screen.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/scene/tree_tools.h"
#include "terms/equipment_type_new.h"
#include "terms/skill_type.h"
#include "tests/support/arena.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/kinds/jumper/jumper_jump.h"
#include "zombies/kinds/jumper/zombie_jumper_new.h"
#include "zombies/kinds/two_heads/zombie_two_heads.h"
#include "zombies/ob_throw_by_zombie.h"

namespace {

using namespace Orvale;
using enum ZombiePart;
using test::Arena;

constexpr int kWalker = 2, kBrute = 10, kGrownDoctor = 36, kAthlete = 170, kHazmat = 171, kBurning = 172,
              kScientist = 173, kJumper = 174, kDoctor = 175, kNurse = 176, kInferno = 177,
              kEliteJumper = 178, kTwoHeads = 179, kSkater = 180, kDriller = 181, kTaserPolice = 182,
              kTrafficPolice = 184, kLurker = 187, kSlabLurker = 191;

bool Plays(const ZombieBase& enemy, engine::NameHash state) {
    return enemy.GetAnimator()->State().name == state;
}

void WaitForState(Arena& game, const ZombieBase& enemy, const std::string& state) {
    game.RunUntil([&] { return Plays(enemy, state); }, "the state " + state, 20);
}

void WaitForBlow(Arena& game) {
    const double before = game.Player().CurrentHpRate();
    game.RunUntil([&] { return game.Player().CurrentHpRate() < before; }, "a blow", 20);
}

bool Flinches(Arena& game, ZombieBase& enemy, double damage) {
    game.Hit(enemy, BodyUpper, damage);
    game.Run(0.2f);
    const bool flinches = Plays(enemy, "Hit");
    game.Run(1.5f);
    return flinches;
}

void Kill(Arena& game, ZombieBase& enemy) {
    game.Hit(enemy, BodyUpper, enemy.totalHP);
    game.WaitUntilGone(enemy);
}

TEST(Brute, StaggersOnceForEachQuarterInEveryLife) {
    Arena game({kBrute});
    const auto brute = game.Enter(kBrute, 18);
    EXPECT_FALSE(Flinches(game, *brute, 100));
    EXPECT_TRUE(Flinches(game, *brute, 150));
    EXPECT_FALSE(Flinches(game, *brute, 50));
    Kill(game, *brute);
    game.EnterAgain(*brute, kBrute, 18);
    EXPECT_TRUE(Flinches(game, *brute, 250));
}

TEST(Athlete, FlinchesOnlyAfterHisRamInEveryLife) {
    Arena game({kAthlete});
    const auto athlete = game.Enter(kAthlete, 14);
    for (int life = 0; life < 2; ++life) {
        EXPECT_FALSE(Flinches(game, *athlete, 1));
        WaitForBlow(game);
        EXPECT_TRUE(Plays(*athlete, "Ram"));
        game.Run(1.2f);
        EXPECT_TRUE(Flinches(game, *athlete, 1));
        Kill(game, *athlete);
        game.EnterAgain(*athlete, kAthlete, 14);
    }
}

TEST(Lurker, RamsUnlessHeLosesALegOnHisWay) {
    constexpr double kLeg = 0.21, kHalf = 0.51, kScratch = 0.02;  // shares of his health, and of the player's
    Arena game({kLurker});
    const auto enter = [&] { return game.Enter(kLurker, 6, 0, AppearanceType::CreepOut); };
    const float began = engine::Time::Now();
    auto lurker = enter();
    WaitForBlow(game);
    EXPECT_TRUE(Plays(*lurker, "Ram"));
    EXPECT_NEAR(engine::Time::Now() - began, 2.3f, 0.1f);
    for (const std::string state : {"BreakOut", "Charge", "Ram"}) {
        SCOPED_TRACE(state);
        Kill(game, *lurker);
        lurker = enter();
        WaitForState(game, *lurker, state);
        const double before = game.Player().CurrentHpRate();
        game.Hit(*lurker, LeftLegBelow, kLeg * lurker->totalHP);
        WaitForBlow(game);
        EXPECT_TRUE(Plays(*lurker, "CrawlAttack"));
        EXPECT_GT(game.Player().CurrentHpRate(), before - kScratch);
    }
    Kill(game, *lurker);
    game.EnterAgain(*lurker, kLurker, 6);
    WaitForBlow(game);
    EXPECT_TRUE(Plays(*lurker, "Ram")) << "he has both legs again";

    Kill(game, *lurker);
    lurker = enter();
    WaitForState(game, *lurker, "Charge");
    lurker->BeHitSkill({.player = game.Player(),
                        .damage = kHalf * lurker->totalHP,
                        .pointHit = lurker->Position(),
                        .skillType = Skill_Type::Fire});
    WaitForBlow(game);
    EXPECT_TRUE(Plays(*lurker, "CrawlAttack")) << "a blast aims at no leg";
}

// Before his slab covers him a strong gun would always be quicker.
TEST(LastLurker, FallsByNoShotButAtHisLegsWhileHeLiftsHisSlab) {
    Arena game({kSlabLurker});
    const auto stops = [&](const std::function<void(ZombieBase&)>& strike) {
        const auto lurker = game.Enter(kSlabLurker, 6, 0, AppearanceType::CreepOut);
        WaitForState(game, *lurker, "BreakOut");
        strike(*lurker);
        game.RunUntil([&] { return lurker->isDead() || Plays(*lurker, "LostLeg") || Plays(*lurker, "Ram"); },
                      "his fall or his blow", 5);
        const bool isStopped = !Plays(*lurker, "Ram");
        if (!lurker->isDead()) Kill(game, *lurker);
        return isStopped;
    };
    const auto shotAt = [&](ZombiePart part) {
        return stops([&](ZombieBase& lurker) { game.Hit(lurker, part, 10 * lurker.totalHP); });
    };
    EXPECT_FALSE(shotAt(Head));
    EXPECT_FALSE(shotAt(BodyUpper));
    EXPECT_TRUE(shotAt(LeftLegBelow));
    EXPECT_TRUE(stops([&](ZombieBase& lurker) {
        lurker.BeHitSkill({.player = game.Player(),
                           .damage = lurker.totalHP,
                           .pointHit = lurker.Position(),
                           .skillType = Skill_Type::Fire});
    })) << "a blast is as strong as ever";
}

// The last of a street holds a slab before him. Each gun has a way to stop him.
struct GunAtSlab {
    const char* name;
    bool reachesBehind = false;
};
void PrintTo(const GunAtSlab& gun, std::ostream* out) { *out << gun.name; }

class SlabLurker : public testing::TestWithParam<GunAtSlab> {
protected:
    // As long as he comes on, from so many seconds after his first sound.
    void FireAt(float from, const std::function<engine::Vec3()>& aim) {
        lurker = game.Enter(kSlabLurker, 6, 0, AppearanceType::CreepOut);
        slab = lurker->zombieEquipmentNew->GetEquipmentNew(EquipmentTypeNew::L_Slab);
        ASSERT_TRUE(slab->IsWorn());
        const float began = engine::Time::Now();
        for (int frame = 0; !IsStopped() && !Plays(*lurker, "Ram"); ++frame) {
            game.AimAt(aim());
            if (frame % 4 == 0 && engine::Time::Now() - began > from) game.PullTrigger(true);
            game.Frame();
        }
        game.PullTrigger(false);
    }
    bool IsStopped() const { return lurker->isDead() || Plays(*lurker, "LostLeg"); }
    void EndHim() {
        if (!lurker->isDead()) game.Hit(*lurker, BodyUpper, lurker->totalHP);
        if (!lurker->isDespawned) game.WaitUntilGone(*lurker);
    }

    Arena game{{kSlabLurker}, GetParam().name};
    Arena::Enemy lurker;
    engine::Ref<EquipmentNew> slab;
};

TEST_P(SlabLurker, IsStoppedBelowHisSlabOrBehindIt) {
    constexpr float kRoars = 0.65f, kHasDucked = 1.25f, kUnhurt = 0.85f;
    const bool reachesBehind = GetParam().reachesBehind;
    for (int life = 0; life < 2; ++life) {
        FireAt(reachesBehind ? kRoars : kHasDucked,
               [&] { return slab->Object().ToWorld(slab->Get<engine::BoxCollider>()->Centre()); });
        EXPECT_EQ(IsStopped(), reachesBehind);
        if (!reachesBehind) {
            EXPECT_GT(lurker->CurTotalHP(), kUnhurt * lurker->totalHP);
            game.Run(0.3f);
        }
        EXPECT_FALSE(slab->IsWorn()) << "he throws it away, or drops it";
        EndHim();

        FireAt(kRoars, [&] { return lurker->GetPart(RightLegBelow)->fastCollider->GetWorldCenter(); });
        EXPECT_TRUE(IsStopped());
        EndHim();
    }
}

INSTANTIATE_TEST_SUITE_P(
    Guns, SlabLurker,
    testing::Values(GunAtSlab{"M1911"}, GunAtSlab{"Magnum"}, GunAtSlab{"MP5"}, GunAtSlab{"P90"},
                    GunAtSlab{"AK47"}, GunAtSlab{"M4A1"}, GunAtSlab{"M249"}, GunAtSlab{"Minigun"},
                    GunAtSlab{"XM1014"}, GunAtSlab{"M3S90"}, GunAtSlab{"McMilanCS5"}, GunAtSlab{"Laser"},
                    GunAtSlab{"MultiRayLaser"}, GunAtSlab{"BrokenThor"}, GunAtSlab{"SmokingHorizon"},
                    GunAtSlab{"Vulcan"}, GunAtSlab{"StaticBow"}, GunAtSlab{"FlameThrower", true},
                    GunAtSlab{"Blaster", true}, GunAtSlab{"SoundBreaker", true}, GunAtSlab{"MGL", true},
                    GunAtSlab{"RocketLauncher", true}, GunAtSlab{"AC12", true}, GunAtSlab{"Bee", true},
                    GunAtSlab{"ChainSaw", true}, GunAtSlab{"Pinwheel", true}),
    [](const auto& info) { return std::string(info.param.name); });

// As all gear but a slab does.
TEST(Skater, HisShoesLetArrowsPass) {
    Arena game({kSkater}, "StaticBow");
    const auto skater = game.Enter(kSkater, 2.5f);
    game.AimAt(skater->GetPart(RightLegBelow)->fastCollider->GetWorldCenter());
    game.FireOneBullet();
    game.Run(0.3f);
    EXPECT_LT(skater->CurTotalHP(), skater->totalHP);
}

TEST(Lurker, BreaksOutWhereThePlayerLooksAndThroughNobody) {
    constexpr engine::Vec2 kNarrow{960, 720};
    Arena game({kLurker, kWalker}, "McMilanCS5");
    engine::Screen::SetSize(kNarrow);
    PlayerController& player = game.Player();
    const auto inTheWay = game.Stand(6);
    for (const bool hasScope : {false, true}) {
        for (const float lair : {-6.0f, 0.0f, 6.0f}) {  // metres aside
            SCOPED_TRACE(testing::Message() << lair << (hasScope ? ", with a scope" : ""));
            player.ActiveADS(player.isAds = hasScope);
            game.AimAt(inTheWay->headPart->Position());
            game.Run(0.3f);
            const auto lurker = game.Enter(kLurker, 6, lair, AppearanceType::CreepOut);
            const engine::Vec3 head =
                player.mainCamera->ToScreen(lurker->Position() + 1.6f * engine::Vec3::Up());
            EXPECT_GT(head.z, 0);
            EXPECT_THAT(head.x, testing::AllOf(testing::Gt(0), testing::Lt(0.6f * kNarrow.x)));
            EXPECT_GT(Distance(lurker->Position(), inTheWay->Position()), 1);
            Kill(game, *lurker);
        }
    }
}

TEST(Hazmat, OnlyTheHeadCounts) {
    Arena game({kHazmat});
    const auto hazmat = game.Enter(kHazmat, 6);
    const auto shoot = [&](ZombiePartDetectOnHit& part) {
        part.BeHit(game.Player(), part.Position(), engine::Vec3{0, 0, 1});
    };
    for (const auto& part : hazmat->listParts)
        if (part->part != Head) shoot(*part);
    EXPECT_EQ(hazmat->CurTotalHP(), hazmat->totalHP);
    shoot(*hazmat->headPart);
    EXPECT_LT(hazmat->CurTotalHP(), hazmat->totalHP);
}

TEST(BurningHazmat, RunsWhenHurtAndTakesHisNeighboursAlong) {
    Arena game({kBurning, kWalker});
    const auto hazmat = game.Enter(kBurning, 14), near = game.Enter(kWalker, 13, 1),
               far = game.Enter(kWalker, 20);
    game.Hit(*hazmat, BodyUpper, 50);
    WaitForState(game, *hazmat, "Rush");
    EXPECT_GT(hazmat->moveSpeed, 3);
    Kill(game, *hazmat);
    EXPECT_TRUE(near->isDead());
    EXPECT_EQ(far->CurTotalHP(), far->totalHP);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

TEST(Scientist, ThrowsNoFlaskThatWasKnockedFromHisHand) {
    Arena game({kScientist});
    const auto scientist = game.Enter(kScientist, 15);
    game.Run(1);
    scientist->BeHit(
        {.player = game.Player(), .damage = 0, .beHitPart = BodyUpper});  // he does not even flinch
    game.Run(1.2f);
    EXPECT_TRUE(OBThrowByZombie::CurActivated().empty());
    WaitForBlow(game);
    EXPECT_GT(scientist->curDistanceToTarget, 14);
}

TEST(Doctor, GrowsUnlessHisFlaskIsShot) {
    Arena game({kDoctor});
    const auto drinker = game.Enter(kDoctor, 9, -1), sober = game.Enter(kDoctor, 9, 1);
    WaitForState(game, *sober, "Drink");
    sober->GetBoneTransform("HandR")->GetBelow<EquipmentNew>()->BeHit(1000, false);
    game.Run(6);
    EXPECT_EQ(sober->zombieID, kDoctor);
    EXPECT_LT(sober->curDistanceToTarget, 6);
    ASSERT_EQ(drinker->zombieID, kGrownDoctor);
    EXPECT_GT(drinker->CurTotalHP(), 2 * sober->totalHP);
    EXPECT_FALSE(Flinches(game, *drinker, 1));

    Kill(game, *drinker);
    game.EnterAgain(*drinker, kDoctor, 9);
    EXPECT_EQ(drinker->totalHP, sober->totalHP);
    EXPECT_TRUE(drinker->Equipped(EquipmentTypeNew::R_LaboratoryContainer));
}

TEST(Nurse, OnlyHeadShotsLetTheTentaclesOutAndOnlyForOneLife) {
    Arena game({kNurse});
    const auto nurse = game.Enter(kNurse, 6);
    const double health = nurse->totalHP;
    game.Hit(*nurse, BodyUpper, 41);
    EXPECT_EQ(nurse->totalHP, health);
    game.Hit(*nurse, Head, 41);
    EXPECT_EQ(nurse->totalHP, 2 * health);
    WaitForBlow(game);
    EXPECT_EQ(nurse->GetAttackType(), AnimAttackType::NurseTentacle);
    EXPECT_FALSE(nurse->headCollider->isActive);

    Kill(game, *nurse);
    game.EnterAgain(*nurse, kNurse);
    EXPECT_TRUE(nurse->headCollider->isActive && nurse->headCollider->Object().IsActive());
    EXPECT_FALSE(nurse->GetAnimator()->HasState("BreakHead"));
}

TEST(Nurse, WithoutALegSheCrawlsOnWithHerTentacles) {
    constexpr double kWholeLeg = 1000;
    struct Shot {
        ZombiePart part;
        double damage;
        float pause;
    };
    constexpr Shot kHead{Head, 41, 0.4f};
    const std::vector<Shot> orders[] = {{{LeftLegBelow, kWholeLeg, 4}, kHead},     // she crawls already
                                        {{LeftLegBelow, kWholeLeg, 0.4f}, kHead},  // she is falling
                                        {kHead, {LeftLegBelow, kWholeLeg, 0.4f}}};
    for (const auto& order : orders) {
        Arena game({kNurse});
        const auto nurse = game.Enter(kNurse, 14);
        game.Run(0.5f);
        nurse->SetCurTotalHP(nurse->totalHP = 10 * kWholeLeg);
        nurse->curLLegHP = kWholeLeg;  // as in a raid
        for (const auto& [part, damage, pause] : order) {
            game.Hit(*nurse, part, damage);
            game.Run(pause);
        }
        game.Run(2);
        SCOPED_TRACE(static_cast<int>(order.front().part));
        EXPECT_TRUE(Plays(*nurse, "Crawl"));
        EXPECT_TRUE(engine::FindNearestBelow(nurse->Object(), "Tentacles")->IsActive());
        EXPECT_FALSE(nurse->headPart->Object().IsActive());
        EXPECT_LT(nurse->pelvis->Position().y, 0.7f);
        WaitForBlow(game);
    }
}

TEST(InfernoHazmat, AnswersLongBurstsOnly) {
    for (const auto& [pause, answers] : {std::pair{0.45f, false}, {0.03f, true}}) {
        Arena game({kInferno});
        const auto inferno = game.Enter(kInferno, 22);
        for (int shot = 0; shot < 12; ++shot) {
            game.Hit(*inferno, BodyUpper, 1);
            game.Run(pause);
        }
        game.Run(1.1f);
        EXPECT_EQ(game.Player().CurrentHpRate() < 1, answers);
    }
}

TEST(Jumper, TurnsRoundByTheAngle) {
    engine::test::Game game;
    const auto jumper = engine::SceneObject::Create("Jumper")->Add<RotateToTarget>();
    jumper->Object().Add<engine::Animator>();
    jumper->Play({0, 0, -5}, 1);
    const auto turned = [&] { return Angle(jumper->Object().Forward(), engine::Vec3::Forward()); };
    game.Run(0.5f);
    EXPECT_NEAR(turned(), 90, 5);
    game.Run(0.6f);
    EXPECT_NEAR(turned(), 180, 1);
}

TEST(Jumper, ShotOutOfItsLeapItFallsGetsUpAndGoesBack) {
    Arena game({kJumper, kWalker});
    const auto jumper = game.Enter(kJumper, 16).As<ZombieJumperNew>();
    WaitForState(game, *jumper, "Pounce");
    game.RunUntil([&] { return jumper->Position().y > 1; }, "its flight", 3);
    game.Hit(*jumper, BodyUpper, 40);
    game.Run(0.2f);
    EXPECT_EQ(jumper->MyStateRef, ZombieJumperNew::MyState::Fall);
    WaitForState(game, *jumper, "Revive");
    EXPECT_NEAR(jumper->Position().y, 0, 0.3f);
    EXPECT_GT(jumper->curDistanceToTarget, 3);
    WaitForState(game, *jumper, "Leap");
    EXPECT_EQ(jumper->MyStateRef, ZombieJumperNew::MyState::JumpBack);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);

    EXPECT_EQ(JumperManager::instance()->GetRandomJumperPos({1, 2}), 2);
    Kill(game, *jumper);
    JumperManager::instance()->RegistJumperPos(*game.Enter(kWalker), 2);
    EXPECT_EQ(JumperManager::instance()->GetRandomJumperPos({2, 1}), 1);
}

TEST(Jumper, GoesBackAfterEachAttack) {
    Arena game({kJumper});
    const auto jumper = game.Enter(kJumper, 16);
    WaitForBlow(game);
    game.RunUntil([&] { return jumper->curDistanceToTarget > 4; }, "its way back", 2.5f);
}

TEST(Jumper, AMalformedActionLeadsToTheFirstPoint) {
    Arena game({kJumper});
    const auto jumper = game.Enter(kJumper, 16).As<ZombieJumperNew>();
    for (const char* action : {"", "2|3", "2;", "2|x;3", "2;99"}) {
        jumper->SetAction(action);
        jumper->StartAction(kJumper, AppearanceType::Normal, jumper->Position(), 0, 0);
        EXPECT_EQ(jumper->DesJump, JumperManager::instance()->jumperPos.front()->Position()) << action;
    }
}

TEST(EliteJumper, IsImmuneAtRestAndPaysForAFall) {
    Arena game({kEliteJumper});
    const auto elite = game.Enter(kEliteJumper, 16);
    WaitForState(game, *elite, "Angry");
    elite->BeHit({.player = game.Player(), .damage = 40, .beHitPart = Head});
    EXPECT_EQ(elite->CurTotalHP(), elite->totalHP);
    game.RunUntil([&] { return !elite->IsOutOfReach(); }, "its leap", 3);
    game.Hit(*elite, BodyUpper, 40);
    game.Run(0.2f);
    EXPECT_NEAR(elite->CurTotalHP(), 0.8 * elite->totalHP - 40, 0.01);
}

TEST(TwoHeads, DiesOnlyWhenTheSecondHeadFallsBeforeTheFirstGrowsBack) {
    Arena game({kTwoHeads});
    const auto twins = game.Enter(kTwoHeads, 18).As<ZombieTwoHeads>();
    game.Hit(*twins, LeftWing, twins->totalHP);
    EXPECT_TRUE(twins->Heads[0]->IsDead());
    game.RunUntil([&] { return twins->Heads[0]->IsLive(); }, "a new head", 7);
    EXPECT_EQ(twins->Heads[0]->CurHP, twins->totalHP);

    game.Hit(*twins, RightWing, twins->totalHP);
    game.Run(3);
    EXPECT_FALSE(twins->isDead());
    game.Hit(*twins, BodyUpper, twins->totalHP);
    EXPECT_FALSE(twins->boxCollider->IsEnabled());  // its corpse stops no bullet
    game.WaitUntilGone(*twins);
}

TEST(TwoHeads, AHeadLostAsABiteBeginsGrowsBack) {
    Arena game({kTwoHeads});
    const auto twins = game.Enter(kTwoHeads, 18).As<ZombieTwoHeads>();
    twins->SetAnimAttack();
    const bool leftBites = twins->GetAnimator()->GetFloat("HeadType") == 0;
    game.Hit(*twins, leftBites ? RightWing : LeftWing, twins->totalHP);
    twins->SetAnimAttack();
    game.RunUntil([&] { return twins->Heads[leftBites ? 1 : 0]->IsLive(); }, "a new head", 7);
}

TEST(TwoHeads, EachHeadIsMetMarkedAndJoltsTheBody) {
    Arena game({kTwoHeads});
    const auto twins = game.Enter(kTwoHeads, 10).As<ZombieTwoHeads>();
    for (const auto& head : twins->Heads) {
        game.Frame();
        const engine::Vec3 centre = head->detector->fastCollider->GetWorldCenter(),
                           way = twins->Object().Forward(), above = centre + engine::Vec3::Up();
        engine::Vec3 point;
        EXPECT_FALSE(twins->IsCylindricalIntersect(above + way, above - way, 0.05f, point));
        EXPECT_TRUE(twins->IsCylindricalIntersect(centre + way, centre - way, 0.05f, point));

        const auto before = head->detector->Object().ChildCount();
        game.Player().lastAct = LastAction::FireNormal;
        head->CreateBloodyBulletHole(&game.Player(), head->detector.Get(), centre);
        EXPECT_EQ(head->detector->Object().ChildCount(), before + 1);
    }
    twins->Heads[0]->StartBehit(true);
    EXPECT_TRUE(twins->GetBool("IsBehit") && twins->Heads[1]->animator->GetBool("IsBehit"));
}

TEST(Death, ByAPushingRayIsABurst) {
    Arena game({kWalker});
    const auto walker = game.Enter(kWalker, 8);
    walker->BeHit({.player = game.Player(),
                   .damage = 10 * walker->totalHP,
                   .beHitPart = BodyUpper,
                   .extraeffect = "pushback"});
    const auto mist =
        ParticleEffects::instance()->EffZombieExplosion()->Find("smoke")->Get<engine::ParticleSystem>();
    game.RunUntil([&] { return mist->LivingCount() > 0; }, "the burst", 1);
}

TEST(Revival, AFallenWalkerGetsUpWhereHeLies) {
    Arena game({kWalker});
    const auto walker = game.Enter(kWalker, 12).As<ZombieNormalNew>();
    walker->GetAnimator()->SetEnabled(false);
    walker->SetAgentEnable(false);
    walker->MakeRagdoll({0, 0, 1500}, walker->HeadPosition());
    game.Run(3);
    const engine::Vec3 head = walker->HeadPosition();
    walker->Revive(0.5f);
    game.Frame();
    EXPECT_LT(Distance(walker->HeadPosition(), head), 0.25f);
    WaitForState(game, *walker, "Walk");
    EXPECT_GT(walker->HeadPosition().y, 1.3f);
    EXPECT_EQ(walker->CurTotalHP(), walker->totalHP / 2);
}

TEST(Gear, TheLoudspeakerSpursThoseNearAndIsThrown) {
    Arena game({kTrafficPolice, kWalker});
    const auto caller = game.Enter(kTrafficPolice, 9), near = game.Enter(kWalker, 13),
               far = game.Enter(kWalker, 24);
    game.Run(1.5f);
    EXPECT_GT(near->moveSpeed, 1.9f * far->moveSpeed);
    WaitForBlow(game);
    game.Run(0.1f);
    EXPECT_FALSE(caller->Equipped(EquipmentTypeNew::L_Speaker));
    EXPECT_GT(caller->curDistanceToTarget, 3);
    const double afterThrow = game.Player().CurrentHpRate();
    game.Run(0.5f);
    EXPECT_EQ(game.Player().CurrentHpRate(), afterThrow) << "clubbed from afar";
}

TEST(Gear, TaserAndDrillAreUsedUp) {
    for (const auto& [row, tool] :
         {std::pair{kTaserPolice, EquipmentTypeNew::R_Taser}, {kDriller, EquipmentTypeNew::R_Drill}}) {
        Arena game({row});
        const auto bearer = game.Enter(row, 7);
        WaitForBlow(game);
        EXPECT_TRUE(bearer->Equipped(tool));
        game.RunUntil([&] { return !bearer->Equipped(tool); }, "the tool's end", 5);
        WaitForBlow(game);
    }
}

}  // namespace
