#pragma once

#include "battle/bullet_hit.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class PlayerController;

// Glass that takes several shots: the more, the stronger the mission's players should be.
class HitableGlass : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BeHit(PlayerController& player, double damage, const BulletHit& hit, float trailSize);
    void BreakGlass();
    bool IsBroken() const { return isBroken; }
    double MaxHP() const { return maxHP; }

private:
    void OnSceneStart() override;
    void ShowHit(const BulletHit& hit);

    engine::Ref<engine::SceneObject> glass;  // besides its own object, which goes with it
    engine::Ref<engine::ParticleSystem> glassVFX;
    double HPRate = 1;

    bool isBroken = false;
    double CurHP = 0, maxHP = 0;
    engine::Ref<engine::SceneObject> _cachedHitEff;
    int hitBulletCount = 0;
};

}  // namespace Orvale
