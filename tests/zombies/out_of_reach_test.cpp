// Some take no shot for a moment: curled up, in a shell, at rest. Whatever is shot at them then, one can kill
// them afterwards, or the battle would never end.
#include "debug/cheats/fast_play.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/battles.h"
#include "tests/zombies/row_battle.h"

namespace Orvale::test {
namespace {

constexpr int kHedgehog = 148, kSnail = 104, kEliteJumper = 178, kPiranhas = 114;

std::vector<GunLook> WhatIsShot() {
    std::vector<GunLook> looks = {{"M249", 21}};  // its tornado carries off the dead
    for (const std::string& gun : ShippedGuns()) looks.push_back({gun});
    return looks;
}

class AfterVainShots : public RowBattle, public testing::WithParamInterface<GunLook> {
protected:
    void KeepAlive() { game.Player().SetCurHP(game.Player().maxHP()); }

    // At full charge where the gun has one, for as long as nothing hurts him.
    void ShootInVain(ZombieBase& enemy) {
        constexpr float kCharges = 2.4f, kRests = 0.4f, kLongest = 6;
        const float begin = engine::Time::Now();
        const auto isOver = [&] {
            KeepAlive();
            if (enemy.isDespawned) return true;
            game.AimAt(enemy.bodyPart->Position());
            const float time = engine::Time::Now() - begin;
            game.PullTrigger(std::fmod(time, kCharges + kRests) < kCharges);
            return time > kLongest;
        };
        game.RunUntil(isOver, "the shots");
        game.PullTrigger(false);
    }

    void FinishWithOrdinaryFire(ZombieBase& enemy) {
        constexpr float kLongest = 40, kPause = 0.25f;
        float next = 0;
        const auto isGone = [&] {
            KeepAlive();
            if (enemy.isDespawned) return true;
            if (engine::Time::Now() < next || enemy.IsOutOfReach() || enemy.isDeadAlready) return false;
            next = engine::Time::Now() + kPause;
            Arena::Hit(enemy, ZombiePart::BodyUpper, enemy.totalHP / 4);
            return false;
        };
        game.RunUntil(isGone, enemy.Name() + "'s end", kLongest);
    }
};

TEST_P(AfterVainShots, HeCanBeKilled) {
    const GunLook& look = GetParam();
    FastPlay::SetIsCheatSkill(look.skin > 0);
    for (const int row : {kHedgehog, kSnail, kEliteJumper, kPiranhas}) {
        Begin(row, look.gun, look.skin);
        for (const bool isBurntOut : {false, true}) {
            const Enemy enemy = WaitForNext();
            SCOPED_TRACE(engine::Format("{0}{1}", enemy->Name(), isBurntOut ? ", burnt out" : ""));
            const auto isSafe = [&] { return KeepAlive(), enemy->IsOutOfReach() || enemy->isDeadAlready; };
            game.RunUntil(isSafe, "his withdrawal", 40);  // bees kill some before it
            if (isBurntOut) enemy->SetZombieOnFire(game.Player(), enemy->totalHP, ZombiePart::BodyUpper);
            ShootInVain(*enemy);
            FinishWithOrdinaryFire(*enemy);
        }
        GiveUp(game);
    }
}

INSTANTIATE_TEST_SUITE_P(Guns, AfterVainShots, testing::ValuesIn(WhatIsShot()),
                         [](const auto& info) { return info.param.Name(); });

}  // namespace
}  // namespace Orvale::test
