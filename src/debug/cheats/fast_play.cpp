#include "debug/cheats/fast_play.h"

#include <limits>

#include "core/build_info.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "game/game_hub.h"

namespace Orvale {

namespace {

struct ConsoleSwitches {
    bool localConfig = false, cheatsSkills = false, cheatsRaycast = false, unhidesSkins = false;
    bool usesSavedMission = false;
    int damage = 1, mission = 0;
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
    if (CheatDamage() == 0) return 1;
    if (CheatDamage() == kKillingDamage) return 1.7976930946807428e306;
    return std::nullopt;
}

bool FastPlay::UnhideSkin() { return consoleSwitches->unhidesSkins; }
void FastPlay::SetUnhideSkin(bool on) { SetSwitch(&ConsoleSwitches::unhidesSkins, on); }

int FastPlay::missionID() {
    if (consoleSwitches->usesSavedMission && GameHub::instance()->isUseCheat)
        SetMission(engine::SettingsStore::GetInt(CheatSaveMission, 0));
    return consoleSwitches->mission;
}
void FastPlay::SetMission(int id) { SetSwitch(&ConsoleSwitches::mission, id); }
void FastPlay::SetUseCheatSaveMission(bool on) { SetSwitch(&ConsoleSwitches::usesSavedMission, on); }

}  // namespace Orvale
