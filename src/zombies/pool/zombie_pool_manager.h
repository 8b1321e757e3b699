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

// Owns all enemies of a battle. For each kind it has a template, and it makes, lists and takes back the
// copies that fight. Guns, skills and the bot ask this class where the enemies are, and keep no lists of
// their own.
//
// Unless its comment says otherwise, a function looks only at living enemies, lists them in the order in
// which they were spawned, and leaves out an enemy whose distance is exactly the limit. Distances are in
// metres, and angles in degrees.
class ZombiePoolManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Zombie = engine::Ref<ZombieBase>;
    using List = std::vector<Zombie>;
    using Copy = engine::Ref<engine::SceneObject>;

    static const engine::Ref<ZombiePoolManager>& Instance();
    static int& PoolSize();  // the number of templates that IsOverloadPool allows; a cheat changes it

    // ---- Templates (zombie_pool_templates.cpp). With `checkAvailable`, kinds that this battle doesn't need
    // are left out.
    //
    // Loads the templates in several frames. Then the loading page goes on, or reports what is missing.
    void LoadZombiePrefabs(std::vector<ZombieModel> allZbTypeInBattle, bool checkAvailable);
    // LoadZombiePrefab loads a template that is built in, LoadZombiePrefabCDN one that comes from a bundle.
    void LoadZombiePrefab(const ZombieRecord& zombieRecord, bool checkAvailable);
    void LoadZombiePrefabCDN(ZombieModel zombieType, const std::string& bundleName,
                             const std::string& prefabName, bool checkAvailable);
    engine::Routine<> LoadAnimator(std::string bundleName, std::string animatorName);  // for DicAnimators
    void ClearZombieBoss();           // drops the templates of bosses that this battle doesn't need
    void ClearZombiePrefabsBattle();  // drops all templates that this battle doesn't need
    void UnloadZombieBundle(ZombieModel zombie);
    bool IsOverloadPool() const;  // whether there are more templates than PoolSize allows

    // Animation controllers that several kinds of enemies share, by the controller's name.
    std::map<std::string, engine::Ref<engine::Controller>> DicAnimators;

    // ---- Copies. `zombieId` is a row of the enemy table, and `biasHealth` a factor for the enemy's health.
    // `egg` is ignored, and `wave` counts from 0. If `needInit` is false, the copy isn't prepared for a
    // fight, and only Zombies() lists it.
    Copy SpawnZombieType(ZombieModel zombieType, int zombieId, engine::Vec3 position, bool needInit,
                         double biasHealth, ZombieEgg* egg, int wave);
    // The same, for an enemy of the first wave. Only tests call this.
    Copy CacheZombieType(ZombieModel zombieType, int zombieId, engine::Vec3 position, bool needInit,
                         double biasHealth);
    // Puts one copy back into the pool, without switching its object off.
    void DeSpawnZombie(engine::SceneObject& transform);
    void DeSpawnAllZombie();                              // puts all copies back into the pool
    void DeSpawnAll();                                    // destroys all copies that are in use
    void ClearPool();                                     // destroys all copies, and calls ClearOther
    void ClearOther();                                    // destroys poison that enemies have thrown
    void KillAllActiveZombies(PlayerController* player);  // the kills count for `player`

    const List& Zombies();        // all enemies in use, also dead ones; valid until the next call
    const List& ZombiesActive();  // enemies that have begun to act, also dead ones; valid until the next call

    engine::Ref<engine::SpawnPool> Pool;  // also has the things that enemies throw
    List zombiesSpawned;                  // all enemies in use that were made with `needInit`

    // ---- Who is there
    List GetLivingZombie() const;
    int NumOfActiveZombie() const;                             // counts living enemies, unlike ZombiesActive
    List GetWalkingZombieOnScene() const;                      // only kinds of the class ZombieWalkingBase
    std::map<ZombieModel, int> GetZombieOnScreen() const;      // how many of each kind, also out of sight
    std::map<ZombieModel, int> GetZombieAttackPlayer() const;  // how many of each kind attack the player

    // ---- Who is seen. An enemy is seen from `eye` if no wall is between them.
    List GetZombieByState(ZombieLivingState state, engine::SceneObject& eye) const;
    List GetLivingZombieVisibleTo(engine::SceneObject& eye) const;
    List GetZbByDistance(engine::SceneObject& eye) const;  // the nearest first
    // Enemies whose head is at most `angle` away from the direction in which the main camera looks. If `eye`
    // isn't null, they must also be seen from there, and be nearer to it than 250 metres.
    List FindZombiesNearPlayerByAngle(float angle, engine::SceneObject* eye) const;
    // The same, but the limit is `distance` instead of 250 metres, and is measured to the given part.
    List FindZombiesNearPlayerByAngle(float angle, float distance, engine::SceneObject* eye,
                                      ZombiePart zombiePart) const;
    // Here `angle` is measured from the direction in which `eye` looks.
    List FindZombiesNearCustomEyeByAngle(float angle, float distance, engine::SceneObject& eye) const;
    // The farthest enemy that FindZombiesNearPlayerByAngle(angle, &eye) finds, or null.
    Zombie GetFarestZombie(engine::SceneObject& eye, float angle) const;
    // The enemy at whom the player aims. If he aims at nobody, the enemy who is nearest to his aim.
    Zombie FindZombieNearPlayerByAngle() const;
    Zombie FindHitZombie() const;  // the enemy whom a shot would hit now, or null
    // At most `count` enemies whom the player can see, the nearest first. Bosses are left out.
    List GetActiveZombieNearest(int count) const;

    // ---- Who is near. The enemies are added to `result`.
    // With `sameheigh`, an enemy may be at most `diff_heigh` higher or lower than `pos`.
    List GetZombieInRange(engine::Vec3 pos, float range, bool sameheigh = false, float diff_heigh = 0,
                          List result = {}) const;
    List GetZombieInHorizontalRange(engine::Vec3 pos, float range, List result = {}) const;  // at any height
    List GetZombieInRangeByPart(engine::Vec3 pos, float range, ZombiePart zbPart, List result = {}) const;
    bool IsZombieNearThisPos(engine::Vec3 pos, float distance) const;
    // The nearest enemy except `notthiszombie`, however far away, or null.
    Zombie FindZombieNearThisPos(engine::Vec3 pos, const ZombieBase* notthiszombie = nullptr) const;
    // The path of a lightning that jumps from enemy to enemy, each time to the nearest one that it hasn't
    // struck yet. It strikes at most `numberHit` enemies, and each jump is shorter than `distance`. The list
    // is valid until the next call.
    const std::vector<engine::Ref<ZombiePartDetectOnHit>>& GetListColliderLightning(
        const engine::Ref<ZombiePartDetectOnHit>& firstHit, int numberHit, float distance);

    // The shapes that shots test, of all enemies in the scene. No scene fills the two lists below.
    std::vector<engine::Ref<FastCollider>> GetActiveFastColliders() const;
    const std::vector<engine::Ref<FastCollider>>& GetZombieFastColliders() const {
        return zombieFastColliders;
    }
    const std::vector<engine::Ref<FastCollider>>& GetEnvironmentFastColliders() const {
        return otherFastColliders;
    }

    // ---- How the bot judges the danger for a player at `pos`
    // Whether the next hits could leave the player with `playerSafeHP` or less.
    bool isIncomingDamageDangerous(float playerSafeHP, engine::Vec3 pos, double playerHP) const;
    // Whether he should use his rage now. `gunDPS` is his damage per second, and `isPowed` means that he is
    // in a rage already. The bot doesn't ask this yet.
    bool isRageSafe(float gunDPS, bool isPowed, bool isGrenadeAvailable) const;
    // Grows with the number of enemies, and as they come near.
    float overwhelmingRatio(engine::Vec3 pos) const;
    double incomingDamage() const;  // the damage of the strongest enemy who attacks the player
    // Whether the player can reload, which takes `reloadDuration` seconds, before an enemy reaches him.
    bool isSafeToReload(engine::Vec3 pos, float reloadDuration) const;

    // ---- Messages to all enemies
    void PlayerPositionChanged();  // enemies choose a new place from which to attack
    void ZombieHearShot();         // the player has fired
    void AllZombiesAngry();        // the howl of a singer (ZombieSinger) makes all enemies faster
    void ReselectTarget();         // all enemies choose their target again

private:
    struct Original {  // a template
        engine::TemplateRef prefab;
        bool isFromBundle = false;
    };

    void OnCreate() override;
    engine::Routine<> LoadZombiePrefabsCoroutine(std::vector<ZombieModel> kinds, bool checkAvailable);
    // The second try to load a template from a bundle.
    engine::Routine<> reloadZombie(ZombieModel kind, std::string bundleName, std::string prefabName);
    bool NeedsTemplate(ZombieModel kind, bool checkAvailable);
    engine::Routine<bool> LoadKind(ZombieModel kind, bool checkAvailable);
    // Makes `prefab` the template of this kind.
    void Install(ZombieModel kind, engine::TemplateRef prefab, bool isFromBundle);
    void DropIfUnused(ZombieModel kind);

    // Adds the living enemies that meet the condition to `result`.
    template <class Condition>
    List Living(const Condition& holds, List result = {}) const;

    std::map<ZombieModel, Original> zombiePrefabs;
    List listZombies, listZombiesActive;  // what Zombies and ZombiesActive have given
    std::vector<engine::Ref<ZombiePartDetectOnHit>> hitLightning;  // what GetListColliderLightning has given
    std::vector<engine::Ref<FastCollider>> zombieFastColliders, otherFastColliders;
};

}  // namespace Orvale
