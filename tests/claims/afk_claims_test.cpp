// The rewards for time away.
#include <gtest/gtest.h>

#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/afk/afk_rewards.h"
#include "shop/server_config_manager.h"
#include "tests/claims/claims.h"

namespace Orvale::test {
namespace {

// Counts what still waits to be claimed; the cash itself is already in the state that ClaimRun
// compares.
std::string PiledUp() {
    return engine::Format("{0} kinds piled up", AFKRewards::GetCurrentRewards().size());
}

std::vector<Claim> AwayClaims() {
    return {{.name = "Money",
             .setUp = [] {
                 // Counts back from the server's time, so the game sees 101 minutes away whatever
                 // the device's clock says.
                 DSystem::instance()->userData->SetAFKStartTime(ServerConfigManager::instance()->lServerTime() - 101 * engine::TimeSpan::kMinute);
             },
             .reach = "call AFKIcon.Show\nwait 1 seconds\ntap AFKReward\nwait 1 seconds",
             .button = "_btnClaim",
             .holdings = PiledUp}};
}

CLAIMS(Away, AwayClaims());

}  // namespace
}  // namespace Orvale::test
