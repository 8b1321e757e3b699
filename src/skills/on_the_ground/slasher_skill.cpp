// Blades whirl where an enemy was hit, and cut all around. As long as they are fresh the gun fires twice as
// fast, and who falls to them gives the player some health.

#include "engine/core/time.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SlasherSkillSet {
    DESCRIBED_RECORD()
    float slashAreaScaleMultiplier = 1, maxDamageMultiplier = 5;
    bool isIncreaseFireRate = true, isHealForEveryDeadZombie = true;
};
DESCRIBE(SlasherSkillSet, slashAreaScaleMultiplier, maxDamageMultiplier, isIncreaseFireRate,
         isHealForEveryDeadZombie)

class SlasherSlashArea : public SkillItemWith<SlasherSkillSet> {
    DESCRIBED(SkillItem)
public:
    // The areas of a skill share what each enemy may take. It begins anew with the end of any of them.
    void Init(const SlasherSkillSet& record, const std::shared_ptr<DamageCap>& most) {
        set = record, cap = most;
        Object().SetLocalScale(Vec3::One() * set.slashAreaScaleMultiplier);
    }

private:
    Routine<> Live() override {
        constexpr float kFades = 1;
        blades->SetActive(true);
        co_await Seconds(_slashDelay);
        for (Rhythm wave(_slashDelay, _duration - 2 * _slashDelay); !wave.IsOver(); co_await NextFrame())
            for (; wave.IsDue(); ++wave) Slash();
        blades->SetActive(false);
        co_await Seconds(kFades);
    }
    void OnEnd() override { cap->dealt.clear(); }

    // Who has had his share only flinches.
    void Slash() const {
        constexpr double kHeals = 5;
        int shown = 0;
        cap->most = launch->Gun().damage * set.maxDamageMultiplier;
        for (const auto& enemy : Targets::InBall(Position(), _baseRange * set.slashAreaScaleMultiplier)) {
            const HitOptions blow{.ofGunNow = true, .shows = shown < _slashDamageTextLimit, .cap = cap.get()};
            if (!Hit(*enemy, _slashDamageMultiplier, blow)) {
                Hit(*enemy, 0, {.shows = false});
                continue;
            }
            ++shown;
            PlayerController& player = *launch->player;
            if (enemy->isDead() && set.isHealForEveryDeadZombie && player.curHP() < player.maxHP())
                player.PlusHeath(kHeals);
        }
    }

    std::shared_ptr<DamageCap> cap;
    Ref<SceneObject> blades;
    float _baseRange = 3.5f, _slashDelay = 0.2f, _duration = 4, _slashDamageMultiplier = 0.5f;
    int _slashDamageTextLimit = 3;  // in one wave
};
DESCRIBE(SlasherSlashArea, blades, _baseRange, _slashDelay, _duration, _slashDamageMultiplier,
         _slashDamageTextLimit)

class SlasherSkill : public SkillFamily<DamageType::Slasher, SlasherSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->Spawn<SlasherSlashArea>(_slashAreaPrefab, hit.zombie->Position(), currentSkillSet, cap);
        if (!currentSkillSet.isIncreaseFireRate) return;
        haste.Stop();
        haste = StartRoutine(FireFaster());
    }
    void Despawn() override {
        SetPace(1);
        BaseSkill::Despawn();
    }

    Routine<> FireFaster() {
        constexpr float kSeconds = 5;
        SetPace(0.5);
        co_await Seconds(kSeconds);
        SetPace(1);
    }
    void SetPace(double interval) const {
        if (gunController) GunBuffs::SetPace(*gunController, "Slasher", interval);
    }

    TemplateRef _slashAreaPrefab;
    const std::shared_ptr<DamageCap> cap = std::make_shared<DamageCap>();
    RoutineHandle haste;
};
DESCRIBE(SlasherSkill, _skillSets, _slashAreaPrefab)

}  // namespace Orvale
