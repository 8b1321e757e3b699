// Four pumpkins drop one after another, each on another enemy. They stun all around them, strike, and burst;
// whoever lives through that burns, and each leaves a hovering gun.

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

struct PumpkinSmashSkillSet {
    DESCRIBED_RECORD()
    int amount = 4;
    float sizeMul = 1;
    float slowTime = 8, slowMultiplier = 0.3f;  // it ends with the burn
    float fallRange = 4, fallDamageMultiplier = 5;
    float range = 5, damageMultiplier = 5;
    float burningTime = 6, burningDamageMultiplier = 2.5f;
    bool isSpawnTurret = true;
};
DESCRIBE(PumpkinSmashSkillSet, amount, sizeMul, slowTime, slowMultiplier, fallRange, fallDamageMultiplier,
         range, damageMultiplier, burningTime, burningDamageMultiplier, isSpawnTurret)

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
        whileCaught = {};
        _toxicEfx->SetActive(false);
    }

    // It stuns at once, and strikes as it lands.
    Routine<> Appear() override {
        CatchWhoIsNear();
        catchReach = 0;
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
        constexpr float HEIGHT_TURRET = 4.5f;
        if (set.isSpawnTurret) {
            const float height = HoveringGun::HeightOver(Position(), HEIGHT_TURRET);
            launch->Spawn<PumpkinSmashTurret>(_turretPrefab, Position() + Vec3::Up() * height, height);
        }
        if (set.burningTime <= 0) co_return;
        _toxicEfx->SetActive(true);
        co_await Seconds(set.burningTime);
        co_await Vanish(Object());
    }

    Ref<SceneObject> _toxicEfx;
    TemplateRef _fallEfx, _turretPrefab;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(PumpkinSmashItem, _toxicEfx, _fallEfx, _turretPrefab, shakeCameraData)

class PumpkinSmashSkill : public SkillFamily<DamageType::PumpkinSmash, PumpkinSmashSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->claims.Clear();
        StartRoutine(SpawnSkillItem(hit.zombie, currentSkillSet));
    }

    Routine<> SpawnSkillItem(ZombieHandle hit, PumpkinSmashSkillSet set) {
        constexpr float kBetween = 0.25f;
        LastPlace centre(hit);
        for (int i = 0; i < set.amount; ++i) {
            const auto next = launch->claims.NextOrFirst(Targets::All(), centre.Get());
            if (!next) continue;
            launch->Spawn<PumpkinSmashItem>(_skillItem, Targets::GroundPoint(next->Position()), set);
            co_await Seconds(kBetween);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(PumpkinSmashSkill, _skillSets, _skillItem)

}  // namespace Orvale
