// A prism grows out of the street in front of the player, and burns enemies near it with its rays. The prism
// can be destroyed, but enemies never attack it at present, because nothing calls Gameplay::GetTargetZb.
//
// The prism of sug_rework_skill.cpp belongs to another skill, but both use PrismTurret for the crystal and
// its rays.

#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "player/i_enemy_target.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_manager.h"
#include "skills/on_the_ground/prism_turret.h"
#include "terms/show_hp_type.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class PrismSkill : public BaseSkill, public IEnemyTarget {
    DESCRIBED(BaseSkill)
public:
    static constexpr float HP = 10;                 // the number of blows that destroy the prism
    static constexpr float MAX_RADIUS = 7;          // metres that the rays reach
    static constexpr float INTERVAL_DO_DMG = 0.1f;  // seconds between two strikes of the rays

    // No hit triggers this skill: SkillManager starts it by InitFromSkin, and shows its name. So the results
    // of these three functions don't matter.
    Orvale::DamageType DamageType() const override { return Orvale::DamageType::Normal; }
    ePopup PopupType() const override { return ePopup::None; }
    Ref<BaseSkill> CreateSkill(SkillManager&, const ZombieBehitEvent&) override { return nullptr; }

    void InitFromSkin(SkillManager& manager, PlayerController* owner, double gunDamage) override {
        Object().SetActive(true);
        Init(/*target=*/nullptr, owner, gunDamage * manager.PrismXDamageRate);
        launch->kind = Orvale::DamageType::Prism;
        curHp = HP;
        Gameplay::instance()->AddZbTarget(this);
        StartRoutine(Live(manager.PrismMaxTargetCount, manager.PrismExistDur));
    }

    int Priority() const override { return 0; }
    bool IsMain() const override { return false; }
    bool isDead() const override { return curHp <= 0; }
    float behitRadius() const override { return 1; }
    SceneObject& GetTransform() const override { return Object(); }
    // Every blow takes one of the prism's health points, however strong the enemy is.
    void BeHit(double, ZombieModel, ZombieBase*, bool, OBThrowByZombie*) override {
        if (isDead()) return;
        --curHp;
        EffectPoolManager::instance()->ShowHPBarZB(Object(), curHp / HP, ShowHPType::Total);
    }

private:
    Routine<> Live(int maxZombieTarget, float seconds) {
        constexpr float DelayHitZb = 1, DelayDespawn = 2;  // seconds to grow, and to sink
        PrismTurret& turret = *Get<PrismTurret>();
        turret.Appear(MAX_RADIUS, maxZombieTarget);
        const float end = Time::Now() + seconds;
        co_await Seconds(DelayHitZb);
        for (float nextStrike = 0; Time::Now() < end && !isDead(); co_await NextFrame()) {
            turret.Aim();
            if (Time::Now() < nextStrike) continue;
            nextStrike = Time::Now() + INTERVAL_DO_DMG;
            // A copy of the list, so that nothing that a hit sets off can change it during the loop.
            for (const auto& ray : std::vector(turret.Rays()))
                if (ray.enemy.IsAlive()) launch->Hit(*ray.enemy, 1, {.from = Position(), .flinches = false});
        }
        LeaveTargets();
        turret.Vanish();
        co_await Seconds(DelayDespawn);
        Despawn();
    }

    // Takes the prism off the list of things that enemies can attack.
    void LeaveTargets() {
        if (Gameplay::IsInstanceValid()) Gameplay::instance()->RemoveZbTarget(this);
    }
    void OnDisable() override { LeaveTargets(); }

    float curHp = 0;
};
DESCRIBE(PrismSkill)

}  // namespace Orvale
