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

// The wounds that bullets leave on an enemy for a few seconds. If there are `max` of them, a new wound
// replaces the oldest one.
class BloodyBulletHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Where a wound is placed: with MeshRaycast on the skin that the player sees, with the other two
    // values simply at the point that the bullet hit. DSystem::BloodyBulletHoleType chooses for all enemies.
    enum class MyType { FastCollider = 0, PhysicsCollider = 1, MeshRaycast = 2 };

    // Adds a wound after a hit by a normal shot or a shotgun. Does nothing after other hits, for players who
    // are shown no gore, and on slow devices.
    void Create(const PlayerRef& player, ZombiePartDetectOnHit* part, engine::Vec3 hitPoint);
    void StartAction();  // removes all wounds, because the enemy starts a new life
    // The point at which a ray meets the enemy's skin. Further calls in the same frame find nothing, because
    // the whole skin must be posed for each of them, which is slow.
    std::optional<engine::Vec3> RaycastSkinnedMesh(engine::Vec3 from, engine::Vec3 direction, float range);

private:
    struct Mark {
        engine::Ref<engine::SceneObject> object;
        float timelive = 0;  // seconds left
    };

    void OnLateFrame() override;
    void OnDisable() override { StartAction(); }

    engine::TemplateRef mark;
    int max = 4;
    float subDistance = 0;              // metres that a mark is sunk into the skin
    std::vector<Mark> Hits;             // empty or `max` entries, which are used in turn
    std::size_t index = 0;              // how many marks have been made
    std::int64_t cacheFrameCount = -1;  // the frame of the last call of RaycastSkinnedMesh
};

}  // namespace Orvale
