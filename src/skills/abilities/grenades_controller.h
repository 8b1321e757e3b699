#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// A hand grenade. It bursts on an enemy, or when its fuse has burnt down.
class GrenadesController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ThrowGrenades(PlayerController& player, engine::Vec3 velocity);
    void BumBum() { ExploseGrenades(); }  // for a boss that it strikes

private:
    void OnFrame() override;
    void OnContactEnter(const engine::Contact& contact) override;
    void ExploseGrenades();

    std::string strDestroyEffect = "Effects/FX Explosion Fireball Upward Small Ver 2";
    engine::Ref<PlayerController> owner;
    float fuse = 1;  // seconds of the game
    bool isExplosing = false;
};

}  // namespace Orvale
