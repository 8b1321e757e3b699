#include "engine/physics/physics.h"
#include "engine/render/shadow_ground.h"
#include "engine/scene/component.h"
#include "terms/d_layer.h"

namespace Orvale {

// Tells the renderer how high the ground is below a place. So the shadows of flying enemies fall onto the
// street, onto roofs and onto cars.
class ShadowFloor final : public engine::Component {
    DESCRIBED(engine::Component)

    void OnEnable() override { engine::ShadowGround::Current().heightBelow = HeightBelow; }
    void OnDisable() override { engine::ShadowGround::Current().heightBelow = nullptr; }

    static std::optional<float> HeightBelow(engine::Vec3 place) {
        constexpr float kDeepest = 30;  // metres
        constexpr auto kFloors = engine::LayerMask::Of(DLayer::Ground, DLayer::DynamicObject);
        const auto hit = engine::Physics::Raycast(place, -engine::Vec3::Up(), kDeepest, kFloors);
        return hit ? std::optional(hit->point.y) : std::nullopt;
    }
};
DESCRIBE(ShadowFloor)

}  // namespace Orvale
