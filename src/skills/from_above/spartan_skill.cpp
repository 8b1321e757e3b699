// What rains on a crowd, and what breaks out of the ground below it.

#include "effects/dissolving.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "skills/frame/burst.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A spear, or an arrow. It goes through all whom it meets, and stays where it lands for a while.
class SpartanSkill : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float STAY_TIME = 2, kLatest = 1;  // seconds
    static constexpr float moveSpeed = 50;              // metres a second

    Routine<> Live() override {
        constexpr float kIsThere = 0.4f;    // metres
        constexpr float kDissolves = 0.3f;  // seconds
        HitFx->SetActive(false);
        Dissolve(Object(), 0, 0);
        co_await Seconds(Random::Range(0.0f, kLatest));
        SoundManager::instance()->PlayAudio2D(EffectID::Spear);
        Contacts struck;
        while (Distance(Position(), launch->place) > kIsThere) {
            const Vec3 next = MoveTowards(Position(), launch->place, moveSpeed * Time::Delta());
            Hit(struck.New(Targets::OnLine(Position(), next, width)), 1, {.push = 0});
            SetPosition(next);
            co_await NextFrame();
        }
        HitFx->SetActive(true);
        launch->onLanding(Position());
        Dissolve(Object(), 1, kDissolves, STAY_TIME - kDissolves);
        co_await Seconds(STAY_TIME);
    }

    float width = 0.5f;
    Ref<SceneObject> HitFx;
};
DESCRIBE(SpartanSkill, width, HitFx)

// Golden light breaks out of the ground at once.
class AscendedSkill : public Burst {
    DESCRIBED(Burst)
    void Prepare() override {
        blow = {.push = 0, .part = Random::Value() < 0.5f ? ZombiePart::BodyUpper : ZombiePart::BodyBelow};
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    }
};
DESCRIBE(AscendedSkill)

}  // namespace Orvale
