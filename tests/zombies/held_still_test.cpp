// Each kind of enemy is held at many moments of its way, in a leap or on the wing, too: it stays where it is,
// and a slow one is slow there as well. It prints the most that each moved, in metres a second.
#include <algorithm>
#include <cmath>
#include <iostream>

#include "debug/cheats/cheat_manager.h"
#include "skills/frame/holds.h"
#include "tests/zombies/row_battle.h"

namespace Orvale::test {
namespace {

std::vector<int> RowsThatMove() {
    constexpr int kPouncingDog = 141, kLurker = 187, kHellhound = 189,
                  kSlabLurker = 191;  // the first of their kinds come otherwise
    std::vector<int> rows = RowsOfKinds();
    rows.insert(rows.end(), {kPouncingDog, kLurker, kHellhound, kSlabLurker});
    return rows;
}

class HeldStill : public RowBattle, public testing::WithParamInterface<int> {
protected:
    // Its speed in the quickest frame, or in the first that is quick enough.
    float Fastest(ZombieBase& enemy, float seconds, float enough = engine::kInfinity) {
        float most = 0;
        for (const float end = engine::Time::Now() + seconds; engine::Time::Now() < end && most < enough;) {
            const engine::Vec3 before = enemy.Position();
            game.Frame();
            if (!enemy.IsLiving()) break;
            most = std::max(most, Distance(enemy.Position(), before) / engine::Time::Delta());
        }
        return most;
    }
};

TEST_P(HeldStill, WhereverItIs) {
    constexpr float kStops = 0.05f, kRollsOut = 0.8f, kInLeap = 1.3f, kTrembles = 0.3f;
    const struct Thing {
        const char* name;
        Hold hold;
    } things[] = {{"stunned", {.kind = Hold::Stun, .seconds = 2}},
                  {"frozen", {.kind = Hold::Freeze, .seconds = 2}},
                  {"turned to stone", {.kind = Hold::Slow, .seconds = 2, .strength = 0.02}},
                  {"slow", {.kind = Hold::Slow, .seconds = 2, .strength = 0.1}}};
    Begin(GetParam());
    CheatManager::instance()->SetIsImmortal(true);
    float free = 0, held[std::size(things)] = {};
    for (std::size_t turn = 0; turn < 60; ++turn) {
        const Enemy enemy = WaitForNext();
        game.MakeTough(*enemy);
        free = std::max(free, Fastest(*enemy, 0.1f * static_cast<float>(turn % 7)));
        free = std::max(free, Fastest(*enemy, 0.8f, kInLeap * enemy->originalSpeed));
        const std::size_t i = turn % std::size(things);
        if (!enemy->IsLiving() || !Holds::Begin(*enemy, things[i].hold, game.Player())) continue;
        game.Run(things[i].hold.strength > 0 ? kRollsOut : kStops);
        if (enemy->IsLiving()) held[i] = std::max(held[i], Fastest(*enemy, 0.5f));
        Holds::EndAllOf(game.Player());
    }
    std::cout << "free: " << free;
    for (std::size_t i = 0; i < std::size(things); ++i) {
        const auto pace = static_cast<float>(things[i].hold.strength);
        std::cout << ", " << things[i].name << ": " << std::round(100 * held[i]) / 100;
        EXPECT_LT(held[i], kTrembles + 2 * pace * free) << things[i].name;
    }
    std::cout << std::endl;
}

INSTANTIATE_TEST_SUITE_P(Kinds, HeldStill, testing::ValuesIn(RowsThatMove()),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Orvale::test
