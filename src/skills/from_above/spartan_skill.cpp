// Spears and arrows that rain on a crowd, and light that breaks out of the ground below a crowd.

#include "effects/dissolving.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "skills/frame/burst.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A single spear or arrow; LaunchedSkills sends many at once. It flies through all enemies on its way, and
// sticks in the ground for a while.
class SpartanSkill : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float STAY_TIME = 2;     // seconds in the ground
    static constexpr float kLatestStart = 1;  // seconds; each spear waits for a random time up to this
    static constexpr float moveSpeed = 50;    // metres a second

    Routine<> Live() override {
        constexpr float kArrives = 0.4f;    // metres from the goal
        constexpr float kDissolves = 0.3f;  // seconds
        HitFx->SetActive(false);
        Dissolve(Object(), /*to=*/0, /*seconds=*/0);  // makes a spear that comes from the pool visible again
        co_await Seconds(Random::Range(0.0f, kLatestStart));
        SoundManager::instance()->PlayAudio2D(EffectID::Spear);
        Contacts struck;
        while (Distance(Position(), launch->place) > kArrives) {
            const Vec3 next = MoveTowards(Position(), launch->place, moveSpeed * Time::Delta());
            Hit(struck.New(Targets::OnLine(Position(), next, width)), /*factor=*/1, {.push = 0});
            SetPosition(next);
            co_await NextFrame();
        }
        HitFx->SetActive(true);
        launch->onLanding(Position());  // shows the impact on the ground
        // The spear vanishes at the end of its stay.
        Dissolve(Object(), /*to=*/1, kDissolves, /*delay=*/STAY_TIME - kDissolves);
        co_await Seconds(STAY_TIME);
    }

    float width = 0.5f;      // metres to each side of the spear's way in which enemies are hit
    Ref<SceneObject> HitFx;  // shown while the spear sticks in the ground
};
DESCRIBE(SpartanSkill, width, HitFx)

// Golden light that breaks out of the ground.
class AscendedSkill : public Burst {
    DESCRIBED(Burst)
    void Prepare() override {
        const bool hitsUpperBody = Random::Value() < 0.5f;  // the part that is hit decides how enemies flinch
        blow = {.push = 0, .part = hitsUpperBody ? ZombiePart::BodyUpper : ZombiePart::BodyBelow};
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    }
};
DESCRIBE(AscendedSkill)

}  // namespace Orvale
