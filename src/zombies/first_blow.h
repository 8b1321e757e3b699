#pragma once

#include "zombies/zombie_base.h"

namespace Orvale {

// Tells whether a boss still has to land his first blow. Very strong players would otherwise kill him before
// any blow reached them. So his first blow is harder to interrupt than later ones, and whatever would end
// this blow, such as a broken armour, has to wait until it has landed. The bosses of the class
// `ZombieBossBase` don't use this class, because they follow a list of actions that protects their first
// blow.
class FirstBlow {
public:
    // Whether the first blow of the boss's present life has not landed yet.
    bool IsAhead(const ZombieBase& boss) const { return boss.uuid != landedIn; }
    void Land(const ZombieBase& boss) { landedIn = boss.uuid; }

private:
    int landedIn = -1;  // the `uuid` of the life in which the first blow has landed; -1 for none
};

}  // namespace Orvale
