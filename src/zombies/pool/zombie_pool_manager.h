#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "terms/zombie_part.h"

namespace engine {
class Controller;
class SpawnPool;
}  // namespace engine

namespace Orvale {

class FastCollider;
class PlayerController;
class ZombieBase;
class ZombieEgg;
class ZombiePartDetectOnHit;
struct ZombieRecord;
enum class ZombieLivingState : int;
enum class ZombieModel : int;

// Owns every enemy of a battle: a template for each kind, the copies that are out, and all questions about
// where they are. Nobody else keeps a list of enemies. Unless an operation says otherwise it looks at the
// living ones, answers in the order in which they were spawned, and its limits are strict.
class ZombiePoolManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Zombie = engine::Ref<ZombieBase>;
    using List = std::vector<Zombie>;
    using Copy = engine::Ref<engine::SceneObject>;

    static const engine::Ref<ZombiePoolManager>& Instance();
    static int& PoolSize();

    // ---- Templates. The load goes on when they are all there.
    void LoadZombiePrefabs(std::vector<ZombieModel> allZbTypeInBattle, bool checkAvailable);
    void LoadZombiePrefab(const ZombieRecord& zombieRecord, bool checkAvailable);
    void LoadZombiePrefabCDN(ZombieModel zombieType, const std::string& bundleName,
                             const std::string& prefabName, bool checkAvailable);
    engine::Routine<> LoadAnimator(std::string bundleName, std::string animatorName);
    void ClearZombieBoss();  // those that this battle has no use for
    void ClearZombiePrefabsBattle();
    void UnloadZombieBundle(ZombieModel zombie);
    bool IsOverloadPool() const;

    std::map<std::string, engine::Ref<engine::Controller>> DicAnimators;

    // ---- Copies. Without `needInit` one is not listed, and no question finds it.
    Copy SpawnZombieType(ZombieModel zombieType, int zombieId, engine::Vec3 position, bool needInit,
                         double biasHealth, ZombieEgg* egg, int wave);
    Copy CacheZombieType(ZombieModel zombieType, int zombieId, engine::Vec3 position, bool needInit,
                         double biasHealth);
    void DeSpawnZombie(engine::SceneObject& transform);  // it stays active where it has parked itself
    void DeSpawnAllZombie();
    void DeSpawnAll();
    void ClearPool();
    void ClearOther();
    void KillAllActiveZombies(PlayerController* player);

    const List& Zombies();        // all that are out; both hold until the next call
    const List& ZombiesActive();  // those that have begun to act

    engine::Ref<engine::SpawnPool> Pool;  // also of what enemies throw
    List zombiesSpawned;                  // from their making to their despawn

    // ---- Who is there
    List GetLivingZombie() const;
    int NumOfActiveZombie() const;
    List GetWalkingZombieOnScene() const;
    std::map<ZombieModel, int> GetZombieOnScreen() const;
    std::map<ZombieModel, int> GetZombieAttackPlayer() const;

    // ---- Who is seen
    List GetZombieByState(ZombieLivingState state, engine::SceneObject& eye) const;
    List GetLivingZombieVisibleTo(engine::SceneObject& eye) const;
    List GetZbByDistance(engine::SceneObject& eye) const;  // the nearest first
    List FindZombiesNearPlayerByAngle(float angle, engine::SceneObject* eye) const;
    List FindZombiesNearPlayerByAngle(float angle, float distance, engine::SceneObject* eye,
                                      ZombiePart zombiePart) const;
    List FindZombiesNearCustomEyeByAngle(float angle, float distance, engine::SceneObject& eye) const;
    Zombie GetFarestZombie(engine::SceneObject& eye, float angle) const;
    Zombie FindZombieNearPlayerByAngle() const;  // under the aim, else the nearest to it
    Zombie FindHitZombie() const;
    List GetActiveZombieNearest(int count) const;

    // ---- Who is near. They are added to `result`.
    List GetZombieInRange(engine::Vec3 pos, float range, bool sameheigh = false, float diff_heigh = 0,
                          List result = {}) const;
    List GetZombieInHorizontalRange(engine::Vec3 pos, float range, List result = {}) const;
    List GetZombieInRangeByPart(engine::Vec3 pos, float range, ZombiePart zbPart, List result = {}) const;
    bool IsZombieNearThisPos(engine::Vec3 pos, float distance) const;
    Zombie FindZombieNearThisPos(engine::Vec3 pos, const ZombieBase* notthiszombie = nullptr) const;
    // From one enemy to the nearest that it has not touched yet. Holds until the next call.
    const std::vector<engine::Ref<ZombiePartDetectOnHit>>& GetListColliderLightning(
        const engine::Ref<ZombiePartDetectOnHit>& firstHit, int numberHit, float distance);

    std::vector<engine::Ref<FastCollider>> GetActiveFastColliders() const;
    const std::vector<engine::Ref<FastCollider>>& GetZombieFastColliders() const {
        return zombieFastColliders;
    }
    const std::vector<engine::Ref<FastCollider>>& GetEnvironmentFastColliders() const {
        return otherFastColliders;
    }

    // ---- How the bot judges its danger
    bool isIncomingDamageDangerous(float playerSafeHP, engine::Vec3 pos, double playerHP) const;
    bool isRageSafe(float gunDPS, bool isPowed, bool isGrenadeAvailable) const;
    float overwhelmingRatio(engine::Vec3 pos) const;
    double incomingDamage() const;
    bool isSafeToReload(engine::Vec3 pos, float reloadDuration) const;

    // ---- News for all
    void PlayerPositionChanged();
    void ZombieHearShot();
    void AllZombiesAngry();
    void ReselectTarget();

private:
    struct Original {
        engine::TemplateRef prefab;
        bool isFromBundle = false;
    };

    void OnCreate() override;
    engine::Routine<> LoadZombiePrefabsCoroutine(std::vector<ZombieModel> kinds, bool checkAvailable);
    engine::Routine<> reloadZombie(ZombieModel kind, std::string bundleName, std::string prefabName);
    bool NeedsTemplate(ZombieModel kind, bool checkAvailable);
    engine::Routine<bool> LoadKind(ZombieModel kind, bool checkAvailable);
    void Install(ZombieModel kind, engine::TemplateRef prefab, bool isFromBundle);
    void DropIfUnused(ZombieModel kind);

    template <class Condition>
    List Living(const Condition& holds, List result = {}) const;

    std::map<ZombieModel, Original> zombiePrefabs;
    List listZombies, listZombiesActive;
    std::vector<engine::Ref<ZombiePartDetectOnHit>> hitLightning;
    std::vector<engine::Ref<FastCollider>> zombieFastColliders, otherFastColliders;
};

}  // namespace Orvale
