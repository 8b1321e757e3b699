#pragma once

#include <string>
#include <vector>

#include "tests/support/gun_battle.h"

namespace Orvale::test {

// A real battle in which only those enemies appear that the test asks for. The battle doesn't end by itself.
class Arena : public GunBattle {
public:
    using Enemy = engine::Ref<ZombieBase>;

    // `rows` are the rows of the enemy table that the test is going to use: the battle loads their templates.
    // `gun` is the gun in the player's hands. `beforeBattle` runs on the map, just before the battle starts.
    explicit Arena(const std::vector<int>& rows = {1}, const std::string& gun = "AK47",
                   const std::function<void()>& beforeBattle = {});

    // Lets an enemy of this row appear, `ahead` metres before the player and `aside` metres to his right. He
    // faces the player and has the health of his row.
    Enemy Enter(int row, float ahead = 5, float aside = 0,
                AppearanceType appearance = AppearanceType::Normal);
    // Lets an enemy of row 1 (a plain walker) appear, who doesn't move and is too tough to die.
    Enemy Stand(float ahead, float aside = 0);
    // Lets an enemy appear again whose body is back in the pool. Other enemies that the pool hands out first
    // are put back.
    void EnterAgain(ZombieBase& enemy, int row, float ahead = 5);
    // The player aims at the part, and his gun does this damage to it. The enemy reacts in the next frame.
    static void Hit(ZombieBase& enemy, ZombiePart part, double damage);
    void WaitUntilGone(ZombieBase& enemy);  // until the body of a dead enemy is back in the pool

private:
    static Enemy Take(int row);  // takes an enemy out of the pool, who waits far away from the battle
    // Lets the enemy enter the battle at this place before the player.
    void Start(ZombieBase& enemy, float ahead, float aside, AppearanceType appearance);
};

}  // namespace Orvale::test
