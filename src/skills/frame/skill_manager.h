#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/vector.h"

namespace engine {
class Template;
}

namespace Orvale {

class BaseSkill;
class GunController;
class LaunchedSkills;
class PlayerController;
struct BattleEvent;
struct UpgradeWeaponRecord;
struct OnGunInitCompleteEvent;
struct ZombieBehitEvent;
enum class DamageType : int;

// The skills that a player's gun can trigger. It reads them from the gun's skin, rolls them at each hit of a
// bullet, and keeps those that came until the battle ends.
class SkillManager {
public:
    enum class SkillOrigin { Glove, Gun, Drone };
    struct SkillInfo {
        SkillOrigin origin;
        std::string itemName;
        int skinId;
        bool hasOwned;
    };

    SkillManager();
    SkillManager(const SkillManager&) = delete;
    ~SkillManager();

    void Init(PlayerController* player);  // listens from now on
    void Clear();
    void InitStat(int skinIndex);
    void Load(const UpgradeWeaponRecord& gun);  // what a gun in his other hand may set off
    bool OnPlayerDead();                        // true when a skill has saved him
    void PutAway();  // all that he holds and has running; what goes on by itself comes back with his next hit
    engine::Ref<BaseSkill> Live(DamageType skill) const;  // absent while there is none

    // ---- The roll
    bool HasSkill(DamageType skill);
    void InitSkill(DamageType skill, const ZombieBehitEvent& hit);
    void FailToInitSkill(DamageType skill);  // the next hit may bring it again

    // ---- Of the current skin; 0 for a skill that it lacks.
    int GetLevel(DamageType skill) const;
    float GetRate(DamageType skill) const;  // percent
    double GetDmgRate(DamageType skill) const;
    float GetDelayMin(DamageType skill) const;
    // The skin's row tells rate, damage rate and delay of a skill, and then its other values: `element` is 3
    // for the first of those.
    float GetOtherValue(DamageType skill, int element) const;

    // ---- Which skins and gloves carry a skill of the newer generation; skills without a row in
    // ConfigSkillSet are left out.
    static bool HasSkillSet(DamageType skill);
    static void AddGunIntoSet(DamageType skill, const std::string& gun, int skin);
    static void AddGloveIntoSet(DamageType skill, int glove);
    static DamageType GetSkillSetOfGun(const std::string& gun, int skin);  // Normal for none
    static DamageType GetSkillSetOfGlove(int glove);
    static int GetUserSkillLevel(DamageType skill);
    static std::vector<SkillInfo> GetItemInSkillSet(DamageType skill);
    static int GetSkillSet(DamageType) { return PlayedTier().value_or(2); }
    static std::optional<int>& PlayedTier();  // of every skill, in tests
    static void CheckSkillSetDelay(DamageType skill, float& delay);

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;
    std::unique_ptr<LaunchedSkills> launched;  // of the older kind; from Init on

    // Prism and beasts, whose numbers have columns of their own in a skin's row. Each is off unless its
    // damage rate is above 0.
    float PrismXDamageRate = 0, PrismDelayAppear = 0, PrismExistDur = 0;
    int PrismMaxTargetCount = 0;
    float BrutalBeastXDamageRate = 0, BrutalBeastXDamageRate_Second = 0;
    float BrutalBeastStunDuration = 0, BrutalBeastDelayMin = 0;

private:
    struct Values {
        float rate = 0;
        double damageRate = 0;
        float delayMin = 0;
        std::vector<float> others;
    };

    void OnGunInitComplete(const OnGunInitCompleteEvent& event);
    void OnBattleEvent(const BattleEvent& event);
    void OnZbBehit(const ZombieBehitEvent& hit);
    void CheckAndInitSkills(const ZombieBehitEvent& hit);
    const Values& ValuesOf(DamageType skill) const;
    engine::Ref<BaseSkill> LoadPrefab(DamageType skill);
    void LoadOtherValue(DamageType skill);
    bool Start(DamageType skill, const ZombieBehitEvent& hit);  // false when it refuses
    void Keep(const engine::Ref<BaseSkill>& skill);
    void DespawnAll();

    bool PrismSkill();
    bool BrutalBeastSkill();
    void InitPrism();
    void InitBrutalBeast();
    std::optional<engine::Vec3> GetPrismPos() const;
    engine::Ref<BaseSkill> SpawnSkinSkill(engine::Ref<engine::Template>& original, const std::string& name);
    void StartSkinSkill(BaseSkill& skill, DamageType kind);

    std::map<DamageType, engine::Ref<BaseSkill>> prefabs;
    std::vector<engine::Ref<engine::Template>> templates;  // which hold them
    bool isListening = false;
    bool isArmed = false;  // from a gun's set-up to the battle's end
    std::vector<engine::Ref<BaseSkill>> initSkills;
    std::set<DamageType> waiting;  // put away, and due without a roll
    std::map<DamageType, Values> skills;
    std::map<DamageType, int> skillSetLevel;
    std::map<DamageType, float> skillTimerCounts;  // the game time before which each can't come again
    float prismCount = 0, brutalBeastCount = 0;
    engine::Ref<engine::Template> basePrismObj, baseBrutalBeastObj;
};

}  // namespace Orvale
