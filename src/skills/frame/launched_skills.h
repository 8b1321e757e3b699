#pragma once

#include <map>

#include "skills/frame/launch_table.h"

namespace Orvale {

class HologramSkill;
class SkillItem;

// Launches the older skills of a player's gun (docs/skills.md). For most of them, a row of the launch table
// says what to do. This class also has functions for the skills that need more than a row.
//
// Some skills have a thing that the player *holds*: it appears when he takes up the gun, and stays beside him
// for the whole battle. A launch only sets it off. These are the ghost, the wind wall, and the dart of the
// skill Exterminatus. A heat wave and a phoenix are held from their first launch on.
class LaunchedSkills {
public:
    using LaunchRef = std::shared_ptr<SkillLaunch>;

    explicit LaunchedSkills(PlayerController& player) : player(player) {}
    ~LaunchedSkills();

    // Launches the skill `kind` after a shot. `hit` is the enemy whom the shot has hit; null if there is
    // none.
    void Launch(DamageType kind, ZombieBase* hit, engine::Vec3 hitPoint, double damage);
    engine::Ref<SkillItem> Held(DamageType kind) const;  // absent if the player holds no such thing
    void TakeUpGun();  // makes the held things of the present gun appear, and removes those of the last gun
    void PutAway(DamageType kind);  // removes a held thing
    void PutInPlace();              // moves the held things to where the player stands now
    // Call this before the battle. If one of the player's guns has the skill, he gets a HologramSkill, which
    // makes a double of him.
    void CheckHologramSkill();
    void BurstBloodMark(const ZombieBase& enemy);  // does nothing if BloodSeeker hasn't marked the enemy

private:
    LaunchRef MakeLaunch(DamageType kind, ZombieBase* target, engine::Vec3 hitPoint, double damage) const;
    void LaunchByTable(SkillLaunch& launch, ZombieBase* hit);  // as its row of the launch table says
    // Shows the skill's name on the HUD; with `mainOnly` not for the other players of a raid.
    void ShowBadge(DamageType kind, bool mainOnly = false) const;
    // Makes a held thing appear at the player's child object `place`, or removes the thing if the gun doesn't
    // have the skill (`isWanted` is false).
    void MakeReady(DamageType kind, bool isWanted, const char* place);

    // ---- Skills that need more than a row of the launch table
    void LaunchRain(SkillLaunch& launch);  // RainingArrow and Spartan
    void LaunchBus(SkillLaunch& launch);   // Bus1 and Bus2
    void LaunchBombs(SkillLaunch& launch);
    void LaunchHands(SkillLaunch& launch);  // HellBeckon
    void LaunchBloodSeeker(SkillLaunch& launch);
    engine::Routine<> TakeBloodMarksOff(float after);  // `after` is in seconds
    void LaunchExterminatus(SkillLaunch& launch);

    PlayerController& player;
    std::map<DamageType, engine::Ref<SkillItem>> held;
    engine::Ref<HologramSkill> hologram;
    engine::RoutineHandle hands;        // raises the hands of HellBeckon, one after another
    engine::RoutineHandle bloodWindow;  // waits for the end of BloodSeeker
    LaunchRef blood;                    // has the marks of BloodSeeker; null while the skill isn't running
};

}  // namespace Orvale
