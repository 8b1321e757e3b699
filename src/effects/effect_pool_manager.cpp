#include "effects/effect_pool_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_eff.h"
#include "core/event_manager.h"
#include "effects/health_bar.h"
#include "effects/hole_bullet_eff.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/text/format.h"
#include "game/events/battle_events.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "game/performance/optimize_controller.h"
#include "loading/bundle_util.h"
#include "loading/loading_manager.h"
#include "services/auto_detect_country.h"
#include "skills/in_flight/arrow.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::SceneObject, engine::TemplateRef, engine::Vec3;

DESCRIBE(EffectPoolManager)

namespace {
constexpr const char* kHealthBarPath = "Prefab/UI/HPBarZB";
}

// ---- Events of the game

void EffectPoolManager::OnCreate() {
    Object().Root().Persist();
    LoadingManager::LoadingSceneStart().Add(this, &EffectPoolManager::OnSceneRequested);
    LoadingManager::LoadingSceneEnd().Add(this, &EffectPoolManager::OnSceneLoaded);
    PauseGameUI::OnShowUI().Add(this, &EffectPoolManager::OnPauseScreen);
    GameHub::Events().AddEventHandler<&EffectPoolManager::OnBattleEvent>(this);
}

void EffectPoolManager::OnDestroy() {
    GameHub::Events().RemoveEventHandler<&EffectPoolManager::OnBattleEvent>(this);
}

void EffectPoolManager::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt != BattleEvent::BattleState::End) return;
    // With these flags, no bar comes back by itself, and all of them return to the pool (see HealthBar).
    for (const Bar& entry : std::exchange(diczbGO, {})) {
        if (!entry.bar) continue;
        entry.bar->HideAll(/*force=*/true);
        entry.bar->Despawn(/*isForce=*/true);
    }
}

void EffectPoolManager::OnSceneRequested() {
    isMapLoading = LoadingManager::instance()->GetLoadingScene() == SceneID::Map;
}

void EffectPoolManager::OnSceneLoaded() {
    if (!isMapLoading) return;
    pool().GiveBackAll();
    diczbGO.clear();
}

// The pool is below this object, so that it survives the change of scenes.
engine::SpawnPool& EffectPoolManager::pool() {
    engine::SpawnPool& effects = engine::SpawnPool::Named("EffectPoolManager");
    if (!effects.Object().IsBelow(Object())) effects.Object().SetParent(&Object());
    return effects;
}

// ---- Spawning

TemplateRef EffectPoolManager::TemplateOf(const std::string& path, std::string_view gunBundle) {
    TemplateRef& original = poolPathResource[path];
    if (!original) original = BundleUtil::LoadGameObject(path, std::string(gunBundle));
    return original;
}

EffectPoolManager::Spawned EffectPoolManager::SpawnEff(const std::string& path, std::string_view gunBundle) {
    return SpawnEff(TemplateOf(path, gunBundle));
}

EffectPoolManager::Spawned EffectPoolManager::SpawnEff(const TemplateRef& original) {
    return original ? pool().Spawn(original) : nullptr;
}

EffectPoolManager::Spawned EffectPoolManager::SpawnEffAt(const std::string& path, Vec3 position,
                                                         float scale) {
    const Spawned effect = SpawnEff(path);
    if (!effect) return {};
    effect->SetPosition(position);
    effect->SetLocalScale(Vec3::One() * scale);
    return effect;
}

EffectPoolManager::Spawned EffectPoolManager::SpawnFx(EffectID id, SceneObject* parent, Vec3 position) {
    const std::string path = DUtil::GetPathEffByID(id);
    const Spawned effect = path.empty() ? nullptr : SpawnEff(path);
    if (!effect) return {};
    if (parent) effect->SetParent(parent);
    effect->SetPosition(position);
    return effect;
}

// ---- Giving back

void EffectPoolManager::GiveBackOrDestroy(const Spawned& effect, std::string_view warning) {
    if (!effect) return;
    // An effect may have gone back by itself. It then waits in the pool and must not be destroyed.
    const bool isOfPool =
        pool().IsSpawned(*effect) || (effect->Parent() == &pool().Object() && !effect->IsActiveSelf());
    if (isOfPool) return pool().GiveBack(*effect);
    engine::log::Warning(std::string(warning) + effect->Name());
    effect->Destroy();
}

// These two functions differ only in the warning for an object that isn't of this pool.
void EffectPoolManager::DeSpawnEff(const Spawned& effect) { GiveBackOrDestroy(effect, "Destroy "); }
void EffectPoolManager::DeSpawnPhyscEff(const Spawned& effect) {
    GiveBackOrDestroy(effect, "DestroyImmediate ");
}

// An object that this pool hasn't spawned is destroyed after the time, if it is still switched on.
engine::Subscription EffectPoolManager::DeSpawnEffByTime(const Spawned& effect, float seconds) {
    if (effect && effect->IsActiveSelf() && !pool().IsSpawned(*effect))
        return engine::Timer::After(
            seconds, [this, effect] { DeSpawnStranger(effect); }, this);
    return effect ? pool().GiveBackAfter(seconds, *effect) : engine::Subscription();
}

engine::Subscription EffectPoolManager::DeSpawnEffByUnscaledTime(const Spawned& effect, float seconds) {
    if (effect && effect->IsActiveSelf() && !pool().IsSpawned(*effect))
        return engine::Timer::AfterReal(
            seconds, [this, effect] { DeSpawnStranger(effect); }, this);
    return effect ? pool().GiveBackAfterReal(seconds, *effect) : engine::Subscription();
}

void EffectPoolManager::DeSpawnStranger(const Spawned& effect) {
    if (effect && effect->IsActiveSelf()) DeSpawnEff(effect);
}

void EffectPoolManager::DeSpawnAllArrow() {
    engine::log::Info("Cleanup arrows");
    Arrow::RemoveAllArrowInEnv();
}

// ---- Making copies before they are needed

// The copies go back to the pool in the same frame, so that nobody sees them.
void EffectPoolManager::Prewarm(const TemplateRef& original, const std::string& name, int count) {
    if (!original) return;
    std::vector<Spawned> copies;
    try {
        for (int i = 0; i < count; ++i) copies.push_back(pool().Spawn(original));
    } catch (const std::exception&) {
        engine::log::Error("Init SpawnEff " + name + " exception");
    }
    for (const Spawned& copy : copies)
        if (copy) pool().GiveBack(*copy);
}

void EffectPoolManager::InitEff(const std::string& path, int count, bool permanent) {
    if (count < 1) return;
    engine::log::Info(engine::Format("--> pooling: init {0} n = {1}", path, count));
    const bool isNew = !poolPathResource[path];
    const TemplateRef original = TemplateOf(path);
    if (original && isNew && permanent) prefabDontDestroy.insert(original->Content().Name());
    Prewarm(original, path, count);
}

// This function ignores its last argument, `permanent`. Only the function above uses it.
void EffectPoolManager::InitEff(const TemplateRef& original, int count, bool) {
    if (count < 1 || !original) return;
    engine::log::Info(engine::Format("--> pooling: init {0} n = {1}", original->Content().Name(), count));
    poolPathResource[original->Path()] = original;
    Prewarm(original, original->Content().Name(), count);
}

void EffectPoolManager::InitOneTime(const std::string& path, int count) {
    if (!poolPathResource[path]) InitEff(path, count, /*permanent=*/false);
}

void EffectPoolManager::InitOneTime(const TemplateRef& original, int count) {
    if (original && !poolPathResource[original->Path()]) InitEff(original, count, /*permanent=*/false);
}

void EffectPoolManager::AddToPool(const TemplateRef& original, const std::string& path, int count) {
    TemplateRef& registered = poolPathResource[path];
    if (!registered) registered = original;
    Prewarm(registered, path, count);
}

void EffectPoolManager::InitAllResource() {
    constexpr bool kPermanent = true;
    InitEff("Prefab/UI/BigShop/EffTextChange", 5, kPermanent);
    InitEff(kHealthBarPath, 10, kPermanent);
    InitEff("Prefab/UI/HPBarZBBehit", 30, kPermanent);
    for (const EffConfig* row : ConfigManager::instance()->configEff()->GetAllConfig())
        if (row->type == "eff") InitEff(row->path, row->num, kPermanent);
    pool().GiveBackAll();  // usually has no effect, because Prewarm has given all these copies back
}

EffectID EffectPoolManager::GetEffectIDOnHitZb(ZombieBase& zombie) {
    using enum EffectID;
    // isDead() tells whether the enemy has no health left; `isDeadAlready`, whether the battle has counted
    // his death.
    const bool isDead = zombie.isDead() || zombie.isDeadAlready;
    if (zombie.isGreenBloodZombie())
        return ForThisDevice(isDead ? BeShoot_Dead_High_Green : BeShoot_Normal_Blood_High_Green);
    return ForThisDevice(isDead ? BeShoot_Dead_High : BeShoot_Normal_Blood_High);
}

EffectID EffectPoolManager::ForThisDevice(EffectID high) {
    using enum EffectID;
    constexpr std::pair<EffectID, EffectID> kGreen[] = {
        {BeShoot_Normal_Blood_High, BeShoot_Normal_Blood_High_Green},
        {BeShoot_HeadShot_Dead_High, BeShoot_HeadShot_Dead_High_Green},
        {BeShoot_Dead_High, BeShoot_Dead_High_Green}};
    const auto green = std::ranges::find(kGreen, high, &std::pair<EffectID, EffectID>::first);
    if (AutoDetectCountry::IsKR() && green != std::end(kGreen)) high = green->second;
    // The ids for medium and for slow devices follow that for fast devices.
    constexpr int kSlowDevice = 0, kFastDevice = 2;
    const int level =
        std::clamp(static_cast<int>(OptimizeController::GetCurPerformance()), kSlowDevice, kFastDevice);
    return static_cast<EffectID>(static_cast<int>(high) + kFastDevice - level);
}

// ---- Health bars

engine::Ref<HealthBar> EffectPoolManager::GetHPBarByGo(SceneObject& owner) {
    std::erase_if(diczbGO, [](const Bar& entry) { return !entry.bar || !entry.owner; });
    const auto known = std::ranges::find(diczbGO, Spawned(owner), &Bar::owner);
    if (known != diczbGO.end()) return known->bar;
    // The pool can hand out a bar that is still in the list for another object. That object keeps the bar,
    // and the loop asks the pool for the next one.
    while (const Spawned spawned = SpawnEff(kHealthBarPath)) {
        const engine::Ref<HealthBar> bar = spawned->Get<HealthBar>();
        const bool isTaken = std::ranges::find(diczbGO, bar, &Bar::bar) != diczbGO.end();
        if (!isTaken) return diczbGO.emplace_back(Bar{owner, bar}).bar;
    }
    return {};
}

void EffectPoolManager::ShowHPBarZB(SceneObject& owner, float value, ShowHPType type) {
    if (value < 0 || stopShowHealthBar || GameHub::instance()->IsWin() || GameHub::instance()->IsGameEnd())
        return;
    const engine::Ref<HealthBar> bar = GetHPBarByGo(owner);
    if (!bar) return;
    bar->SetSize();  // the usual size
    bar->goStick = owner;
    bar->Object().SetActive(true);
    if (type == ShowHPType::Total) return bar->SetHPZB(value, owner);
    // In the order of ShowHPType, whose first value is `Total`.
    constexpr void (HealthBar::*kSetters[])(float) = {&HealthBar::SetHPHat, &HealthBar::SetHPShield,
                                                      &HealthBar::SetHPVictim, &HealthBar::SetHPToxic,
                                                      &HealthBar::SetHPEnergyShield};
    ((*bar).*kSetters[static_cast<int>(type) - 1])(value);
}

void EffectPoolManager::HideHPBarZB(SceneObject& owner, bool force) {
    if (const engine::Ref<HealthBar> bar = GetHPBarByGo(owner)) bar->HideAll(force);
}

void EffectPoolManager::ScaleAllHealthBars(float scale) {
    HealthBar::overrideScale() = scale;
    for (const Bar& entry : diczbGO)
        if (entry.bar) entry.bar->Resize();
}

void EffectPoolManager::RemoveBar(const Spawned& owner) {
    std::erase_if(diczbGO, [&](const Bar& entry) { return entry.owner == owner; });
}

std::vector<engine::Ref<HealthBar>> EffectPoolManager::GetAllHealthBarIsActive() const {
    std::vector<engine::Ref<HealthBar>> active;
    for (const Bar& entry : diczbGO)
        if (entry.bar && entry.bar->Object().IsActive()) active.push_back(entry.bar);
    return active;
}

// ---- Bullet holes

void EffectPoolManager::ShowHoldBullet(Vec3 position, float radius, float lifetime, const Spawned& hole) {
    if (hole) hole->Get<HoleBulletEff>()->ShowMe(position, radius, lifetime);
}

EffectPoolManager::Spawned EffectPoolManager::ShowHoldBullet(Vec3 position, float radius, float lifetime,
                                                             float delay) {
    const Spawned hole = SpawnEff("Prefab/UI/HoleBulletEff");
    const auto show = [=, this] { ShowHoldBullet(position, radius, lifetime, hole); };
    // The delay counts only from one second on. A shorter delay shows the hole at once.
    const bool isDelayed = std::isfinite(delay) && engine::ToInt(delay) != 0;
    if (hole && isDelayed)
        engine::Timer::After(delay, show, this);
    else
        show();
    return hole;
}

}  // namespace Orvale
