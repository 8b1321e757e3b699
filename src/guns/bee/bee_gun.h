#pragma once

#include "guns/special_gun.h"

namespace engine {
class ClipPlayer;
}

namespace Orvale {

// Each shot fires several pellets at once. The bee that sits on the gun then flies to the farthest enemy whom
// the pellets hit (BeeGunBeeBullet), and the next bee slides into its place.
class BeeGun : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    int GunType() const override { return engine::Index(Orvale::GunType::Bee); }
    void InitDone() override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void DoFxBehitOnZombie(engine::Vec3 position) override;

private:
    void OnHandStatus(TwoHandStatus status) override;
    // Returns the enemies whom the pellets hit, the farthest first. `aim` becomes the point of the last hit
    // on an enemy, and `hasHit` becomes true if there was one.
    std::vector<ZombieHandle> FirePellets(engine::Vec3 from, engine::Vec3& aim, bool& hasHit);
    // Lets the bee fly to the first enemy in `hit`, or towards `aim`. `hasHit` says whether the statistics
    // already count the shot as a hit.
    void SendBee(engine::Vec3 aim, const std::vector<ZombieHandle>& hit, bool hasHit);

    // ---- Set by the gun's template
    engine::Ref<engine::ClipPlayer> bee;                   // the bee that sits on the gun
    engine::Ref<engine::SceneObject> beeBulletPosReserve;  // where the next bee comes from
    engine::Ref<engine::SceneObject> magazineObj;          // shown when a reload begins
    engine::TemplateRef baseBeeBullet;                     // the bee that flies
    ShakeCameraData shake;
    engine::Vec3 randomOffset;  // metres by which a shot shakes the hand
    int shotVibrato = 10;       // how often the hand swings in a second
};

}  // namespace Orvale
