// A dark sphere flies to the place that the shot has hit, and sets all enemies near its way on fire. To its
// left and right, a rock rolls along the ground and hits enemies until a wall or a high step stops it.

#include <cmath>

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "skills/frame/burns.h"
#include "skills/frame/skill_item.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class VoidCall : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kBeyond = 0.25f;  // metres that the sphere flies past `launch->place`
        constexpr float kFirstSize = 0.1f, kFullSize = 0.8f;    // small at first, to leave the view free
        constexpr float kGrows = 0.9f;                          // seconds until the sphere has its full size
        constexpr float kUntilBlast = 0.2f, kUntilGone = 0.5f;  // seconds, one after the other
        constexpr float kBlastFades = 1;                        // seconds
        touched = Contacts();
        const Vec3 start = launch->Gun().OBFire().Position();  // the gun's muzzle
        direction = (launch->place - start).Normalized();
        const Vec3 end = launch->place + direction * kBeyond;
        const auto metresPastEnd = [&](Vec3 point) { return Dot(point - end, direction); };
        const Vec3 toRightRock = Rotation::Look(direction) * Vec3::Right() * rockDist;
        explosionFX->SetActive(false);
        mid->SetActive(true);
        mid->SetPosition(start);
        mid->SetLocalScale(Vec3::One() * kFirstSize);
        Tween::Scale(*mid, Vec3::One() * kFullSize, kGrows).Ease(Ease::InQuad);
        rocks = {{left, -toRightRock}, {right, toRightRock}};
        for (Rock& rock : rocks) {
            rock.object->SetActive(true);
            rock.object->SetPosition(GroundAt(start + rock.aside).value_or(start));
        }
        SoundManager::instance()->PlayAudio2D(EffectID::HadesLava);

        Vec3 betweenRocks = start;
        while (metresPastEnd(mid->Position()) <= 0) {
            mid->SetPosition(mid->Position() + direction * (sphereSpeed * Time::Delta()));
            Burn();
            betweenRocks += direction * (rockSpeed * Time::Delta());
            const bool isAtEnd = metresPastEnd(betweenRocks) > 0;
            for (Rock& rock : rocks) Roll(rock, betweenRocks, isAtEnd);
            co_await NextFrame();
        }
        co_await Seconds(kUntilBlast);
        explosionFX->SetPosition(end);
        explosionFX->SetActive(true);
        co_await Seconds(kUntilGone);
        mid->SetActive(false);
        for (const Rock& rock : rocks) rock.object->SetActive(false);
        co_await Seconds(kBlastFades);
    }

    // Strikes the enemies near the sphere and sets them on fire, except those whom the sphere or a rock has
    // hit before. A dead body flies on in the sphere's direction.
    void Burn() {
        const GunSkills& gun = launch->gunSkills;
        for (const auto& enemy : touched.New(Targets::InBall(mid->Position(), sphereRadius))) {
            Hit(*enemy, gun.voidCallDmgRate, {.from = enemy->Position() - direction, .push = kPush});
            Burns::Begin(*enemy,
                         {.seconds = std::ceil(gun.voidCallBurnDuration),  // whole seconds
                          .factor = gun.voidCallBurnDmgRate,
                          .every = 1,
                          .showsEach = 1,
                          .flinches = true},
                         launch);
        }
    }

    struct Rock {
        Ref<SceneObject> object;
        Vec3 aside;  // from the middle between the rocks to this one
        bool isRolling = true;
    };

    static std::optional<Vec3> GroundAt(Vec3 point) {
        constexpr float kDeepest = 15;  // metres
        const auto hit = Physics::Raycast(point, -Vec3::Up(), kDeepest, DDefine::WallLayerMask);
        return hit ? std::optional(hit->point) : std::nullopt;
    }

    // Moves the rock on for a frame, and hits the enemies near it. With `isAtEnd`, the rock stops after that.
    void Roll(Rock& rock, Vec3 betweenRocks, bool isAtEnd) {
        constexpr float kHighestStep = 0.15f;  // metres that a rock can climb in a frame
        constexpr float kTurn = 90;            // degrees a metre
        const auto next = rock.isRolling ? GroundAt(betweenRocks + rock.aside) : std::nullopt;
        if (!next) return;  // the rock has stopped, or there is no ground at its next place
        const Vec3 from = rock.object->Position(), way = (*next - from).Flat();
        const bool isStopped =
            next->y > from.y + kHighestStep ||
            Physics::Raycast(from + Vec3::Up() * kHighestStep, way, way.Length(), DDefine::WallLayerMask);
        rock.isRolling = !isStopped && !isAtEnd;
        if (isStopped) return;
        rock.object->SetPosition(*next);
        rock.object->SetTurn(Rotation::AngleAxis(way.Length() * kTurn, Cross(Vec3::Up(), way).Normalized()) *
                             rock.object->Turn());
        for (const auto& enemy : touched.New(Targets::InBall(*next, rockRadius)))
            // Throws dead bodies to the rock's side, away from the way of the sphere.
            Hit(*enemy, launch->gunSkills.voidCallDmgRate,
                {.from = enemy->Position() - rock.aside, .push = kPush});
    }

    static constexpr float kPush = 5000;  // throws a dead body half as hard as most skills do

    Ref<SceneObject> mid, left, right, explosionFX;  // the sphere, the two rocks, and the blast at the end
    float sphereSpeed = 11, rockSpeed = 11;          // metres a second
    float rockDist = 2.2f;                           // metres from the sphere's way to each rock
    float sphereRadius = 7, rockRadius = 7;          // metres within which they hit enemies
    Contacts touched;                                // the enemies hit so far; nobody is hit twice
    std::vector<Rock> rocks;
    Vec3 direction;  // the direction in which the sphere flies
};
DESCRIBE(VoidCall, mid, left, right, explosionFX, sphereSpeed, rockSpeed, rockDist, sphereRadius, rockRadius)

}  // namespace Orvale
