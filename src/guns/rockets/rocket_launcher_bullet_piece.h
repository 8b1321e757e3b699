#pragma once

#include "guns/fired/fired_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// What a burst rocket throws out. It burns where it falls, until it bursts too.
class RocketLauncherBulletPiece : public FiredItem {
    DESCRIBED(FiredItem)
public:
    void Init(const FiredShot& fired, float seconds) {
        FiredItem::Init(fired);
        fuse = seconds;
    }

private:
    engine::Routine<> Live() override;

    engine::Ref<engine::ParticleSystem> _trail;
    float fuse = 0;
};

}  // namespace Orvale
