// How the hellhound appears. It leaps from behind the player past his left shoulder, turns in the air, and
// lands in front of him. This works in every scene, because both ends of the leap depend only on where the
// player looks.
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
        zombie->SetBool(DAnimParam::InBlockStep, true);  // nothing may interrupt the leap
        zombie->SetInteger(DAnimParam::AppearType, engine::Index(AnimAppearType::None));
        zombie->SetAgentEnable(false);
        // From now on, the box that shots meet and the shadow follow the body through the air.
        zombie->UpdateBoxCollider();
        zombie->ForedUpdateShadow(true);
        spawnPoint = zombie->Position();
        Frame(0);
        zombie->SetFury(true);
        SoundManager::instance()->PlayAudio3D("Sound/Beast/HellhoundComes", /*delay=*/0, /*volume=*/1,
                                              /*addPitch=*/0, zombie->Object(), /*attach=*/true,
                                              /*loop=*/false);
    }
    // Before the leap, the hellhound stays behind the player however he turns. In the first half of the leap,
    // its landing still moves to where he looks.
    void Frame(float progress) override {
        constexpr float kToHisLeftBack = 200;  // degrees to the right of his aim
        constexpr float kGoalTime = 0.08f;     // seconds; a larger value moves the landing more smoothly
        constexpr float kSizeOfDust = 2;
        // How much of the leap is done, from 0 to 1.
        const float share = engine::Clamp01((progress - leaves) / (lands - leaves));
        if (share == 0) {
            from = BesideHisAim(kToHisLeftBack, behind);
            zombie->SetPosition(from);
            goal = FreeSpotInHisView().value_or(spawnPoint);
            to = goal;
            drift = {};
        } else if (share < 0.5f) {
            goal = FreeSpotInHisView().value_or(spawnPoint);
        }
        to = SmoothDamp(to, goal, drift, kGoalTime, engine::kInfinity, engine::Time::Delta());
        const float rise = 4 * height * share * (1 - share);  // `height` in the middle, 0 at both ends
        zombie->SetPosition(Lerp(from, to, share) + Vec3::Up() * rise);
        // It turns round between 40 % and 90 % of the leap, at first slowly, then fast, and slowly again.
        const float turn = engine::Clamp01(share * 2 - 0.8f);
        const float degrees = 180 * turn * turn * (3 - 2 * turn);
        const Rotation facing = Rotation::Look((to - from).Flat()) * Rotation::Euler(0, degrees, 0);
        zombie->SetTurn(facing);
        zombie->ForcedSetDesRot(facing);
        if (moment.ComesNow(share >= 1))
            EffectPoolManager::instance()->SpawnEffAt("Prefab/Effect/Dust", to, kSizeOfDust);
    }
    void Exit() override {
        zombie->EndUpdateBoxCollider();
        zombie->ForedUpdateShadow(false);
    }

    float leaves = 0.2f, lands = 0.85f;  // the beginning and the end of the leap, as parts of the clip
    float behind = 3.5f, height = 2.2f;  // metres behind the player at the start, and above the ground midway
    Vec3 spawnPoint;                     // the landing if there is no free place in the player's view
    Vec3 from, to;                       // the ends of the leap
    Vec3 goal, drift;                    // `to` moves smoothly to `goal`, at the speed `drift`
};
DESCRIBE(OnLeapOverPlayer, leaves, lands, behind, height)

}  // namespace Orvale
