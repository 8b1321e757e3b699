#include "debug/cheats/fast_play.h"

#include <limits>

#include "core/build_info.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "game/game_hub.h"

namespace Orvale {

namespace {

// What the developer has switched on. fast_play.h explains each value.
struct ConsoleSwitches {
    bool localConfig = false, cheatsSkills = false, cheatsRaycast = false, unhidesSkins = false;
    bool usesSavedMission = false;
    int damage = FastPlay::kUsualDamage, mission = 0;
};
engine::PerRun<ConsoleSwitches> consoleSwitches;

template <class T>
void SetSwitch(T ConsoleSwitches::*which, T value) {
    if (BuildInfo::AllowsCheats()) (*consoleSwitches).*which = value;
}

}  // namespace

bool FastPlay::localConfig() { return consoleSwitches->localConfig; }
void FastPlay::SetLocalConfig(bool on) { SetSwitch(&ConsoleSwitches::localConfig, on); }

bool FastPlay::IsCheatSkill() { return consoleSwitches->cheatsSkills; }
void FastPlay::SetIsCheatSkill(bool on) { SetSwitch(&ConsoleSwitches::cheatsSkills, on); }

bool FastPlay::IsCheatRaycast() { return consoleSwitches->cheatsRaycast; }
void FastPlay::SetIsCheatRaycast(bool on) { SetSwitch(&ConsoleSwitches::cheatsRaycast, on); }

int FastPlay::CheatDamage() { return consoleSwitches->damage; }
void FastPlay::SetCheatDamage(int mode) { SetSwitch(&ConsoleSwitches::damage, mode); }

std::optional<double> FastPlay::ForcedDamage() {
    // More than any health, but a hundredth of the largest double, so that factors don't make it infinite.
    constexpr double kDeadlyDamage = 1.7976930946807428e306;
    if (CheatDamage() == kDamageOfOne) return 1;
    if (CheatDamage() == kKillingDamage) return kDeadlyDamage;
    return std::nullopt;
}

bool FastPlay::UnhideSkin() { return consoleSwitches->unhidesSkins; }
void FastPlay::SetUnhideSkin(bool on) { SetSwitch(&ConsoleSwitches::unhidesSkins, on); }

// Nothing switches `usesSavedMission` on, so the mission never comes from the settings store.
int FastPlay::missionID() {
    if (consoleSwitches->usesSavedMission && GameHub::instance()->isUseCheat)
        SetMission(engine::SettingsStore::GetInt(CheatSaveMission, 0));
    return consoleSwitches->mission;
}
void FastPlay::SetMission(int id) { SetSwitch(&ConsoleSwitches::mission, id); }
void FastPlay::SetUseCheatSaveMission(bool on) { SetSwitch(&ConsoleSwitches::usesSavedMission, on); }

}  // namespace Orvale
