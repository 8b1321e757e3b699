// Beasts break out of the ground before the player and charge down the street, each along a lane of its own.
// They stun whoever stands there, and come again for whoever still does.

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// One lane: a beast runs along it, from its object's place forward.
class BrutalBeastSkillDectector : public Component {
    DESCRIBED(Component)
public:
    void PlayBrutalBeastFX() const {
        constexpr float kRuns = 2, kGrows = 0.4f;  // seconds
        brutalBeastFX->SetActive(true);
        brutalBeastFX->SetLocalPosition({});
        brutalBeastFX->SetLocalScale({});  // or it would cover the screen
        Tween::Scale(*brutalBeastFX, size, kGrows);
        Tween::MoveLocal(*brutalBeastFX, {0, 0, length}, kRuns).OnEnd([beast = brutalBeastFX] {
            beast->SetActive(false);
        });
    }
    Targets::Zombies Inside() const {
        return Targets::OnLine(Position(), Position() + Object().Forward() * length, width / 2);
    }

private:
    void OnCreate() override { size = brutalBeastFX->LocalScale(); }

    Ref<SceneObject> brutalBeastFX;
    Vec3 size;
    float length = 16, width = 3;
};
DESCRIBE(BrutalBeastSkillDectector, brutalBeastFX, length, width)

class BrutalBeastSkill : public BaseSkill {
    DESCRIBED(BaseSkill)
public:
    // The skill manager brings it, and shows its name.
    Orvale::DamageType DamageType() const override { return Orvale::DamageType::Normal; }
    ePopup PopupType() const override { return ePopup::None; }
    Ref<BaseSkill> CreateSkill(SkillManager&, const ZombieBehitEvent&) override { return nullptr; }

    void InitFromSkin(SkillManager& manager, PlayerController* owner, double gunDamage) override {
        Init(nullptr, owner, gunDamage);
        launch->kind = Orvale::DamageType::BrutalBeast;
        StartRoutine(Charge(manager.BrutalBeastXDamageRate, manager.BrutalBeastXDamageRate_Second,
                            manager.BrutalBeastStunDuration));
    }

private:
    Routine<> Charge(float first, float second, float stun) {
        constexpr float kPause = 1.15f, kSecondWave = 1.25f;  // seconds
        player->CameraGrenadesExplose();
        for (const auto& lane : lstObjDectector) lane->PlayBrutalBeastFX();
        Strike(first, stun);
        co_await Seconds(kPause);
        player->CameraGrenadesExplose();
        struck = Contacts();
        for (const float end = Time::Now() + kSecondWave; Time::Now() < end; co_await NextFrame())
            Strike(second);
        Despawn();
    }

    void Strike(float factor, float stun = 0) {
        constexpr float kPush = 15000;  // half as hard again as a usual blow
        for (const auto& lane : lstObjDectector)
            for (const auto& enemy : struck.New(lane->Inside())) {
                launch->Hit(*enemy, factor, {.from = player->Position(), .push = kPush});
                if (stun > 0) launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = stun});
            }
    }

    std::vector<Ref<BrutalBeastSkillDectector>> lstObjDectector;
    Contacts struck;
};
DESCRIBE(BrutalBeastSkill, lstObjDectector)

}  // namespace Orvale
