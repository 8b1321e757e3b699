#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// An enemy, for as long as its present life lasts: once it has gone back to its pool this holds nobody.
class ZombieHandle {
public:
    ZombieHandle(ZombieBase* zombie = nullptr);
    ZombieHandle(const engine::Ref<ZombieBase>& zombie);

    ZombieBase* Get() const;  // nullptr for nobody
    ZombieBase* operator->() const { return &**this; }
    ZombieBase& operator*() const;  // raises an error for nobody, as a reference does
    explicit operator bool() const { return Get(); }
    bool IsAlive() const;
    // Two are the same only in the same life.
    bool operator==(const ZombieHandle& other) const { return life == other.life; }
    bool operator<(const ZombieHandle& other) const { return life < other.life; }

private:
    engine::Ref<engine::Component> zombie;
    int life = 0;
};

}  // namespace Orvale
