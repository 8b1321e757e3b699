// The trick of each classic kind, and what it pays to know it.
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "config/tables/battles/config_mission.h"
#include "engine/animation/animator.h"
#include "engine/navigation/navigation_agent.h"
#include "game/events/battle_events.h"
#include "tests/support/arena.h"
#include "tests/zombies/unused_kinds.h"
#include "zombies/classic/zombie_walk_minion.h"

namespace Orvale::test {
namespace {

using engine::Vec3;

constexpr int kWalker = 2, kMachinist = 7, kBoomer = 210, kScreamer = 212, kDesmodus = 214, kPatient = 216,
              kNurse = 218, kSinger = 220, kEliteSpitter = 224, kRipper = 226, kEliteRipper = 228;

double Health() { return Arena::Player().CurrentHpRate(); }

// Compares with the health at the time of the call, so a second call waits for a further blow.
// Health is not refilled here.
void WaitForBlow(Arena& game) {
    const double before = Health();
    game.RunUntil([&] { return Health() < before; }, "a blow", 30);
}

void WaitFor(Arena& game, ZombieBase& enemy, ZombieState state) {
    game.RunUntil([&] { return enemy.GetCurrentState() == state; }, engine::ToText(state), 20);
}

// Locked in place from the start, so that distances to others stay as entered.
Arena::Enemy EnterRooted(Arena& game, int row, float ahead, float aside) {
    const auto enemy = game.Enter(row, ahead, aside);
    enemy->LockZombie(false, nullptr);
    return enemy;
}

TEST(Boomer, ShotDeadItHurtsNobody) {
    Arena game({kBoomer});
    const auto boomer = game.Enter(kBoomer, 4);
    game.Hit(*boomer, ZombiePart::BodyUpper, 1000);
    game.WaitUntilGone(*boomer);
    EXPECT_EQ(Health(), 1);
}

TEST(Screamer, SpeedsUpThoseNearAndFinishesHerScreamWhenDead) {
    Arena game({kScreamer, kWalker});
    const auto screamer = game.Enter(kScreamer, 10);
    // One walker stands about 1.4 from the screamer, one nearer and one aside; the other is 7
    // behind her. Just the first may be reached.
    const auto near = EnterRooted(game, kWalker, 9, 1), far = EnterRooted(game, kWalker, 17, 0);
    const float usual = near->originalSpeed;
    game.Hit(*screamer, ZombiePart::BodyUpper, screamer->totalHP / 4);
    EXPECT_EQ(screamer->GetCurrentState(), ZombieState::BeHit);
    game.Hit(*screamer, ZombiePart::BodyUpper, 1);
    game.Hit(*screamer, ZombiePart::BodyUpper, 1000);
    // At 1.8 seconds after the killing hit the speed is still as usual, but the Shout bone has
    // left her; 3 seconds later it is back and the effect has come.
    game.Run(1.8f);
    EXPECT_EQ(near->originalSpeed, usual);
    EXPECT_FALSE(screamer->GetBoneTransform("Shout"));  // the wave stands free of her
    game.Run(3);
    EXPECT_TRUE(screamer->GetBoneTransform("Shout"));
    EXPECT_EQ(screamer->GetCurrentState(), ZombieState::Howl);
    EXPECT_GT(near->originalSpeed, usual);
    EXPECT_EQ(far->originalSpeed, usual);
    game.WaitUntilGone(*screamer);
}

TEST(Nurse, StrikesFromAfarAndHerShoutAddsDamageOnce) {
    Arena game({kNurse, kWalker});
    const auto nurse = game.Enter(kNurse, 10);
    WaitForBlow(game);
    EXPECT_GT(nurse->curDistanceToTarget, 7.5f);

    const auto near = EnterRooted(game, kWalker, 9, 1);
    const double usual = near->damage;
    nurse.As<ZombieWalkMinion>()->Trigger(ZombieState::Howl);
    // Long enough for a shout that counted twice to show: damage would then be up by 40, not 20.
    game.Run(7.2f);
    EXPECT_EQ(near->damage, usual + 20);
}

TEST(Patient, BurstsUnlessShotInTheHead) {
    Arena game({kPatient, kWalker});
    // The share is the part of the walker's health that the burst takes: 0.2 from a body shot,
    // doubled to 0.4 by a shout. With 0.2, between 0.789 and 0.811 has to remain.
    for (const auto& [part, isShouted, share] : {std::tuple{ZombiePart::Head, false, 0.0},
                                                 {ZombiePart::BodyUpper, false, 0.2},
                                                 {ZombiePart::BodyUpper, true, 0.4}}) {
        const auto near = EnterRooted(game, kWalker, 9, 1), patient = game.Enter(kPatient, 9);
        if (isShouted) patient->Shouted(BuffType::Speed, 1);
        game.Hit(*patient, part, 1000);
        game.Run(1.5f);
        EXPECT_NEAR(near->CurTotalHP() / near->totalHP, 1 - share, 0.011);
    }
}

TEST(Patient, DoesNotBurstAfterABoltAtHisHead) {
    Arena game({kPatient, kWalker});
    for (const ZombiePart part : {ZombiePart::Head, ZombiePart::BodyUpper}) {
        const auto near = EnterRooted(game, kWalker, 9, 1), patient = game.Enter(kPatient, 9);
        patient->BeHitSkill({.player = &game.Player(),
                             .part = part,
                             .damage = 1000,
                             .pointHit = patient->GetPart(part)->fastCollider->GetWorldCenter(),
                             .gunDmg = true});
        game.Run(1.5f);
        // Both sides are booleans: the walker must be unhurt after the head shot and hurt after
        // the body shot.
        EXPECT_EQ(near->CurTotalHP() == near->totalHP, part == ZombiePart::Head);
    }
}

TEST(Singer, OneShotAngersAll) {
    Arena game({kSinger, kWalker});
    const auto first = game.Enter(kSinger, 16), second = game.Enter(kSinger, 16, 2),
               walker = game.Enter(kWalker, 16, -2);
    const float calm = second->GetNavMeshAgent()->Speed();
    game.Hit(*first, ZombiePart::BodyUpper, 1);
    EXPECT_EQ(second->GetCurrentState(), ZombieState::Howl);
    WaitFor(game, *second, ZombieState::Run);
    EXPECT_FLOAT_EQ(second->GetNavMeshAgent()->Speed(), 2 * calm);
    EXPECT_FLOAT_EQ(walker->moveSpeed, 1.5f * walker->originalSpeed);
}

TEST(EliteSpitter, RagesInEveryLifeAndOnlyHeavyDamageEndsHisBreath) {
    Arena game({kEliteSpitter});
    const auto spitter = game.Enter(kEliteSpitter, 5);
    WaitFor(game, *spitter, ZombieState::Howl);
    WaitForBlow(game);
    // After 6 percent he must still be attacking; the second hit makes it 12 and has to end the
    // breath, so that 2 more seconds cost no health.
    game.Hit(*spitter, ZombiePart::BodyUpper, spitter->totalHP * 0.06);
    EXPECT_EQ(spitter->GetCurrentState(), ZombieState::Attack);
    game.Hit(*spitter, ZombiePart::BodyUpper, spitter->totalHP * 0.06);
    const double left = Health();
    game.Run(2);
    EXPECT_GE(Health(), left);

    game.Hit(*spitter, ZombiePart::BodyUpper, 10000);
    game.WaitUntilGone(*spitter);
    // The same object comes back, so a rage that was used up in the first life and not reset would
    // fail here.
    game.EnterAgain(*spitter, kEliteSpitter, 5);
    WaitFor(game, *spitter, ZombieState::Howl);
}

TEST(Ripper, FiresOnlyWhenAimedAtAndThroughOthers) {
    Arena game({kRipper, kWalker});
    game.AimAtTheSky();
    const auto ripper = game.Enter(kRipper, 8);
    game.Run(8);
    EXPECT_EQ(Health(), 1);

    game.AimAt(ripper->bodyPart->Position());
    WaitFor(game, *ripper, ZombieState::Attack);
    const auto inTheWay = EnterRooted(game, kWalker, 4, 0);
    // Made larger and put halfway between ripper and player, at the ripper's height, so that the
    // line of fire passes through it.
    inTheWay->Object().SetLocalScale(Vec3::One() * 1.4f);
    inTheWay->SetPosition(Lerp(ripper->Position(), game.Player().Position(), 0.5f).Flat() +
                          Vec3::Up() * ripper->Position().y);
    WaitForBlow(game);
    EXPECT_LT(inTheWay->CurTotalHP(), inTheWay->totalHP);
}

TEST(Ripper, SidlesOnAfterAPush) {
    Arena game({kRipper});
    game.AimAtTheSky();
    const auto ripper = game.Enter(kRipper, 8);
    WaitFor(game, *ripper, ZombieState::Howl);
    ripper->PushBack(-ripper->Object().Forward(), 0.5f);
    game.Run(1);
    // Measured after the push has had its second, so that its own distance isn't taken for
    // sidling.
    const Vec3 pushedTo = ripper->Position();
    game.RunUntil([&] { return Distance(ripper->Position(), pushedTo) > 0.5f; }, "its sidling", 3);
    EXPECT_GT(ripper->curDistanceToTarget, 7);
}

TEST(EliteRipper, EyesThatArePutOutDoNotFire) {
    Arena game({kEliteRipper});
    const auto ripper = game.Enter(kEliteRipper, 12);
    game.AimAt(ripper->bodyPart->Position());
    WaitFor(game, *ripper, ZombieState::Attack);
    game.Run(0.5f);
    using enum ZombiePart;
    // Each eye shares its part with another, so the hit point at the bone is what tells them
    // apart. After three eyes the attack must still go on; the fourth ends it.
    for (const auto& [eye, part] :
         {std::pair{"EyeR", Head}, {"EyeL", Head}, {"StalkEyeR", Special}, {"StalkEyeL", Special}}) {
        EXPECT_EQ(ripper->GetCurrentState(), ZombieState::Attack) << eye;
        ripper->BeHit({.player = game.Player(),
                       .damage = 1,
                       .beHitPart = part,
                       .pointHit = ripper->GetBoneTransform(eye)->Position()});
    }
    EXPECT_EQ(ripper->GetCurrentState(), ZombieState::BeHit);
    game.Run(5.5f);
    EXPECT_EQ(Health(), 1);
}

TEST(EliteRipper, FlinchesAgainAfterANearAttack) {
    Arena game({kEliteRipper});
    const auto ripper = game.Enter(kEliteRipper, 4);
    WaitFor(game, *ripper, ZombieState::Attack);
    game.Hit(*ripper, ZombiePart::BodyUpper, 1);
    WaitForBlow(game);
    WaitFor(game, *ripper, ZombieState::Idle);
    // The first hit came during the near attack; what matters is that this one, after he is idle
    // again, still makes him flinch.
    game.Hit(*ripper, ZombiePart::BodyUpper, 1);
    EXPECT_EQ(ripper->GetCurrentState(), ZombieState::BeHit);
}

TEST(Minion, StandsUpFromARagdollAndGoesOn) {
    Arena game({kScreamer});
    const auto minion = game.Enter(kScreamer, 7);
    game.Run(0.5f);
    // The ragdoll is set up by hand through the fields; the hit is what then leads to LieDown.
    // Head height above his position tells the pose: under 0.8 lying, over 1.2 standing.
    minion->isInRagdoll = true;
    minion->myRagdollEff.emplace();
    game.Hit(*minion, ZombiePart::BodyUpper, 1);
    WaitFor(game, *minion, ZombieState::LieDown);
    game.Run(1.5f);
    EXPECT_LT(minion->HeadPosition().y - minion->Position().y, 0.8f);
    WaitForBlow(game);
    EXPECT_GT(minion->HeadPosition().y - minion->Position().y, 1.2f);
}

TEST(Minion, JumpsDownFromARoof) {
    constexpr int kMission = 11, kRoof = 8;
    GunBattle game("mission11");
    // The slots are rewritten before Begin starts the mission, so that whoever comes is a screamer
    // from position 8. A blow to the player is then the proof that one got down.
    for (ConfigMissionRecord* slot :
         ConfigManager::instance()->configMission()->GetConfigByMission(kMission)) {
        slot->IDZombie = kScreamer;
        slot->Position = kRoof;
        slot->strAction.clear();
    }
    game.Begin(kMission);
    game.RunUntil([] { return Health() < 1; }, "a blow", 60);
}

TEST(Desmodus, ShotsLeaveMarksAndItFallsWhenDead) {
    Arena game({kDesmodus});
    const auto bat = game.Enter(kDesmodus);
    WaitForBlow(game);
    game.Player().lastAct = LastAction::FireNormal;
    game.Hit(*bat, ZombiePart::Head, 1);
    EXPECT_TRUE(std::ranges::any_of(bat->headPart->Object().Children(), [](const auto* child) {
        return child->Name().starts_with("BulletMark");
    }));
    game.Hit(*bat, ZombiePart::BodyUpper, 1000);
    game.Run(0.3f);
    EXPECT_TRUE(bat->IsRagdolling());
    game.WaitUntilGone(*bat);
}

// ---- What skills do to those that have an animator

class HeldKind : public testing::TestWithParam<int> {
protected:
    HeldKind() {
        game.AimAtTheSky();
        WaitFor(game, *enemy, ZombieState::Move);
        game.Run(0.6f);
    }

    // Allows 0.2 seconds to come to rest, then a drift under 0.05 in one second. After the release
    // it has 6 seconds to get 0.5 away from the spot.
    void ExpectToStandAndGoOn(const std::function<void()>& release) {
        game.Run(0.2f);
        const Vec3 held = enemy->Position();
        game.Run(1);
        EXPECT_LT(Distance(enemy->Position(), held), 0.05f);
        release();
        game.RunUntil([&] { return Distance(enemy->Position(), held) > 0.5f; }, "its walk", 6);
    }

    Arena game{{GetParam()}};
    // Initialised after `game`, which it uses, so the order of these two members must stay; the
    // constructor body then finds the enemy already entered.
    Arena::Enemy enemy = game.Enter(GetParam(), 17);
};

TEST_P(HeldKind, StandsWhileItIsHeldAndDiesAtFullSpeed) {
    enemy->FreezeZombie("ice", nullptr);
    ExpectToStandAndGoOn([&] { enemy->UnfreezeZombie("ice"); });
    enemy->LockZombieInDuration(1.5f, nullptr, false, nullptr);
    // Nothing to release: 1.2 of the lock's 1.5 seconds are spent by the time standing still is
    // checked, and it must run out by itself.
    ExpectToStandAndGoOn([] {});

    // The effect of 5 seconds and the stop are both still in force when the hit kills it; death
    // must put the animator back to speed 1.
    enemy->WildLotusEffect(game.Player(), 1, 5);
    enemy->StopMove();
    game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
    game.Run(0.2f);
    EXPECT_EQ(enemy->GetCurrentState(), ZombieState::Dead);
    EXPECT_EQ(enemy->GetAnimator()->Speed(), 1);
}

TEST_P(HeldKind, ComesOnAfterWhateverMovedIt) {
    ZombieWalkingBase& walker = *enemy.As<ZombieWalkingBase>();
    // Points away from the target, so the moves that use it widen the gap the enemy has to close
    // again.
    const Vec3 back = -walker.GetHorizontalDir(walker.GetTargetPosition());
    const std::pair<const char*, std::function<void()>> moves[] = {
        {"push", [&] { walker.PushBack(back, 0.5f); }},
        {"shove", [&] { walker.PushBackV2(back, 3, true); }},
        {"throw", [&] { walker.ThrowUp(600); }},
        {"pull", [&] { walker.SetMoveToPosition(walker.Position() + back, 4, false); }},
        {"drag", [&] { walker.ForceFollowPosition(walker.Position() + back); }},
        {"stop", [&] {
             walker.StopZombie(1);
             walker.StartRoutine(walker.AutoResetNavigation(1));
         }}};
    for (const auto& [name, move] : moves) {
        walker.Teleport(walker.zombieStartPos);
        move();
        game.Run(1.6f);
        // Taken after the move has had 1.6 seconds; from there the enemy must come 0.5 nearer by
        // itself. The height check at the end catches a thrown one that stays in the air.
        const float distance = walker.curDistanceToTarget;
        game.RunUntil([&] { return walker.curDistanceToTarget < distance - 0.5f; }, name, 6);
        EXPECT_NEAR(walker.Position().y, walker.zombieStartPos.y, 0.3f) << name;
    }
}

INSTANTIATE_TEST_SUITE_P(Classic, HeldKind,
                         testing::Values(kScreamer, kPatient, kSinger, kEliteSpitter, kRipper));

class ShovedKind : public testing::TestWithParam<int> {};

TEST_P(ShovedKind, StaysInTheBattle) {
    Arena game({GetParam()});
    game.AimAtTheSky();
    const auto enemy = game.Enter(GetParam(), 6);
    game.Run(1);
    const Vec3 before = enemy->Position();
    enemy->PushBackV2((before - game.Player().Position()).Flat(), 1000, true);  // as much as a card can do
    game.Run(0.6f);
    EXPECT_LT(Distance(enemy->Position(), before), 10);
}

INSTANTIATE_TEST_SUITE_P(Classic, ShovedKind,
                         testing::Values(kMachinist, kBoomer, kScreamer, kPatient, kNurse, kSinger,
                                         kEliteSpitter, kRipper, kEliteRipper));

// ---- Those that no mission brings

Arena ArenaOf(const std::string& kind) {
    // The weapon has to be named to reach the third parameter, which puts the wanted kind in the
    // lent row. The arena is built directly in the caller's variable, so nothing is moved.
    return Arena({kLentRow, kWalker}, "AK47", [&] { RowOfUnusedKind(kind); });
}

TEST(ClassicAthlete, OnlyHisFirstBlowCountsTwice) {
    Arena game = ArenaOf("Athlete");
    const auto athlete = game.Enter(kLentRow, 10);
    // Twice the configured damage is expected after the first blow and the plain value after the
    // second; WaitForBlow separates the two.
    for (const double times : {2, 1}) {
        WaitForBlow(game);
        EXPECT_EQ(athlete->damage, times * athlete->zombieConfig->damage);
    }
}

TEST(ClassicHazmatBurn, HisBlastHurtsOthersAndParkedOnesDoNotExplode) {
    Arena game = ArenaOf("HazmatBurn");
    const auto near = EnterRooted(game, kWalker, 10, 1), hazmat = game.Enter(kLentRow, 10);
    // Half his health sets him on fire while he lives; the second hit kills him, and the walker 1
    // beside him must die too.
    game.Hit(*hazmat, ZombiePart::BodyUpper, hazmat->totalHP / 2);
    EXPECT_TRUE(hazmat->beingFire);
    game.Hit(*hazmat, ZombiePart::BodyUpper, 1000);
    game.WaitUntilGone(*hazmat);
    EXPECT_TRUE(near->isDead());

    // The dead one is already gone when the battle ends; if the event set off its blast after all,
    // the count of active enemies could change.
    const int active = Gameplay::instance()->currZombieActive;
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
    game.Run(0.2f);
    EXPECT_EQ(Gameplay::instance()->currZombieActive, active);
}

TEST(ClassicToad, LeapsToItsWayPointFirst) {
    Arena game = ArenaOf("Toad");
    const auto first = game.Enter(kLentRow, 12);
    const auto point = engine::SceneObject::Create("WayPoint");
    point->SetPosition(first->Position());
    game.Hit(*first, ZombiePart::BodyUpper, 1000);
    game.WaitUntilGone(*first);
    // The way point lies at 12, where it first entered, while its second life starts at 8: within
    // 0.9 seconds it must have leapt 4 away from the player before it attacks.
    first->SetWayPoint(point);
    game.EnterAgain(*first, kLentRow, 8);
    game.Run(0.9f);
    EXPECT_LT(Distance(first->Position(), point->Position()), 0.5f);
    WaitForBlow(game);
}

}  // namespace
}  // namespace Orvale::test
