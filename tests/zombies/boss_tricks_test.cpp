// How each boss is beaten, and that it pays.
#include "battle/gun_hits.h"
#include "core/list_extensions.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/frame_loop.h"
#include "engine/physics/collider.h"
#include "tests/zombies/first_blow.h"
#include "zombies/body/weak_points.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale::test {
namespace {

constexpr int kRocky = 309, kTroll = 319, kButcher = 321, kChief = 323, kSnake = 325, kSailor = 327;

bool IsIn(const ZombieBase& boss, ZombieState state) { return boss.GetCurrentState() == state; }

// Often called from inside wait conditions, so health is refilled at each check and a long wait
// can't end in defeat. Leave it out between a blow and an assertion on CurrentHpRate, or the
// refill would hide the damage.
void KeepAlive(Arena& game) { game.Player().SetCurHP(game.Player().maxHP()); }

TEST(Bosses, SeeStarsWhenTheyAreStunned) {
    constexpr int kOldQueen = 324, kOldSurgeon = 332, kOldRipper = 342;
    const std::vector<int> rows{kRocky, kTroll,  kButcher,    kChief,    kOldQueen,
                                kSnake, kSailor, kOldSurgeon, kOldRipper};
    Arena game(rows);
    for (const int row : rows) {
        SCOPED_TRACE(row);
        const auto boss = game.Enter(row, 14);
        const auto canBeStunned = [&] {
            KeepAlive(game);
            return !boss->isImmune() && !boss->IsOutOfReach();
        };
        game.RunUntil(canBeStunned, "the fight", 30);
        const auto stars = EffectPoolManager::instance()->SpawnEff("Effects/FX_Stun");
        boss->FreezeZombie("stun", stars);
        game.Frame();
        const engine::Vec3 overHead = stars->Position() - boss->HeadPosition();
        EXPECT_GT(overHead.y, 0.1f);
        EXPECT_LT(overHead.Length(), 2.5f);
        // All nine bosses enter one arena in turn, so each is switched off at the end of its
        // round.
        boss->Object().SetActive(false);
    }
}

TEST(Bosses, TheSurgeonsDashEndsWhereItIsBrokenOff) {
    constexpr int kSurgeon = 332;
    Arena game({kSurgeon});
    const auto boss = game.Enter(kSurgeon, 11);
    AwaitFirstBlow(game);
    boss->curLArmHP = 0;  // with the right arm he runs up
    // The charge is recognised by two weak points being listed at once; the first of them is the
    // one hit below.
    game.RunUntil([&] { return boss->GetWeakpointParts().size() == 2; }, "what he charges", 20);
    const engine::Vec3 begin = boss->Position();
    game.RunUntil([&] { return Distance(boss->Position(), begin) > 1; }, "his dash", 6);
    game.Hit(*boss, boss->GetWeakpointParts().front(), 0.07 * boss->totalHP);
    const engine::Vec3 place = boss->Position();
    game.Run(1);
    EXPECT_LT(Distance(boss->Position(), place), 0.5f);
}

TEST(Bosses, RockySlidesBackWithoutArmour) {
    Arena game({kRocky});
    const auto rocky = game.Enter(kRocky, 14);
    game.Run(2);
    const double health = rocky->CurTotalHP();
    // The first hit stays below his armour, so health must be exactly what it was; the second is
    // what has to bring on the stagger.
    game.Hit(*rocky, ZombiePart::BodyUpper, rocky->armor * 0.9);
    EXPECT_EQ(rocky->CurTotalHP(), health) << "his armour soaks it";
    game.Hit(*rocky, ZombiePart::BodyUpper, rocky->armor * 0.2);
    game.RunUntil([&] { return IsIn(*rocky, ZombieState::BeHit); }, "his stagger", 5);
    // He entered ahead of the player and a growing z leads away from the player, so one second of
    // stagger must carry him back by more than 0.8.
    const float before = rocky->Position().z;
    game.Run(1);
    EXPECT_GT(rocky->Position().z, before + 0.8f);

    // The old stagger has to be over first, or the check after the blast would see it and fail.
    game.RunUntil([&] { return !IsIn(*rocky, ZombieState::BeHit); }, "its end", 5);
    rocky->BeHitSkill({.player = &game.Player(),
                       .part = ZombiePart::BodyUpper,
                       .skill = AnimSkill::Fire,
                       .damage = 1,
                       .gunDmg = true});
    game.Run(0.3f);
    EXPECT_FALSE(IsIn(*rocky, ZombieState::BeHit)) << "a blast alone does not drive him back";
}

// However slow the machine is: nearer, no shot would meet him.
TEST(Bosses, RockyStopsBeforeThePlayer) {
    // Steps the frame loop itself instead of calling Run, to choose the length of a frame. The 25
    // seconds take about 1500 steps at 1/60 and 500 at 1/20, where each step covers three times as
    // much time.
    for (const float frame : {1 / 60.0f, 1 / 30.0f, 1 / 20.0f}) {
        Arena game({kRocky});
        const auto rocky = game.Enter(kRocky, 8);
        for (float time = 0; time < 25; time += frame) {
            KeepAlive(game);
            engine::FrameLoop::Step(frame);
            ASSERT_GT(Distance(rocky->Position(), game.Player().Position()), 4) << 1 / frame << " a second";
        }
    }
}

TEST(Bosses, RockyIsHealedByPainWhereThatIsTheRule) {
    Arena game({kRocky});
    const auto rocky = game.Enter(kRocky, 14);
    game.Run(2);
    // Missing 15, he gains the full 10 from the first hit and has 5 left to gain; the second hit
    // of 10 therefore yields 5.
    rocky->SetCurTotalHP(rocky->totalHP - 15);
    const auto gained = [&](ZombiePart part) {
        const double before = rocky->CurTotalHP();
        rocky->BeHit({.player = &game.Player(),
                      .damage = 10,
                      .beHitPart = part,
                      .specialMissionType = SpecialMissionType::PLEASURE_FROM_PAIN});
        return rocky->CurTotalHP() - before;
    };
    EXPECT_EQ(gained(ZombiePart::BodyUpper), 10);
    EXPECT_EQ(gained(ZombiePart::BodyUpper), 5) << "no more than he has";
    EXPECT_LE(gained(ZombiePart::Head), 0);
}

TEST(Bosses, RockysStonesCanBeShotAndGoWithALostBattle) {
    Arena game({kRocky});
    const auto rocky = game.Enter(kRocky, 22, 5);
    // The lost battle has to be the second round, since each round starts by waiting for a newly
    // thrown stone.
    for (const bool isShot : {true, false}) {
        game.RunUntil([] { return !OBThrowByZombie::CurActivated().empty(); }, "a stone", 20);
        EXPECT_LE(OBThrowByZombie::obthrows().size(), 2u) << "he uses the old ones again";
        const auto thrown = OBThrowByZombie::CurActivated().front();
        if (isShot) {
            thrown->Behit(thrown->Position(), 1, DamageType::Normal, nullptr, false);
            game.Run(0.1f);
        } else {
            // No frame runs between this and the check below, so the stones must be gone by the
            // time DoDead returns.
            game.Player().DoDead();
        }
        EXPECT_TRUE(OBThrowByZombie::CurActivated().empty());
    }
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

TEST(Bosses, TheTrollCantBeHurtWhileHeComesAndFailsWhenBroken) {
    Arena game({kTroll});
    const auto troll = game.Enter(kTroll);
    game.Run(1);
    game.Hit(*troll, ZombiePart::Head, 500);
    EXPECT_EQ(troll->CurTotalHP(), troll->totalHP);

    double charge[2];
    for (double& seconds : charge) {
        game.RunUntil([&] { return KeepAlive(game), IsIn(*troll, ZombieState::Increase); }, "the charge", 60);
        const float begun = engine::Time::Now();
        game.Run(0.1f);
        // The last refill of the round: from here on damage must stay visible, as the outcome is
        // read from the player's health.
        KeepAlive(game);
        // True in the first round alone, where the reference is bound to charge[0]. Head and right
        // arm each take a little over a tenth of his total health.
        if (&seconds == charge)
            for (const ZombiePart part : {ZombiePart::Head, ZombiePart::RightArmBelow})
                troll->HandleWeakpointV2Behit(true, part, troll->totalHP / 10 + 1);
        game.RunUntil([&] { return !IsIn(*troll, ZombieState::Increase); }, "its end", 8);
        seconds = engine::Time::Now() - begun;
        EXPECT_TRUE(IsIn(*troll, &seconds == charge ? ZombieState::PowFail : ZombieState::PowHit));
        // Read as the charge ends: within the next second health must drop after the unbroken
        // charge and stay put after the broken one.
        const double health = game.Player().CurrentHpRate();
        game.Run(1);
        EXPECT_EQ(game.Player().CurrentHpRate() < health, &seconds != charge);
    }
    // Broken at about 0.1 seconds, the first charge must end within 1. The second has to take the
    // full 4 again, between 3.7 and 4.3, and not go on from where the first stopped.
    EXPECT_LT(charge[0], 1);
    EXPECT_NEAR(charge[1], 4, 0.3) << "a charge begins anew";
}

// It reaches far out of the box around him, and shots that go on meet both.
TEST(Bosses, AShotAtTheTrollsOpenArmCountsOnce) {
    constexpr float kThick = 0.05f;
    Arena game({kTroll});
    const auto troll = game.Enter(kTroll);
    game.RunUntil([&] { return KeepAlive(game), IsIn(*troll, ZombieState::Increase); }, "the charge", 60);
    game.Run(0.1f);
    for (; IsIn(*troll, ZombieState::Increase); game.Run(0.1f)) {
        KeepAlive(game);
        const auto arm = troll->GetPart(ZombiePart::RightArmBelow);
        // The line runs from the player through the arm's middle to three times that distance:
        // with the arm 10 away it ends at 30, well beyond him, so it can meet the body behind as
        // well.
        const engine::Vec3 from = game.Player().Position(), middle = arm->fastCollider->GetWorldCenter(),
                           end = from + (middle - from) * 3;
        DUtil::PhysicsHits alongLine;
        std::vector<BulletHit> hits;
        DUtil::GetZombieColForGun(from, end, kThick, alongLine);
        DUtil::GetZombiePartColForGun(from, end, alongLine, kThick, 5, true, hits);
        std::erase_if(hits,
                      [](const BulletHit& hit) { return !hit.hitObject->Get<ZombiePartDetectOnHit>(); });
        // Two hits here would mean that one shot paid for both arm and box. Being fatal, the check
        // also guards the front() call below.
        ASSERT_EQ(hits.size(), 1u);
        const ZombiePart struck = hits.front().hitObject->Get<ZombiePartDetectOnHit>()->part;
        EXPECT_TRUE(struck == arm->part || struck == ZombiePart::Head)
            << "who is open, too, and may be before it";
    }
}

// They have triggers of their own, beside the box around him.
TEST(Bosses, SawsCutRockyNoMoreOftenForHisArms) {
    // Saws at him for 30 seconds (300 steps of 0.1) in an arena of its own, with his Reach
    // colliders on or off, and returns the health he lost.
    const auto loses = [](bool hasArms) {
        Arena game({kRocky}, "ChainSaw");
        const auto rocky = game.Enter(kRocky, 14);
        game.Run(4);
        game.MakeTough(*rocky);
        for (const auto& collider : rocky->Object().GetAllBelow<engine::Collider>())
            if (collider->Name() == "Reach") collider->SetEnabled(hasArms);
        const double before = rocky->CurTotalHP();
        game.PullTrigger(true);
        for (int i = 0; i < 300; ++i) {
            KeepAlive(game);
            game.AimAt(rocky->bodyPart->Position());
            game.Run(0.1f);
        }
        return before - rocky->CurTotalHP();
    };
    // A margin of 15 percent: if 1000 is lost without the arms, the loss with them must stay below
    // 1150.
    EXPECT_LT(loses(true), 1.15 * loses(false));
}

TEST(Bosses, TheChiefsArmPaysWhileHeStrikes) {
    Arena game({kChief});
    const auto chief = game.Enter(kChief, 8);
    game.RunUntil([&] { return KeepAlive(game), IsIn(*chief, ZombieState::Attack); }, "his blow", 30);
    game.Run(0.1f);
    // A seventh off the body leaves 6/7, about 0.86, of the armour shown. The same amount on the
    // arm counts eightfold, 8/7 of the whole, and so more than is left.
    game.Hit(*chief, ZombiePart::BodyUpper, chief->armor / 7);
    EXPECT_GT(chief->ShownArmour(), 0.8);
    game.Hit(*chief, ZombiePart::RightArmBelow, chief->armor / 7);
    game.Run(0.3f);
    EXPECT_TRUE(IsIn(*chief, ZombieState::BeHit)) << "eight times as much breaks his guard";
}

TEST(Bosses, TheSailorsContainerCanBeShotDownAndHeRagesBelowHalf) {
    Arena game({kSailor});
    const auto sailor = game.Enter(kSailor);
    game.RunUntil([] { return !OBThrowByZombie::CurActivated().empty(); }, "the container", 30);
    const auto container = OBThrowByZombie::CurActivated().front();
    // Damage equal to the container's own health has to bring it down in one hit. The player is
    // not healed up to the check, so a container that struck him would show.
    container->Behit(container->Position(), container->health, DamageType::Normal, nullptr, false);
    game.Run(2);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);

    sailor->SetCurTotalHP(sailor->totalHP * 0.4);
    // He needs a moment to begin his howl and become immune; without it the wait below could
    // succeed at once, before the howl.
    game.Run(0.1f);
    game.RunUntil([&] { return !sailor->isImmune(); }, "his howl", 30);
    game.Hit(*sailor, ZombiePart::BodyUpper, sailor->armor);
    const auto strikes = [&] { return KeepAlive(game), sailor->weakpoints->HasWeakPoint(); };
    game.RunUntil(strikes, "a blow from near", 60);
    EXPECT_LT(Distance(sailor->Position().Flat(), game.Player().Position().Flat()), 8);
}

TEST(Bosses, TheButcherFallsWhateverKillsHim) {
    // In slow motion of 0.01 he must still reach Dead within the same 3 seconds, in which an
    // animation at that pace would advance by just 0.03.
    for (const bool isHeld : {true, false}) {
        Arena game({kButcher}, "MGL");
        const auto butcher = game.Enter(kButcher);
        game.RunUntil([&] { return !butcher->isImmune(); }, "the fight", 20);
        if (isHeld) butcher->SetSlowMotion(0.01f);
        for (int grenade = 0; grenade < 2; ++grenade)  // the first breaks his armour
            butcher->BeHitSkill({.player = &game.Player(),
                                 .damage = 2 * butcher->totalHP,
                                 .pointHit = butcher->Position(),
                                 .dir = engine::Vec3::Forward(),
                                 .isRagdoll = true,
                                 .gunDmg = true});
        game.RunUntil([&] { return IsIn(*butcher, ZombieState::Dead); }, "his fall", 3);
    }
}

// The marked neck of another head that strikes.
ZombieBase::PartRef AwaitNeck(Arena& game, ZombieBase& snake, const ZombieBase::PartRef& last = nullptr) {
    // A snake that is immune, or still shows the part passed as `last`, counts as not yet ready.
    // With `last` left null, the first marked neck is taken.
    const auto isNext = [&] {
        const auto open = snake.isImmune() ? nullptr : snake.OpenPart();
        return open && open != last && open->part == ZombiePart::BodyBelow;
    };
    game.RunUntil(isNext, "a head that strikes", 20);
    return snake.OpenPart();
}

void ShootTwice(Arena& game, ZombiePartDetectOnHit& neck) {
    for (int shot = 0; shot < 2; ++shot)
        neck.BeHit(game.Player(), neck.fastCollider->GetWorldCenter(), {0, 0, 1});
}

TEST(Bosses, TwoShotsAtTheMarkedNeckDriveAHeadAwayButNotTheFirst) {
    Arena game({kSnake});
    const auto snake = game.Enter(kSnake, 9);
    const auto first = AwaitNeck(game, *snake);
    ShootTwice(game, *first);
    game.Hit(*snake, ZombiePart::BodyUpper, snake->totalHP / 6);  // more than a head has
    AwaitFirstBlow(game);
    const auto neck = AwaitNeck(game, *snake, first);
    ShootTwice(game, *neck);
    // Neither AwaitNeck nor ShootTwice refills health, so these 3 seconds would reveal a bite that
    // lands.
    game.Run(3);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1) << "its bite does not land";
    EXPECT_FALSE(neck->fastCollider->isActive) << "it is in cover";
}

TEST(Bosses, AnyGunStrikesTheMarkedNeck) {
    for (const char* gun : {"Blaster", "FlameThrower", "MGL", "RocketLauncher", "SoundBreaker", "Pinwheel",
                            "StaticBow", "AC12"}) {
        SCOPED_TRACE(gun);
        Arena game({kSnake}, gun);
        const auto snake = game.Enter(kSnake, 9);
        game.MakeTough(*snake);
        int struck = 0;
        snake->OnZombiePartHit.Add([&](ZombiePartDetectOnHit* part, double) {
            struck += part && part->part == ZombiePart::BodyBelow;
        });
        CheatManager::instance()->SetBotFights(true);
        game.RunUntil([&] { return KeepAlive(game), struck >= 2; }, "two hits on a neck", 60);
    }
}

TEST(Bosses, SawsGoOnFromOthersToAHeadOfTheSnake) {
    constexpr int kBlades = 12;
    Arena game({kSnake, 1}, "ChainSaw");
    const auto snake = game.Enter(kSnake, 12), other = game.Stand(7);
    game.MakeTough(*snake);
    game.RunUntil([&] { return !snake->isImmune(); }, "the fight", 10);
    int struck = 0;
    for (int blade = 0; blade < kBlades; ++blade) {
        KeepAlive(game);
        for (const auto& part : snake->listParts)  // as often, the hindmost head is in cover
            if (part->part == ZombiePart::BodyUpper && !part->fastCollider->isActive) snake->bodyPart = part;
        const engine::Vec3 body = other->bodyPart->Position();
        // The saw is aimed at the other enemy throughout, so whatever the snake loses in the next
        // 2 seconds comes from the blade going on to it.
        game.AimAt(body);
        const double before = snake->CurTotalHP();
        game.Gun().SawMove(game.Player().Position(), body, false, false);
        game.Run(2);
        struck += snake->CurTotalHP() < before;
    }
    EXPECT_GT(struck, kBlades / 2);
}

TEST(Bosses, ASnakesNeckThatIsStruckInTheLastMomentEndsTheBlow) {
    Arena game({kSnake});
    const auto snake = game.Enter(kSnake, 9);
    const auto first = AwaitNeck(game, *snake);
    AwaitFirstBlow(game);
    const auto neck = AwaitNeck(game, *snake, first);
    // The neck hangs below the head's own animator, which is found by looking upwards; its state
    // tells how far the blow has come.
    const auto& head = *neck->Object().GetAbove<engine::Animator>();
    game.RunUntil([&] { return head.State().progress > 0.9f; }, "its last moment", 3);
    // If the animation had already moved on, the shots would come too late to stop the blow, so
    // the test ends here.
    ASSERT_EQ(head.State().name, "Pre-attack");
    ShootTwice(game, *neck);
    game.Run(0.5f);
    EXPECT_TRUE(OBThrowByZombie::CurActivated().empty());
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

TEST(Bosses, TheSnakesHeadsComeOutUntilItIsDead) {
    for (int rolls = 1; rolls < 5; ++rolls) {
        Arena game({kSnake});
        std::vector<int> any{1, 2, 3, 4, 5};
        // The shuffled list is thrown away; what differs between the four rounds is how many
        // shuffles, 1 to 4, come before the snake enters.
        for (int i = 0; i < rolls; ++i)
            ListExtensions::Shuffle(any);  // or the same heads would hide each time
        const auto snake = game.Enter(kSnake, 9);
        // Both condition and gunner: every check refills the player's health and, if the open part
        // can be struck, puts one hit on it. A snake whose heads stayed in cover would run into
        // the limit of 120 seconds.
        const auto shoot = [&] {
            KeepAlive(game);
            const auto part = snake->OpenPart();
            if (part && part->fastCollider->isActive && !snake->isImmune())
                part->BeHit(game.Player(), part->fastCollider->GetWorldCenter(), {0, 0, 1});
            return snake->isDeadAlready;
        };
        game.RunUntil(shoot, "its death", 120);
    }
}

}  // namespace
}  // namespace Orvale::test
