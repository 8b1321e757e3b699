#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/core/event.h"
#include "engine/scene/spawn_pool.h"
#include "terms/show_hp_type.h"

namespace Orvale {

class HealthBar;
class ZombieBase;
struct BattleEvent;
enum class EffectID : int;

// Where the whole battle gets its short-lived objects, and gives them back: effects, texts, health bars.
// Templates and copies stay for the whole run.
class EffectPoolManager final : public SingletonMono<EffectPoolManager> {
    DESCRIBED(SingletonMono)
public:
    using Spawned = engine::Ref<engine::SceneObject>;

    engine::SpawnPool& pool();

    // ---- Spawning. Absent when there is no such template.
    Spawned SpawnEff(const std::string& path, std::string_view gunBundle = {});
    Spawned SpawnEff(const engine::TemplateRef& original);
    Spawned SpawnEffAt(const std::string& path, engine::Vec3 position, float scale = 1);
    Spawned SpawnFx(EffectID id, engine::SceneObject* parent, engine::Vec3 position);

    // ---- Giving back. What is not of this pool is destroyed.
    void DeSpawnEff(const Spawned& effect);
    void DeSpawnPhyscEff(const Spawned& effect);
    // These hold for the copy's present use alone.
    engine::Subscription DeSpawnEffByTime(const Spawned& effect, float seconds);
    engine::Subscription DeSpawnEffByUnscaledTime(const Spawned& effect, float seconds);
    void DeSpawnAllArrow();

    // ---- Making copies before they are needed
    void InitEff(const std::string& path, int count, bool permanent);
    void InitEff(const engine::TemplateRef& original, int count, bool permanent);
    void InitOneTime(const std::string& path, int count);
    void InitOneTime(const engine::TemplateRef& original, int count);
    void AddToPool(const engine::TemplateRef& original, const std::string& path, int count);
    void InitAllResource();
    std::set<std::string> prefabDontDestroy;  // names of templates whose copies stay when memory is short

    static EffectID GetEffectIDOnHitZb(ZombieBase& zombie);
    // Of blood, whose ids for medium and low follow that one. Where it must be green, it is.
    static EffectID ForThisDevice(EffectID high);

    // ---- Health bars, one for each object
    void ShowHPBarZB(engine::SceneObject& owner, float value, ShowHPType type);
    void HideHPBarZB(engine::SceneObject& owner, bool force);
    engine::Ref<HealthBar> GetHPBarByGo(engine::SceneObject& owner);
    void ScaleAllHealthBars(float scale);
    void RemoveBar(const Spawned& owner);
    std::vector<engine::Ref<HealthBar>> GetAllHealthBarIsActive() const;

    // ---- Bullet holes in screens
    void ShowHoldBullet(engine::Vec3 position, float radius, float lifetime, const Spawned& hole);
    Spawned ShowHoldBullet(engine::Vec3 position, float radius, float lifetime, float delay);

private:
    struct Bar {
        Spawned owner;
        engine::Ref<HealthBar> bar;
    };

    void OnCreate() override;
    void OnDestroy() override;
    void OnBattleEvent(const BattleEvent& event);
    void OnSceneRequested();
    void OnSceneLoaded();
    void OnPauseScreen(bool isShown) { stopShowHealthBar = isShown; }
    void DeSpawnStranger(const Spawned& effect);
    engine::TemplateRef TemplateOf(const std::string& path, std::string_view gunBundle = {});
    void Prewarm(const engine::TemplateRef& original, const std::string& name, int count);
    void GiveBackOrDestroy(const Spawned& effect, std::string_view warning);

    std::map<std::string, engine::TemplateRef> poolPathResource;
    std::vector<Bar> diczbGO;
    bool isMapLoading = false;
    bool stopShowHealthBar = false;  // while the pause screen shows
};

}  // namespace Orvale
