// Fire falls on everybody, and then birds of fire rise at the player's feet and fly through the crowd. They
// burn whom they touch, and end in fire for all. Until they are gone his gun is faster and finds weak spots.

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

PerRun<std::vector<Ref<GunController>>> boostedGuns;  // once for each phoenix that flies

}  // namespace

class RisingPhoenixReworkItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    static constexpr float kFlight = 2.75f;  // from their rise until they fade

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
        if (aura) aura->SetPosition(player.Position() - Vec3::Up() * (player.IsMain() ? 0.7f : 0));
        if (IsSpent()) Fade();
        if (!IsWearingDown()) return;
        for (int i = 0; i < amountPhoenix; ++i) _goPhoenixes[static_cast<std::size_t>(i)]->SetActive(true);
        if (Time::Now() < wornSince + kFlight || std::exchange(hasFaded, true) || !isExplosePhoenix) return;
        Explode(_explosePos->Position());
        shakeCameraDataFinal.Play(launch->Gun());
    }
    void Explode(Vec3 place) const {
        EffectPoolManager::instance()->SpawnEffAt("Effects/FX_Phoenix_Explose", place);
        Hit(Targets::All(), damageMultiplier, {.from = place});
    }

    Targets::Zombies Reached() const override {
        Targets::Zombies reached = Targets::All();
        std::erase_if(reached, [&](const auto& enemy) {
            return (NearestBird(*enemy).Position() - enemy->Position()).Flat().Length() > Now().range;
        });
        return reached;
    }
    const SceneObject& NearestBird(const ZombieBase& enemy) const {
        return **std::ranges::min_element(_goPhoenixes, {}, [&](const auto& bird) {
            return bird->IsActive() ? Distance(bird->Position(), enemy.Position()) : kInfinity;
        });
    }
    // As long as they fly they drive him along.
    void Tick(ZombieBase& enemy, const HitOptions& how) override {
        constexpr float kPush = 180;
        const SceneObject& bird = NearestBird(enemy);
        if (!hasFaded && !enemy.isPushBack && !enemy.isBehindWall(bird))
            Holds::Push(enemy, bird.Forward().Flat().Normalized(), kPush);
        ThrownItem::Tick(enemy, how);
    }

    void SetBoosting(bool on) {
        if (std::exchange(isBoosting, on) == on || !launch->player) return;
        const Ref<GunController> gun = launch->player->gun;
        if (on)
            boostedGuns->push_back(gun);
        else if (const auto own = std::ranges::find(*boostedGuns, gun); own != boostedGuns->end())
            boostedGuns->erase(own);
        const bool isBoosted = IsOneOf(gun, *boostedGuns);
        GunBuffs::SetPace(*gun, "RisingPhoenixRework", isBoosted ? 0.5 : 1);
        GunBuffs::SetCriticals(*gun, "RisingPhoenixRework", isBoosted ? 1.5 : 1);
    }
    void Fade() {
        SetBoosting(false);
        if (const Ref<Effect> last = std::exchange(aura, nullptr)) last->Finish();
    }
    void OnEnd() override { Fade(); }

    std::vector<Ref<SceneObject>> _goPhoenixes;
    Ref<SceneObject> _explosePos;
    TemplateRef fx_phoenix_on_going;  // around the player
    int amountPhoenix = 3;
    bool isExplosePhoenix = true;
    float damageMultiplier = 10;
    ShakeCameraData shakeCameraDataFinal;

    Ref<Effect> aura;
    bool hasFaded = false, isBoosting = false;
};
DESCRIBE(RisingPhoenixReworkItem, _goPhoenixes, _explosePos, fx_phoenix_on_going, amountPhoenix,
         isExplosePhoenix, damageMultiplier, shakeCameraDataFinal)

class RisingPhoenixReworkSkill : public ThrownSkill<DamageType::RisingPhoenixRework> {
    DESCRIBED(BaseSkill)
    void Throw(std::size_t, int thing, const ZombieHandle& enemy) override {
        LayAt(thing, player->Position(), enemy);
    }
};
DESCRIBE(RisingPhoenixReworkSkill, _skillSets, things)

}  // namespace Orvale
