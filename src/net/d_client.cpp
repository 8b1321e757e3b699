#include "net/d_client.h"

#include <algorithm>

#include "engine/data/settings_store.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"
#include "game/user_data.h"
#include "net/game_server_commands.h"
#include "net/messages/backupDataResponse.pb.h"
#include "net/messages/command.pb.h"
#include "net/messages/loadDataResponse.pb.h"
#include "net/user_management.h"
#include "services/account/gpgs_manager.h"

namespace Orvale {

void DClient::LoadUserData(Ended onEnd) {
    const DSystem& game = *DSystem::instance();
    // `ggid` is the player's id at the games service. The save keeps it until the player signs out.
    if (!game.isNetworkAvailable() || !GPGSManager::instance()->isSignedIn() || game.userData->ggid.empty())
        return onEnd(kFailed);
    LoadDataCommand(game.userData->ggid).SendCommand([onEnd](int code, const LoadDataResponse& answer) {
        const bool hasCopy = code == HttpCommands::kAnswered && answer.retcode() == SUCCESS;
        const auto pack = hasCopy ? DataPack::Parse(answer.userdata()) : std::nullopt;
        if (!pack) return onEnd(kFailed);
        pack->UnPack();  // replaces the save of this device
        DSystem::instance()->IsNewRegisterUser = false;
        onEnd(kDone);
    });
}

void DClient::SaveUserData(Ended onEnd) {
    const DSystem& game = *DSystem::instance();
    // A frozen settings store writes nothing to the disk. After the next start, the game wouldn't know that
    // this device has sent the copy.
    if (!game.isNetworkAvailable() || !game.isDataLoadOK || game.userData->ggid.empty() ||
        engine::SettingsStore::IsFrozen())
        return onEnd(kFailed);
    const std::string id = game.userData->ggid;
    // Each copy needs a higher number than the copy that it replaces, which may come from another device.
    UserManagement::SetLocalVersion(
        std::max(UserManagement::GetLocalVersion(), CloudSave::Current().versionOnCloud));
    BackupDataCommand(id, DataPack::Pack().ToJson())
        .SendCommand([onEnd, id](int code, const BackupDataResponse& answer) {
            if (code != HttpCommands::kAnswered || answer.retcode() != SUCCESS) return onEnd(kFailed);
            UserManagement::IncreaseLocalVersion();
            DSystem& game = *DSystem::instance();
            const bool isSamePlayer = game.userData->ggid == id;  // the player may have signed out since then
            if (isSamePlayer && !game.userData->isSynchonized) {
                game.userData->isSynchonized = true;
                game.SaveGameLocal();
            }
            onEnd(kDone);
        });
}

}  // namespace Orvale
