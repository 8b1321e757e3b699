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

// The laser of one eye of a Ripper. Its object is a copy of ZombieRipperBase::laserPrefab, whose forward axis
// points away from the aim. The object has three children: the glow of the charging eye, sparks that stay
// after a shot, and the beam.
class RipperLaser {
public:
    struct Shot {
        // If this is false, the eye glows only when it fires.
        bool showChargingImmediately = false;
        // Called when the beam fires. If something hides the player, there is no beam, and no call.
        std::function<void()> hitAction = {};
        // Called at the end, even if the eye could not fire.
        std::function<void()> finishAction = {};
        // Tells when the eye may fire. Without this function it fires after 0.55 seconds.
        std::function<bool()> readyCheck = {};
    };

    RipperLaser(ZombieRipperBase& owner, engine::SceneObject& beam, engine::ParticleSystem& disabledFx,
                engine::SceneObject& anchor, bool isLeft);

    engine::Vec3 position() const { return anchor->Position(); }  // the place of the eye
    void ShowLaser() { go->SetActive(true); }                     // only lets the eye glow
    void Show(Shot shot);                                         // fires, unless the eye has been put out
    void Hide();                       // a shot that has begun goes on without being seen
    void Cut();                        // hides the laser and ends the shot, without calling its finishAction
    void Update(engine::Vec3 aimPos);  // brings the laser to the eye and aims it
    // Aims the laser, and puts the colliders of enemies that it crosses into `rayHits`. Gives their number.
    // As it looks for them only ten times a second, the number is usually 0.
    int Update(engine::Vec3 aimPos, std::span<engine::RaycastHit> rayHits);
    void SetupAvoidPlayer();  // lets the beam of an eye that is put out miss at once; nothing calls this
    // True once for each collider, so that the beam hurts nobody twice. After Hide, it can hurt them again.
    bool CanCauseDmg(const engine::Ref<engine::Collider>& collider) {
        return damagedZbs.insert(collider).second;
    }
    void PlayDisableFx();  // smoke on an eye that has been put out
    void RemoveDisabledFx();

    bool IsEyeHit = false;  // the player has put out this eye, so it doesn't fire

private:
    engine::Routine<> Fire(std::shared_ptr<const Shot> shot);

    ZombieRipperBase& owner;
    // The eye, the laser's object, the sparks and the beam.
    engine::Ref<engine::SceneObject> anchor, go, endParticle, laserParticle;
    engine::Ref<engine::ParticleSystem> disabledFx;  // the smoke
    bool isLeft;
    float angle = 0;            // degrees by which the beam misses if the eye has been put out
    float colliderCounter = 0;  // seconds until Update looks for enemies in the beam again
    std::set<engine::Ref<engine::Collider>> damagedZbs;  // enemies whom this beam has hurt already
    engine::RoutineHandle firing;
};

}  // namespace Orvale
