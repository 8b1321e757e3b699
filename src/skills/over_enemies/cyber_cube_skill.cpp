// A cube floats before whoever was hit. A drone comes out of it and shoots, and at last sends a charged ball:
// where it lands, a huge cube strikes, thunders and draws in all around it, bursts, and stuns.

#include "core/list_extensions.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/vanish.h"
#include "skills/over_enemies/cyber_drone_controller.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

struct CyberCubeSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    int amount = 1;
    float rangeFindingZb = 7, timelife = 7, damageMultiplier = 3,
          fireRate = 180;            // of the drone; shots a minute
    float timePreparePowershot = 1;  // 0: it goes without that shot
    float damageMultiplierPowershot = 18, rangePowershot = 4, slowMultiplier = 0.4f, slowTime = 3;
    bool isUlti = true;  // the huge cube thunders
    float ultiDamagePerUnitTime = 8, ultiTimelife = 5, ultiRPM = 120;
    float ultiRange = 7, ultiPushBackRange = 7;
    float ultiExploseDamage = 12, ultiExploseRange = 3, ultiStunTime = 2;
};
DESCRIBE(CyberCubeSkillSet, sizeMul, amount, rangeFindingZb, timelife, damageMultiplier, fireRate,
         timePreparePowershot, damageMultiplierPowershot, rangePowershot, slowMultiplier, slowTime, isUlti,
         ultiDamagePerUnitTime, ultiTimelife, ultiRPM, ultiRange, ultiPushBackRange, ultiExploseDamage,
         ultiExploseRange, ultiStunTime)

class CyberCubeItem : public SkillItemWith<CyberCubeSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLeaves = 1;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        for (const auto& effect : {_prepairHugeCubeFx, _hugeCubeFx, _hugeCubeThunderFx})
            effect->SetActive(false);
        _cyberDroneController->Init(launch, set.damageMultiplier, set.fireRate,
                                    Targets::GroundBelow(Position()));
        for (float age = 0; age < set.timelife; age += Time::Delta()) {
            if (_cyberDroneController->RequestFindTarget()) FindTarget();
            co_await NextFrame();
        }
        if (set.timePreparePowershot > 0) {
            co_await SendPowerShot();
            Land();
            if (set.isUlti) co_await Thunder();
        }
        _cyberDroneController->Exit();
        co_await Seconds(kLeaves);
        co_await Vanish(Object());
    }

    // Anybody near the cube, but rather one whom it can see.
    void FindTarget() const {
        const auto near = Targets::InDisc(Position(), set.rangeFindingZb);
        auto seen = near;
        std::erase_if(seen, [this](const auto& enemy) { return enemy->isBehindWall(Position()); });
        if (!near.empty())
            _cyberDroneController->SetZbTarget(*ListExtensions::RandomElement(seen.empty() ? near : seen));
    }

    // It falls where the drone's target stood when it was chosen.
    Routine<> SendPowerShot() {
        constexpr float HUGE_CUBE_MOVE_SPEED = 20;  // metres a second
        const Vec3 goal = _cyberDroneController->TargetPositionBackup();
        _prepairHugeCubeFx->SetActive(true);
        const RoutineHandle charge = StartRoutine(_cyberDroneController->PowerShot(set.timePreparePowershot));
        for (; charge.IsRunning(); co_await NextFrame())
            _prepairHugeCubeFx->SetPosition(_cyberDroneController->Muzzle());
        while (_prepairHugeCubeFx->Position() != goal) {
            _prepairHugeCubeFx->SetPosition(
                MoveTowards(_prepairHugeCubeFx->Position(), goal, HUGE_CUBE_MOVE_SPEED * Time::Delta()));
            co_await NextFrame();
        }
        _prepairHugeCubeFx->SetActive(false);
        _hugeCubeFx->SetPosition(goal);
        _hugeCubeThunderFx->SetPosition(goal);
    }

    void Land() const {
        const Vec3 place = _hugeCubeFx->Position();
        _hugeCubeFx->SetActive(true);
        Effect::Play(_hugeCubeImpactFx, place);
        for (const auto& enemy : Targets::InDisc(place, set.rangePowershot)) {
            Hit(*enemy, set.damageMultiplierPowershot, {.from = place});
            launch->Hold(*enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
        }
        shakeCameraData.Play(launch->Gun());
    }

    // Once a second, but neither at first nor as it ends.
    Routine<> Thunder() {
        constexpr float kEach = 1, kBursts = 0.3f;  // seconds
        constexpr float kPull = 0.9f;               // metres a second
        constexpr float kNear = 1;                  // metres
        const Vec3 place = _hugeCubeThunderFx->Position();
        _hugeCubeThunderFx->SetActive(true);
        for (Rhythm beat(kEach, set.ultiTimelife); !beat.IsOver(); co_await NextFrame()) {
            for (; beat.IsDue(); ++beat)
                if (!beat.IsFirst() && !beat.IsLast()) StrikeAround(place);
            Holds::DrawIn(Targets::InDisc(place, set.ultiPushBackRange), place, kPull, kNear);
        }
        _hugeCubeFx->SetActive(false);
        _hugeCubeThunderFx->SetActive(false);
        Effect::Play(_hugeCubeExploseFx, place);
        co_await Seconds(kBursts);
        for (const auto& enemy : Targets::InDisc(place, set.ultiExploseRange)) {
            Hit(*enemy, set.ultiExploseDamage, {.from = place});
            launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = set.ultiStunTime});
        }
        shakeCameraDataFinal.Play(launch->Gun());
    }

    void StrikeAround(Vec3 place) const {
        constexpr float kMinute = 60;  // seconds
        Hit(Targets::InDisc(place, set.ultiRange), set.ultiDamagePerUnitTime * set.ultiRPM / kMinute,
            {.from = place});
    }

    Ref<CyberDroneController> _cyberDroneController;
    Ref<SceneObject> _prepairHugeCubeFx, _hugeCubeFx, _hugeCubeThunderFx;
    TemplateRef _hugeCubeImpactFx, _hugeCubeExploseFx;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(CyberCubeItem, _cyberDroneController, _prepairHugeCubeFx, _hugeCubeFx, _hugeCubeThunderFx,
         _hugeCubeImpactFx, _hugeCubeExploseFx, shakeCameraData, shakeCameraDataFinal)

class CyberCubeSkill : public SkillFamily<DamageType::CyberCube, CyberCubeSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kBeforeHim = 1.5f;  // metres
        const float height = hit.zombie->IsOnAir() ? 0 : hit.zombie->traits->hoverHeight;
        const Vec3 place =
            hit.zombie->Position() + hit.zombie->Object().Forward() * kBeforeHim + Vec3::Up() * height;
        StartRoutine(SpawnSkillItem(place, currentSkillSet));
    }

    Routine<> SpawnSkillItem(Vec3 place, CyberCubeSkillSet set) {
        for (int i = 0; i < set.amount; ++i) {
            launch->Spawn<CyberCubeItem>(_skillItem, place, set);
            co_await Seconds(1);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(CyberCubeSkill, _skillSets, _skillItem)

}  // namespace Orvale
