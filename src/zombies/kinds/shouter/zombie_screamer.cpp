#include "effects/sound_manager.h"
#include "terms/effect_id.h"
#include "zombies/kinds/shouter/zombie_shouter.h"

namespace Orvale {

// The Screamer screams once in her life, when she has lost a quarter of her health. Her scream makes the
// enemies near her faster.
class ZombieScreamer final : public ZombieShouter {
    DESCRIBED(ZombieShouter)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Screamer; }

    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override {
        constexpr double kScreamsBelow = 0.75;  // of her whole health
        if (!hasShout && CurTotalHP() < kScreamsBelow * totalHP && CanFlinch()) {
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
    float shoutTime() const override { return 5.5f; }  // seconds
    void Strengthen(ZombieBase& zombie) override { zombie.Shouted(BuffType::Speed, BUFF_RATE); }
    // After a death during her scream she falls by a clip.
    bool CanRagdoll() override { return !hasDiedShouting && ZombieShouter::CanRagdoll(); }

    void BuildUpdateInit() override {
        ZombieShouter::BuildUpdateInit();
        hasShout = false;
        PutShoutFxBack();
    }

    // Hides the wave of her scream, and puts it back to where the next scream begins.
    void PutShoutFxBack() {
        fxShout->SetActive(false);
        fxShout->SetParent(fxShoutPosition.Get());
        fxShout->SetLocalPosition({});
        fxShout->SetLocalTurn({});
    }

    engine::Routine<> PlayShoutSoundAndFx() override {
        constexpr float kUntilScream = 1.3f, kWave = 1.5f;  // seconds; she draws breath first
        co_await engine::Seconds(kUntilScream);
        if (HasLostHerVoice()) co_return;
        SoundManager::instance()->PlayAudio2D(EffectID::NurseShout);
        fxShout->SetActive(true);
        fxShout->SetParent(Object().Parent());  // the wave stays where she screamed
        co_await engine::Seconds(kWave);
        PutShoutFxBack();
    }

    float BUFF_RATE = 1;        // how much speed others gain, as a part of their own; 1 doubles it
    ObjectRef fxShout;          // the wave of her scream
    ObjectRef fxShoutPosition;  // the place at her mouth where the wave begins
    bool hasShout = false;      // whether she has begun her only scream
};
DESCRIBE(ZombieScreamer, BUFF_RATE, fxShout, fxShoutPosition)

}  // namespace Orvale
