#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/render/effect.h"
#include "terms/effect_id.h"
#include "zombies/kinds/shouter/zombie_shouter.h"

namespace Orvale {

// Strikes from eight metres. A shout of hers would add to the damage of those near her, but nothing makes her
// enter that state.
class ZombieNurse final : public ZombieShouter {
    DESCRIBED(ZombieShouter)
public:
    ZombieNurse() { fadesToStates = true; }
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Nurse; }

    void PlayAnimBehitNoneCutStateBehit(ZombiePart, AnimSkill) override {
        if (!Plays("Behit") && animator->IsFading()) Flinch();
    }

private:
    float shoutTime() const override { return 7; }
    void Strengthen(ZombieBase& zombie) override { zombie.Shouted(BuffType::Atk, 20); }
    bool CanRagdoll() override { return false; }
    bool CanAttackPlayer() override { return curDistanceToTarget < 8; }

    // Her throw goes where she looks.
    void StateAttack(StateMachine& machine, Phase phase) override {
        if (phase == Phase::Update && !BeingCC())
            RotateTowards(GetHorizontalDir(GetTargetPosition()), 10, 0.5f);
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

    ObjectRef shoutFxTF;
};
DESCRIBE(ZombieNurse, shoutFxTF)

}  // namespace Orvale
