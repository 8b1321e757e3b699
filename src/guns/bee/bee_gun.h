#pragma once

#include "guns/special_gun.h"

namespace engine {
class ClipPlayer;
}

namespace Orvale {

// Fires a handful of pellets, and sends the bee that sits on it after the farthest enemy whom they hit. The
// next bee slides into place at once.
class BeeGun : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    int GunType() const override { return engine::Index(Orvale::GunType::Bee); }
    void InitDone() override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezebyskin, bool powerFirstBullet) override;
    void DoFxBehitOnZombie(engine::Vec3 position) override;

private:
    void OnHandStatus(TwoHandStatus status) override;
    std::vector<ZombieHandle> FirePellets(engine::Vec3 from, engine::Vec3& aim, bool& hasHit);
    void SendBee(engine::Vec3 aim, const std::vector<ZombieHandle>& hit, bool hasHit);

    // Of its template
    engine::Ref<engine::ClipPlayer> bee;  // the one that waits on the gun
    engine::Ref<engine::SceneObject> beeBulletPosReserve, magazineObj;
    engine::TemplateRef baseBeeBullet;
    ShakeCameraData shake;
    engine::Vec3 randomOffset;
    int shotVibrato = 10;
};

}  // namespace Orvale
