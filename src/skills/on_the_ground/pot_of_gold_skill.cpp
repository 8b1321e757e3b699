// A pot of gold drops on the enemy who was hit. Once a second its fire burns all enemies around it, four
// times in all. With the last burn, the pot bursts.

#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct PotOfGoldSkillSet {
    DESCRIBED_RECORD()
    bool isGreenFire = true;          // changes only how the fire looks
    float damageRangeMultiplier = 1;  // times the pot's usual reach
};
DESCRIBE(PotOfGoldSkillSet, isGreenFire, damageRangeMultiplier)

class PotOfGoldPot : public SkillItemWith<PotOfGoldSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr int kBurns = 4;
        constexpr float kBetweenBurns = 1;  // seconds
        constexpr float kBurstDamage = 9;   // times the damage of a burn
        constexpr float kBlastFades = 1;    // seconds
        const Ref<SceneObject> zone = set.isGreenFire ? _greenBurningZoneEffect : _burningZoneEffect;
        const float reach = _baseAffectRange * set.damageRangeMultiplier;
        const Vec3 ground = Position();
        for (const auto& fire : {_burningZoneEffect, _greenBurningZoneEffect}) fire->SetActive(false);
        pot->SetActive(true);
        SetPosition(ground + Vec3::Up() * _potDropHeight);
        Tween::Move(Object(), ground, _potDropDuration).Ease(Ease::InQuad);
        co_await Seconds(_potDropDuration);
        potDropShakeCameraData.Play(launch->Gun());
        zone->SetActive(true);
        zone->SetLocalScale(Vec3::One() * reach);
        for (int burn = 0; burn < kBurns; ++burn) {
            co_await Seconds(kBetweenBurns);
            Hit(Targets::InBall(Position(), reach));
        }
        zone->SetActive(false);
        pot->SetActive(false);
        Effect::Play(_explosionEffect, Position());
        explosionShakeCameraData.Play(launch->Gun());
        Hit(Targets::InBall(Position(), reach), kBurstDamage);
        co_await Seconds(kBlastFades);
    }

    Ref<SceneObject> pot, _burningZoneEffect, _greenBurningZoneEffect;
    TemplateRef _explosionEffect;
    float _potDropHeight = 12;   // metres
    float _potDropDuration = 1;  // seconds
    float _baseAffectRange = 3;  // metres: the pot's usual reach
    ShakeCameraData potDropShakeCameraData, explosionShakeCameraData;
};
DESCRIBE(PotOfGoldPot, pot, _burningZoneEffect, _greenBurningZoneEffect, _explosionEffect, _potDropHeight,
         _potDropDuration, _baseAffectRange, potDropShakeCameraData, explosionShakeCameraData)

class PotOfGoldSkill : public OneItemSkill<DamageType::PotOfGold, PotOfGoldSkillSet, PotOfGoldPot> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PotOfGoldSkill, _skillSets, item)

}  // namespace Orvale
