#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

class ShockWave;

// A blow that goes on through whomever it hits, as waves of sound do.
class WaveItem : public FiredItem {
    DESCRIBED(FiredItem)
public:
    void Init(const FiredShot& fired) {
        FiredItem::Init(fired);
        countHit = false;
    }

protected:
    void Pierce(engine::Collider& other, ShockWave* wave = nullptr);

private:
    void PierceZombie(ZombieBase& zombie, ShockWave* wave);

    bool countHit = false;  // as a hit of its gun, once
};

}  // namespace Orvale
