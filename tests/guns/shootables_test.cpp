// Each gun against what enemies throw and carry: whoever aims at it shoots it down.
#include <set>

#include "battle/fast_collider.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/arena.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale::test {
namespace {

constexpr int kSpitter = 6, kRipper = 342;

class Shootables : public testing::TestWithParam<std::string> {
protected:
    // Aims and holds the trigger until it is gone.
    static bool ShootsDown(GunBattle& game, const std::function<engine::Vec3()>& place,
                           const std::function<bool()>& isGone) {
        constexpr float kSeconds = 12;
        const float end = engine::Time::Now() + kSeconds;
        game.AimAt(place());
        game.Run(0.3f);
        game.PullTrigger(true);
        while (!isGone() && engine::Time::Now() < end) {
            game.AimAt(place());
            game.Player().SetCurHP(game.Player().maxHP());
            game.Frame();
        }
        game.PullTrigger(false);
        return isGone();
    }
};

TEST_P(Shootables, WhatFlies) {
    Arena game({kSpitter}, GetParam());
    game.Enter(kSpitter, 16);
    game.RunUntil([] { return !OBThrowByZombie::CurActivated().empty(); }, "a throw", 20);
    const auto spit = OBThrowByZombie::CurActivated().front();
    game.Run(0.4f);
    spit->SlowMotion(0);
    EXPECT_TRUE(ShootsDown(
        game, [&] { return spit->obThrow->Position(); }, [&] { return spit->isDead; }));
}

// He throws them if nobody does.
TEST_P(Shootables, TheStonesThatARipperCarries) {
    const std::set<std::string> strikeAllOfHim = {"SoundBreaker", "RocketLauncher", "Bee",
                                                  "Pinwheel",     "StaticBow",      "MGL"};
    if (strikeAllOfHim.contains(GetParam())) return;
    Arena game({kRipper}, GetParam());
    const auto ripper = game.Enter(kRipper, 8);
    game.RunUntil([&] { return !ripper->isImmune(); }, "his entrance");
    game.MakeTough(*ripper);
    for (const ZombiePart stone : {ZombiePart::Enviroment, ZombiePart::Stone}) {
        const auto isGone = [&] {
            std::vector<engine::Ref<FastCollider>> aimable;
            ripper->CheckAimableParts(aimable);
            return std::ranges::none_of(aimable, [&](const auto& one) {
                return one->template Get<ZombiePartDetectOnHit>()->part == stone;
            });
        };
        const auto part = ripper->GetPart(stone);
        game.Gun().damage = 1e4;
        EXPECT_TRUE(ShootsDown(
            game, [&] { return part->Position(); }, isGone))
            << engine::ToText(stone);
    }
}

INSTANTIATE_TEST_SUITE_P(ByEach, Shootables, testing::ValuesIn(ShippedGuns()),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace Orvale::test
