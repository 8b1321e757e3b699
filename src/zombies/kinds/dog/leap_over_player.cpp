// The hellhound's way in, which needs nothing of the place: from behind the player it leaps past his left
// shoulder and lands before his eyes, already turned to him.
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/dog/zombie_dog_new.h"
#include "zombies/kinds/his_view.h"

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
        spawnPoint = zombie->Position();
        Frame(0);
        zombie->SetFury(true);
        SoundManager::instance()->PlayAudio3D("Sound/Beast/HellhoundComes", 0, 1, 0, zombie->Object(), true,
                                              false);
    }
    // It heeds where he looks until it is halfway.
    void Frame(float progress) override {
        const float share = engine::Clamp01((progress - leaves) / (lands - leaves));
        if (share == 0) {
            zombie->SetPosition(from = BesideHisAim(200, behind));
            to = goal = FreeSpotInHisView().value_or(spawnPoint);
            drift = {};
        } else if (share < 0.5f) {
            goal = FreeSpotInHisView().value_or(spawnPoint);
        }
        to = SmoothDamp(to, goal, drift, 0.08f, engine::kInfinity, engine::Time::Delta());
        zombie->SetPosition(Lerp(from, to, share) + Vec3::Up() * (4 * height * share * (1 - share)));
        const float turn = engine::Clamp01(share * 2 - 0.8f);
        const Rotation facing =
            Rotation::Look((to - from).Flat()) * Rotation::Euler(0, 180 * turn * turn * (3 - 2 * turn), 0);
        zombie->SetTurn(facing);
        zombie->ForcedSetDesRot(facing);
        if (moment.ComesNow(share >= 1))
            EffectPoolManager::instance()->SpawnEffAt("Prefab/Effect/Dust", to, 2);
    }
    void Exit() override {
        zombie->EndUpdateBoxCollider();
        zombie->ForedUpdateShadow(false);
    }

    float leaves = 0.2f, lands = 0.85f;  // in its clip
    float behind = 3.5f, height = 2.2f;  // metres
    Vec3 spawnPoint, from, to, goal, drift;
};
DESCRIBE(OnLeapOverPlayer, leaves, lands, behind, height)

}  // namespace Orvale
