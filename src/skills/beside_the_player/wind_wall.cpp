// A wall of wind that stands ready around the player. A hit may raise it, and so may a blow against him: then
// it stops all that comes from its side, holds whoever stands there, and at its end throws them back. Now and
// then it also makes his gun faster.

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
    bool IsHit(Vec3 attackerPosition) override {
        if (isRaised) return IsInFront(attackerPosition);
        if (!launch->Gun().Fires(DamageType::WindWall)) return false;
        Raise(launch->Gun().damage, attackerPosition);
        return true;
    }

private:
    static constexpr float Radius = 5, kPushedTo = 7;  // metres
    static constexpr float kStands = 5, kHoldsOn = 2;  // seconds
    static constexpr float kPush = 18000;              // a force

    Routine<> Live() override {
        const GunSkills& gun = launch->gunSkills;
        view->SetActive(false);
        launch->player->blockDamSkills.push_back(this);
        buff->Begin(launch->Gun(), "WindWall",
                    {.seconds = gun.windWallBuffDuration,
                     .pause = gun.windWallBuffInterval,
                     .pace = 1 - gun.windWallFireRateBuff,
                     .criticals = 1 + gun.windWallDamageBuff});
        co_await Until([] { return false; });
    }

    void OnEnd() override {
        isRaised = false;
        buff->End();
        if (launch->player) std::erase(launch->player->blockDamSkills, this);
    }

    void Launched() override {
        if (!isRaised && launch->target) Raise(launch->damage, launch->target->Position());
    }

    void Raise(double hitDamage, Vec3 against) {
        raising.Stop();  // it may still hold those of the last time
        Holds::EndAllOf(*this);
        SetPosition(launch->player->Position());  // he may have walked on
        damage = hitDamage * launch->gunSkills.windWallDmgRate;
        forward = (against - launch->player->Position()).Flat().Normalized();
        isRaised = true;
        launch->player->ShowSkillPopup(DamageType::WindWall);
        raising = StartRoutine(StandAndPush());
    }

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
        launch->damage = damage;
        Hit(enemy, 1, {.push = kPush});
    }

    bool IsInFront(Vec3 place) const { return Dot((place - Position()).Flat(), forward) >= 0; }
    Targets::Zombies InFront() const {
        Targets::Zombies near = Targets::InDisc(Position(), radius + 1);
        std::erase_if(near, [this](const auto& enemy) { return !IsInFront(enemy->Position()); });
        return near;
    }

    Ref<SceneObject> view, wall;
    Ref<SkillBuff> buff;
    float moveSpeed = 8;
    bool isRaised = false;
    double damage = 0;
    float radius = 0;
    Vec3 forward;
    RoutineHandle raising;
};
DESCRIBE(WindWall, view, wall, buff, moveSpeed)

}  // namespace Orvale
