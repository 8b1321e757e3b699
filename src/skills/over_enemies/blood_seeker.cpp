#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "player/player_controller.h"
#include "skills/frame/blood_particle.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// The mark of the Blood Seeker skill hangs between its enemy and the player, and has a ring at the enemy's
// feet. When the mark bursts, it strikes the enemy. If he dies of that, a drop of his blood heals the player.
class BloodSeeker : public SkillMark {
    DESCRIBED(SkillMark)
    // Where the mark hangs, for an enemy of size 1: metres from his chest towards the player and upwards.
    // The mark is `size` times as large as the enemy's own scale.
    struct Place {
        float ahead, above, size;
    };
    static Place PlaceOn(ZombieModel model) {
        using enum ZombieModel;
        if (IsOneOf(model, {ParasiteNew, Spider, Beetle, Gecko, Shark})) return {0, 0, 1};
        if (IsOneOf(model, {Hedgehog, Dog, Snail})) return {0.9f, 0.4f, 1};
        if (IsOneOf(model, {Desmodus, Boomer, Toad})) return {0.7f, 0.25f, 1};
        return model == Brute ? Place{1, -0.25f, 2} : Place{0.7f, -0.25f, 1};
    }
    void OnLateFrame() override {
        ZombieBase* const enemy = Enemy().Get();
        if (!enemy) return;
        const Place place = PlaceOn(enemy->GetZombieType());
        const Vec3 size = enemy->Object().LocalScale();
        const Vec3 way = (launch->player->Position() - enemy->Position()).Flat().Normalized();
        SetPosition(Targets::AimPoint(*enemy) + (way * place.ahead + Vec3::Up() * place.above) * size.z);
        SetTurn(Rotation::Look(way));
        Object().SetLocalScale(size * place.size);
        ring->SetPosition(enemy->Position() + Vec3::Up() * 0.05f);  // just above the ground, so that it shows
    }
    void OnBurst(Vec3 place, ZombieBase* enemy) override {
        if (!enemy) return;  // the enemy has died of something else
        Effect::Play(fxBloodSeekerExplosion, Targets::AimPoint(*enemy))->SetSize(2.5f);
        Hit(*enemy, 1);
        if (!enemy->isDead()) return;
        const auto drop = fxBloodTrail->Clone(place + Vec3::Up());
        const auto side = BloodParticle::Direction{Random::Range(0, 3)};  // to which the drop's arc bends
        const auto health = launch->player->maxHP() * launch->gunSkills.bloodSeekerZombieDieHealRate;
        drop->Get<BloodParticle>()->Init(*launch->player, side, health);
    }
    TemplateRef fxBloodSeekerExplosion, fxBloodTrail;
    Ref<SceneObject> ring;
};
DESCRIBE(BloodSeeker, fxBloodSeekerExplosion, fxBloodTrail, ring)

}  // namespace Orvale
