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

// Stands on the player's camera, and keeps the player's target in sight: around the crosshair, skills, shots,
// blood and the fallen are not drawn where they would cover the enemy, or the thing thrown by one, at whom he
// aims. Once an enemy is near, hardly anything of skills and effects is drawn before him, wherever he is.
class ViewOpener final : public engine::Component {
    DESCRIBED(engine::Component)

    void OnLateFrame() override {
        constexpr float kOpens = 60, kCrumbles = 8;  // metres a second
        auto& [depth, flakesTo] = FreeMiddle::Current();
        const bool isFilm =
            CameraSlowMotion::IsRunning() || CutSceneManager::isPlayingCutScene() || ViewFlight::IsAway();
        depth =
            isFilm ? 0 : engine::MoveTowards(depth, AimedDistance(), kOpens * engine::Time::UnscaledDelta());
        flakesTo =
            isFilm ? 0
                   : engine::MoveTowards(flakesTo, NearDistance(), kCrumbles * engine::Time::UnscaledDelta());
    }
    void OnDisable() override { FreeMiddle::Current() = {}; }

    // Of whoever is nearest to the crosshair; 0 when nobody is near it.
    float AimedDistance() const {
        const float slope = 2 * FreeMiddle::kReach *
                            std::tan(Get<engine::Camera>()->FieldOfView() / 2 / engine::kDegreesPerRadian);
        std::pair<float, float> best{slope, 0};  // how far aside, and how far away
        const auto look = [&](Vec3 place, float radius) {
            const Vec3 way = place - Position(), ahead = Object().Forward();
            const float along = Dot(way, ahead);
            if (along < 1) return;
            const float aside = std::max(0.0f, (way - ahead * along).Length() - radius) / along;
            best = std::min(best, {aside, along - radius});
        };
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
            if (enemy->isDead()) continue;
            const float radius = 0.25f * std::max(1.0f, enemy->defaultSize.y);
            look(enemy->HeadPosition(), radius);
            look((enemy->HeadPosition() + enemy->Position()) / 2, radius);
        }
        for (const auto& thrown : OBThrowByZombie::CurActivated())
            if (thrown && thrown->ShowDmgTrans()) look(thrown->ShowDmgTrans()->Position(), 0.3f);
        return best.second;
    }

    // Of the last one who can bite soon, else of the nearest; 0 when nobody is near.
    float NearDistance() const {
        constexpr float kNear = 6, kBitesSoon = 4;  // metres
        std::pair<float, float> nearest{kNear, 0};  // how far away, and how far ahead
        float last = 0;
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
            const Vec3 way = enemy->HeadPosition() - Position();
            const float away = way.Length(), ahead = Dot(way, Object().Forward());
            if (enemy->isDead() || ahead <= 0) continue;
            nearest = std::min(nearest, {away, ahead});
            if (away < kBitesSoon) last = std::max(last, ahead);
        }
        return last > 0 ? last : nearest.second;
    }
};

DESCRIBE(ViewOpener)

}  // namespace Orvale
