#include "services/account/gpgs_manager.h"

#include "debug/harness/firebase_test_lab_controller.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/services/analytics.h"
#include "engine/services/games_service.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/game_ids.h"
#include "game/user_data.h"
#include "net/network_infos.h"

namespace Orvale {

using engine::GamesService;

namespace {

// SignOut stores this as the number of failed automatic sign-ins. Any number above 0 would do.
constexpr int kSignedOut = 10;

// Takes this install's id from the settings of the servers instead of the platform.
class KnownInstall : public engine::Attribution {
    std::string InstallId() const override { return NetworkInfos::Servers().installId; }
};

}  // namespace

// If the settings of the servers name an account or an install, these replace the platform's.
void GPGSManager::Init() {
    const ServerSettings& servers = NetworkInfos::Servers();
    if (!servers.account.empty()) {
        GamesService::Current().account = servers.account;
        GamesService::Current().name = servers.accountName;
    }
    if (!servers.installId.empty()) engine::Attribution::Replace(std::make_unique<KnownInstall>());
    IsGpgsReady = true;
}

// Writes the account into the player's save. `isSynchonized` means that this save and the account's copy in
// the cloud belong together. Another account has another copy.
void GPGSManager::TakeId(const std::string& id) {
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    if (id.empty()) return;
    if (id != user.ggid) user.isSynchonized = false;
    user.isLoginGoogle = true;
    user.ggid = id;
}

void GPGSManager::SignIn(GPGSSigninCallback onEnd) {
    engine::log::Info(engine::Format("--> google play games: start login on platform: {0}",
                                     DUtil::CurrentPlatformToString()));
    const bool isSilent = std::exchange(isFirstTime, false);
    // On the devices of a test lab nobody can answer a sign-in, so every sign-in succeeds.
    if (FirebaseTestLabController::IsRunning()) {
        engine::log::Info("--> game services: skip login");
        TakeId(NetworkInfos::Servers().account);
        engine::Timer::AfterReal(0, [onEnd] { onEnd(GPGSResult::SUCCESS); });
        return;
    }
    GamesService::Current().SignIn(isSilent, [this, onEnd](bool succeeded) {
        if (succeeded) TakeId(GetUserID());
        const GPGSResult result = succeeded ? GPGSResult::SUCCESS : GPGSResult::FAILED;
        engine::log::Info(engine::Format(
            "--> google play games: authentication complete, result = GPGSResult.{0}", result));
        onEnd(result);
    });
}

void GPGSManager::SignOut() {
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    engine::SettingsStore::SetInt(KEY_IGNORE_AUTO_LOGIN, kSignedOut);
    user.isLoginGoogle = false;
    user.isSynchonized = false;
    user.ggid.clear();
    GamesService::Current().SignOut();
}

bool GPGSManager::isSignedIn() const {
    const bool isSignedIn = IsGpgsReady && !GamesService::Current().UserId().empty();
    engine::log::Info(engine::Format("--> google play games: isSignedIn = {0}", isSignedIn));
    return isSignedIn;
}
std::string GPGSManager::GetUserID() const { return isSignedIn() ? GamesService::Current().UserId() : ""; }
std::string GPGSManager::GetUserName() const {
    return isSignedIn() ? GamesService::Current().UserName() : "";
}

}  // namespace Orvale
