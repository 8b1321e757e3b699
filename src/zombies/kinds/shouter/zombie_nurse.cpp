#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/render/effect.h"
#include "terms/effect_id.h"
#include "zombies/kinds/shouter/zombie_shouter.h"

namespace Orvale {

// This nurse throws syringes from eight metres away. Her shout would make other enemies do more damage, but
// nothing in the game makes her shout yet. The nurse with tentacles is another class, ZombieNurseNew.
class ZombieNurse final : public ZombieShouter {
    DESCRIBED(ZombieShouter)
public:
    ZombieNurse() { fadesToStates = true; }  // her controller lacks some triggers
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Nurse; }

    // For hits that must not interrupt a flinch. They make her flinch only between two clips.
    void PlayAnimBehitNoneCutStateBehit(ZombiePart, AnimSkill) override {
        if (!Plays("Behit") && animator->IsFading()) Flinch();
    }

private:
    float shoutTime() const override { return 7; }  // seconds
    void Strengthen(ZombieBase& zombie) override {
        constexpr float kMoreDamage = 20;  // added to the damage of each blow
        zombie.Shouted(BuffType::Atk, kMoreDamage);
    }
    bool CanRagdoll() override { return false; }  // her deaths have clips
    bool CanAttackPlayer() override {
        constexpr float kRange = 8;  // metres; the range in her table row isn't used
        return curDistanceToTarget < kRange;
    }

    // The syringe flies where she looks, so she quickly turns to her target.
    void StateAttack(StateMachine& machine, Phase phase) override {
        constexpr float kTurnSpeed = 10;      // the larger, the faster she turns
        constexpr float kFacesTarget = 0.5f;  // degrees
        if (phase == Phase::Update && !BeingCC())
            RotateTowards(GetHorizontalDir(GetTargetPosition()), kTurnSpeed, kFacesTarget);
        ZombieShouter::StateAttack(machine, phase);
    }

    engine::Routine<> PlayShoutSoundAndFx() override {
        co_await engine::Seconds(1);
        if (HasLostHerVoice()) co_return;
        SoundManager::instance()->PlayAudio2D(EffectID::NurseShout);
        co_await engine::Seconds(0.5f);
        if (HasLostHerVoice()) co_return;
        engine::Effect::Play("Effects/Zombies/Aura/NurseShoutWave", shoutFxTF->Position(), shoutFxTF->Turn());
    }

    ObjectRef shoutFxTF;  // where the wave of her shout begins
};
DESCRIBE(ZombieNurse, shoutFxTF)

}  // namespace Orvale
