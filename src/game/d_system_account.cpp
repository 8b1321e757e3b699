#include "game/d_system.h"

#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "services/account/gpgs_manager.h"
#include "ui/d_message_box.h"

namespace Orvale {

std::string DSystem::GetUserId() const { return userData->ggid.empty() ? userData->udid : userData->ggid; }

// There is no cloud yet: nothing to ask, and nothing arrives.
void DSystem::AskUserToSaveDataToCloud(const Action&, const Action& no) { no(); }

void DSystem::QuickSaveGameOnCloud(const std::function<void(bool)>& onEnd) {
    if (onEnd) onEnd(false);
}

void DSystem::QuickRemindUserSyncData(Action then) {
    GPGSManager::instance()->SignIn([this, then](bool succeeded) {
        if (succeeded || curSceneID == SceneID::Map)
            DMessageBox::instance()->ShowNotice(
                DUtil::GetString(5178), succeeded ? "Fail to connect to server" : DUtil::GetString(5222));
        if (!succeeded) then();
    });
}

SubCheckLoadDataState& DSystem::checkingLoadDataState() {
    static engine::PerRun<SubCheckLoadDataState> state;
    return *state;
}

// Offers the copy in the cloud that a sign-in has found during the first lesson. There is no cloud.
void DSystem::AskSyncDataAtTutorial() {}

}  // namespace Orvale
