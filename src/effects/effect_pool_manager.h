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

// The pool of effects: the whole battle takes its short-lived objects from here (effects, texts, health bars)
// and gives them back. The pool keeps the templates and their copies until the game ends.
class EffectPoolManager final : public SingletonMono<EffectPoolManager> {
    DESCRIBED(SingletonMono)
public:
    using Spawned = engine::Ref<engine::SceneObject>;

    engine::SpawnPool& pool();

    // ---- Spawning. The result is absent if there is no such template. With `gunBundle`, the template is
    // first looked for in the bundle of that gun.
    Spawned SpawnEff(const std::string& path, std::string_view gunBundle = {});
    Spawned SpawnEff(const engine::TemplateRef& original);
    Spawned SpawnEffAt(const std::string& path, engine::Vec3 position, float scale = 1);
    // Finds the template by its id in ConfigEff. `parent` can be null.
    Spawned SpawnFx(EffectID id, engine::SceneObject* parent, engine::Vec3 position);

    // ---- Giving back. An object that isn't of this pool is destroyed, with a warning.
    void DeSpawnEff(const Spawned& effect);
    void DeSpawnPhyscEff(const Spawned& effect);  // does the same as DeSpawnEff
    // Give the copy back after some seconds ("unscaled": real seconds, even in slow motion). If the copy goes
    // back earlier, the timer stops, so that it can't end the copy's next use.
    engine::Subscription DeSpawnEffByTime(const Spawned& effect, float seconds);
    engine::Subscription DeSpawnEffByUnscaledTime(const Spawned& effect, float seconds);
    void DeSpawnAllArrow();  // removes all arrows that stick in the scenery

    // ---- Making copies before they are needed, so that the first use doesn't have to load anything. If
    // memory is short after a battle, only the copies of `permanent` templates stay.
    void InitEff(const std::string& path, int count, bool permanent);
    void InitEff(const engine::TemplateRef& original, int count, bool permanent);  // ignores `permanent`
    void InitOneTime(const std::string& path, int count);  // does nothing if the template is known already
    void InitOneTime(const engine::TemplateRef& original, int count);
    // Makes copies of `original` and registers it under `path`. A template that is registered there already
    // is used instead.
    void AddToPool(const engine::TemplateRef& original, const std::string& path, int count);
    void InitAllResource();  // makes copies of health bars, notices and all effects of ConfigEff
    std::set<std::string> prefabDontDestroy;  // the names of all permanent templates

    static EffectID GetEffectIDOnHitZb(ZombieBase& zombie);  // the blood of a hit or a death
    // Each blood effect exists for fast, medium and slow devices, with ids in this order. `high` is the id
    // for fast devices; the result is the id for this device. In countries where gore is not allowed, the
    // result is green blood.
    static EffectID ForThisDevice(EffectID high);

    // ---- Health bars. Each object has one HealthBar, which GetHPBarByGo makes if there is none yet. `value`
    // goes from 0 for an empty bar to 1 for a full one; a negative value shows nothing.
    void ShowHPBarZB(engine::SceneObject& owner, float value, ShowHPType type);
    void HideHPBarZB(engine::SceneObject& owner, bool force);  // see HealthBar::HideAll
    engine::Ref<HealthBar> GetHPBarByGo(engine::SceneObject& owner);
    void ScaleAllHealthBars(float scale);
    void RemoveBar(const Spawned& owner);  // forgets which bar the object has
    std::vector<engine::Ref<HealthBar>> GetAllHealthBarIsActive() const;

    // ---- Bullet holes in menu screens ("Hold" stands for "hole"). The first function shows a hole that the
    // caller has spawned. The second function spawns a hole and shows it after `delay` seconds.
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
    void DeSpawnStranger(const Spawned& effect);  // for an object that this pool hasn't spawned
    engine::TemplateRef TemplateOf(const std::string& path, std::string_view gunBundle = {});
    void Prewarm(const engine::TemplateRef& original, const std::string& name, int count);
    void GiveBackOrDestroy(const Spawned& effect, std::string_view warning);

    std::map<std::string, engine::TemplateRef> poolPathResource;  // the known templates, by path
    std::vector<Bar> diczbGO;                                     // the health bars of this battle
    bool isMapLoading = false;       // whether the scene that is loading is the world map
    bool stopShowHealthBar = false;  // whether the pause screen is open
};

}  // namespace Orvale
