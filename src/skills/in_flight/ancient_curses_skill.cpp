// A cursed idol slides along the ground towards the enemy who was hit, and then stands still for a while. It
// throws everybody who comes near into the air once, and poisons him for as long as he stays near.

#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct AncientCursesSkillSet {
    DESCRIBED_RECORD()
    double dmgRate = 1;  // damage of the throw, in times the damage of the hit that triggered the skill
    bool isToxic = false;
    double dmgRateToxicPerSecond = 0;  // damage of the poison, in the same unit
    float timeToxic = 0;               // seconds that the poison goes on after the last touch
    bool isSlow = false;
    float rateSlow = 1;  // the part of his speed that a slowed enemy keeps
    float timeSlow = 0;  // seconds; 0: until the battle ends
};
DESCRIBE(AncientCursesSkillSet, dmgRate, isToxic, dmgRateToxicPerSecond, timeToxic, isSlow, rateSlow,
         timeSlow)

class AncientCursesItem : public SkillItemWith<AncientCursesSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const AncientCursesSkillSet& record, float stunSeconds) {
        set = record;
        stunDuration = stunSeconds;
    }

private:
    Routine<> Live() override {
        _goToxic->SetActive(set.isToxic);
        const Vec3 direction = Object().Forward();
        Contacts struck;
        float nextAttackAt = _atkSpeed;
        for (float age = 0; age < _lifeTime; age += Time::Delta()) {
            if (age < _moveTime) SetPosition(Position() + direction * (_speed * Time::Delta()));
            if (age >= nextAttackAt) {
                nextAttackAt += _atkSpeed;
                const auto near = Targets::InDisc(Position(), _hitRange);
                for (const auto& enemy : struck.New(near)) Strike(*enemy);
                if (set.isToxic)
                    for (const auto& enemy : near) Poison(*enemy);
            }
            co_await NextFrame();
        }
    }

    void Strike(ZombieBase& enemy) {
        constexpr float kInTheAir = 1.25f;  // seconds that the throw adds to the stun
        Effect::Play(_hitFx, enemy.Position());
        Hit(enemy, static_cast<float>(set.dmgRate));
        if (set.isSlow)
            launch->Hold(
                enemy,
                {.kind = Hold::Slow, .seconds = set.timeSlow, .strength = set.rateSlow, .look = "Doomed"});
        if (enemy.IsBoss())  // a boss is too heavy to be thrown
            launch->Hold(enemy, {.kind = Hold::Stun, .bossSeconds = stunDuration});
        else
            launch->Hold(enemy, {.kind = Hold::Toss, .seconds = stunDuration + kInTheAir});
    }

    void Poison(ZombieBase& enemy) const {
        constexpr double kTick = 0.5;  // seconds from one damage of the poison to the next
        // Each damage is a fixed amount, and no share of the enemy's health.
        if (!enemy.isDead())
            enemy.CrystalToxicEffect(launch->player, set.dmgRateToxicPerSecond * launch->damage * kTick,
                                     set.timeToxic, /*sharePerSecond=*/0);
    }

    float stunDuration = 0;              // seconds
    float _lifeTime = 6, _moveTime = 4;  // seconds that the idol stays, and that it slides at first
    float _speed = 5;                    // metres a second
    float _hitRange = 3;                 // metres
    float _atkSpeed = 0.2f;     // not a speed, but the seconds from one search for enemies to the next
    Ref<SceneObject> _goToxic;  // the poison that players see around the idol
    TemplateRef _hitFx;
};
DESCRIBE(AncientCursesItem, _lifeTime, _moveTime, _speed, _hitRange, _atkSpeed, _goToxic, _hitFx)

// Which skill set is played depends on how many skins with this skill the player has (see
// GrowingSkillFamily).
class AncientCursesSkill : public GrowingSkillFamily<DamageType::AncientCurses, AncientCursesSkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr int STUN_DURATION_VAR = 3;  // the value's place in the skin's row, see GetOtherValue

    int GetOtherValueCount() const override { return 1; }  // only the duration of the stun

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kDeepest = 15;  // metres
        // The idol starts on the ground below the gun.
        const auto ground = Physics::Raycast(gunController->gunModel->Position(), -Vec3::Up(), kDeepest,
                                             DDefine::WallLayerMask);
        if (!ground) return;
        const Vec3 toEnemy = (hit.zombie->Position() - player->Position()).Flat();
        launch->Spawn<AncientCursesItem>(_baseSkill, {ground->point, Rotation::Look(toEnemy)},
                                         currentSkillSet,
                                         manager.GetOtherValue(DamageType(), STUN_DURATION_VAR));
        if (player->IsMain()) shake.Play(*gunController);
    }

    TemplateRef _baseSkill;  // the idol
    ShakeCameraData shake;
};
DESCRIBE(AncientCursesSkill, _skillSets, _baseSkill, shake)

}  // namespace Orvale
