#include <algorithm>
#include <utility>

#include "battle/camera_slow_motion.h"
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/film/view_flight.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/free_middle.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::FreeMiddle, engine::Vec3;

// Keeps effects from hiding what the player aims at. This component is on the player's camera, and sets two
// distances in `engine::FreeMiddle`:
// - `depth` is the distance of the enemy or thrown thing nearest to the crosshair. Around the crosshair, no
//   skills, shots, blood and dead enemies are drawn in front of this target.
// - `flakesTo` is the distance of an enemy close to the player. Skills and effects in front of this enemy are
//   full of holes everywhere in the picture: only small flakes of them are drawn.
// Both distances are 0 in scenes that the player only watches.
class ViewOpener final : public engine::Component {
    DESCRIBED(engine::Component)
    static constexpr float kRadiusOfThrown = 0.3f;  // metres

    void OnLateFrame() override {
        constexpr float kDepthSpeed = 60, kFlakesSpeed = 8;  // metres a second
        auto& [depth, flakesTo] = FreeMiddle::Current();
        const bool isFilm =
            CameraSlowMotion::IsRunning() || CutSceneManager::isPlayingCutScene() || ViewFlight::IsAway();
        if (isFilm) {
            depth = flakesTo = 0;
            return;
        }
        const float seconds = engine::Time::UnscaledDelta();
        depth = engine::MoveTowards(depth, AimedDistance(), kDepthSpeed * seconds);
        flakesTo = engine::MoveTowards(flakesTo, NearDistance(), kFlakesSpeed * seconds);
    }
    void OnDisable() override { FreeMiddle::Current() = {}; }

    // The distance in metres of the enemy or thrown thing nearest to the crosshair; 0 when none is near it.
    float AimedDistance() const {
        // The free middle is the circle around the crosshair that effects leave free. `slope` is its radius,
        // in metres for each metre ahead: `kReach` is a part of the picture's height, and the tangent gives
        // half of this height.
        const float slope = 2 * FreeMiddle::kReach *
                            std::tan(Get<engine::Camera>()->FieldOfView() / 2 / engine::kDegreesPerRadian);
        std::pair<float, float> best{slope, 0};  // how far aside, as in `slope`, and the distance in metres
        const auto consider = [&](Vec3 place, float radius) {
            const Vec3 toPlace = place - Position(), forward = Object().Forward();
            const float ahead = Dot(toPlace, forward);
            if (ahead < 1) return;  // closer than a metre, or behind the player
            const float aside = std::max(0.0f, (toPlace - forward * ahead).Length() - radius) / ahead;
            best = std::min(best, {aside, ahead - radius});  // compares `aside` first
        };
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
            if (enemy->isDead()) continue;
            // A quarter of the enemy's height in metres, but at least 0.25.
            const float radius = 0.25f * std::max(1.0f, enemy->defaultSize.y);
            consider(enemy->HeadPosition(), radius);
            consider((enemy->HeadPosition() + enemy->Position()) / 2, radius);
        }
        // ShowDmgTrans gives the object that flies. `thrown` itself can be on a parent object.
        for (const auto& thrown : OBThrowByZombie::CurActivated())
            if (thrown && thrown->ShowDmgTrans())
                consider(thrown->ShowDmgTrans()->Position(), kRadiusOfThrown);
        return best.second;
    }

    // The distance in metres of the farthest enemy who can bite soon, so that every such enemy stays visible.
    // If there is none, the distance of the nearest enemy; 0 when nobody is near.
    float NearDistance() const {
        constexpr float kNear = 6, kBitesSoon = 4;  // metres
        std::pair<float, float> nearest{kNear, 0};  // metres from the eye, and metres ahead of it
        float farthestBiter = 0;                    // metres ahead of the eye
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
            const Vec3 toHead = enemy->HeadPosition() - Position();
            const float distance = toHead.Length(), ahead = Dot(toHead, Object().Forward());
            if (enemy->isDead() || ahead <= 0) continue;
            nearest = std::min(nearest, {distance, ahead});
            if (distance < kBitesSoon) farthestBiter = std::max(farthestBiter, ahead);
        }
        return farthestBiter > 0 ? farthestBiter : nearest.second;
    }
};

DESCRIBE(ViewOpener)

}  // namespace Orvale
