#include "debug/cheats/fast_play.h"

#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<bool> readsTablesLocally;
}

bool& FastPlay::localConfig() { return *readsTablesLocally; }

}  // namespace Orvale
