#include "engine/audio/sound_source.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Vec3;

// A piece of the street. A lurker, the athlete who breaks out of the ground, holds it in front of him as a
// shield until he rams the player.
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
    void AttackDone(engine::SceneObject&) override {  // the lurker has rammed the player
        isThrown = true;
        ForcedDropItem();
    }
    // Called when the slab leaves the hand. After the ram the lurker throws the slab aside, out of the
    // player's view. If he dies before, the slab tips over forwards.
    void DoDeadExtend() override {
        constexpr float kThrowSpeed = 7, kFallSpeed = 1.5f;  // metres a second
        constexpr float kThrowSpin = 8, kFallSpin = 3;       // radians a second
        const engine::SceneObject& wearer = Wearer().Object();
        const Vec3 aside = (Vec3::Up() - wearer.Right() * 1.5f).Normalized();
        const Vec3 direction = isThrown ? aside : wearer.Forward();
        myRigidbody->ApplyForce(direction * (isThrown ? kThrowSpeed : kFallSpeed),
                                engine::ForceMode::VelocityChange);
        myRigidbody->SetSpin(Cross(Vec3::Up(), direction).Normalized() * (isThrown ? kThrowSpin : kFallSpin));
    }
    void OnContactEnter(const engine::Contact&) override {
        if (CurState != MyState::Dead || hasLanded) return;  // `Dead` means that the slab has been dropped
        hasLanded = true;
        Get<engine::SoundSource>()->Play();
    }

    engine::Ref<engine::ParticleSystem> sparks;
    engine::Ref<engine::SoundClip> rings;  // the sound of a bullet that hits the slab
    bool isThrown = false, hasLanded = false;
};
DESCRIBE(EquipmentNew_Slab, sparks, rings)

}  // namespace Orvale
