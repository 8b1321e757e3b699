// The newer skill with phoenixes:
//
// 1. An explosion hurts all enemies.
// 2. Three phoenixes rise at the player's feet and fly through the crowd. Enemies whom they touch burn.
// 3. When the phoenixes fade, another explosion hurts all enemies.
//
// Until the end, the player's gun fires twice as fast and has more critical hits.

#include <algorithm>

#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "skills/companions/rising_phoenix.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

namespace {

// The guns that fire faster. If the skill runs twice for the same gun, the gun is in the list twice, and goes
// back to its usual speed when both are over.
PerRun<std::vector<Ref<GunController>>> boostedGuns;

}  // namespace

// All phoenixes of one launch. The base class burns the enemies whom Reached gives, and calls that "wearing
// down". The burning begins when the phoenixes rise, at the time `wornSince`, and goes on after they have
// faded.
class RisingPhoenixReworkItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    static constexpr float kFlight = 2.75f;  // seconds from the phoenixes' rise until they fade

    // The first explosion. The phoenixes rise after it, when the base class begins to wear enemies down.
    Routine<> Arrive() override {
        const PlayerController& player = *launch->player;
        if (target) SetTurn(Rotation::Look((target->Position() - Position()).Flat()));
        for (const auto& bird : _goPhoenixes) bird->SetActive(false);
        hasFaded = false;
        aura = Effect::Play(fx_phoenix_on_going, player.Position());
        SetBoosting(true);
        if (const auto place = RisingPhoenix::BlastPlace(player)) {
            Explode(*place);
            player.ShowSkillPopup(DamageType::RisingPhoenix);
        }
        co_return;
    }

    void OnFrame() override {
        if (!IsOut()) return;
        const PlayerController& player = *launch->player;
        constexpr float kBelowEye = 0.7f;  // metres below the view of the player on this device
        if (aura) aura->SetPosition(player.Position() - Vec3::Up() * (player.IsMain() ? kBelowEye : 0));
        if (IsSpent()) EndBoost();  // no enemy burns any more
        if (!IsWearingDown()) return;
        for (int i = 0; i < amountPhoenix; ++i) _goPhoenixes[static_cast<std::size_t>(i)]->SetActive(true);
        if (hasFaded || Time::Now() < wornSince + kFlight) return;
        hasFaded = true;
        if (!isExplosePhoenix) return;
        Explode(_explosePos->Position());
        shakeCameraDataFinal.Play(launch->Gun());
    }
    void Explode(Vec3 place) const {
        EffectPoolManager::instance()->SpawnEffAt("Effects/FX_Phoenix_Explose", place);
        Hit(Targets::All(), damageMultiplier, {.from = place});
    }

    // The enemies whom a phoenix touches at this moment.
    Targets::Zombies Reached() const override {
        Targets::Zombies reached = Targets::All();
        std::erase_if(reached, [&](const auto& enemy) {
            return (NearestBird(*enemy).Position() - enemy->Position()).Flat().Length() >
                   CurrentStroke().range;
        });
        return reached;
    }
    const SceneObject& NearestBird(const ZombieBase& enemy) const {
        return **std::ranges::min_element(_goPhoenixes, {}, [&](const auto& bird) {
            return bird->IsActive() ? Distance(bird->Position(), enemy.Position()) : kInfinity;
        });
    }
    // Hurts a burning enemy. As long as the phoenixes fly, the nearest one also pushes him along.
    void Tick(ZombieBase& enemy, const HitOptions& how) override {
        constexpr float kPush = 180;  // 100 pushes an enemy by a metre
        const SceneObject& bird = NearestBird(enemy);
        if (!hasFaded && !enemy.isPushBack && !enemy.isBehindWall(bird))
            Holds::Push(enemy, bird.Forward().Flat().Normalized(), kPush);
        ThrownItem::Tick(enemy, how);
    }

    // Makes the gun stronger, or ends that.
    void SetBoosting(bool on) {
        constexpr const char* kBuffName = "RisingPhoenixRework";
        constexpr double kInterval = 0.5, kCriticals = 1.5, kAsUsual = 1;  // factors
        const bool wasBoosting = std::exchange(isBoosting, on);
        if (on == wasBoosting || !launch->player) return;
        const Ref<GunController> gun = launch->player->gun;
        if (on)
            boostedGuns->push_back(gun);
        else if (const auto entry = std::ranges::find(*boostedGuns, gun); entry != boostedGuns->end())
            boostedGuns->erase(entry);
        const bool isBoosted = IsOneOf(gun, *boostedGuns);
        GunBuffs::SetInterval(*gun, kBuffName, isBoosted ? kInterval : kAsUsual);
        GunBuffs::SetCriticals(*gun, kBuffName, isBoosted ? kCriticals : kAsUsual);
    }
    void EndBoost() {
        SetBoosting(false);
        const Ref<Effect> ending = std::exchange(aura, nullptr);
        if (ending) ending->Finish();
    }
    void OnEnd() override { EndBoost(); }

    std::vector<Ref<SceneObject>> _goPhoenixes;
    Ref<SceneObject> _explosePos;     // where the last explosion is seen
    TemplateRef fx_phoenix_on_going;  // the effect around the player
    int amountPhoenix = 3;            // how many of `_goPhoenixes` fly
    bool isExplosePhoenix = true;     // whether there is a last explosion
    float damageMultiplier = 10;      // the damage of each explosion, times that of the gun's hit
    ShakeCameraData shakeCameraDataFinal;

    Ref<Effect> aura;         // the running effect around the player
    bool hasFaded = false;    // whether the phoenixes are gone; enemies may still burn then
    bool isBoosting = false;  // whether this launch has put the gun into `boostedGuns`
};
DESCRIBE(RisingPhoenixReworkItem, _goPhoenixes, _explosePos, fx_phoenix_on_going, amountPhoenix,
         isExplosePhoenix, damageMultiplier, shakeCameraDataFinal)

class RisingPhoenixReworkSkill : public ThrownSkill<DamageType::RisingPhoenixRework> {
    DESCRIBED(BaseSkill)
    // Puts the phoenixes at the player's place, and not at the enemy as other skills of this kind.
    void Throw(std::size_t, int thing, const ZombieHandle& enemy) override {
        LayAt(thing, player->Position(), enemy);
    }
};
DESCRIBE(RisingPhoenixReworkSkill, _skillSets, things)

}  // namespace Orvale
