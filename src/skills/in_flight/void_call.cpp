// A dark sphere flies to where the shot has hit, and burns whoever it passes. On both sides a rock rolls
// along the ground and knocks them aside, up to the first wall or step.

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
        constexpr float kBeyond = 0.25f;  // metres
        constexpr float kGrows = 0.9f;    // seconds
        touched = Contacts();
        const Vec3 start = launch->Gun().OBFire().Position();
        direction = (launch->place - start).Normalized();
        const Vec3 end = launch->place + direction * kBeyond,
                   side = Rotation::Look(direction) * Vec3::Right() * rockDist;
        explosionFX->SetActive(false);
        mid->SetActive(true);
        mid->SetPosition(start);
        mid->SetLocalScale(Vec3::One() * 0.1f);  // so that he sees past it
        Tween::Scale(*mid, Vec3::One() * 0.8f, kGrows).Ease(Ease::InQuad);
        for (Rock& rock : rocks = {{left, -side}, {right, side}}) {
            rock.object->SetActive(true);
            rock.object->SetPosition(GroundAt(start + rock.aside).value_or(start));
        }
        SoundManager::instance()->PlayAudio2D(EffectID::HadesLava);

        Vec3 path = start;  // of the rocks
        while (Dot(mid->Position() - end, direction) <= 0) {
            mid->SetPosition(mid->Position() + direction * (sphereSpeed * Time::Delta()));
            Burn();
            path += direction * (rockSpeed * Time::Delta());
            for (Rock& rock : rocks) Roll(rock, path, Dot(path - end, direction) > 0);
            co_await NextFrame();
        }
        co_await Seconds(0.2f);
        explosionFX->SetPosition(end);
        explosionFX->SetActive(true);
        co_await Seconds(0.5f);
        mid->SetActive(false);
        for (const Rock& rock : rocks) rock.object->SetActive(false);
        co_await Seconds(1);
    }

    void Burn() {
        const GunSkills& gun = launch->gunSkills;
        for (const auto& enemy : touched.New(Targets::InBall(mid->Position(), sphereRadius))) {
            Hit(*enemy, gun.voidCallDmgRate, {.from = enemy->Position() - direction, .push = kPush});
            Burns::Begin(*enemy,
                         {.seconds = std::ceil(gun.voidCallBurnDuration),
                          .factor = gun.voidCallBurnDmgRate,
                          .every = 1,
                          .showsEach = 1,
                          .flinches = true},
                         launch);
        }
    }

    struct Rock {
        Ref<SceneObject> object;
        Vec3 aside;
        bool isRolling = true;
    };

    static std::optional<Vec3> GroundAt(Vec3 point) {
        const auto hit = Physics::Raycast(point, -Vec3::Up(), 15, DDefine::WallLayerMask);
        return hit ? std::optional(hit->point) : std::nullopt;
    }

    void Roll(Rock& rock, Vec3 path, bool isLast) {
        constexpr float kStep = 0.15f;  // metres
        constexpr float kTurn = 90;     // degrees a metre
        const auto next = rock.isRolling ? GroundAt(path + rock.aside) : std::nullopt;
        if (!next) return;
        const Vec3 from = rock.object->Position(), way = (*next - from).Flat();
        const bool isStopped =
            next->y > from.y + kStep ||
            Physics::Raycast(from + Vec3::Up() * kStep, way, way.Length(), DDefine::WallLayerMask);
        rock.isRolling = !isStopped && !isLast;
        if (isStopped) return;
        rock.object->SetPosition(*next);
        rock.object->SetTurn(Rotation::AngleAxis(way.Length() * kTurn, Cross(Vec3::Up(), way).Normalized()) *
                             rock.object->Turn());
        for (const auto& enemy : touched.New(Targets::InBall(*next, rockRadius)))
            Hit(*enemy, launch->gunSkills.voidCallDmgRate,
                {.from = enemy->Position() - rock.aside, .push = kPush});
    }

    static constexpr float kPush = 5000;  // half as hard as a usual blow

    Ref<SceneObject> mid, left, right, explosionFX;
    float sphereSpeed = 11, rockSpeed = 11, rockDist = 2.2f, sphereRadius = 7, rockRadius = 7;
    Contacts touched;
    std::vector<Rock> rocks;
    Vec3 direction;
};
DESCRIBE(VoidCall, mid, left, right, explosionFX, sphereSpeed, rockSpeed, rockDist, sphereRadius, rockRadius)

}  // namespace Orvale
