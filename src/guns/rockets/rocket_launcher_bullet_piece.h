#pragma once

#include "guns/fired/fired_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// One of the burning pieces that a rocket throws out when it bursts. After a while the piece bursts, too.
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
    float fuse = 0;  // seconds until the piece bursts
};

}  // namespace Orvale
