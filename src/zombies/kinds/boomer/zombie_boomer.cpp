#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/render/effect.h"
#include "player/i_enemy_target.h"
#include "terms/effect_id.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_exploder.h"

namespace Orvale {

// The boomer explodes when he reaches the player, and hurts him only then. If he is shot before, he swells
// and bursts, but hurts nobody.
class ZombieBoomer final : public ZombieExploder {
    DESCRIBED(ZombieExploder)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Boomer; }
    void CacheStateManager() override { SetStateManager<ZombieBoomerStateManager>(); }

    // Lets the dead boomer swell for `timeLength` seconds. He bursts when he is removed (Despawn).
    void DeadDone(float timeLength) override {
        if (livingState != ZombieLivingState::ZOMBIE_DYING) return;
        timeDestroying = timeLength;
        RemoveAfter(timeLength + RestOfRage());  // while the player's rage slows him, he also swells slowly
    }

    void Despawn(bool force) override {
        if (const auto& effects = ParticleEffects::instance(); effects && IsActing()) {
            // The blast that hurts has no dark smoke. With such smoke, several blasts at once would flicker.
            if (hasHurt)
                engine::Effect::Play("Prefab/Effect/ColouredBlast", Position() + Vec3::Up() * 0.8f);
            else
                effects->DoExplode(effects->effBommerExplode, Position() + Vec3::Up() * 0.5f);
            hasHurt = false;
            SoundManager::instance()->PlayAudio2D(EffectID::Gas_Explosion);
        }
        ZombieExploder::Despawn(force);
    }

    // Kills the boomer. `selfExplore` is true when he has reached his target, who is then hurt at any
    // distance. With false only a target in the range of the blast is hurt. At present the game always passes
    // true.
    void BoomExplore(bool selfExplore) {
        if (!DieByOwnHand() || !targetPlayer()) return;
        hasHurt = selfExplore || IsTargetInBlast();
        if (hasHurt) targetPlayer()->BeHit(damage, ZombieModel::Boomer, this);
    }

private:
    void BlowUp() override { BoomExplore(/*selfExplore=*/true); }

    bool hasHurt = false;  // whether this death hurts the target; decides which explosion Despawn shows
};
DESCRIBE(ZombieBoomer)

}  // namespace Orvale
