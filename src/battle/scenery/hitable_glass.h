#pragma once

#include "battle/bullet_hit.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class PlayerController;

// Glass that breaks after several shots. Its health grows with the power that the game recommends for the
// mission.
class HitableGlass : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // With a `trailSize` of 0 no trail of the bullet is drawn.
    void BeHit(PlayerController& player, double damage, const BulletHit& hit, float trailSize);
    void BreakGlass();
    bool IsBroken() const { return isBroken; }
    double MaxHP() const { return maxHP; }

private:
    void OnSceneStart() override;
    void ShowHit(const BulletHit& hit);

    engine::Ref<engine::SceneObject> glass;        // the visible pane
    engine::Ref<engine::ParticleSystem> glassVFX;  // the shards of the broken pane
    double HPRate = 1;                             // the health is multiplied by this

    bool isBroken = false;
    double CurHP = 0, maxHP = 0;
    engine::Ref<engine::SceneObject> _cachedHitEff;  // the impact, which each hit moves and plays again
    int hitBulletCount = 0;                          // numbers the trails of the bullets
};

}  // namespace Orvale
