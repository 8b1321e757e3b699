// Bosses who fly or hop, held on their way: they stay where they are, and arrive afterwards.
#include <ostream>

#include "skills/frame/holds.h"
#include "tests/support/gun_battle.h"

namespace Orvale::test {
namespace {

struct Traveller {
    const char* name;
    int mission;
};
// GoogleTest finds this by its name and prints the boss's name in messages, not the bytes of the
// struct.
void PrintTo(const Traveller& boss, std::ostream* out) { *out << boss.name; }

class HeldInTheAir : public testing::TestWithParam<Traveller> {};

TEST_P(HeldInTheAir, StaysThereAndGoesOn) {
    constexpr float kStep = 0.1f;  // of a metre in a frame: he is on his way
    GunBattle game{"mission11"};
    game.StartBattle(GetParam().mission);
    engine::Ref<ZombieBase> boss;
    const auto isFighting = [&] {
        game.Player().SetCurHP(game.Player().maxHP());
        // Reads the boss anew at each check, as there is none at first, and waits until he acts
        // and can be affected. Healing the player meanwhile keeps the fight from ending early.
        return (boss = DSystem::instance()->boss()) && boss->isStartedAction && !boss->isImmune();
    };
    game.RunUntil(isFighting, "the fight", 90);
    for (const Hold::Kind kind : {Hold::Freeze, Hold::Stun, Hold::Slow}) {
        game.Run(2);
        engine::Vec3 last = boss->Position();
        const auto isOnHisWay = [&] {
            game.Player().SetCurHP(game.Player().maxHP());
            // exchange() hands out the last position and stores the present one, so each check
            // measures the way since the check before: 0.15 metres count as a flight, 0.05 don't.
            return Distance(std::exchange(last, boss->Position()), boss->Position()) > kStep;
        };
        game.RunUntil(isOnHisWay, "a flight", 60);
        Holds::Begin(*boss, {.kind = kind, .strength = 0.02, .bossSeconds = 3}, &game.Player());
        game.Run(0.1f);
        const engine::Vec3 held = boss->Position();
        // Ends 2.1 seconds into a hold of 3, so he is still held. The slow one may creep, hence a
        // metre of tolerance.
        game.Run(2);
        EXPECT_LT(Distance(held, boss->Position()), 1) << kind;
        game.RunUntil([&] { return Distance(held, boss->Position()) > 0.5f; }, "the rest of his way", 20);
    }
}

INSTANTIATE_TEST_SUITE_P(, HeldInTheAir,
                         testing::Values(Traveller{"Sailor", 30}, Traveller{"Butcher", 40},
                                         Traveller{"Queen", 50}),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Orvale::test
