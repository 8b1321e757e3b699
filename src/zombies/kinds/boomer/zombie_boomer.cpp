#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/render/effect.h"
#include "player/i_enemy_target.h"
#include "terms/effect_id.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_exploder.h"

namespace Orvale {

// Hurts the player only by reaching him. However it dies, it swells and bursts.
class ZombieBoomer final : public ZombieExploder {
    DESCRIBED(ZombieExploder)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Boomer; }
    void CacheStateManager() override { SetStateManager<ZombieBoomerStateManager>(); }

    void DeadDone(float timeLength) override {
        if (livingState != ZombieLivingState::ZOMBIE_DYING) return;
        timeDestroying = timeLength;
        RemoveAfter(timeLength + RestOfRage());
    }

    void Despawn(bool force) override {
        if (const auto& effects = ParticleEffects::instance(); effects && IsActing()) {
            if (std::exchange(hasHurt, false))  // without dark smoke: several at once would flicker
                engine::Effect::Play("Prefab/Effect/ColouredBlast", Position() + Vec3::Up() * 0.8f);
            else
                effects->DoExplode(effects->effBommerExplode, Position() + Vec3::Up() * 0.5f);
            SoundManager::instance()->PlayAudio2D(EffectID::Gas_Explosion);
        }
        ZombieExploder::Despawn(force);
    }

    // Set off by something else than its arrival, it hurts only a player who is near.
    void BoomExplore(bool selfExplore) {
        if (!DieByOwnHand() || !targetPlayer()) return;
        hasHurt = selfExplore || IsTargetInBlast();
        if (hasHurt) targetPlayer()->BeHit(damage, ZombieModel::Boomer, this);
    }

private:
    void BlowUp() override { BoomExplore(true); }

    bool hasHurt = false;  // which shows as a blast; who is shot only bursts
};
DESCRIBE(ZombieBoomer)

}  // namespace Orvale
