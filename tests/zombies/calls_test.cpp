// What spurs on all enemies at once, against what skills do to one: whoever is held stays so, and walks
// afterwards.
#include <cstdio>
#include <cstdlib>

#include "battle/gameplay.h"
#include "engine/animation/animator.h"
#include "skills/frame/holds.h"
#include "tests/support/arena.h"
#include "zombies/d_anim_param.h"

namespace Orvale::test {
namespace {

// Calls that address everyone ignore `hearer`. The function is a plain pointer, so the lambdas in
// the table can capture nothing.
struct Call {
    const char* name;
    void (*begin)(ZombieBase& hearer);
};
constexpr Call kCalls[] = {
    {"a singer's howl", [](ZombieBase&) { ZombiePoolManager::Instance()->AllZombiesAngry(); }},
    {"a scream", [](ZombieBase& hearer) { hearer.Shouted(BuffType::Speed, 1); }},
    {"a loudspeaker", [](ZombieBase& hearer) { Gameplay::instance()->BuffMoveSpeed(hearer, 2, 1); }},
    {"a new target", [](ZombieBase&) { ZombiePoolManager::Instance()->ReselectTarget(); }},
    {"the player's walk", [](ZombieBase&) { ZombiePoolManager::Instance()->PlayerPositionChanged(); }},
    {"a shot", [](ZombieBase&) { ZombiePoolManager::Instance()->ZombieHearShot(); }},
    {"the end of a rage",
     [](ZombieBase&) {
         // Resuming right after the pause is the point here: what ends the pause must not end a
         // hold as well.
         Gameplay::instance()->PauseAllZombie();
         Gameplay::instance()->ResumeAllZombie();
     }},
};

struct Held {
    const char* name;
    // Largest share of his free pace he may keep while held: for "slow", a pace of 1 m/s allows
    // 0.4 m/s.
    float mostOfPace;
    void (*begin)(ZombieBase&, float seconds);
};

// The kind is a template argument because Held::begin is a bare pointer and has no place for it.
template <Hold::Kind kind>
void Begin(ZombieBase& enemy, float seconds) {
    Holds::Begin(enemy, {.kind = kind, .seconds = seconds, .strength = 0.1, .to = enemy.Position()},
                 GunBattle::Player());
}

constexpr Held kHolds[] = {
    {"stunned", 0.05f, Begin<Hold::Stun>},
    {"frozen", 0.05f, Begin<Hold::Freeze>},
    {"slow", 0.4f, Begin<Hold::Slow>},
    {"rooted", 0.1f,
     [](ZombieBase& enemy, float seconds) { enemy.WildLotusEffect(GunBattle::Player(), 1, seconds); }},
    {"trapped", 0.1f,
     [](ZombieBase& enemy, float seconds) { enemy.LockZombieInDuration(seconds, nullptr, false, nullptr); }},
};

class Calls : public testing::TestWithParam<int> {
protected:
    float WalkedIn(ZombieBase& enemy, float seconds) {
        const engine::Vec3 from = enemy.Position();
        game.Run(seconds);
        return (enemy.Position() - from).Flat().Length();
    }

    // Whether he walks or runs.
    static float Gait(const ZombieBase& enemy) {
        const auto animator = enemy.GetAnimator();  // older kinds have another
        return animator ? animator->GetFloat(DAnimParam::MoveSuperType) : 0;
    }

    Arena game{{GetParam()}};
};

TEST_P(Calls, SetNobodyFree) {
    for (const Held& hold : kHolds)
        for (const Call& call : kCalls) {
            SCOPED_TRACE(std::string(hold.name) + ", then " + call.name);
            const auto enemy = game.Enter(GetParam(), 24);
            game.MakeTough(*enemy);
            game.Run(1);
            // Pace and gait are taken afresh for each of the 35 pairs, before the hold begins.
            const float pace = WalkedIn(*enemy, 1);
            const float gait = Gait(*enemy);
            // The hold lasts 4 seconds: the call comes at 0.5, his pace is measured from there to
            // 3.5, still inside it, and again from 5 to 6.5, a second after it should have ended.
            hold.begin(*enemy, 4);
            game.Run(0.5f);
            call.begin(*enemy);
            const float held = WalkedIn(*enemy, 3) / 3;
            game.Run(1.5f);
            const float free = WalkedIn(*enemy, 1.5f) / 1.5f;
            if (std::getenv("ORVALE_HELD"))
                std::printf("%s, then %s: %.2f of %.2f m/s, then %.2f\n", hold.name, call.name, held, pace,
                            free);
            EXPECT_LE(held, hold.mostOfPace * pace);
            EXPECT_GT(free, 0.5f * pace);
            EXPECT_EQ(Gait(*enemy), gait);
            // Removed, so that the next pair does not find him in the arena.
            enemy->ZombieDisappear();
        }
}

INSTANTIATE_TEST_SUITE_P(Kinds, Calls, testing::Values(1, 7, 171), testing::PrintToStringParamName());

}  // namespace
}  // namespace Orvale::test
