// Ghost ships sail from the player's side through the crowd, ram it and fire. Ahead of them runs their
// captain, who bursts on the first enemy he meets, and a circle opens that frightens all around it.

#include "effects/dissolving.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct BlackPearlEchoSkillSet {
    DESCRIBED_RECORD()
    bool is2Ship = true, isShipShoot = true, hasSkeletonCaptain = true, hasFearEffect = true;
    float sizeMultiplier = 0.6f, shipSpeed = 3.5f;
    // In the player's frame
    Vec3 ship1PosOffset{-2.6f, 0, 1}, ship1DirOffset{0.2f, 0, 0}, ship2PosOffset{2.6f, 0, 1},
        ship2DirOffset{-0.2f, 0, 0};
};
DESCRIBE(BlackPearlEchoSkillSet, is2Ship, isShipShoot, hasSkeletonCaptain, hasFearEffect, sizeMultiplier,
         shipSpeed, ship1PosOffset, ship1DirOffset, ship2PosOffset, ship2DirOffset)

class BlackPearlEchoShipBullet : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFar = 20, kTouches = 0.2f;
        const Vec3 way = Object().Forward();
        const auto wall = Physics::Raycast(Position(), way, kFar, DDefine::WallLayerMask);
        const float length = wall ? wall->distance : kFar;
        const ZombieHandle met = co_await Fly(Position() + way * length, {.speed = speed, .meets = kTouches});
        if (!met && !wall) co_return;
        Effect::Play(explodeEffect, Position());
        Hit(Targets::InBall(Position(), explodeRange), damageMultiplier,
            {.ofGunNow = true, .kind = DamageType::Normal});
    }
    float speed = 18, explodeRange = 2, damageMultiplier = 1;
    TemplateRef explodeEffect;
};
DESCRIBE(BlackPearlEchoShipBullet, speed, explodeRange, damageMultiplier, explodeEffect)

class BlackPearlEchoShip : public SkillItemWith<BlackPearlEchoSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const BlackPearlEchoSkillSet& record, bool firesLeft) {
        SkillItemWith::Init(record);
        ports = firesLeft ? portsLeft : portsRight;
    }

private:
    Routine<> Live() override {
        constexpr float kFades = 2, kSailIsLater = 1;
        Object().SetLocalScale(Vec3::One() * set.sizeMultiplier);
        Dissolve(Object(), 1, 0);
        Dissolve(*hull, 0, kFades);
        Dissolve(*sail, 0, kFades, kSailIsLater);
        StartRoutine(Fire(aliveDuration - kFades));
        float nextRam = 0;
        bool isFading = false;
        for (float age = 0; age < aliveDuration; age += Time::Delta()) {
            const Vec3 forward = Object().Forward();
            SetPosition(Position() + forward * (set.shipSpeed * Time::Delta()));
            if (age > aliveDuration - kFades && !std::exchange(isFading, true)) Dissolve(Object(), 1, kFades);
            const auto rammed = Targets::OnLine(Position() - forward * halfLength,
                                                Position() + forward * halfLength, halfWidth);
            if (age >= nextRam && !rammed.empty()) {
                nextRam = age + damagePushDelay;
                Ram(*rammed[static_cast<std::size_t>(Random::Range(0, static_cast<int>(rammed.size())))]);
            }
            co_await NextFrame();
        }
    }

    void Ram(ZombieBase& enemy) const {
        Hit(enemy, damageMultiplier, {.ofGunNow = true});
        if (!enemy.isDead()) Holds::Push(enemy, Object().Forward(), pushZombieForce);
    }

    Routine<> Fire(float seconds) {
        if (!set.isShipShoot || ports.empty()) co_return;
        for (float age = 0; age < seconds;) {
            const float pause = Random::Range(minShootDelay, maxShootDelay);
            age += pause;
            co_await Seconds(pause);
            const SceneObject& port =
                *ports[static_cast<std::size_t>(Random::Range(0, static_cast<int>(ports.size())))];
            launch->Spawn<BlackPearlEchoShipBullet>(cannonball, {port.Position(), port.Turn()});
        }
    }

    float aliveDuration = 8, halfLength = 1.8f, halfWidth = 1.3f, damagePushDelay = 0.25f,
          pushZombieForce = 150, damageMultiplier = 1, minShootDelay = 0.5f, maxShootDelay = 1.1f;
    std::vector<Ref<SceneObject>> portsLeft, portsRight, ports;
    Ref<SceneObject> hull, sail;
    TemplateRef cannonball;
};
DESCRIBE(BlackPearlEchoShip, aliveDuration, halfLength, halfWidth, damagePushDelay, pushZombieForce,
         damageMultiplier, minShootDelay, maxShootDelay, portsLeft, portsRight, hull, sail, cannonball)

class BlackPearlEchoCaptain : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kGrows = 0.1f, kSeconds = 8, kTouches = 1;
        Object().SetLocalScale(Vec3::One() * launch->size);
        for (float age = 0; age < kSeconds; age += Time::Delta()) {
            const Vec3 next = Position() + Object().Forward() * (speed * Time::Delta());
            SetPosition({next.x, Targets::GroundBelow(next).y, next.z});
            if (const auto met = Targets::InDisc(Position(), kTouches * launch->size); !met.empty()) {
                Hit(*met[0], 1, {.ofGunNow = true, .kills = !met[0]->IsBoss(), .kind = DamageType::Normal});
                Effect::Play(explodeEffect, Position());
                launch->size += kGrows;
                co_return;
            }
            co_await NextFrame();
        }
    }
    float speed = 6;
    TemplateRef explodeEffect;
};
DESCRIBE(BlackPearlEchoCaptain, speed, explodeEffect)

class BlackPearlEchoDemonCircle : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLooks = 0.25f;
        for (float age = 0; age < aliveDuration; age += kLooks) {
            for (const auto& enemy : Targets::InBall(Position(), range))
                if (Targets::IsTooBusyToFlee(*enemy)) {
                    if (!Holds::Has(*enemy, Hold::Stun)) Hold(*enemy, {.kind = Hold::Stun});
                } else if (!Holds::Has(*enemy, Hold::Fear)) {
                    launch->Hold(*enemy, {.kind = Hold::Fear, .seconds = fearDuration});
                }
            co_await Seconds(kLooks);
        }
    }
    float range = 4, aliveDuration = 6, fearDuration = 3;
};
DESCRIBE(BlackPearlEchoDemonCircle, range, aliveDuration, fearDuration)

class BlackPearlEchoSkill : public SkillFamily<DamageType::BlackPearlEcho, BlackPearlEchoSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        const auto& set = currentSkillSet;
        SendShip(set.ship1PosOffset, set.ship1DirOffset, false);
        if (set.is2Ship) SendShip(set.ship2PosOffset, set.ship2DirOffset, true);
        const Rotation ahead = Rotation::Look(player->Object().Forward().Flat());
        if (set.hasSkeletonCaptain)
            launch->Spawn<BlackPearlEchoCaptain>(captain, {PlaceAt(captainPosOffset), ahead});
        if (set.hasFearEffect)
            launch->Spawn<BlackPearlEchoDemonCircle>(demonCircle, PlaceAt(demonCircleOffset));
    }
    void Despawn() override {
        launch->size = 1;  // his captains grow with each battle anew
        BaseSkill::Despawn();
    }

    void SendShip(Vec3 offset, Vec3 aside, bool firesLeft) const {
        const Vec3 ahead = player->Object().Forward().Flat() + player->Turn() * aside;
        launch->Spawn<BlackPearlEchoShip>(ship, {PlaceAt(offset), Rotation::Look(ahead.Flat())},
                                          currentSkillSet, firesLeft);
    }

    Vec3 PlaceAt(Vec3 offset) const {
        const Vec3 point = player->Position() + player->Turn() * offset;
        if (const auto near = Navigation::Nearest(point, 1)) return *near;
        const auto ground =
            Physics::Raycast(point + Vec3::Up() * 0.2f, -Vec3::Up(), 100, DDefine::WallLayerMask);
        return ground ? Navigation::Nearest(ground->point, 2).value_or(ground->point) : point;
    }

    TemplateRef ship, captain, demonCircle;
    Vec3 captainPosOffset{0, 0, 3}, demonCircleOffset{0, 0, 7};
};
DESCRIBE(BlackPearlEchoSkill, _skillSets, ship, captain, demonCircle, captainPosOffset, demonCircleOffset)

}  // namespace Orvale
