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

// ---- Life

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
    for (const Bar& one : std::exchange(diczbGO, {})) {
        if (!one.bar) continue;
        one.bar->HideAll(true);
        one.bar->Despawn(true);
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

engine::SpawnPool& EffectPoolManager::pool() {
    engine::SpawnPool& named = engine::SpawnPool::Named("EffectPoolManager");
    if (!named.Object().IsBelow(Object())) named.Object().SetParent(&Object());
    return named;
}

// ---- Spawning

TemplateRef EffectPoolManager::TemplateOf(const std::string& path, std::string_view gunBundle) {
    TemplateRef& known = poolPathResource[path];
    if (!known) known = BundleUtil::LoadGameObject(path, std::string(gunBundle));
    return known;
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
    // An effect that has gone back by itself lies in the pool already.
    if (pool().IsSpawned(*effect) || (effect->Parent() == &pool().Object() && !effect->IsActiveSelf()))
        return pool().GiveBack(*effect);
    engine::log::Warning(std::string(warning) + effect->Name());
    effect->Destroy();
}

void EffectPoolManager::DeSpawnEff(const Spawned& effect) { GiveBackOrDestroy(effect, "Destroy "); }
void EffectPoolManager::DeSpawnPhyscEff(const Spawned& effect) {
    GiveBackOrDestroy(effect, "DestroyImmediate ");
}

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

// They go back in the same frame, so that nobody sees them.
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

void EffectPoolManager::InitEff(const TemplateRef& original, int count, bool) {
    if (count < 1 || !original) return;
    engine::log::Info(engine::Format("--> pooling: init {0} n = {1}", original->Content().Name(), count));
    poolPathResource[original->Path()] = original;
    Prewarm(original, original->Content().Name(), count);
}

void EffectPoolManager::InitOneTime(const std::string& path, int count) {
    if (!poolPathResource[path]) InitEff(path, count, false);
}

void EffectPoolManager::InitOneTime(const TemplateRef& original, int count) {
    if (original && !poolPathResource[original->Path()]) InitEff(original, count, false);
}

void EffectPoolManager::AddToPool(const TemplateRef& original, const std::string& path, int count) {
    TemplateRef& known = poolPathResource[path];
    if (!known) known = original;
    Prewarm(known, path, count);
}

void EffectPoolManager::InitAllResource() {
    InitEff("Prefab/UI/BigShop/EffTextChange", 5, true);
    InitEff(kHealthBarPath, 10, true);
    InitEff("Prefab/UI/HPBarZBBehit", 30, true);
    for (const EffConfig* row : ConfigManager::instance()->configEff()->GetAllConfig())
        if (row->type == "eff") InitEff(row->path, row->num, true);
    pool().GiveBackAll();
}

EffectID EffectPoolManager::GetEffectIDOnHitZb(ZombieBase& zombie) {
    using enum EffectID;
    constexpr EffectID kHigh[2][2] = {{BeShoot_Normal_Blood_High, BeShoot_Dead_High},
                                      {BeShoot_Normal_Blood_High_Green, BeShoot_Dead_High_Green}};
    return ForThisDevice(kHigh[zombie.isGreenBloodZombie()][zombie.isDead() || zombie.isDeadAlready]);
}

EffectID EffectPoolManager::ForThisDevice(EffectID high) {
    using enum EffectID;
    constexpr std::pair<EffectID, EffectID> kGreen[] = {
        {BeShoot_Normal_Blood_High, BeShoot_Normal_Blood_High_Green},
        {BeShoot_HeadShot_Dead_High, BeShoot_HeadShot_Dead_High_Green},
        {BeShoot_Dead_High, BeShoot_Dead_High_Green}};
    const auto green = std::ranges::find(kGreen, high, &std::pair<EffectID, EffectID>::first);
    if (AutoDetectCountry::IsKR() && green != std::end(kGreen)) high = green->second;
    const int level = std::clamp(static_cast<int>(OptimizeController::GetCurPerformance()), 0, 2);
    return static_cast<EffectID>(static_cast<int>(high) + 2 - level);
}

// ---- Health bars

engine::Ref<HealthBar> EffectPoolManager::GetHPBarByGo(SceneObject& owner) {
    std::erase_if(diczbGO, [](const Bar& one) { return !one.bar || !one.owner; });
    const auto own = std::ranges::find(diczbGO, Spawned(owner), &Bar::owner);
    if (own != diczbGO.end()) return own->bar;
    // A bar that went back to the pool stays its owner's.
    while (const Spawned spawned = SpawnEff(kHealthBarPath)) {
        const engine::Ref<HealthBar> bar = spawned->Get<HealthBar>();
        if (std::ranges::find(diczbGO, bar, &Bar::bar) == diczbGO.end())
            return diczbGO.emplace_back(Bar{owner, bar}).bar;
    }
    return {};
}

void EffectPoolManager::ShowHPBarZB(SceneObject& owner, float value, ShowHPType type) {
    if (value < 0 || stopShowHealthBar || GameHub::instance()->IsWin() || GameHub::instance()->IsGameEnd())
        return;
    const engine::Ref<HealthBar> bar = GetHPBarByGo(owner);
    if (!bar) return;
    bar->SetSize();
    bar->goStick = owner;
    bar->Object().SetActive(true);
    if (type == ShowHPType::Total) return bar->SetHPZB(value, owner);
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
    for (const Bar& one : diczbGO)
        if (one.bar) one.bar->Resize();
}

void EffectPoolManager::RemoveBar(const Spawned& owner) {
    std::erase_if(diczbGO, [&](const Bar& one) { return one.owner == owner; });
}

std::vector<engine::Ref<HealthBar>> EffectPoolManager::GetAllHealthBarIsActive() const {
    std::vector<engine::Ref<HealthBar>> active;
    for (const Bar& one : diczbGO)
        if (one.bar && one.bar->Object().IsActive()) active.push_back(one.bar);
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
    if (hole && std::isfinite(delay) && engine::ToInt(delay) != 0)
        engine::Timer::After(delay, show, this);
    else
        show();
    return hole;
}

}  // namespace Orvale
