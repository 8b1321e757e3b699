// How the Butcher, the Surgeon, the Queen and the Ripper boss are beaten, and that it pays.
#include "battle/bullet_hit_event.h"
#include "tests/zombies/first_blow.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/queen/queen_root_base.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/gear/protector.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale::test {
namespace {

constexpr int kButcher = 321, kQueen = 324, kClassicSailor = 327, kSurgeon = 332, kRipper = 342;

class LateBosses : public testing::Test {
protected:
    using Enemy = Arena::Enemy;

    static bool IsIn(const ZombieBase& boss, ZombieState state) { return boss.GetCurrentState() == state; }

    // The player lives through whatever happens meanwhile.
    template <class Condition>
    void Await(const Condition& condition, const std::string& what, float seconds = 60) {
        const auto holds = [&] {
            game.Player().SetCurHP(game.Player().maxHP());
            return condition();
        };
        game.RunUntil(holds, what, seconds);
    }
    void AwaitState(const ZombieBase& boss, ZombieState state) {
        Await([&] { return IsIn(boss, state); }, engine::ToText(state));
    }
    void AwaitOpening(const ZombieBase& boss) {
        Await([&] { return boss.GetWeakPart() != ZombiePart::None; }, "a weak point");
    }

    Arena game{{kButcher, kQueen, kClassicSailor, kSurgeon, kRipper}};
};

TEST_F(LateBosses, TheFirstThatIsThrownInALifeHoldsLonger) {
    const auto nextHolds = [&] {
        const auto flying = [] { return !OBThrowByZombie::CurActivated().empty(); };
        Await([&] { return !flying(); }, "an empty sky");
        Await(flying, "a throw", 90);
        return OBThrowByZombie::CurActivated().front()->health;
    };
    for (const auto& [row, times] : {std::pair{kClassicSailor, 4}, {kButcher, 6}, {kQueen, 8}}) {
        SCOPED_TRACE(row);
        const Enemy boss = game.Enter(row, 20);
        for (const int life : {1, 2}) {
            SCOPED_TRACE(life);
            const double first = nextHolds();
            EXPECT_EQ(first, times * nextHolds());
            boss->Despawn(false);
            game.WaitUntilGone(*boss);
            if (life == 1) game.EnterAgain(*boss, row, 20);
        }
    }
}

// ---- The surgeon

constexpr double kBreaksACharge = 0.071;  // of his health

TEST_F(LateBosses, ShotsAtTheChargingArmBreakTheSurgeonsAttackButNotTheFirst) {
    const Enemy surgeon = game.Enter(kSurgeon, 10);
    AwaitOpening(*surgeon);
    game.Hit(*surgeon, surgeon->GetWeakPart(), surgeon->totalHP * kBreaksACharge);
    AwaitFirstBlow(game);
    AwaitOpening(*surgeon);
    const double health = surgeon->CurTotalHP();
    game.Hit(*surgeon, surgeon->GetWeakPart(), surgeon->totalHP * kBreaksACharge);
    EXPECT_EQ(surgeon->CurTotalHP(), health) << "the charge takes it";
    EXPECT_EQ(surgeon->GetWeakPart(), ZombiePart::None);
    game.Run(4);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);

    game.Hit(*surgeon, ZombiePart::BodyUpper, 7);
    EXPECT_EQ(surgeon->CurTotalHP(), health - 3) << "half of it, while he has an arm";
}

TEST_F(LateBosses, BladesThatMeetTheChargingArmBreakItToo) {
    const Enemy surgeon = game.Enter(kSurgeon, 10);
    AwaitFirstBlow(game);
    AwaitOpening(*surgeon);
    const auto arm = surgeon->GetPart(surgeon->GetWeakPart());
    surgeon->BeHit({.player = game.Player(),
                    .damage = surgeon->totalHP * kBreaksACharge,
                    .beHitPart = ZombiePart::BodyUpper,  // as all blades say
                    .pointHit = arm->fastCollider->GetWorldCenter(),
                    .gunDmg = true});
    EXPECT_EQ(surgeon->GetWeakPart(), ZombiePart::None);
}

TEST_F(LateBosses, WithoutArmsTheSurgeonPaysForNewOnes) {
    const Enemy surgeon = game.Enter(kSurgeon, 10);
    AwaitFirstBlow(game);
    AwaitState(*surgeon, ZombieState::Attack);
    for (const ZombiePart arm : {ZombiePart::LeftArmBelow, ZombiePart::RightArmBelow}) {
        if (surgeon->GetWeakPart() != ZombiePart::None) game.Run(5);
        game.Hit(*surgeon, arm, surgeon->totalHP);
        surgeon->SetCurTotalHP(surgeon->totalHP);
    }
    AwaitState(*surgeon, ZombieState::Howl);
    EXPECT_EQ(surgeon->numOfDeadPart, 2);

    AwaitOpening(*surgeon);
    game.Hit(*surgeon, ZombiePart::BodyUpper, surgeon->totalHP * kBreaksACharge);
    EXPECT_EQ(surgeon->GetWeakPart(), ZombiePart::None) << "broken off";
    game.Run(2);
    EXPECT_LE(surgeon->curLArmHP, 0);
    const double before = surgeon->CurTotalHP();
    Await([&] { return surgeon->curLArmHP > 0 && surgeon->curRArmHP > 0; }, "new arms", 20);
    EXPECT_NEAR(surgeon->CurTotalHP(), before - surgeon->totalHP / 5, 1);
    AwaitState(*surgeon, ZombieState::Attack);
}

TEST_F(LateBosses, TheSurgeonsArmsFallWithHimAlsoBeforeHisFirstBlow) {
    const Enemy surgeon = game.Enter(kSurgeon, 10);
    AwaitOpening(*surgeon);
    const auto arm = surgeon->Object().Find("Seams/LeftArmBelow");
    ASSERT_TRUE(arm->IsActiveSelf());
    surgeon->SetCurTotalHP(1);
    game.Hit(*surgeon, ZombiePart::Head, surgeon->totalHP);
    game.Run(0.1f);
    EXPECT_TRUE(surgeon->isDead());
    EXPECT_FALSE(arm->IsActiveSelf());
}

// ---- The butcher

TEST_F(LateBosses, TheButchersHeadPaysWhileHisKnifeIsSlow) {
    const Enemy butcher = game.Enter(kButcher, 20);
    game.Run(1);
    game.Hit(*butcher, ZombiePart::Head, 50);
    EXPECT_EQ(butcher->CurTotalHP(), butcher->totalHP) << "not while he comes";
    AwaitOpening(*butcher);
    EXPECT_LT(Distance(butcher->Position(), game.Player().Position()), 8);
    const double armour = butcher->protector->GetCurHP();
    game.Hit(*butcher, ZombiePart::Head, 10);
    EXPECT_NEAR(armour - butcher->protector->GetCurHP(), 25, 1);
}

TEST_F(LateBosses, TheButcherEndsWhatHeBegins) {
    const Enemy butcher = game.Enter(kButcher, 20);
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "a blow", 60);
}

TEST_F(LateBosses, TheButcherHidesAndBrokenArmourStunsHimAfterHisFirstBlow) {
    const Enemy butcher = game.Enter(kButcher, 20);
    Await([&] { return butcher->IsOutOfReach() && butcher->Position().y < -4; }, "a hole", 30);
    Await([&] { return !butcher->IsOutOfReach() && IsIn(*butcher, ZombieState::Idle); }, "his return", 12);
    butcher->protector->BreakImmediate();
    Await([] { return !OBThrowByZombie::CurActivated().empty(); }, "his flask", 8);
    AwaitState(*butcher, ZombieState::BeHit);
    Await([&] { return !IsIn(*butcher, ZombieState::BeHit); }, "its end", 6);
    EXPECT_TRUE(butcher->isImmune()) << "until he jumps";
    Await([&] { return butcher->IsOutOfReach() && butcher->protector->IsRegen(); }, "new armour", 12);
    EXPECT_LE(OBThrowByZombie::obthrows().size(), 3u);
}

// ---- The queen

TEST_F(LateBosses, TheQueensGlobsCanBeShotDownAndHerHowlBrokenOff) {
    const Enemy queen = game.Enter(kQueen, 20);
    Await([] { return OBThrowByZombie::CurActivated().size() == 2; }, "two globs", 30);
    for (const auto& glob : std::vector(OBThrowByZombie::CurActivated()))
        glob->Behit(glob->Position(), glob->health, DamageType::Normal, nullptr, false);
    game.Run(3);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);

    AwaitState(*queen, ZombieState::HowlBack);
    game.Run(0.5f);
    game.Hit(*queen, ZombiePart::BodyUpper, queen->totalHP * 0.21);
    AwaitState(*queen, ZombieState::BeHit);
    AwaitState(*queen, ZombieState::Attack);
    game.Run(1);
    EXPECT_EQ(OBThrowByZombie::CurActivated().size(), 2u) << "poison again, and no lightning";
    EXPECT_LE(OBThrowByZombie::obthrows().size(), 4u) << "she uses the old ones again";
}

TEST_F(LateBosses, BrokenArmourBringsTheQueenDownAndThenSheRushes) {
    const Enemy queen = game.Enter(kQueen, 20);
    Await([&] { return !queen->isImmune() && IsIn(*queen, ZombieState::Idle); }, "the fight", 30);
    EXPECT_GT(queen->Position().y, 1);
    queen->protector->BreakImmediate();
    AwaitState(*queen, ZombieState::WaitingToAttack);
    EXPECT_NEAR(queen->Position().y, 0, 0.3f);

    AwaitOpening(*queen);
    EXPECT_EQ(queen->GetWeakpointParts().size(), 3u);
    float aside = 0;
    Await(
        [&] {
            aside = std::max(aside, std::abs(queen->Position().x));
            return IsIn(*queen, ZombieState::Attack);
        },
        "her strike", 30);
    EXPECT_LT(aside, 5) << "she stays in the lane";
    EXPECT_LT(Distance(queen->Position(), game.Player().Position()), 6);
    game.Run(1);
    EXPECT_LT(game.Player().CurrentHpRate(), 1);
}

TEST_F(LateBosses, AQueensRootHoldsWhoIsTiedToIt) {
    const Enemy butcher = game.Enter(kButcher, 12);
    AwaitState(*butcher, ZombieState::Idle);
    QueenRootBase& root = *engine::FindFirst<QueenRootBase>();
    root.AttachZombie(*butcher);
    game.Run(0.2f);
    EXPECT_EQ(root.sm.cur_state(), QueenRootBase::STATE_CHARGING);
    EXPECT_NEAR(butcher->protector->GetCurHP(), 10 * butcher->armor, 1);
    root.OnBulletHit({root.Position()});
    EXPECT_LT(butcher->protector->GetCurHP(), 10 * butcher->armor);
    butcher->SetCurTotalHP(butcher->totalHP / 4);
    butcher->protector->BreakImmediate();
    game.Run(0.2f);
    EXPECT_EQ(root.sm.cur_state(), QueenRootBase::STATE_BROKEN);
}

// ---- The Ripper boss

TEST_F(LateBosses, OnlyTheRippersEyesCountAndAChargingOneCanBePutOut) {
    const auto ripper = game.Enter(kRipper, 12).As<ManyEyedRipper>();
    AwaitState(*ripper, ZombieState::Howl);
    auto lost = [&, last = ripper->totalHP]() mutable {
        return std::exchange(last, ripper->CurTotalHP()) - last;
    };
    game.Hit(*ripper, ZombiePart::BodyUpper, 50);
    EXPECT_EQ(lost(), 0);
    game.Hit(*ripper, ZombiePart::RipperBossBud_LU, 10);
    EXPECT_NEAR(lost(), 30, 0.1) << "a shot counts twice";
    ripper->BeHitSkill({.player = &game.Player(), .damage = 60});
    EXPECT_NEAR(lost(), 90, 0.1) << "a sixth for each eye";
    game.Hit(*ripper, ZombiePart::Stone, 10'000);
    game.Hit(*ripper, ZombiePart::Enviroment, 10'000);
    EXPECT_EQ(lost(), 0);

    const auto aimed = ripper->GetGunHitInfo(ripper->GetPart(ZombiePart::RipperBossBud_RD)->Position(), 0.5f);
    ASSERT_TRUE(aimed);
    EXPECT_EQ(aimed->part->part, ZombiePart::RipperBossBud_RD);
    game.AimAt(aimed->point);
    game.Frame();
    EXPECT_EQ(ripper->GetGunHitInfo(game.Gun())->part->part, ZombiePart::RipperBossBud_RD);

    // Each one that charges is put out: nothing is fired.
    const double rate = game.Player().CurrentHpRate();
    game.RunUntil([&] { return ripper->IsInAttack(); }, "a volley", 15);
    const auto putOut = [&] {
        if (const ZombiePart open = ripper->GetWeakPart(); open != ZombiePart::None)
            game.Hit(*ripper, open, ripper->totalHP / 6 * 0.1);
        return !ripper->IsInAttack();
    };
    game.RunUntil(putOut, "its end", 30);
    EXPECT_EQ(game.Player().CurrentHpRate(), rate);
}

TEST_F(LateBosses, AWeakRipperHurlsHisStones) {
    const auto ripper = game.Enter(kRipper, 12);
    AwaitState(*ripper, ZombieState::Howl);
    ripper->SetCurTotalHP(ripper->totalHP * 0.15);
    const double before = game.Player().CurrentHpRate();
    AwaitState(*ripper, ZombieState::Attack);
    game.RunUntil([&] { return game.Player().CurrentHpRate() < before; }, "a stone", 6);
}

}  // namespace
}  // namespace Orvale::test
