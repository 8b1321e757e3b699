// Up to four pumpkins drop one after another, each on another enemy. A pumpkin stuns everybody around it,
// strikes as it lands, and explodes a moment later. Whoever survives the explosion burns. With the third
// skill set (see SkillFamily), each pumpkin also leaves a gun that hovers there and shoots.

#include "engine/core/time.h"
#include "player/player_controller.h"
#include "skills/frame/burns.h"
#include "skills/frame/burst.h"
#include "skills/frame/hovering_gun.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/vanish.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Damage values are multiples of the damage of the hit that triggered the skill.
struct PumpkinSmashSkillSet {
    DESCRIBED_RECORD()
    int amount = 4;  // pumpkins
    float sizeMul = 1;
    float slowTime = 8;                             // not used: enemies are slow for as long as they burn
    float slowMultiplier = 0.3f;                    // the part of his speed that a burning enemy keeps
    float fallRange = 4, fallDamageMultiplier = 5;  // the landing's reach in metres, and its damage
    float range = 5, damageMultiplier = 5;  // the same for the explosion; the stun also has this reach
    float burningTime = 6, burningDamageMultiplier = 2.5f;  // seconds; damage a second
    bool isSpawnTurret = true;                              // whether each pumpkin leaves a gun
};
DESCRIBE(PumpkinSmashSkillSet, amount, sizeMul, slowTime, slowMultiplier, fallRange, fallDamageMultiplier,
         range, damageMultiplier, burningTime, burningDamageMultiplier, isSpawnTurret)

// The gun that a pumpkin leaves. It does nothing that other hovering guns don't do.
class PumpkinSmashTurret : public HoveringGun {
    DESCRIBED(HoveringGun)
};
DESCRIBE(PumpkinSmashTurret)

class PumpkinSmashItem : public BurstWith<PumpkinSmashSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        reach = catchReach = set.range;
        factor = set.damageMultiplier;
        blastSize = set.sizeMul;
        whileCaught = {};  // the default of Hold: a stun, which here ends with the explosion
        _toxicEfx->SetActive(false);
    }

    // The stun comes at once, so that enemies don't walk away before the pumpkin lands.
    Routine<> Appear() override {
        CatchWhoIsNear();
        catchReach = 0;  // nobody who comes later is stunned
        co_await Seconds(appears);
        Effect::Play(_fallEfx, Position());
        Hit(Targets::InDisc(Position(), set.fallRange), set.fallDamageMultiplier);
        shakeCameraData.Play(launch->Gun());
    }

    void StrikeDone(ZombieBase& enemy) override {
        Burns::Begin(enemy,
                     {.seconds = set.burningTime,
                      .factor = set.burningDamageMultiplier,
                      .look = "Ablaze",
                      .slow = set.slowMultiplier},
                     launch);
    }

    Routine<> Remain() override {
        constexpr float HEIGHT_TURRET = 4.5f;  // metres
        if (set.isSpawnTurret) {
            // Below a roof, the gun hangs lower.
            const float height = HoveringGun::HeightOver(Position(), HEIGHT_TURRET);
            launch->Spawn<PumpkinSmashTurret>(_turretPrefab, Position() + Vec3::Up() * height, height);
        }
        if (set.burningTime <= 0) co_return;
        _toxicEfx->SetActive(true);
        co_await Seconds(set.burningTime);
        co_await Vanish(Object());
    }

    Ref<SceneObject> _toxicEfx;  // the fire on the ground after the explosion; it hurts nobody
    TemplateRef _fallEfx, _turretPrefab;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(PumpkinSmashItem, _toxicEfx, _fallEfx, _turretPrefab, shakeCameraData)

class PumpkinSmashSkill : public SkillFamily<DamageType::PumpkinSmash, PumpkinSmashSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->claims.Clear();  // pumpkins may fall on the enemies of the last time again
        StartRoutine(SpawnSkillItem(hit.zombie, currentSkillSet));
    }

    Routine<> SpawnSkillItem(ZombieHandle hit, PumpkinSmashSkillSet set) {
        constexpr float kBetween = 0.25f;  // seconds
        LastPlace centre(hit);
        for (int i = 0; i < set.amount; ++i) {
            const auto next = launch->claims.NextOrFirst(Targets::All(), centre.Get());
            if (!next) continue;  // without enemies, the other rounds also find nobody, and end at once
            launch->Spawn<PumpkinSmashItem>(_skillItem, Targets::StandingPoint(next->Position()), set);
            co_await Seconds(kBetween);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(PumpkinSmashSkill, _skillSets, _skillItem)

}  // namespace Orvale
