#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "battle/bullet_hit.h"
#include "terms/effect_type.h"

namespace Orvale {

class PlayerController;
enum class GunType : int;

// Says what material the collider on the same object is made of. When a bullet hits the collider, this
// component shows the impact and plays its sound.
class ControlEffectObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Also moves `hit` a little towards the player, so that the surface doesn't hide the effect. `distance`
    // is how many metres the shot flew.
    void BeHit(PlayerController& player, BulletHit& hit, GunType gunType, float distance);

    // These two functions show an impact where no bullet has hit. So far no gun uses them. Except for a
    // howling gun (see GunController::IsHowl), they only work for walls, ground and iron. The number of such
    // impacts is not limited. SimulateBeHit plays no sound.
    void SimulateBeHit(PlayerController& player, engine::Vec3 point, GunType gunType);
    static void SimulateBeHitAtPoint(PlayerController& player, engine::Vec3 point, GunType gunType,
                                     EffectType surface);

    // Each object shows at most `maxTrailPerDeltaFrame` impacts within one frame and the following
    // `deltaFrameToUpdateEffBeHit` frames.
    static constexpr int maxTrailPerDeltaFrame = 5, deltaFrameToUpdateEffBeHit = 0;

    EffectType effectType = EffectType::Wall;  // the material

private:
    bool CountImpact();  // false if the object has shown enough impacts already
    void ShowImpact(GunType gunType, float distance, engine::Vec3 point, const engine::Rotation& turn);

    float llong = 15;                 // metres from which a shot gets the effect for far shots
    std::int64_t curFrameCount = -1;  // the last frame for which `numTrail` counts
    int numTrail = 0;                 // the number of impacts until that frame
    std::map<std::string, engine::Ref<engine::SceneObject>> _cachedPathEffMap;  // effects by their paths
};

}  // namespace Orvale
