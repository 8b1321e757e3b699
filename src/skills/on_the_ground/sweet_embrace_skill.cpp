// Spikes break out of the ground where the enemy was hit, several times in a row. From each enemy whom they
// hurt, a drop of blood flies to the player and heals him.

#include "engine/core/random.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/blood_particle.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SweetEmbraceSkillSet {
    DESCRIBED_RECORD()
    std::vector<float> spikeDamageMultipliers;  // damage of each stab, as a multiple of the gun's
    bool isRed = false;                         // changes only how the spikes look
    int healAmountForEachZombieHit = 0;         // health points for each drop; 0: there is no blood
};
DESCRIBE(SweetEmbraceSkillSet, spikeDamageMultipliers, isRed, healAmountForEachZombieHit)

class SweetEmbraceItem : public SkillItemWith<SweetEmbraceSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        for (const float factor : set.spikeDamageMultipliers) {
            Effect::Play(set.isRed ? redSpikeEffectPrefab : spikeEffectPrefab, Position());
            shake.Play(launch->Gun());
            for (const auto& enemy : Targets::InBall(Position(), spikeRange)) {
                Hit(*enemy, factor, {.withGunDamage = true});
                if (set.healAmountForEachZombieHit > 0) SendBlood(Targets::AimPoint(*enemy));
            }
            co_await Seconds(timeBetweenStabs);
        }
    }

    void SendBlood(Vec3 from) const {
        const auto side = BloodParticle::Direction{Random::Range(0, 2)};  // an arc to the left or right
        bloodTrailEffectPrefab->Clone(from)->Get<BloodParticle>()->Init(*launch->player, side,
                                                                        set.healAmountForEachZombieHit);
    }

    TemplateRef spikeEffectPrefab, redSpikeEffectPrefab, bloodTrailEffectPrefab;
    float timeBetweenStabs = 1;  // seconds
    float spikeRange = 3.5f;     // metres
    ShakeCameraData shake;
};
DESCRIBE(SweetEmbraceItem, spikeEffectPrefab, redSpikeEffectPrefab, bloodTrailEffectPrefab, timeBetweenStabs,
         spikeRange, shake)

class SweetEmbraceSkill
    : public OneItemSkill<DamageType::SweetEmbrace, SweetEmbraceSkillSet, SweetEmbraceItem> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(SweetEmbraceSkill, _skillSets, item)

}  // namespace Orvale
