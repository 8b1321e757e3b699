// Two ghost ships start beside the player and sail through the crowd. They ram enemies and fire cannonballs
// at them. Their captain runs ahead and explodes at the first enemy he meets. Farther ahead, a circle opens
// on the ground, from which enemies run away in fear.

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
    // `hasFearEffect` stands for the circle on the ground.
    bool is2Ship = true, isShipShoot = true, hasSkeletonCaptain = true, hasFearEffect = true;
    float sizeMultiplier = 0.6f;  // the size of the ships
    float shipSpeed = 3.5f;       // metres a second
    // PosOffset is where a ship starts, in metres from the player. DirOffset is added to the player's forward
    // direction, and gives the direction of the ship. x is to the right, and z is forward.
    Vec3 ship1PosOffset{-2.6f, 0, 1}, ship1DirOffset{0.2f, 0, 0};
    Vec3 ship2PosOffset{2.6f, 0, 1}, ship2DirOffset{-0.2f, 0, 0};
};
DESCRIBE(BlackPearlEchoSkillSet, is2Ship, isShipShoot, hasSkeletonCaptain, hasFearEffect, sizeMultiplier,
         shipSpeed, ship1PosOffset, ship1DirOffset, ship2PosOffset, ship2DirOffset)

// A cannonball flies straight on. It explodes at an enemy or a wall, and vanishes if it meets neither.
class BlackPearlEchoShipBullet : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFar = 20, kRadius = 0.2f;  // metres
        const Vec3 ahead = Object().Forward();
        const auto wall = Physics::Raycast(Position(), ahead, kFar, DDefine::WallLayerMask);
        const float length = wall ? wall->distance : kFar;
        const ZombieHandle met =
            co_await Fly(Position() + ahead * length, {.speed = speed, .touchRadius = kRadius});
        if (!met && !wall) co_return;
        Effect::Play(explodeEffect, Position());
        // The damage numbers look like those of ordinary bullets.
        Hit(Targets::InBall(Position(), explodeRange), damageMultiplier,
            {.withGunDamage = true, .kind = DamageType::Normal});
    }
    float speed = 18, explodeRange = 2;  // metres a second, and metres
    float damageMultiplier = 1;          // times the gun's damage
    TemplateRef explodeEffect;
};
DESCRIBE(BlackPearlEchoShipBullet, speed, explodeRange, damageMultiplier, explodeEffect)

// A ship sails straight on, rams the enemies on its way, and fires the cannons on one side.
class BlackPearlEchoShip : public SkillItemWith<BlackPearlEchoSkillSet> {
    DESCRIBED(SkillItem)
public:
    // With `firesLeft`, the ship fires the cannons on its left side, otherwise those on its right.
    void Init(const BlackPearlEchoSkillSet& record, bool firesLeft) {
        SkillItemWith::Init(record);
        ports = firesLeft ? portsLeft : portsRight;
    }

private:
    Routine<> Live() override {
        constexpr float kFades = 2, kSailIsLater = 1;  // seconds
        constexpr float kInvisible = 1, kVisible = 0;  // for Dissolve
        Object().SetLocalScale(Vec3::One() * set.sizeMultiplier);
        Dissolve(Object(), kInvisible, /*seconds=*/0);
        Dissolve(*hull, kVisible, kFades);
        Dissolve(*sail, kVisible, kFades, kSailIsLater);
        StartRoutine(Fire(aliveDuration - kFades));
        float nextRam = 0;  // the age at which the ship can ram again
        bool isFading = false;
        for (float age = 0; age < aliveDuration; age += Time::Delta()) {
            const Vec3 forward = Object().Forward();
            SetPosition(Position() + forward * (set.shipSpeed * Time::Delta()));
            if (age > aliveDuration - kFades && !isFading) {
                isFading = true;
                Dissolve(Object(), kInvisible, kFades);
            }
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
        Hit(enemy, damageMultiplier, {.withGunDamage = true});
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

    float aliveDuration = 8;                              // seconds
    float halfLength = 1.8f, halfWidth = 1.3f;            // metres
    float damagePushDelay = 0.25f;                        // seconds from one ram to the next
    float pushZombieForce = 150;                          // 100 pushes an enemy by a metre
    float damageMultiplier = 1;                           // the damage of a ram, times the gun's damage
    float minShootDelay = 0.5f, maxShootDelay = 1.1f;     // seconds from one cannonball to the next
    std::vector<Ref<SceneObject>> portsLeft, portsRight;  // the cannons on each side
    std::vector<Ref<SceneObject>> ports;                  // the cannons that this ship fires
    Ref<SceneObject> hull, sail;
    TemplateRef cannonball;
};
DESCRIBE(BlackPearlEchoShip, aliveDuration, halfLength, halfWidth, damagePushDelay, pushZombieForce,
         damageMultiplier, minShootDelay, maxShootDelay, portsLeft, portsRight, hull, sail, cannonball)

// The captain runs straight on. The first enemy whom he touches dies, but a boss only takes damage. Each
// explosion makes the captains after him larger.
class BlackPearlEchoCaptain : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kSeconds = 8;
        constexpr float kGrows = 0.1f;  // added to the size of the next captain; the first one has the size 1
        constexpr float kTouches = 1;   // metres at size 1
        Object().SetLocalScale(Vec3::One() * launch->size);
        for (float age = 0; age < kSeconds; age += Time::Delta()) {
            const Vec3 next = Position() + Object().Forward() * (speed * Time::Delta());
            SetPosition({next.x, Targets::GroundBelow(next).y, next.z});
            const auto met = Targets::InDisc(Position(), kTouches * launch->size);
            if (!met.empty()) {
                Hit(*met[0], /*factor=*/1,
                    {.withGunDamage = true, .kills = !met[0]->IsBoss(), .kind = DamageType::Normal});
                Effect::Play(explodeEffect, Position());
                launch->size += kGrows;
                co_return;
            }
            co_await NextFrame();
        }
    }
    float speed = 6;  // metres a second
    TemplateRef explodeEffect;
};
DESCRIBE(BlackPearlEchoCaptain, speed, explodeEffect)

// The circle frightens all enemies inside. An enemy in the middle of an attack that he can't break off is
// stunned instead, until the circle is gone.
class BlackPearlEchoDemonCircle : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLooks = 0.25f;  // seconds from one look at the enemies inside to the next
        for (float age = 0; age < aliveDuration; age += kLooks) {
            for (const auto& enemy : Targets::InBall(Position(), range))
                if (Targets::IsTooBusyToFlee(*enemy)) {
                    if (!Holds::Has(*enemy, Hold::Stun)) Hold(*enemy, {.kind = Hold::Stun});
                } else if (!Holds::Has(*enemy, Hold::Fear)) {
                    // This hold goes on when the circle is gone.
                    launch->Hold(*enemy, {.kind = Hold::Fear, .seconds = fearDuration});
                }
            co_await Seconds(kLooks);
        }
    }
    float range = 4;                            // metres
    float aliveDuration = 6, fearDuration = 3;  // seconds
};
DESCRIBE(BlackPearlEchoDemonCircle, range, aliveDuration, fearDuration)

class BlackPearlEchoSkill : public SkillFamily<DamageType::BlackPearlEcho, BlackPearlEchoSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        const auto& set = currentSkillSet;
        // The ship on the left fires to its right, and the other one to its left, so both fire into the
        // crowd.
        SendShip(set.ship1PosOffset, set.ship1DirOffset, /*firesLeft=*/false);
        if (set.is2Ship) SendShip(set.ship2PosOffset, set.ship2DirOffset, /*firesLeft=*/true);
        const Rotation ahead = Rotation::Look(player->Object().Forward().Flat());
        if (set.hasSkeletonCaptain)
            launch->Spawn<BlackPearlEchoCaptain>(captain, {PlaceAt(captainPosOffset), ahead});
        if (set.hasFearEffect)
            launch->Spawn<BlackPearlEchoDemonCircle>(demonCircle, PlaceAt(demonCircleOffset));
    }
    void Despawn() override {
        launch->size = 1;  // the captains grow only until the battle ends
        BaseSkill::Despawn();
    }

    void SendShip(Vec3 offset, Vec3 aside, bool firesLeft) const {
        const Vec3 ahead = player->Object().Forward().Flat() + player->Turn() * aside;
        launch->Spawn<BlackPearlEchoShip>(ship, {PlaceAt(offset), Rotation::Look(ahead.Flat())},
                                          currentSkillSet, firesLeft);
    }

    // The place at `offset` from the player, moved to the ground. A place nearby where enemies can walk is
    // preferred.
    Vec3 PlaceAt(Vec3 offset) const {
        constexpr float kNear = 1, kNearGround = 2;  // metres
        constexpr float kAbove = 0.2f, kDeep = 100;  // metres
        const Vec3 point = player->Position() + player->Turn() * offset;
        if (const auto near = Navigation::Nearest(point, kNear)) return *near;
        const auto ground =
            Physics::Raycast(point + Vec3::Up() * kAbove, -Vec3::Up(), kDeep, DDefine::WallLayerMask);
        return ground ? Navigation::Nearest(ground->point, kNearGround).value_or(ground->point) : point;
    }

    TemplateRef ship, captain, demonCircle;
    Vec3 captainPosOffset{0, 0, 3}, demonCircleOffset{0, 0, 7};  // metres, seen from the player
};
DESCRIBE(BlackPearlEchoSkill, _skillSets, ship, captain, demonCircle, captainPosOffset, demonCircleOffset)

}  // namespace Orvale
