#pragma once

#include <vector>
#include "battle/bullet_hit.h"
#include "terms/equipment_type.h"
#include "zombies/zombie_hit.h"

namespace Orvale {

// A hat, a shield or a weapon of a classic enemy. There is no such gear yet.
class Equipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool IsBulletHit(engine::Vec3 fromPoint, engine::Vec3 toPoint, float radius,
                             std::vector<BulletHit>& bulletHits) = 0;
    virtual void BeHit(double damage, engine::Vec3 pointHit, const PlayerRef& player) = 0;
    virtual void DropAndDeactive(bool byShot) = 0;
    virtual void SetupHPParasite(double hostsHP) = 0;
    virtual void ParasiteActivate() = 0;
    float HealthShare() const { return static_cast<float>(curHP / totalHp); }

    EquipmentType equipmentType = EquipmentType::None;
    engine::Ref<engine::SceneObject> rigidCollider;
    double curHP = 0, totalHp = 1;
    bool isParasiteActivated = false;
};

}  // namespace Orvale
