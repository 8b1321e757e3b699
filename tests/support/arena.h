#pragma once

#include <string>
#include <vector>

#include "tests/support/gun_battle.h"

namespace Orvale::test {

// A real battle into which nobody comes but whom the test calls, and which doesn't end.
class Arena : public GunBattle {
public:
    using Enemy = engine::Ref<ZombieBase>;

    // With the templates of these rows of the enemy table, and this gun in the player's hands.
    explicit Arena(const std::vector<int>& rows = {1}, const std::string& gun = "AK47",
                   const std::function<void()>& beforeBattle = {});

    // So many metres before the player and to his right, facing him, with the row's own health.
    Enemy Enter(int row, float ahead = 5, float aside = 0, AppearanceType way = AppearanceType::Normal);
    Enemy Stand(float ahead, float aside = 0);  // a plain one, held still and too tough to die
    // Its next life. Those that the pool hands out before it are put back.
    void EnterAgain(ZombieBase& enemy, int row, float ahead = 5);
    // The player aims at the part, and his gun does this much to it. The enemy reacts in the next frame.
    static void Hit(ZombieBase& enemy, ZombiePart part, double damage);
    void WaitUntilGone(ZombieBase& enemy);

private:
    static Enemy Take(int row);
    void Start(ZombieBase& enemy, float ahead, float aside, AppearanceType way);
};

}  // namespace Orvale::test
