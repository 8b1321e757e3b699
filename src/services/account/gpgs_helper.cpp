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
    if (delayInitFrameCounter == kNotScheduled) {
        delayInitFrameCounter = engine::Time::UnscaledNow() + 1;
    } else if (engine::Time::UnscaledNow() > delayInitFrameCounter) {
        delayInitFrameCounter = kDone;
        Init();
    }
}

// Not without a server, as there is no copy to look after. One failure is enough, and he is never signed in
// by itself again.
void GPGSHelper::Init() {
    constexpr auto kKey = GPGSManager::KEY_IGNORE_AUTO_LOGIN;
    if (!NetworkInfos::HasGameServer() || !DSystem::instance()->isNetworkAvailable() ||
        engine::SettingsStore::GetInt(kKey) > 0)
        return;
    GPGSManager::instance()->SignIn([](GPGSResult result) {
        if (result == GPGSResult::FAILED)
            engine::SettingsStore::SetInt(kKey, engine::SettingsStore::GetInt(kKey) + 1);
        else
            CloudSave::LookForCopy();
    });
}

// Whoever is still at the start of the game, before the first lesson, is asked there. Else he is asked on the
// map; after a lesson only if it hasn't asked him itself.
engine::Routine<> GPGSHelper::AskLoadDataWaiting(float waitTime) {
    bool isLeftToLesson = false;
    for (;; waitTime = 0.5f) {
        co_await engine::RealSeconds(waitTime);
        switch (DSystem::instance()->gameCurState) {
            case GameState::GAME_STATE_CHECK_SAVEGAME:
                if (!DSystem::instance()->goLangChoose || !DSystem::instance()->goLangChoose->IsActive())
                    co_return DetectVisibleDataAndAskLoad();
                break;
            case GameState::GAME_STATE_LOADING_MAP:
            case GameState::GAME_STATE_LOADING_SENCE:
            case GameState::GAME_STATE_ACTION_PHRASE:
                if (!std::exchange(isLeftToLesson, true))
                    CloudSave::Current().askLoadDataWhenDoneTutorial = true;
                break;
            case GameState::GAME_STATE_MAP:
                if (!isLeftToLesson || std::exchange(CloudSave::Current().askLoadDataWhenDoneTutorial, false))
                    CloudSave::OfferCopy();
                co_return;
            default:
                break;
        }
    }
}

void GPGSHelper::DetectVisibleDataAndAskLoad() {
    if (DSystem::instance()->gameCurState != GameState::GAME_STATE_CHECK_SAVEGAME) {
        CloudSave::Current().askLoadDataWhenDoneTutorial = true;
        return;
    }
    CloudSave::DetectDataOnCloudAndAskUser(
        [] {
            DMessageBox::instance()->Hide();
            CloudSave::Current().isConfirmedLoadData = true;
            CloudSave::QuickEnterGameByLoadDataFromCloud(false);
        },
        [] {
            engine::SettingsStore::SetInt(KEY_IGNORE_ASK_SYNC_DATA, 1);
            DMessageBox::instance()->Hide();
        });
}

}  // namespace Orvale
