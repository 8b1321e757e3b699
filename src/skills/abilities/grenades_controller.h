#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// A hand grenade. It explodes when it touches an enemy, or when its fuse has burnt down.
class GrenadesController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Throws this grenade. `velocity` is in metres a second.
    void ThrowGrenades(PlayerController& player, engine::Vec3 velocity);
    void BumBum() { ExploseGrenades(); }  // the boss Rocky calls this when a grenade touches him

private:
    void OnFrame() override;
    void OnContactEnter(const engine::Contact& contact) override;
    void ExploseGrenades();  // lets this grenade explode, and removes it

    // The effect of the explosion.
    std::string strDestroyEffect = "Effects/FX Explosion Fireball Upward Small Ver 2";
    engine::Ref<PlayerController> owner;
    float fuse = 1;            // seconds until the grenade explodes by itself
    bool isExplosing = false;  // whether the grenade has exploded already
};

}  // namespace Orvale
