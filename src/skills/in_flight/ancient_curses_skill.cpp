// A cursed idol slides along the ground towards the enemy who was hit, and rests there a while. It throws up
// whoever comes near, and poisons him for as long as he stays.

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
    double dmgRate = 1;
    bool isToxic = false;
    double dmgRateToxicPerSecond = 0;
    float timeToxic = 0;
    bool isSlow = false;
    float rateSlow = 1, timeSlow = 0;  // 0: as long as the player's battle lasts
};
DESCRIBE(AncientCursesSkillSet, dmgRate, isToxic, dmgRateToxicPerSecond, timeToxic, isSlow, rateSlow,
         timeSlow)

class AncientCursesItem : public SkillItemWith<AncientCursesSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const AncientCursesSkillSet& record, float seconds) { set = record, stunDuration = seconds; }

private:
    Routine<> Live() override {
        _goToxic->SetActive(set.isToxic);
        const Vec3 way = Object().Forward();
        Contacts struck;
        float next = _atkSpeed;
        for (float age = 0; age < _lifeTime; age += Time::Delta()) {
            if (age < _moveTime) SetPosition(Position() + way * (_speed * Time::Delta()));
            if (age >= next) {
                next += _atkSpeed;
                const auto near = Targets::InDisc(Position(), _hitRange);
                for (const auto& enemy : struck.New(near)) Strike(*enemy);
                if (set.isToxic)
                    for (const auto& enemy : near) Poison(*enemy);
            }
            co_await NextFrame();
        }
    }

    void Strike(ZombieBase& enemy) {
        constexpr float kInTheAir = 1.25f;  // seconds
        Effect::Play(_hitFx, enemy.Position());
        Hit(enemy, static_cast<float>(set.dmgRate));
        if (set.isSlow)
            launch->Hold(
                enemy,
                {.kind = Hold::Slow, .seconds = set.timeSlow, .strength = set.rateSlow, .look = "Doomed"});
        if (enemy.IsBoss())
            launch->Hold(enemy, {.kind = Hold::Stun, .bossSeconds = stunDuration});
        else
            launch->Hold(enemy, {.kind = Hold::Toss, .seconds = stunDuration + kInTheAir});
    }

    void Poison(ZombieBase& enemy) const {
        constexpr double kTick = 0.5;  // seconds
        if (!enemy.isDead())
            enemy.CrystalToxicEffect(launch->player, set.dmgRateToxicPerSecond * launch->damage * kTick,
                                     set.timeToxic, 0);
    }

    float stunDuration = 0;
    float _lifeTime = 6, _moveTime = 4, _speed = 5, _hitRange = 3, _atkSpeed = 0.2f;
    Ref<SceneObject> _goToxic;
    TemplateRef _hitFx;
};
DESCRIBE(AncientCursesItem, _lifeTime, _moveTime, _speed, _hitRange, _atkSpeed, _goToxic, _hitFx)

class AncientCursesSkill : public GrowingSkillFamily<DamageType::AncientCurses, AncientCursesSkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr int STUN_DURATION_VAR = 3;

    int GetOtherValueCount() const override { return 1; }

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kDeep = 15;  // metres
        const auto ground =
            Physics::Raycast(gunController->gunModel->Position(), -Vec3::Up(), kDeep, DDefine::WallLayerMask);
        if (!ground) return;
        const Vec3 way = (hit.zombie->Position() - player->Position()).Flat();
        launch->Spawn<AncientCursesItem>(_baseSkill, {ground->point, Rotation::Look(way)}, currentSkillSet,
                                         manager.GetOtherValue(DamageType(), STUN_DURATION_VAR));
        if (player->IsMain()) shake.Play(*gunController);
    }

    TemplateRef _baseSkill;
    ShakeCameraData shake;
};
DESCRIBE(AncientCursesSkill, _skillSets, _baseSkill, shake)

}  // namespace Orvale
