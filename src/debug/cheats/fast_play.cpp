#include "debug/cheats/fast_play.h"

#include "core/build_info.h"
#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<bool> readsTablesLocally;
engine::PerRun<bool> cheatsSkills;
}  // namespace

bool& FastPlay::localConfig() { return *readsTablesLocally; }

bool FastPlay::IsCheatSkill() { return cheatsSkills && BuildInfo::BuildFlavor != "live"; }
void FastPlay::SetIsCheatSkill(bool on) { cheatsSkills = on; }

}  // namespace Orvale
