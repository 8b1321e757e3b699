#pragma once

#include <optional>
#include <vector>

#include "skills/frame/targets.h"

namespace engine {
class ClipPlayer;
class Solids;
}  // namespace engine

namespace Orvale {

// A crystal that grows out of the street, holds an enemy with each of its rays, and sinks again. What a ray
// does to its enemy is up to the skill whose object it sits on:
//
//     turret->Appear(7, 5);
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
        engine::Ref<engine::SceneObject> shown;  // one of `lasers`
        ZombieHandle enemy;                      // nobody while it is off
    };

    // With at most so many rays, and several on one enemy only if they may double. A boss has the first one
    // from the start, wherever he is.
    void Appear(float reach, int most, bool doubles = false);
    void Vanish();  // lets go of all
    void Aim();     // in each frame in which it fires
    const std::vector<Ray>& Rays() const { return rays; }
    bool IsNobodyNear() const { return Targets::InBall(Position(), reach).empty(); }

    // ---- Where one may stand: before the queen, if she is the battle's boss, or so many metres before the
    // player, in sight of his gun
    static engine::Ref<ZombieBase> Queen();
    static std::optional<engine::Vec3> PlaceBefore(const ZombieBase& queen, const PlayerController& player);
    static std::optional<engine::Vec3> PlaceAhead(const PlayerController& player, int nearest, int farthest);

private:
    Ray* RayFor(ZombieBase& enemy);
    bool Sees(ZombieBase& enemy) const;
    void Point(const Ray& ray) const;
    void SetFiring(bool fires);
    void Fill(float share, float seconds) const;

    // Of its template
    std::vector<engine::Ref<engine::SceneObject>> lasers;         // two metres long, along z
    engine::Ref<engine::SceneObject> topMuzzle, muzzleRotateObj;  // where rays begin, and what turns
    engine::Ref<engine::SceneObject> appearObj, disappearObj;     // shown while it comes, and while it goes
    std::vector<engine::Ref<engine::Solids>> body;                // what grows
    engine::Ref<engine::ClipPlayer> muzzle;                       // with the clips FireStart and FireEnd
    float laserScaleRate = 0.5f, RotateMuzzelAngle = 5;           // degrees a second

    std::vector<Ray> rays;
    float reach = 0;
    bool doubles = false, isFiring = false;
};

}  // namespace Orvale
