// Bosses that follow a list of actions: the list itself, and what breaks the blows of the second Ripper and
// queen.
#include "tests/zombies/phase_bosses.h"
#include "engine/render/environment.h"
#include "terms/skill_type.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/my_branch2.h"
#include "zombies/bosses/phases/boss_actions.h"
#include "zombies/bosses/queen/zombie_queen2024.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale::test {
namespace {

// The first tests step through action lists by hand, without an arena. The others stage a fight:
// Prepare writes the boss's settings as the arena is set up, the boss enters, and the test waits
// for a certain moment before it strikes or kills. Await refills the player's health before it
// looks at its condition, so a test that waits for the player to be hurt calls RunUntil itself.
// Parts are broken by taking a share of the boss's total health from them in one hit.
constexpr int kVineRipper = 350, kBloodQueen = 352;

// ---- The list

const BossActionSet kTwoPhases{.PhaseHp = {1, 0.5f},
                               .ActionPhases = {"Appear", "A", "BeginLoop", "B", "SpawnZombies", "EndPhase",
                                                "D", "BeginLoop", "SpawnZombies", "E", "EndPhase"}};

// Writes the steps as one string: an action by its name, a summons by its number. A negative
// summons marks a step that is a plain action.
std::string Play(BossActionWalk& walk, int count, int phase) {
    std::string played;
    for (int i = 0; i < count; ++i) {
        const BossActionWalk::Step& step = walk.NextOf(phase);
        played += step.summons < 0 ? step.action : std::to_string(step.summons);
    }
    return played;
}

// "Appear" and the markers are never handed out, and the summonses are numbered through the whole
// list, 0 in the first section and 1 in the second. The second call asks for phase 1 in the middle
// of the loop B, 0: it gets the 0 that is due, then the opening D, then the loop 1, E. Enter
// doesn't wait and starts with the opening again, though D was played before.
TEST(BossActions, PlayAnOpeningOnceAndThenALoop) {
    BossActionWalk walk(kTwoPhases);
    EXPECT_EQ(walk.PhaseAt(1), 0);
    EXPECT_EQ(walk.PhaseAt(0.49f), 1);
    EXPECT_EQ(Play(walk, 4, 0), "AB0B");
    EXPECT_EQ(Play(walk, 5, 1), "0D1E1") << "a new phase waits for the loop's end";
    EXPECT_EQ(Play(walk, 3, 0), "EB0") << "back in an earlier one she skips its opening";
    walk.Enter(1);
    EXPECT_EQ(walk.Next().action, "D") << "at once, for those who don't wait";
}

// The second section, C and D, has no BeginLoop. With Repeats it starts over as a whole; with
// GoesBack it plays once and then gives way to the loop of the section before, which is B without
// its opening A.
TEST(BossActions, ASectionWithoutALoopRepeatsOrGoesBackToTheOneBefore) {
    const BossActionSet set{
        .PhaseHp = {1, 0.5f},
        .ActionPhases = {"Appear", "A", "BeginLoop", "B", "EndPhase", "C", "D", "EndPhase"}};
    using Unlooped = BossActionWalk::Unlooped;
    for (const auto& [unlooped, expected] :
         {std::pair{Unlooped::Repeats, "CDCD"}, {Unlooped::GoesBack, "CDBB"}}) {
        BossActionWalk walk(set, unlooped);
        walk.Enter(1);
        std::string played;
        for (int i = 0; i < 4; ++i) played += walk.Next().action;
        EXPECT_EQ(played, expected);
    }
}

// ---- The bosses

TEST_F(PhaseBosses, TheRippersLevelTellsHowManyEyesHeHas) {
    for (const auto& [level, eyes] : {std::pair{0, 2}, {2, 4}, {3, 6}}) {
        Arena game{{kVineRipper}, "AK47", [level] { Prepare("15;0;" + std::to_string(level)); }};
        const Enemy ripper = game.Enter(kVineRipper, 20);
        Await(
            game, [&] { return !ripper->isImmune(); }, "the fight");
        std::vector<engine::Ref<FastCollider>> aims;
        ripper->CheckAimableParts(aims);
        // The stones can be aimed at as well, so the list holds 4 parts at level 0 and 8 at level
        // 3.
        EXPECT_EQ(std::ssize(aims), eyes + 2) << "and two stones";
    }
}

TEST_F(PhaseBosses, AVineThatLosesItsTipDoesNotReachThePlayer) {
    Arena game{{kVineRipper}, "AK47", [] { Prepare("15;0;0"); }};
    // EnterFight would place him at 20; here he starts at 12, so the steps of the opening are
    // written out.
    const Enemy ripper = game.Enter(kVineRipper, 12);
    Await(
        game, [&] { return !ripper->isImmune(); }, "the fight");
    ripper->SetCurTotalHP(ripper->totalHP * 0.4);
    // Reaches with the left vine or with both are let pass, since a second vine could still hurt
    // the player after the right one is broken.
    const auto reachesWithTheRight = [&] {
        return IsOpen(*ripper, ZombiePart::RightWing) && !IsOpen(*ripper, ZombiePart::LeftWing);
    };
    Await(game, reachesWithTheRight, "a vine that can be broken", 120);
    game.Run(0.5f);
    const double health = ripper->CurTotalHP();
    game.Hit(*ripper, ZombiePart::BodyUpper, 50);
    EXPECT_EQ(ripper->CurTotalHP(), health) << "his body is closed";
    game.Hit(*ripper, ZombiePart::RightWing, ripper->totalHP * 0.07);
    game.Run(0.2f);
    EXPECT_FALSE(IsOpen(*ripper, ZombiePart::RightWing));
    // Filled up after the break, so that any loss in the next two seconds could only come from a
    // blow that should have ended.
    game.Player().SetCurHP(game.Player().maxHP());
    game.Run(2);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
    // Strikes him to find out, so each call costs him health when he is open.
    const auto isHurt = [&] {
        const double before = ripper->CurTotalHP();
        game.Hit(*ripper, ZombiePart::BodyUpper, 50);
        return ripper->CurTotalHP() < before;
    };
    EXPECT_TRUE(isHurt()) << "he gasps";

    Await(
        game, [&] { return IsOpen(*ripper, ZombiePart::LeftWing); }, "the next one");
    // Not Await: it would refill the player before each check, and the rate could never be seen
    // below 1.
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "its blow", 15);
    game.Run(1);
    EXPECT_TRUE(isHurt()) << "also after a blow";
}

// He lies open afterwards, as ever.
TEST_F(PhaseBosses, AVineThatBreaksAsItArrivesEndsTheBlow) {
    // With one vine out, its arrival is enough to end the blow. With both out, the left one must
    // arrive too before he gasps.
    for (const bool reachesWithBoth : {false, true}) {
        Arena game{{kVineRipper}, "AK47", [] { Prepare("15;0;0"); }};
        const Enemy ripper = game.Enter(kVineRipper, 12);
        Await(
            game, [&] { return !ripper->isImmune(); }, "the fight");
        ripper->SetCurTotalHP(ripper->totalHP * 0.4);
        const auto isReaching = [&] {
            return IsOpen(*ripper, ZombiePart::RightWing) &&
                   IsOpen(*ripper, ZombiePart::LeftWing) == reachesWithBoth;
        };
        Await(game, isReaching, "his vines", 120);
        // Raises the arrival by hand instead of waiting for the vine, so that it follows the break
        // with no frame run in between. Hand 1 is the right vine, the one broken here, and 0 the
        // left.
        const auto arrive = [](int hand) { engine::FindFirst<MyBranch2>()->FinishedMove.Raise(hand); };
        game.Hit(*ripper, ZombiePart::RightWing, ripper->totalHP * 0.07);
        // Must come before the arrival: the check after it then tells of this blow alone and not
        // of earlier wounds.
        game.Player().SetCurHP(game.Player().maxHP());
        arrive(1);
        EXPECT_EQ(game.Player().CurrentHpRate(), 1);
        if (reachesWithBoth) arrive(0);
        // The gasp shows in two things together: he is within reach again, and the right vine is
        // no longer a weak point.
        game.RunUntil([&] { return !ripper->IsOutOfReach() && !IsOpen(*ripper, ZombiePart::RightWing); },
                      "his gasp", 3);
    }
}

TEST_F(PhaseBosses, WhatStrikesTheWholeRipperCountsOnceAndOnlyWhileHeIsOpen) {
    Arena game{{kVineRipper}, "AK47", [] { Prepare("15;0;0"); }};
    const Enemy ripper = game.Enter(kVineRipper, 12);
    Await(
        game, [&] { return !ripper->isImmune(); }, "the fight");
    constexpr double kDamage = 200;  // more than a bullet, or a blast does as much as that
    // Strikes him in five ways and compares each loss, as a multiple of the damage, with what is
    // expected. At 1.5 a strike of 200 takes 300; one that counted twice would show as 3.
    const auto expectLosses = [&](double expected) {
        const engine::Vec3 point = ripper->bodyPart->Position(),
                           dir = (point - game.Player().Position()).Normalized();
        const SkillHit bolt{.player = game.Player(), .damage = kDamage, .pointHit = point, .dir = dir};
        SkillHit shot = bolt, blast = bolt;
        shot.gunDmg = blast.gunDmg = true;
        blast.skillType = Skill_Type::FireMiniGrenade;
        const std::function<void()> strikes[] = {
            [&] { ripper->BeHitSkill(bolt); }, [&] { ripper->BeHitSkill(shot); },
            [&] { ripper->BeHitSkill(blast); }, [&] { ripper->HandleFireDamage(kDamage, {}); },
            [&] {
                ripper->BeHit({.player = game.Player(), .damage = kDamage, .pointHit = point, .dir = dir});
            }};
        for (const auto& strike : strikes) {
            const double before = ripper->CurTotalHP();
            strike();
            // The difference of the addresses is the strike's index, which names the one that
            // failed.
            EXPECT_NEAR((before - ripper->CurTotalHP()) / kDamage, expected, 0.01) << &strike - strikes;
        }
    };
    ripper->SetCurTotalHP(ripper->totalHP * 0.4);
    Await(
        game, [&] { return ripper->IsOutOfReach(); }, "his vines");
    expectLosses(0);
    // Asked with no damage, this only finds out whether the body can be hurt. The five strikes
    // follow without a frame between them, so he can't close up halfway.
    Await(
        game, [&] { return ripper->CanCauseDamageOn(ZombiePart::BodyUpper, {}, 0); }, "an opening");
    expectLosses(1.5);
}

TEST_F(PhaseBosses, ABrokenDiveBringsTheQueenDown) {
    Arena game{{kBloodQueen}, "AK47", [] { Prepare("15;0;0;0;0"); }};
    const Enemy queen = game.Enter(kBloodQueen, 20);
    Await(
        game, [] { return !OBThrowByZombie::CurActivated().empty(); }, "a ball of blood");
    // CurActivated is a static list and not tied to the queen, so this waits until no thrown
    // object is left at all.
    Await(
        game, [] { return OBThrowByZombie::CurActivated().empty(); }, "its end", 8);

    Await(
        game, [&] { return IsOpen(*queen, ZombiePart::Head); }, "a dive");
    game.Run(0.5f);
    game.Hit(*queen, ZombiePart::Head, queen->totalHP * 0.2);
    // Checked before another frame is run: the hit itself must stop the dive. The waits below then
    // follow her to the ground and back into the air, each within its own time.
    EXPECT_EQ(queen->GetCurrentState(), ZombieState::BeHit);
    Await(
        game, [&] { return queen->Position().y < 0.3f; }, "the ground", 5);
    Await(
        game, [&] { return queen->GetCurrentState() == ZombieState::Move && queen->Position().y > 1; },
        "her flight", 10);
    Await(
        game, [&] { return IsOpen(*queen, ZombiePart::Head); }, "the next dive");
    // This dive is left unbroken to show that a dive does hurt the player. RunUntil is used
    // because Await would heal him before each look.
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "one that lands", 10);
}

TEST_F(PhaseBosses, TheQueensFogGoesWithHer) {
    Arena game{{kBloodQueen}, "AK47", [] { Prepare("15;0;0;0;2"); }};
    const engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    // Read before she enters, as the value to come back to; air is a reference and changes along
    // with the fog.
    const float end = air.fogEnd;
    const Enemy queen = EnterFight(game, kBloodQueen, 0.6);
    Await(
        game, [&] { return air.fogEnd == 20; }, "the fog");
    Await(
        game, [&] { return queen->GetWeakpointParts().size() == 2; }, "her drain");
    // A fifth of her health closes the arm that is hit and leaves the other open, so the count
    // goes from 2 to 1 and then to 0.
    game.Hit(*queen, ZombiePart::LeftArmBelow, queen->totalHP * 0.2);
    EXPECT_EQ(queen->GetWeakpointParts().size(), 1u) << "each needs its own shots, though none has a marker";
    game.Hit(*queen, ZombiePart::RightArmBelow, queen->totalHP * 0.2);
    EXPECT_TRUE(queen->GetWeakpointParts().empty());
    // She is switched off, not killed, and no frame follows: the fog must be gone as soon as her
    // object is inactive.
    queen->Object().SetActive(false);
    EXPECT_EQ(air.fogEnd, end);
}

TEST_F(PhaseBosses, AQueenWhoFallsInHerFogClearsItSlowly) {
    Arena game{{kBloodQueen}, "AK47", [] { Prepare("15;0;0;0;2"); }};
    const engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    const Enemy queen = EnterFight(game, kBloodQueen, 0.6);
    Await(
        game, [&] { return air.fogEnd == 20; }, "the fog");
    queen->SetCurTotalHP(0);
    queen->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    float before = air.fog.colour.r;
    for (int frame = 0; frame < 600; ++frame) {
        game.Frame();
        // before moves along with each frame, so the limit is on a single step and not on the
        // whole change. A sudden return to the usual red would exceed it.
        ASSERT_NEAR(air.fog.colour.r, before, 0.03f) << frame;
        before = air.fog.colour.r;
    }
    // Without this, a fog that never lifted would pass, as its colour wouldn't jump either.
    EXPECT_NE(air.fogEnd, 20);
}

TEST_F(PhaseBosses, AQueenWhoFallsWhileHerFogLiftsTakesItWithHer) {
    Arena game{{kBloodQueen}, "AK47", [] { Prepare("15;0;0;0;2"); }};
    const engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    // The whole air is kept as text, so that the comparison at the end covers its other values too
    // and not just fogEnd.
    const std::string usual = engine::ToJson(air);
    const Enemy queen = EnterFight(game, kBloodQueen, 0.6);
    Await(
        game, [&] { return air.fogEnd == 20; }, "the fog");
    // This condition also acts: each check hits whatever weak points are open and then sets her
    // health to 0.44, so losses don't add up from one check to the next. Above 20.5 the fog has
    // begun to lift from 20, and she can be killed on the way.
    const auto isLifting = [&] {
        for (const ZombiePart part : queen->GetWeakpointParts()) game.Hit(*queen, part, queen->totalHP * 0.2);
        queen->SetCurTotalHP(queen->totalHP * 0.44);
        return air.fogEnd > 20.5f;
    };
    Await(game, isLifting, "its end");
    queen->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    game.Run(4.2f);
    EXPECT_EQ(engine::ToJson(air), usual);
}

TEST_F(PhaseBosses, AQueenWhoSkipsHerFogLeavesTheSkyAsItIs) {
    Arena game{{kBloodQueen}, "AK47", [] { Prepare("15;0;0;0;2"); }};
    const engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    const std::string usual = engine::ToJson(air);
    // The settings are those of the fog tests and only her health differs: at 0.44 instead of 0.6
    // she goes on to call her replica without the fog.
    const Enemy queen = EnterFight(game, kBloodQueen, 0.44);
    Await(
        game, [&] { return ZombiePoolManager::Instance()->ZombiesActive().size() > 1; }, "her replica");
    game.Run(5);
    EXPECT_EQ(engine::ToJson(air), usual);
}

TEST_F(PhaseBosses, TheQueenCallsAReplicaThatCanBeKilledAlone) {
    Arena game{{kBloodQueen}, "AK47", [] { Prepare("15;0;0;0;0"); }};
    const Enemy queen = EnterFight(game, kBloodQueen, 0.44);
    // Looks for another active zombie of the queen's model that has begun to act and can be hurt.
    // An empty Enemy means there is none yet, and the wait goes on.
    const auto replica = [&]() -> Enemy {
        for (const Enemy& each : ZombiePoolManager::Instance()->ZombiesActive())
            if (each != queen && each->ZOMBIE_TYPE() == ZombieModel::Queen2024 && each->isStartedAction &&
                !each->isImmune())
                return each;
        return {};
    };
    Await(
        game, [&] { return replica() != nullptr; }, "her replica");
    // Searched again because Await doesn't hand back what it found; no frame has run since, so it
    // is still there.
    const Enemy other = replica();
    EXPECT_FALSE(other->IsBoss());
    EXPECT_LT(other->totalHP, queen->totalHP);
    game.Run(4);
    EXPECT_GT(Distance(other->Position(), queen->Position()), 1) << "they leave each other room";
    // Killed directly, whatever its health. The second that follows gives its death time to reach
    // the queen, if the two were tied together.
    other->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    game.Run(1);
    EXPECT_FALSE(queen->isDeadAlready);
}

}  // namespace
}  // namespace Orvale::test
