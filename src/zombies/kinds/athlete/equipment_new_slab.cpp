#include "engine/audio/sound_source.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Vec3;

// A piece of the street. The athlete who breaks out of it, called lurker, holds it before him until he rams.
class EquipmentNew_Slab final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void Init(int ID, ZombieEquipmentNew& holder) override {
        isThrown = hasLanded = false;
        EquipmentNew::Init(ID, holder);
    }
    void ShowBulletHit(PlayerController& player, const BulletHit& hit, float trailSize) override {
        constexpr int kSparks = 9;
        EquipmentNew::ShowBulletHit(player, hit, trailSize);
        sparks->Object().SetPlace(hit.hitPosition, engine::Rotation::Look(hit.normal));
        sparks->Emit(kSparks);
        Get<engine::SoundSource>()->PlayOnce(rings);
    }
    void AttackDone(engine::SceneObject&) override {
        isThrown = true;
        ForcedDropItem();
    }
    // Thrown out of the player's view, else it falls on its face.
    void DoDeadExtend() override {
        constexpr float kThrown = 7, kFalls = 1.5f;  // metres a second
        constexpr float kTumbles = 8, kTips = 3;     // radians a second
        const engine::SceneObject& wearer = Wearer().Object();
        const Vec3 way = isThrown ? (Vec3::Up() - wearer.Right() * 1.5f).Normalized() : wearer.Forward();
        myRigidbody->ApplyForce(way * (isThrown ? kThrown : kFalls), engine::ForceMode::VelocityChange);
        myRigidbody->SetSpin(Cross(Vec3::Up(), way).Normalized() * (isThrown ? kTumbles : kTips));
    }
    void OnContactEnter(const engine::Contact&) override {
        if (CurState == MyState::Dead && !std::exchange(hasLanded, true)) Get<engine::SoundSource>()->Play();
    }

    engine::Ref<engine::ParticleSystem> sparks;
    engine::Ref<engine::SoundClip> rings;
    bool isThrown = false, hasLanded = false;
};
DESCRIBE(EquipmentNew_Slab, sparks, rings)

}  // namespace Orvale
