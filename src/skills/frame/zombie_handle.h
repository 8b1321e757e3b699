#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// Refers to an enemy for one life. The objects of enemies go back to a pool and are used again for other
// enemies. From then on, a handle of the old life is empty.
class ZombieHandle {
public:
    ZombieHandle(ZombieBase* zombie = nullptr);
    ZombieHandle(const engine::Ref<ZombieBase>& zombie);

    ZombieBase* Get() const;  // nullptr if the handle is empty
    ZombieBase* operator->() const { return &**this; }
    ZombieBase& operator*() const;                    // raises an error if the handle is empty, as a Ref does
    explicit operator bool() const { return Get(); }  // also true for a dead enemy who still lies there
    bool IsAlive() const;                             // false if the handle is empty
    // Each life has its own number, so the number alone tells whether two handles are the same.
    bool operator==(const ZombieHandle& other) const { return life == other.life; }
    bool operator<(const ZombieHandle& other) const { return life < other.life; }

private:
    engine::Ref<engine::Component> zombie;  // always a ZombieBase
    int life = 0;                           // the `uuid` that the enemy has in this life
};

}  // namespace Orvale
