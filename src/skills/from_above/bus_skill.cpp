// A bus falls on the enemy who was hit (Bus1), or two buses crash into each other above him (Bus2).
// LaunchedSkills::LaunchBus chooses one of the two at random.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

using namespace engine;

constexpr float kBusMoveTime = 2;  // seconds that a bus falls

// A bus that can be seen. It only falls; the damage comes from BusSkill.
class BusBase : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const Vec3& target) { targetPos = target; }

private:
    Routine<> Live() override {
        const Vec3 start = Position();
        for (float age = 0; age < kBusMoveTime; age += Time::Delta()) {
            const float progress = age / kBusMoveTime;
            SetPosition(Lerp(start, targetPos, progress * progress));  // the bus falls faster and faster
            co_await NextFrame();
        }
    }
    Vec3 targetPos;
};
DESCRIBE(BusBase)

// The invisible thing at the enemy's place that sends the buses and does the damage.
class BusSkill : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float ExplodeRangeBus1 = 3, ExplodeRangeBus2 = 5;  // metres
    static constexpr float BUS_SPAWN_HEIGHT = 20;                       // metres
    // Not a factor, but how many metres aside each of two buses starts at most.
    static constexpr float randomBus2Mul = 3;

    Routine<> Live() override {
        const auto load = [](const char* asset) {
            return BundleUtil::LoadSkillGameObject("Skill_Bus", asset);
        };
        const bool isSingleBus = launch->kind == DamageType::Bus1;
        const TemplateRef bus = load("FX_BusBase");
        const TemplateRef crash = load(isSingleBus ? "FX_Bus_Crash1" : "FX_Bus_Crash2");
        const Vec3 place = Position(), sky = place + Vec3::Up() * BUS_SPAWN_HEIGHT;
        if (isSingleBus) {
            Send(bus, sky, place);
        } else {
            const Vec3 aside = Random::InsideUnitSphere().Flat() * randomBus2Mul;
            Send(bus, sky - aside, place + Vec3::Up());
            Send(bus, sky + aside, place + Vec3::Up());
        }
        co_await Seconds(kBusMoveTime);
        Effect::Play(crash, place, Rotation::Euler(0, static_cast<float>(Random::Range(-180, 180)), 0));
        shake.Play(launch->Gun());
        Hit(Targets::InDisc(place, isSingleBus ? ExplodeRangeBus1 : ExplodeRangeBus2));
        launch->player->ShowSkillPopup(launch->kind);  // the skill's name on the HUD
    }

    // The bus looks where it falls, so it comes down nose first.
    void Send(const TemplateRef& bus, Vec3 from, Vec3 to) const {
        launch->Spawn<BusBase>(bus, {from, Rotation::Look(to - from)}, to);
    }

    ShakeCameraData shake;
};
DESCRIBE(BusSkill, shake)

}  // namespace Orvale
