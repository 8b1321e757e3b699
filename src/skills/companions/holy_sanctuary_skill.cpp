// An angel appears above the enemy who was hit, and strikes somebody about once a second. At each of them the
// ground opens in light that pulses three times, wider each time, and stuns.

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
    float behitDamageMultiplier = 4;
    int behitAmount = 3;  // pulses, or strikes of the angel
    bool isStun = true;
    float stunTime = 2;
};
DESCRIBE(HolySanctuarySkillSet, behitDamageMultiplier, behitAmount, isStun, stunTime)

class HolySanctuaryItem : public SkillItemWith<HolySanctuarySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        for (int pulse = 0; pulse < std::min(set.behitAmount, static_cast<int>(durationAttacks.size()));
             ++pulse) {
            co_await Seconds(durationAttacks[pulse]);
            const float reach = hitRange * (1 + 0.25f * static_cast<float>(pulse));
            light->SetLocalScale({});
            Tween::Scale(*light, Vec3::One() * (reach / hitRange), 0.3f).Ease(Ease::OutQuad);
            shake.Play(launch->Gun());
            for (const auto& enemy : Targets::InDisc(Position(), reach)) {
                Hit(*enemy, set.behitDamageMultiplier);
                if (set.isStun) launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = set.stunTime});
            }
        }
        co_await Seconds(1);
    }
    std::vector<float> durationAttacks{0, 0.36f, 0.54f};
    float hitRange = 5;
    Ref<SceneObject> light;
    ShakeCameraData shake;
};
DESCRIBE(HolySanctuaryItem, durationAttacks, hitRange, light, shake)

class HolySanctuaryAngelItem : public SkillItemWith<HolySanctuarySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAppears = 0.5f;  // seconds
        Claims struck;
        model->SetLocalScale({});
        Tween::Scale(*model, Vec3::One(), kAppears).Ease(Ease::OutBack);
        float age = 0;
        co_await Seconds(1);
        for (int strikes = 0; strikes < set.behitAmount && age < skillTime; age += durationAttack) {
            co_await Seconds(durationAttack);
            const auto enemy =
                struck.NextOrRandom(Targets::Visible(*launch->player), launch->player->Position());
            if (!enemy) continue;
            ++strikes;
            Tween::Punch(*model, Tween::Of::Angles, {25, 0, 0}, 0.5f, 2);
            launch->onLanding(enemy->Position());
        }
        Tween::Scale(*model, {}, kAppears);
        co_await Seconds(kAppears);
    }
    float skillTime = 11, durationAttack = 1;
    Ref<SceneObject> model;
};
DESCRIBE(HolySanctuaryAngelItem, skillTime, durationAttack, model)

class HolySanctuarySkill : public SkillFamily<DamageType::HolySanctuary, HolySanctuarySkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr int kOfAngelsSanctuary = 2, kOfAngel = 3;  // records

    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const Vec3 place = Targets::StandingPoint(hit.zombie->Position());
        if (std::ssize(_skillSets) <= kOfAngel) return Open(place, currentSkillSet);  // there is no angel
        currentSkillSet = _skillSets.at(kOfAngel);
        launch->onLanding = [this](Vec3 at) {
            Open(Targets::StandingPoint(at), _skillSets.at(kOfAngelsSanctuary));
        };
        constexpr float kHigh = 4, kBelowRoof = 1.5f;  // metres
        const auto roof =
            Physics::Raycast(place + Vec3::Up() * kBelowRoof, Vec3::Up(), 3, DDefine::WallLayerMask);
        const Vec3 above = place + Vec3::Up() * (roof ? kBelowRoof : kHigh);
        launch->Spawn<HolySanctuaryAngelItem>(angel, {above, Rotation::Look(player->Position() - above)},
                                              currentSkillSet);
    }

    void Open(Vec3 place, HolySanctuarySkillSet record) const {
        record.behitDamageMultiplier = currentSkillSet.behitDamageMultiplier;  // the angel's
        launch->Spawn<HolySanctuaryItem>(sanctuary, place, record);
    }

    TemplateRef angel, sanctuary;
};
DESCRIBE(HolySanctuarySkill, _skillSets, angel, sanctuary)

}  // namespace Orvale
