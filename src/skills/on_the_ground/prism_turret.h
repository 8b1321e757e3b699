#pragma once

#include <optional>
#include <vector>

#include "skills/frame/targets.h"

namespace engine {
class ClipPlayer;
class Solids;
}  // namespace engine

namespace Orvale {

// A crystal that grows out of the street, points its rays at the enemies around it, and sinks again. This
// class hurts nobody: the skill on the same object decides what a ray does to its enemy.
//
//     turret->Appear(/*reach=*/7, /*mostRays=*/5);
//     co_await Seconds(1);
//     for (;; co_await NextFrame()) {
//         turret->Aim();
//         for (const auto& ray : turret->Rays())
//             if (ray.enemy) …
//     }
class PrismTurret : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Ray {
        engine::Ref<engine::SceneObject> shown;  // the ray's laser, one of `lasers`
        ZombieHandle enemy;                      // nobody while the ray is off
    };

    // Grows out of the ground. The rays reach `reach` metres. `doubles` allows several rays on one enemy. If
    // the battle has a boss, the first ray is on him from the start, however far away he is.
    void Appear(float reach, int mostRays, bool doubles = false);
    void Vanish();  // switches all rays off, and sinks
    void Aim();     // gives the rays their enemies, and points them there; call it in each frame
    const std::vector<Ray>& Rays() const { return rays; }
    bool IsNobodyNear() const { return Targets::InBall(Position(), reach).empty(); }

    // ---- Places for a turret. If the battle's boss is a queen, the turret should stand in front of her.
    // Else it should stand between `nearest` and `farthest` metres in front of the player, where nothing
    // hides it from his gun. The result has no value if there is no such place.
    static engine::Ref<ZombieBase> Queen();  // absent if the boss is somebody else
    static std::optional<engine::Vec3> PlaceBefore(const ZombieBase& queen, const PlayerController& player);
    static std::optional<engine::Vec3> PlaceAhead(const PlayerController& player, int nearest, int farthest);

private:
    Ray* RayFor(ZombieBase& enemy);               // null if no ray can go to him now
    bool Sees(ZombieBase& enemy) const;           // whether a ray can reach his head
    void Point(const Ray& ray) const;             // lets the ray end at its enemy's head
    void SetFiring(bool fires);                   // only plays the clip for the rays' start or end
    void Fill(float share, float seconds) const;  // shows this share of the crystal's height

    // ---- Values of the template
    std::vector<engine::Ref<engine::SceneObject>> lasers;  // two metres long at scale 1, along z
    engine::Ref<engine::SceneObject> topMuzzle;            // the point at which the rays begin
    engine::Ref<engine::SceneObject> muzzleRotateObj;      // the part that turns all the time
    engine::Ref<engine::SceneObject> appearObj;            // shown while the crystal grows and stands
    engine::Ref<engine::SceneObject> disappearObj;         // shown while the crystal sinks
    std::vector<engine::Ref<engine::Solids>> body;         // the crystal
    engine::Ref<engine::ClipPlayer> muzzle;                // with the clips FireStart and FireEnd
    float laserScaleRate = 0.5f;                           // the scale of a ray for each metre of its length
    float RotateMuzzelAngle = 5;                           // degrees a second that muzzleRotateObj turns

    std::vector<Ray> rays;
    float reach = 0;       // metres
    bool doubles = false;  // whether an enemy can have several rays
    bool isFiring = false;
};

}  // namespace Orvale
