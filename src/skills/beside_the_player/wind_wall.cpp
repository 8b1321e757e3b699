// A wall of wind that protects one side of the player. It is ready for the whole battle, but invisible. A hit
// of the player's gun can raise the wall, and so can an attack on him. A raised wall stops all attacks from
// its side and stuns the enemies there. After five seconds it rushes outwards, hurts them, and is gone.
//
// Whether the wall is raised or not, it also makes the player's gun faster from time to time.

#include <algorithm>

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/i_zombie_object_blocker.h"
#include "skills/frame/skill_buff.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class WindWall : public SkillItem, public IZombieObjectBlocker {
    DESCRIBED(SkillItem)
public:
    // True if the wall stops this attack. The attack itself may raise the wall, with the same chance as a
    // hit.
    bool IsHit(Vec3 attackerPosition) override {
        if (isRaised) return IsInFront(attackerPosition);
        const bool raisesWall = launch->Gun().Fires(DamageType::WindWall);  // a random decision, no shot
        if (!raisesWall) return false;
        Raise(launch->Gun().damage, attackerPosition);
        return true;
    }

private:
    // Metres: the radius of the standing wall, and its radius at the end of the last push.
    static constexpr float Radius = 5, kPushedTo = 7;
    static constexpr float kStands = 5;    // seconds until the push
    static constexpr float kHoldsOn = 2;   // seconds that the enemies stay stunned after the push
    static constexpr float kPush = 18000;  // force on dead bodies; usual for a skill is 10000

    Routine<> Live() override {
        const GunSkills& gun = launch->gunSkills;
        view->SetActive(false);
        launch->player->blockDamSkills.push_back(this);
        buff->Begin(launch->Gun(), "WindWall",
                    {.seconds = gun.windWallBuffDuration,
                     .pause = gun.windWallBuffInterval,
                     .pace = 1 - gun.windWallFireRateBuff,
                     // The buff is called "damage", but makes critical hits likelier.
                     .criticals = 1 + gun.windWallDamageBuff});
        co_await Until([] { return false; });  // the wall stays ready until the battle ends
    }

    void OnEnd() override {
        isRaised = false;
        buff->End();
        if (launch->player) std::erase(launch->player->blockDamSkills, this);
    }

    void Launched() override {
        if (!isRaised && launch->target) Raise(launch->damage, launch->target->Position());
    }

    // Raises the wall on the side of the place `against`.
    void Raise(double hitDamage, Vec3 against) {
        // After its last push, an earlier wall may still hold some enemies.
        raising.Stop();
        Holds::EndAllOf(*this);
        SetPosition(launch->player->Position());
        damage = hitDamage * launch->gunSkills.windWallDmgRate;
        forward = (against - launch->player->Position()).Flat().Normalized();
        isRaised = true;
        launch->player->ShowSkillPopup(DamageType::WindWall);
        raising = StartRoutine(StandAndPush());
    }

    // The wall grows to its usual radius and stands until five seconds are over. Then it grows once more, and
    // hurts everybody whom it reaches.
    Routine<> StandAndPush() {
        Contacts held, pushed;
        SetTurn(Rotation::Look(forward));
        radius = 0;
        view->SetActive(true);
        for (float age = 0; radius < kPushedTo; age += Time::Delta()) {
            const bool isPushing = age >= kStands;
            radius = std::min(radius + moveSpeed * Time::Delta(), isPushing ? kPushedTo : Radius);
            wall->SetLocalScale({radius, wall->LocalScale().y, radius});
            for (const auto& enemy : held.New(InFront())) Hold(*enemy, {.kind = Hold::Stun});
            if (isPushing)
                for (const auto& enemy : pushed.New(InFront())) Push(*enemy);
            co_await NextFrame();
        }
        isRaised = false;
        co_await Seconds(kHoldsOn);
        Holds::EndAllOf(*this);
        view->SetActive(false);
    }

    void Push(ZombieBase& enemy) const {
        launch->damage = damage;  // Hit multiplies this value with `factor`
        Hit(enemy, /*factor=*/1, {.push = kPush});
    }

    // Whether a place is on the wall's side of the player.
    bool IsInFront(Vec3 place) const { return Dot((place - Position()).Flat(), forward) >= 0; }
    Targets::Zombies InFront() const {
        constexpr float kBeyondWall = 1;  // metre
        Targets::Zombies near = Targets::InDisc(Position(), radius + kBeyondWall);
        std::erase_if(near, [this](const auto& enemy) { return !IsInFront(enemy->Position()); });
        return near;
    }

    Ref<SceneObject> view, wall;  // all that is seen of the wall, and the part of it that grows
    Ref<SkillBuff> buff;
    float moveSpeed = 8;  // metres a second by which the radius grows
    bool isRaised = false;
    double damage = 0;  // of the push
    float radius = 0;   // metres, of the wall at this moment
    Vec3 forward;       // from the player to the middle of the wall
    RoutineHandle raising;
};
DESCRIBE(WindWall, view, wall, buff, moveSpeed)

}  // namespace Orvale
