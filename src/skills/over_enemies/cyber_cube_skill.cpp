// The skill goes through these steps:
// 1. A cube floats before the enemy who was hit. A drone comes out of it, and shoots at enemies nearby.
// 2. The drone charges a ball and shoots it to the place of its target.
// 3. A huge cube appears where the ball lands, and strikes everybody around it.
// 4. The huge cube thunders: it draws enemies in, and strikes them once a second.
// 5. The huge cube bursts, and stuns those who are close.
// The weaker sets of values leave out the last steps.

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

// All damage values are multiples of the damage of the hit that set the skill off.
struct CyberCubeSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    int amount = 1;  // cubes

    // ---- The drone
    float rangeFindingZb = 7;    // metres around the cube within which the drone finds enemies
    float timelife = 7;          // seconds that the drone shoots
    float damageMultiplier = 3;  // damage of a shot
    float fireRate = 180;        // shots a minute

    // ---- The charged ball, and the huge cube's first strike
    float timePreparePowershot = 1;  // seconds to charge the ball; 0: there is neither a ball nor a huge cube
    float damageMultiplierPowershot = 18, rangePowershot = 4;  // damage, and metres
    float slowMultiplier = 0.4f, slowTime = 3;  // what is left of the enemies' speed, and seconds

    // ---- The thunder, which lasts `ultiTimelife` seconds. There is one strike in a second, whatever
    // `ultiRPM` is. Each strike does the damage ultiDamagePerUnitTime * ultiRPM / 60.
    bool isUlti = true;  // whether the huge cube thunders and bursts
    float ultiDamagePerUnitTime = 8, ultiTimelife = 5, ultiRPM = 120;
    float ultiRange = 7;          // metres that the strikes reach
    float ultiPushBackRange = 7;  // metres within which enemies are drawn in, in spite of this name
    // Damage, metres and seconds of the last burst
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

    // Gives the drone a random enemy near the cube. Enemies behind a wall count only if there are no others.
    void FindTarget() const {
        const auto near = Targets::InDisc(Position(), set.rangeFindingZb);
        auto seen = near;  // from the cube
        std::erase_if(seen, [this](const auto& enemy) { return enemy->isBehindWall(Position()); });
        if (!near.empty())
            _cyberDroneController->SetZbTarget(*ListExtensions::RandomElement(seen.empty() ? near : seen));
    }

    // The ball flies to the place where the drone's last target stood when the drone took it as its target.
    Routine<> SendPowerShot() {
        constexpr float HUGE_CUBE_MOVE_SPEED = 20;  // metres a second
        const Vec3 goal = _cyberDroneController->TargetPositionBackup();
        _prepairHugeCubeFx->SetActive(true);
        const RoutineHandle charge = StartRoutine(_cyberDroneController->PowerShot(set.timePreparePowershot));
        for (; charge.IsRunning(); co_await NextFrame())  // until the shot, the ball stays at the muzzle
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

    // The huge cube appears where the ball has landed.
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

    // The huge cube strikes once a second, but neither in the first moment of the thunder nor in the last.
    Routine<> Thunder() {
        constexpr float kBetweenStrikes = 1, kUntilBurst = 0.3f;  // seconds
        constexpr float kPull = 0.9f;                             // metres a second
        constexpr float kNearest = 1;                             // metres: nobody is drawn in closer
        const Vec3 place = _hugeCubeThunderFx->Position();
        _hugeCubeThunderFx->SetActive(true);
        for (Rhythm beat(kBetweenStrikes, set.ultiTimelife); !beat.IsOver(); co_await NextFrame()) {
            for (; beat.IsDue(); ++beat)
                if (!beat.IsFirst() && !beat.IsLast()) StrikeAround(place);
            Holds::DrawIn(Targets::InDisc(place, set.ultiPushBackRange), place, kPull, kNearest);
        }
        _hugeCubeFx->SetActive(false);
        _hugeCubeThunderFx->SetActive(false);
        Effect::Play(_hugeCubeExploseFx, place);
        co_await Seconds(kUntilBurst);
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
    Ref<SceneObject> _prepairHugeCubeFx;               // the charged ball
    Ref<SceneObject> _hugeCubeFx, _hugeCubeThunderFx;  // the huge cube, and its thunder
    TemplateRef _hugeCubeImpactFx, _hugeCubeExploseFx;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(CyberCubeItem, _cyberDroneController, _prepairHugeCubeFx, _hugeCubeFx, _hugeCubeThunderFx,
         _hugeCubeImpactFx, _hugeCubeExploseFx, shakeCameraData, shakeCameraDataFinal)

class CyberCubeSkill : public SkillFamily<DamageType::CyberCube, CyberCubeSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kBeforeHim = 1.5f;  // metres from the enemy to the cube
        // A flying enemy is high enough, so the cube floats at his own height.
        const float height = hit.zombie->IsOnAir() ? 0 : hit.zombie->traits->hoverHeight;
        const Vec3 place =
            hit.zombie->Position() + hit.zombie->Object().Forward() * kBeforeHim + Vec3::Up() * height;
        StartRoutine(SpawnSkillItem(place, currentSkillSet));
    }

    Routine<> SpawnSkillItem(Vec3 place, CyberCubeSkillSet set) {
        constexpr float kBetweenCubes = 1;  // seconds
        for (int i = 0; i < set.amount; ++i) {
            launch->Spawn<CyberCubeItem>(_skillItem, place, set);
            co_await Seconds(kBetweenCubes);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(CyberCubeSkill, _skillSets, _skillItem)

}  // namespace Orvale
