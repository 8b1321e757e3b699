#pragma once

#include <map>

#include "skills/frame/launch_table.h"

namespace Orvale {

class HologramSkill;
class SkillItem;

// The older skills that a player's gun sets off, and those of their things that he holds for a battle. What
// comes and where stands in the launch table; here are the skills for which a row of it is not enough.
class LaunchedSkills {
public:
    using LaunchRef = std::shared_ptr<SkillLaunch>;

    explicit LaunchedSkills(PlayerController& player) : player(player) {}
    ~LaunchedSkills();

    void Launch(DamageType kind, ZombieBase* hit, engine::Vec3 hitPoint, double damage);
    engine::Ref<SkillItem> Held(DamageType kind) const;  // absent while there is none
    void TakeUpGun();  // makes ready what its skin holds, and puts away what it lacks
    void PutAway(DamageType kind);
    void PutInPlace();          // where he stands now
    void CheckHologramSkill();  // before the battle: when one of his two guns has it
    void BurstBloodMark(const ZombieBase& enemy);

private:
    LaunchRef MakeLaunch(DamageType kind, ZombieBase* target, engine::Vec3 hitPoint, double damage) const;
    void LaunchByTable(SkillLaunch& launch, ZombieBase* hit);
    void ShowBadge(DamageType kind, bool mainOnly = false) const;
    void MakeReady(DamageType kind, bool isWanted, const char* place);

    // ---- Those for which a row of the table is not enough
    void LaunchRain(SkillLaunch& launch);
    void LaunchBus(SkillLaunch& launch);
    void LaunchBombs(SkillLaunch& launch);
    void LaunchHands(SkillLaunch& launch);
    void LaunchBloodSeeker(SkillLaunch& launch);
    engine::Routine<> TakeBloodMarksOff(float after);
    void LaunchExterminatus(SkillLaunch& launch);

    PlayerController& player;
    std::map<DamageType, engine::Ref<SkillItem>> held;
    engine::Ref<HologramSkill> hologram;
    engine::RoutineHandle hands, bloodWindow;
    LaunchRef blood;
};

}  // namespace Orvale
