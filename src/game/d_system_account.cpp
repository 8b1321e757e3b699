#include "game/d_system.h"

#include "game/user_data.h"

namespace Orvale {

// The id by which the servers and the support know the player.
std::string DSystem::GetUserId() const { return userData->ggid.empty() ? userData->udid : userData->ggid; }

SubCheckLoadDataState& DSystem::checkingLoadDataState() {
    static engine::PerRun<SubCheckLoadDataState> state;
    return *state;
}

}  // namespace Orvale
