#include "services/account/gpgs_helper.h"

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "net/network_infos.h"
#include "services/account/gpgs_manager.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(GPGSHelper, Init, CallPopupAskLoadData)

void GPGSHelper::OnFrame() {
    if (DSystem::instance()->isGameLogoShowing || delayInitFrameCounter == kDone) return;
    constexpr float kDelayAfterLogo = 1;  // seconds
    if (delayInitFrameCounter == kNotScheduled) {
        delayInitFrameCounter = engine::Time::UnscaledNow() + kDelayAfterLogo;
    } else if (engine::Time::UnscaledNow() > delayInitFrameCounter) {
        delayInitFrameCounter = kDone;
        Init();
    }
}

// Without a game server there is no copy of the save, so nobody needs to sign in. After one sign-in that
// fails, the game never signs the player in by itself again.
void GPGSHelper::Init() {
    constexpr auto kFailures = GPGSManager::KEY_IGNORE_AUTO_LOGIN;
    if (!NetworkInfos::HasGameServer() || !DSystem::instance()->isNetworkAvailable() ||
        engine::SettingsStore::GetInt(kFailures) > 0)
        return;
    GPGSManager::instance()->SignIn([](GPGSResult result) {
        if (result == GPGSResult::FAILED)
            engine::SettingsStore::SetInt(kFailures, engine::SettingsStore::GetInt(kFailures) + 1);
        else
            CloudSave::LookForCopy();
    });
}

// Where the player is when the copy is found decides who asks him:
// - At the start of the game, before the first battle: this class, when the language chooser is closed.
// - During the first battle: CloudSave, as soon as it sees `askLoadDataWhenDoneTutorial`.
// - On the map: this class. It also asks there if nobody has asked during a battle or a load.
engine::Routine<> GPGSHelper::AskLoadDataWaiting(float waitTime) {
    constexpr float kPeriod = 0.5f;  // seconds between two looks at the game's state
    bool isLeftToBattle = false;
    while (true) {
        co_await engine::RealSeconds(waitTime);
        waitTime = kPeriod;
        switch (DSystem::instance()->gameCurState) {
            case GameState::GAME_STATE_CHECK_SAVEGAME:  // the start of the game
                if (!DSystem::instance()->goLangChoose || !DSystem::instance()->goLangChoose->IsActive())
                    co_return DetectVisibleDataAndAskLoad();
                break;
            case GameState::GAME_STATE_LOADING_MAP:
            case GameState::GAME_STATE_LOADING_SENCE:
            case GameState::GAME_STATE_ACTION_PHRASE:  // the battle
                if (!std::exchange(isLeftToBattle, true))
                    CloudSave::Current().askLoadDataWhenDoneTutorial = true;
                break;
            case GameState::GAME_STATE_MAP: {
                // The flag is still set if nobody has asked the player during the battle.
                const bool hasNobodyAsked =
                    !isLeftToBattle || std::exchange(CloudSave::Current().askLoadDataWhenDoneTutorial, false);
                if (hasNobodyAsked) CloudSave::OfferCopy();
                co_return;
            }
            default:
                break;
        }
    }
}

// Detects nothing, in spite of its name: asks the player whether to load the copy. If he has already left the
// start of the game, the question is left to the first battle or the map.
void GPGSHelper::DetectVisibleDataAndAskLoad() {
    if (DSystem::instance()->gameCurState != GameState::GAME_STATE_CHECK_SAVEGAME) {
        CloudSave::Current().askLoadDataWhenDoneTutorial = true;
        return;
    }
    // The first callback is for the answer yes, and the second for no. The second also runs before the
    // question, so that a player who closes the game without an answer has declined.
    CloudSave::DetectDataOnCloudAndAskUser(
        [] {
            DMessageBox::instance()->Hide();
            CloudSave::Current().isConfirmedLoadData = true;  // for the message if the load is cancelled
            // The player has not been on the map yet, so the game doesn't have to close after the load.
            CloudSave::QuickEnterGameByLoadDataFromCloud(/*isInGame=*/false);
        },
        [] {
            engine::SettingsStore::SetInt(KEY_IGNORE_ASK_SYNC_DATA, 1);
            DMessageBox::instance()->Hide();
        });
}

}  // namespace Orvale
