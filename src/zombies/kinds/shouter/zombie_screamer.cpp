#include "effects/sound_manager.h"
#include "terms/effect_id.h"
#include "zombies/kinds/shouter/zombie_shouter.h"

namespace Orvale {

// Screams once in a life, when a quarter of her health is gone: those near her become faster.
class ZombieScreamer final : public ZombieShouter {
    DESCRIBED(ZombieShouter)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Screamer; }

    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override {
        if (!hasShout && CurTotalHP() < 0.75 * totalHP && CanFlinch()) {
            hasShout = true;
            Trigger(ZombieState::Howl);
        } else if (!IsShouting()) {
            ZombieShouter::OnBeHit(part, hitPos, damage);
        }
    }

    void PlayAnimBehit(ZombiePart part, AnimSkill skill) override {
        if (!IsShouting()) ZombieShouter::PlayAnimBehit(part, skill);
    }

    void DoDespawn() override {
        PutShoutFxBack();
        ZombieShouter::DoDespawn();
    }

private:
    float shoutTime() const override { return 5.5f; }
    void Strengthen(ZombieBase& zombie) override { zombie.Shouted(BuffType::Speed, BUFF_RATE); }
    bool CanRagdoll() override { return !hasDiedShouting && ZombieShouter::CanRagdoll(); }

    void BuildUpdateInit() override {
        ZombieShouter::BuildUpdateInit();
        hasShout = false;
        PutShoutFxBack();
    }

    void PutShoutFxBack() {
        fxShout->SetActive(false);
        fxShout->SetParent(fxShoutPosition.Get());
        fxShout->SetLocalPosition({});
        fxShout->SetLocalTurn({});
    }

    engine::Routine<> PlayShoutSoundAndFx() override {
        co_await engine::Seconds(1.3f);
        if (HasLostHerVoice()) co_return;
        SoundManager::instance()->PlayAudio2D(EffectID::NurseShout);
        fxShout->SetActive(true);
        fxShout->SetParent(Object().Parent());  // the wave stays where she screamed
        co_await engine::Seconds(1.5f);
        PutShoutFxBack();
    }

    float BUFF_RATE = 1;
    ObjectRef fxShout, fxShoutPosition;
    bool hasShout = false;
};
DESCRIBE(ZombieScreamer, BUFF_RATE, fxShout, fxShoutPosition)

}  // namespace Orvale
