#pragma once

#include <optional>
#include <vector>

#include "engine/scene/template.h"
#include "zombies/zombie_hit.h"

namespace engine {
class Solids;
}

namespace Orvale {

class ZombieBase;

// The wounds that bullets leave on an enemy for a few seconds. The oldest makes way for a new one.
class BloodyBulletHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyType { FastCollider = 0, PhysicsCollider = 1, MeshRaycast = 2 };

    // Only for a plain shot or pellets, where gore is shown and the machine is not a slow one.
    void Create(const PlayerRef& player, ZombiePartDetectOnHit* part, engine::Vec3 hitPoint);
    void StartAction();  // removes them all, for a new life
    // At most once a frame: it poses the whole skin.
    std::optional<engine::Vec3> RaycastSkinnedMesh(engine::Vec3 from, engine::Vec3 direction, float range);

private:
    struct Mark {
        engine::Ref<engine::SceneObject> object;
        float timelive = 0;
    };

    void OnLateFrame() override;
    void OnDisable() override { StartAction(); }

    engine::TemplateRef mark;
    int max = 4;
    float subDistance = 0;  // into the skin
    std::vector<Mark> Hits;
    std::size_t index = 0;
    std::int64_t cacheFrameCount = -1;
};

}  // namespace Orvale
