#pragma once

#include <functional>
#include <memory>
#include <set>
#include <span>

#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class ZombieRipperBase;

// The beam of one eye of a Ripper. Its object looks away from the aim and has three children: the glow of the
// charging eye, what is left when it has fired, and the beam itself, ten metres long.
class RipperLaser {
public:
    struct Shot {
        bool showChargingImmediately = false;
        std::function<void()> hitAction = {}, finishAction = {};
        std::function<bool()> readyCheck = {};  // without one it fires after 0.55 s
    };

    RipperLaser(ZombieRipperBase& owner, engine::SceneObject& beam, engine::ParticleSystem& disabledFx,
                engine::SceneObject& anchor, bool isLeft);

    engine::Vec3 position() const { return anchor->Position(); }
    void ShowLaser() { go->SetActive(true); }
    void Show(Shot shot);
    void Hide();
    void Cut();  // a shot that is still to come, too: nobody hears of its end
    void Update(engine::Vec3 aimPos);
    // Also gives how many enemies' colliders it crosses; it looks ten times a second.
    int Update(engine::Vec3 aimPos, std::span<engine::RaycastHit> rayHits);
    void SetupAvoidPlayer();
    bool CanCauseDmg(const engine::Ref<engine::Collider>& collider) {
        return damagedZbs.insert(collider).second;
    }
    void PlayDisableFx();
    void RemoveDisabledFx();

    bool IsEyeHit = false;

private:
    engine::Routine<> Fire(std::shared_ptr<const Shot> shot);

    ZombieRipperBase& owner;
    engine::Ref<engine::SceneObject> anchor, go, endParticle, laserParticle;
    engine::Ref<engine::ParticleSystem> disabledFx;
    bool isLeft;
    float angle = 0;  // by which the beam of a hurt eye misses
    float colliderCounter = 0;
    std::set<engine::Ref<engine::Collider>> damagedZbs;  // since it was last hidden
    engine::RoutineHandle firing;
};

}  // namespace Orvale
