// Blades whirl where an enemy was hit, and cut everybody around. The gun fires twice as fast for some
// seconds, and each enemy whom the blades kill gives the player some health.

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
    float slashAreaScaleMultiplier = 1;
    float maxDamageMultiplier = 5;  // the most that one enemy takes in all, as a multiple of the gun's damage
    bool isIncreaseFireRate = true, isHealForEveryDeadZombie = true;
};
DESCRIBE(SlasherSkillSet, slashAreaScaleMultiplier, maxDamageMultiplier, isIncreaseFireRate,
         isHealForEveryDeadZombie)

class SlasherSlashArea : public SkillItemWith<SlasherSkillSet> {
    DESCRIBED(SkillItem)
public:
    // Each trigger of the skill makes such an area. All of them share `damageCap`, which counts the damage
    // that each enemy has taken. When one area ends, the count starts again from 0 for all areas.
    void Init(const SlasherSkillSet& record, const std::shared_ptr<DamageCap>& damageCap) {
        set = record;
        cap = damageCap;
        Object().SetLocalScale(Vec3::One() * set.slashAreaScaleMultiplier);
    }

private:
    Routine<> Live() override {
        constexpr float kFades = 1;  // seconds
        blades->SetActive(true);
        co_await Seconds(_slashDelay);
        // The first wave comes one delay after the start, and the last one a delay before the end.
        for (Rhythm wave(_slashDelay, _duration - 2 * _slashDelay); !wave.IsOver(); co_await NextFrame())
            for (; wave.IsDue(); ++wave) Slash();
        blades->SetActive(false);
        co_await Seconds(kFades);
    }
    void OnEnd() override { cap->dealt.clear(); }

    // One wave of cuts. An enemy who has already taken the damage of `maxDamageMultiplier` only flinches.
    void Slash() const {
        constexpr double kHeals = 5;  // health points for each kill
        int shown = 0;
        cap->most = launch->Gun().damage * set.maxDamageMultiplier;
        for (const auto& enemy : Targets::InBall(Position(), _baseRange * set.slashAreaScaleMultiplier)) {
            const HitOptions blow{
                .withGunDamage = true, .shows = shown < _slashDamageTextLimit, .cap = cap.get()};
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
    float _baseRange = 3.5f;              // metres
    float _slashDelay = 0.2f;             // seconds from one wave of cuts to the next
    float _duration = 4;                  // seconds
    float _slashDamageMultiplier = 0.5f;  // damage of a cut, as a multiple of the gun's
    int _slashDamageTextLimit = 3;        // how many damage numbers a wave shows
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
        SetInterval(kUsual);
        BaseSkill::Despawn();
    }

    Routine<> FireFaster() {
        constexpr float kSeconds = 5;  // how long the gun fires faster
        SetInterval(kHalf);
        co_await Seconds(kSeconds);
        SetInterval(kUsual);
    }
    // The time between two shots, as a multiple of the gun's own. GunBuffs keeps it under the name "Slasher".
    static constexpr double kUsual = 1, kHalf = 0.5;
    void SetInterval(double interval) const {
        if (gunController) GunBuffs::SetInterval(*gunController, "Slasher", interval);
    }

    TemplateRef _slashAreaPrefab;
    const std::shared_ptr<DamageCap> cap = std::make_shared<DamageCap>();
    RoutineHandle haste;  // the latest FireFaster; a new trigger restarts it
};
DESCRIBE(SlasherSkill, _skillSets, _slashAreaPrefab)

}  // namespace Orvale
