// The hellhound's way in, which needs nothing of the place: from behind the player it leaps past his left
// shoulder and lands before his eyes, already turned to him.
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/dog/zombie_dog_new.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

class OnLeapOverPlayer : public ZombieStateBehaviour<ZombieDogNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetBool(DAnimParam::InBlockStep, true);
        zombie->SetInteger(DAnimParam::AppearType, 0);
        zombie->SetAgentEnable(false);
        zombie->UpdateBoxCollider();
        zombie->ForedUpdateShadow(true);
        ChooseWay();
        Frame(0);
        zombie->SetFury(true);
        SoundManager::instance()->PlayAudio3D("Sound/Beast/HellhoundComes", 0, 1, 0, zombie->Object(), true,
                                              false);
    }
    void Frame(float progress) override {
        const float share = engine::Clamp01((progress - leaves) / (lands - leaves));
        zombie->SetPosition(Lerp(from, to, share) + Vec3::Up() * (4 * height * share * (1 - share)));
        const float turn = engine::Clamp01(share * 2 - 0.8f);
        const Rotation facing = Rotation::Euler(0, yaw + 180 * turn * turn * (3 - 2 * turn), 0);
        zombie->SetTurn(facing);
        zombie->ForcedSetDesRot(facing);
        if (moment.ComesNow(share >= 1))
            EffectPoolManager::instance()->SpawnEffAt("Prefab/Effect/Dust", to, 2);
    }
    void Exit() override {
        zombie->EndUpdateBoxCollider();
        zombie->ForedUpdateShadow(false);
    }

    void ChooseWay() {
        const engine::SceneObject& eyes = GameHub::instance()->player->Object();
        const float view = Rotation::Look(eyes.Forward().Flat()).EulerAngles().y;
        const auto placeAt = [&](float angle, float distance) {
            return eyes.Position() - Vec3::Up() * PlayerController::PlayerStandHeight +
                   Rotation::Euler(0, view + angle, 0) * (Vec3::Forward() * distance);
        };
        to = zombie->Position();
        from = placeAt(200, behind);
        zombie->SetPosition(from);
        // Beside his aim, and not so far left that it lands behind the HUD.
        constexpr engine::Vec2 kSpots[] = {{-14, 6}, {-10, 6},    {-18, 6},   {-6, 6},
                                           {-1, 6},  {-14, 7.5f}, {-8, 7.5f}, {-24, 6}};
        for (const auto [angle, distance] : kSpots) {
            const auto ground = engine::Navigation::Nearest(placeAt(angle, distance), 0.8f);
            if (!ground || !IsFree(*ground, eyes.Position())) continue;
            to = *ground;
            break;
        }
        yaw = Rotation::Look((to - from).Flat()).EulerAngles().y;
    }
    static bool IsFree(Vec3 place, Vec3 eyes) {
        const Vec3 sight = place + Vec3::Up() * 0.6f - eyes;
        return !engine::Physics::Raycast(eyes, sight, sight.Length(), DDefine::WallLayerMask) &&
               !ZombiePoolManager::Instance()->IsZombieNearThisPos(place, 1.4f);
    }

    float leaves = 0.2f, lands = 0.85f;  // in its clip
    float behind = 3.5f, height = 2.2f;  // metres
    Vec3 from, to;
    float yaw = 0;
};
DESCRIBE(OnLeapOverPlayer, leaves, lands, behind, height)

}  // namespace Orvale
