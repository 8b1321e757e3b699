// Beasts break out of the ground before the player and charge down the street, each along a lane of its own.
// They hurt and stun all enemies who stand in a lane. A second later, everybody who is in a lane is hurt once
// more.

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A lane with its beast. The lane starts at this object and goes straight forward. The object does nothing by
// itself: the skill lets the beast run and asks which enemies are in the lane.
class BrutalBeastSkillDectector : public Component {
    DESCRIBED(Component)
public:
    // Lets the beast run along the lane.
    void PlayBrutalBeastFX() const {
        constexpr float kRuns = 2, kGrows = 0.4f;  // seconds
        brutalBeastFX->SetActive(true);
        brutalBeastFX->SetLocalPosition({});
        brutalBeastFX->SetLocalScale({});  // the beast starts so near that it would cover the screen
        Tween::Scale(*brutalBeastFX, size, kGrows);
        Tween::MoveLocal(*brutalBeastFX, {0, 0, length}, kRuns).OnEnd([beast = brutalBeastFX] {
            beast->SetActive(false);
        });
    }
    Targets::Zombies Inside() const {  // the enemies in the lane
        return Targets::OnLine(Position(), Position() + Object().Forward() * length, width / 2);
    }

private:
    void OnCreate() override { size = brutalBeastFX->LocalScale(); }

    Ref<SceneObject> brutalBeastFX;
    Vec3 size;                     // the beast's full size
    float length = 16, width = 3;  // metres
};
DESCRIBE(BrutalBeastSkillDectector, brutalBeastFX, length, width)

class BrutalBeastSkill : public BaseSkill {
    DESCRIBED(BaseSkill)
public:
    // SkillManager::InitBrutalBeast starts this skill and shows its name. So the next three functions, which
    // do this for other skills, only return empty values.
    Orvale::DamageType DamageType() const override { return Orvale::DamageType::Normal; }
    ePopup PopupType() const override { return ePopup::None; }
    Ref<BaseSkill> CreateSkill(SkillManager&, const ZombieBehitEvent&) override { return nullptr; }

    void InitFromSkin(SkillManager& manager, PlayerController* owner, double gunDamage) override {
        Init(/*target=*/nullptr, owner, gunDamage);
        launch->kind = Orvale::DamageType::BrutalBeast;
        StartRoutine(Charge(manager.BrutalBeastXDamageRate, manager.BrutalBeastXDamageRate_Second,
                            manager.BrutalBeastStunDuration));
    }

private:
    // `first` and `second` are factors for the damage of the two blows, and `stun` is in seconds.
    Routine<> Charge(float first, float second, float stun) {
        // Seconds from the first blow to the second, and how long the second blow lasts.
        constexpr float kPause = 1.15f, kSecondWave = 1.25f;
        player->CameraGrenadesExplose();  // shakes the player's view
        for (const auto& lane : lstObjDectector) lane->PlayBrutalBeastFX();
        Strike(first, stun);
        co_await Seconds(kPause);
        player->CameraGrenadesExplose();
        struck = Contacts();  // so that the same enemies can be hurt again
        for (const float end = Time::Now() + kSecondWave; Time::Now() < end; co_await NextFrame())
            Strike(second);
        Despawn();
    }

    void Strike(float factor, float stun = 0) {
        constexpr float kPush = 15000;  // the force on dead bodies; usual for a skill is 10000
        for (const auto& lane : lstObjDectector)
            for (const auto& enemy : struck.New(lane->Inside())) {
                launch->Hit(*enemy, factor, {.from = player->Position(), .push = kPush});
                if (stun > 0) launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = stun});
            }
    }

    std::vector<Ref<BrutalBeastSkillDectector>> lstObjDectector;  // the lanes
    Contacts struck;                                              // the enemies whom the present blow has hit
};
DESCRIBE(BrutalBeastSkill, lstObjDectector)

}  // namespace Orvale
