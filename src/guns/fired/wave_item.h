#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

class ShockWave;

// The base class of fired waves, such as waves of sound. They hit enemies and things and fly on through them.
class WaveItem : public FiredItem {
    DESCRIBED(FiredItem)
public:
    void Init(const FiredShot& fired) {
        FiredItem::Init(fired);
        countHit = false;
    }

protected:
    // Hits whatever `other` belongs to. With `wave`, that shock wave counts the kills.
    void Pierce(engine::Collider& other, ShockWave* wave = nullptr);

private:
    void PierceZombie(ZombieBase& zombie, ShockWave* wave);

    bool countHit = false;  // whether the gun has been told of a hit; it is told only of the first
};

}  // namespace Orvale
