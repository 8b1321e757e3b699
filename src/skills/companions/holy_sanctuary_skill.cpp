// An angel appears above the enemy who was hit, and chooses another enemy about every second. At each of
// these enemies a sanctuary opens: a circle of light on the ground. The circle pulses up to three times,
// wider each time, and hurts everybody inside.

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct HolySanctuarySkillSet {
    DESCRIBED_RECORD()
    float behitDamageMultiplier = 4;  // the damage of a pulse, times that of the hit that set off the skill
    int behitAmount = 3;              // pulses of a sanctuary, or enemies whom the angel chooses
    bool isStun = true;               // whether a pulse also stuns enemies, for `stunTime` seconds
    float stunTime = 2;
};
DESCRIBE(HolySanctuarySkillSet, behitDamageMultiplier, behitAmount, isStun, stunTime)

// The circle of light.
class HolySanctuaryItem : public SkillItemWith<HolySanctuarySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kWider = 0.25f;             // each further pulse adds this part of the first radius
        constexpr float kOpens = 0.3f, kFades = 1;  // seconds
        const int pulses = std::min(set.behitAmount, static_cast<int>(durationAttacks.size()));
        for (int pulse = 0; pulse < pulses; ++pulse) {
            co_await Seconds(durationAttacks[pulse]);
            const float reach = hitRange * (1 + kWider * static_cast<float>(pulse));
            light->SetLocalScale({});
            Tween::Scale(*light, Vec3::One() * (reach / hitRange), kOpens).Ease(Ease::OutQuad);
            shake.Play(launch->Gun());
            for (const auto& enemy : Targets::InDisc(Position(), reach)) {
                Hit(*enemy, set.behitDamageMultiplier);
                if (set.isStun) launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = set.stunTime});
            }
        }
        co_await Seconds(kFades);
    }
    std::vector<float> durationAttacks{0, 0.36f, 0.54f};  // seconds before each pulse
    float hitRange = 5;                                   // metres: the radius of the first pulse
    Ref<SceneObject> light;
    ShakeCameraData shake;
};
DESCRIBE(HolySanctuaryItem, durationAttacks, hitRange, light, shake)

// The angel.
class HolySanctuaryAngelItem : public SkillItemWith<HolySanctuarySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kGrows = 0.5f, kFirstPause = 1;  // seconds
        Claims chosen;
        model->SetLocalScale({});
        Tween::Scale(*model, Vec3::One(), kGrows).Ease(Ease::OutBack);
        float age = 0;
        co_await Seconds(kFirstPause);
        for (int strikes = 0; strikes < set.behitAmount && age < skillTime; age += durationAttack) {
            co_await Seconds(durationAttack);
            const auto enemy =
                chosen.NextOrRandom(Targets::Visible(*launch->player), launch->player->Position());
            if (!enemy) continue;  // the angel tries again after the next pause
            ++strikes;
            Nod();
            launch->onLanding(enemy->Position());  // opens a sanctuary there
        }
        Tween::Scale(*model, /*scale=*/{}, kGrows);
        co_await Seconds(kGrows);
    }
    // The angel bows to the enemy whom it has chosen.
    void Nod() const {
        constexpr float kDegrees = 25, kSeconds = 0.5f;
        constexpr int kSwings = 2;
        Tween::Punch(*model, Tween::Of::Angles, {kDegrees, 0, 0}, kSeconds, kSwings);
    }
    float skillTime = 11, durationAttack = 1;  // seconds for all strikes together, and before each strike
    Ref<SceneObject> model;
};
DESCRIBE(HolySanctuaryAngelItem, skillTime, durationAttack, model)

class HolySanctuarySkill : public SkillFamily<DamageType::HolySanctuary, HolySanctuarySkillSet> {
    DESCRIBED(BaseSkill)
    // Indices in `_skillSets`: the record of the sanctuaries that an angel opens, and the angel's own record.
    static constexpr int kOfAngelsSanctuary = 2, kOfAngel = 3;

    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const Vec3 place = Targets::StandingPoint(hit.zombie->Position());
        // Without a record for the angel, the enemy who was hit gets a single sanctuary.
        if (std::ssize(_skillSets) <= kOfAngel) return Open(place, currentSkillSet);
        currentSkillSet = _skillSets.at(kOfAngel);
        launch->onLanding = [this](Vec3 at) {
            Open(Targets::StandingPoint(at), _skillSets.at(kOfAngelsSanctuary));
        };
        // Metres above the ground at which the angel appears: in the open, and under a roof.
        constexpr float kHigh = 4, kUnderRoof = 1.5f;
        constexpr float kLooksUp = 3;  // metres above kUnderRoof in which a roof counts
        const auto roof =
            Physics::Raycast(place + Vec3::Up() * kUnderRoof, Vec3::Up(), kLooksUp, DDefine::WallLayerMask);
        const Vec3 above = place + Vec3::Up() * (roof ? kUnderRoof : kHigh);
        launch->Spawn<HolySanctuaryAngelItem>(angel, {above, Rotation::Look(player->Position() - above)},
                                              currentSkillSet);
    }

    void Open(Vec3 place, HolySanctuarySkillSet record) const {
        // `currentSkillSet` is the angel's record if there is an angel. Then the angel's damage counts.
        record.behitDamageMultiplier = currentSkillSet.behitDamageMultiplier;
        launch->Spawn<HolySanctuaryItem>(sanctuary, place, record);
    }

    TemplateRef angel, sanctuary;
};
DESCRIBE(HolySanctuarySkill, _skillSets, angel, sanctuary)

}  // namespace Orvale
