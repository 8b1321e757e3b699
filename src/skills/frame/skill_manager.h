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

// Triggers the newer skills of a player's gun (docs/skills.md). The skin of the gun lists its skills, each
// with a chance and a cooldown. At each hit of the gun, SkillManager draws a random number for each skill and
// starts those that win. The live skills stay until the battle ends. For the older skills, see
// LaunchedSkills. Both name a skill by its DamageType.
class SkillManager {
public:
    enum class SkillOrigin { Glove, Gun, Drone };
    struct SkillInfo {  // an item that carries a skill
        SkillOrigin origin;
        std::string itemName;  // of a gun, such as "AK47"
        int skinId;
        bool hasOwned;  // whether the user owns the item
    };

    SkillManager();
    SkillManager(const SkillManager&) = delete;
    ~SkillManager();

    void Init(PlayerController* player);  // from then on, hits of this player trigger skills
    void Clear();                         // from then on, hits trigger nothing
    void InitStat(int skinIndex);         // reads the skills of the gun's skin
    // Loads the skills of a gun before the battle, so that nothing has to be loaded when a hit triggers them.
    void Load(const UpgradeWeaponRecord& gun);
    bool OnPlayerDead();  // true if a skill has saved the player from his death
    // Ends all skills and things of a player's double (a hologram) who leaves the battle. Skills that repeat
    // themselves (BaseSkill::GoesOn) start again at his first hit after he has come back.
    void PutAway();
    engine::Ref<BaseSkill> Live(DamageType skill) const;  // the live skill of this kind, if there is one

    // ---- At a hit
    // Draws a random number for the skill. If the skill wins, the result is true, and the cooldown begins.
    bool HasSkill(DamageType skill);
    void InitSkill(DamageType skill, const ZombieBehitEvent& hit);  // starts the skill if HasSkill is true
    // Ends the cooldown of a skill that has won but can't start, so that the next hit may trigger it.
    void FailToInitSkill(DamageType skill);

    // ---- The numbers of the present skin; 0 for a skill that it doesn't have
    int GetLevel(DamageType skill) const;       // nothing uses this at present
    float GetRate(DamageType skill) const;      // the chance that a hit triggers the skill, in per cent
    double GetDmgRate(DamageType skill) const;  // the factor for its damage
    float GetDelayMin(DamageType skill) const;  // the cooldown in seconds
    // Some skills have further numbers. The three above count as the elements 0 to 2, so the first further
    // number is element 3.
    float GetOtherValue(DamageType skill, int element) const;

    // ---- Sets: skills that the user could collect with several skins and gloves. The game has no such sets
    // any more. HasSkillSet is always false, so the lists stay empty, and GetUserSkillLevel is 0.
    static bool HasSkillSet(DamageType skill);
    static void AddGunIntoSet(DamageType skill, const std::string& gun, int skin);
    static void AddGloveIntoSet(DamageType skill, int glove);
    static DamageType GetSkillSetOfGun(const std::string& gun, int skin);  // Normal means none
    static DamageType GetSkillSetOfGlove(int glove);
    static int GetUserSkillLevel(DamageType skill);  // how many skins with this skill the user owns
    static std::vector<SkillInfo> GetItemInSkillSet(DamageType skill);
    // Each skill has several sets of numbers, which are called tiers (see SkillFamily). In spite of the name,
    // this is the index of the tier that the game plays: 2, the third one.
    static int GetSkillSet(DamageType) { return PlayedTier().value_or(2); }
    static std::optional<int>& PlayedTier();  // tests choose another tier for all skills here
    static void CheckSkillSetDelay(DamageType skill, float& delay);  // can change `delay`, the cooldown

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;
    std::unique_ptr<LaunchedSkills> launched;  // the older skills; null before Init

    // ---- The two skills Prism and BrutalBeast. Their numbers have columns of their own in the table of
    // skins. A skin has the skill if the first of the damage factors (XDamageRate) is above 0.
    float PrismXDamageRate = 0;
    // Seconds. The sum of the two values is the time from one prism to the next.
    float PrismDelayAppear = 0, PrismExistDur = 0;
    int PrismMaxTargetCount = 0;
    // The damage factors of the beast's first and second blow.
    float BrutalBeastXDamageRate = 0, BrutalBeastXDamageRate_Second = 0;
    float BrutalBeastStunDuration = 0, BrutalBeastDelayMin = 0;  // seconds of the stun, and of the cooldown

private:
    struct Values {  // see GetRate and the functions below it
        float rate = 0;
        double damageRate = 0;
        float delayMin = 0;
        std::vector<float> others;
    };

    void OnGunInitComplete(const OnGunInitCompleteEvent& event);
    void OnBattleEvent(const BattleEvent& event);
    void OnZbBehit(const ZombieBehitEvent& hit);  // called when an enemy has been hit
    void CheckAndInitSkills(const ZombieBehitEvent& hit);
    const Values& ValuesOf(DamageType skill) const;
    engine::Ref<BaseSkill> LoadPrefab(DamageType skill);        // the object in the skill's template, or null
    void LoadOtherValue(DamageType skill);                      // reads the numbers for GetOtherValue
    bool Start(DamageType skill, const ZombieBehitEvent& hit);  // false if the skill can't start now
    void Keep(const engine::Ref<BaseSkill>& skill);             // adds it to `initSkills`
    void DespawnAll();

    // ---- Prism and BrutalBeast. The first two functions tell whether the skill is triggered now. If so, its
    // cooldown begins.
    bool PrismSkill();
    bool BrutalBeastSkill();
    void InitPrism();
    void InitBrutalBeast();
    std::optional<engine::Vec3> GetPrismPos() const;  // no value if no place suits the prism
    engine::Ref<BaseSkill> SpawnSkinSkill(engine::Ref<engine::Template>& original, const std::string& name);
    void StartSkinSkill(BaseSkill& skill, DamageType kind);

    std::map<DamageType, engine::Ref<BaseSkill>> prefabs;  // the objects in the templates (see BaseSkill)
    // The templates of `prefabs`. This list keeps them loaded.
    std::vector<engine::Ref<engine::Template>> templates;
    bool isListening = false;  // whether the event handlers are added
    bool isArmed = false;      // whether hits trigger skills: from InitStat to the end of the battle
    std::vector<engine::Ref<BaseSkill>> initSkills;  // the live skills, and some that have ended already
    std::set<DamageType> waiting;         // the skills that PutAway has ended and the next hit starts again
    std::map<DamageType, Values> skills;  // the skills of the present skin
    std::map<DamageType, int> skillSetLevel;       // see GetLevel
    std::map<DamageType, float> skillTimerCounts;  // the game time at which the cooldown of each skill ends
    float prismCount = 0, brutalBeastCount = 0;    // the ends of the cooldowns of Prism and BrutalBeast
    // The templates of Prism and BrutalBeast, loaded when they are needed first.
    engine::Ref<engine::Template> basePrismObj, baseBrutalBeastObj;
};

}  // namespace Orvale
