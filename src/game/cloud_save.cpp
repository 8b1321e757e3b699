#include "game/cloud_save.h"

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/save/data_pack.h"
#include "game/save/stored_value.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "net/d_client.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/loadDataResponse.pb.h"
#include "net/user_management.h"
#include "services/account/gpgs_helper.h"
#include "services/account/gpgs_manager.h"
#include "shop/offer_popups.h"
#include "terms/shared_text.h"
#include "tutorial/battle_hold.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/loss_question.h"
#include "ui/popup_controller.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {

// Texts for the player.
constexpr int kServerAway = 31101, kSignedIn = 31105;
constexpr int kSaved = 5863, kNotSaved = 5497, kNotSavedSignInFirst = 5227, kSaveCancelled = 31103;
constexpr int kLoaded = 5210, kNotLoaded = 5229, kNotLoadedSignInFirst = 5228, kLoadCancelled = 31102;
// kAskToLoadKnown is for a copy that the game has read, and kAskToLoad for one that it hasn't.
constexpr int kAskToSave = 101920, kAskToLoad = 5213, kAskToLoadKnown = 101922;

// How long the game relies on what it last read from the cloud, and the pause after a failed backup.
constexpr float kCopyIsKnownFor = 60, kTriesAgainAfter = 60;  // seconds

// The Outbreak is a second game with many values of its own. Space::Normal says that it has none for these
// keys.

// 1 when the player has declined to load the copy that is in the cloud now.
constexpr StoredInt kHasRefused{{GPGSHelper::KEY_IGNORE_ASK_SYNC_DATA, Space::Normal}};
// 1 while this save has a change that the cloud lacks. It is stored, so that the next start sends the change.
constexpr StoredInt kIsBackupDue{{"backup_due", Space::Normal}};

engine::PerRun<CloudSave> theCloudSave;

void Notice(int text, CloudSave::Action then = {}, bool hasCloseButton = true) {
    const auto close = [then] {
        DMessageBox::instance()->Hide();
        if (then) then();
    };
    DMessageBox::instance()->Show({.type = DMessageType::OKBtnOnly,
                                   .title = DMessageBox::NoticeTitle(),
                                   .caption = DUtil::GetString(text),
                                   .yesAction = close,
                                   .noAction = close,
                                   .showCloseBtn = hasCloseButton});
}

// While this box is shown, the player can't open anything else. It stays until the server has answered.
void ShowWaitingBox() {
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kPleaseWait));
}

// Asks with a yes and a no. `isClickPlay` lets labels use the player's language from here on.
void Question(int text, CloudSave::Action yes, CloudSave::Action no) {
    DSystem::instance()->isClickPlay = true;
    DMessageBox::instance()->Show({.type = DMessageType::Question,
                                   .title = DMessageBox::NoticeTitle(),
                                   .caption = DUtil::GetString(text),
                                   .yesAction = std::move(yes),
                                   .noAction = std::move(no),
                                   .showCloseBtn = true});
}

void EnterMap() {
    DSystem& game = *DSystem::instance();
    if (game.goLangChoose) game.goLangChoose->Destroy();
    game.isClickPlay = true;
    game.SwitchState(GameState::GAME_STATE_LOADING_MAP);
}

void AskForCopy(std::function<void(int code, const LoadDataResponse&)> onAnswer) {
    LoadDataCommand(DSystem::instance()->userData->ggid).SendCommand(std::move(onAnswer));
}

void LogBackup(int code) {
    engine::log::Info(code == DClient::kDone ? "[SUCCESS] Save UserData By Google."
                                             : "[FAILED] Save UserData By Google.");
}

bool IsOnMap() { return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP; }
bool IsBattleOn() {
    const DSystem& game = *DSystem::instance();
    return game.gameCurState == GameState::GAME_STATE_ACTION_PHRASE && game.isGameStarted &&
           !game.isGameEnded;
}

// Waits until a copy is found while the first battle (the lesson) runs. The battle then stands still until
// the player has chosen. If he reaches the map first, GPGSHelper offers the copy there.
engine::Routine<> OfferCopyInLesson() {
    co_await engine::RealSeconds(0.5f);
    if (!IsOnMap()) {
        // `askLoadDataWhenDoneTutorial` becomes true when a copy is found.
        co_await engine::Until(
            [] { return IsOnMap() || (IsBattleOn() && CloudSave::Current().askLoadDataWhenDoneTutorial); });
        if (IsOnMap()) co_return;
    }
    const bool isCopyFound = std::exchange(CloudSave::Current().askLoadDataWhenDoneTutorial, false);
    if (!isCopyFound) co_return;
    BattleHold hold;
    hold.SetTimeScale(0);
    hold.LockCamera();
    CloudSave::Current().hasChosen = false;
    Question(
        kAskToLoadKnown,
        [] {
            ShowWaitingBox();
            // If the load fails, the copy is offered again on the map.
            CloudSave::QuickEnterGameByLoadDataFromCloud(
                /*isInGame=*/true, [] { CloudSave::Current().askLoadDataWhenDoneTutorial = true; });
        },
        [] { DMessageBox::instance()->Hide(); });
    // After a load the settings store stays frozen until the game closes, so this battle doesn't go on.
    co_await engine::Until(
        [] { return !DMessageBox::instance()->IsMessageBoxShowing() && !engine::SettingsStore::IsFrozen(); });
    if (!CloudSave::Current().hasChosen) CloudSave::RefuseCopy();
}

// The player has chosen to save or to load. If that fails, he is asked again, so an earlier refusal is
// forgotten.
void NoteChoice() {
    CloudSave::Current().hasChosen = true;
    kHasRefused.Set(0);
}

// Runs while the popup with both saves is open. A player who closes the popup without a choice keeps this
// device's save.
engine::Routine<> RefuseUnlessChosen() {
    CloudSave::Current().hasChosen = false;
    co_await engine::NextFrame();
    co_await engine::Until([] { return !Popup_SyncDataView::Live(); });
    if (!CloudSave::Current().hasChosen) CloudSave::RefuseCopy();
}

}  // namespace

CloudSave& CloudSave::Current() { return *theCloudSave; }

// ---- What the copy holds

void CloudSave::QuickRemindUserSyncData(Action then) {
    ShowWaitingBox();
    const auto show = [then] {
        DMessageBox::instance()->Hide();
        GUIManager::instance()->ShowView<Popup_SyncDataView>();
        if (then) then();
    };
    if (GPGSManager::instance()->isSignedIn())
        return AskForCopy([show](int code, const LoadDataResponse& answer) {
            if (code != HttpCommands::kAnswered) return Notice(kServerAway);  // without `then`
            HandleResponseAskUserData(code, answer);
            show();
        });
    GPGSManager::instance()->SignIn([then, show](GPGSResult result) {
        if (result == GPGSResult::SUCCESS)
            return AskForCopy([show](int code, const LoadDataResponse& answer) {
                HandleResponseAskUserData(code, answer);
                show();
            });
        DMessageBox::instance()->Hide();
        if (DSystem::instance()->curSceneID == SceneID::Map) Notice(SharedText::kSignInFailed);
        if (then) then();
    });
}

void CloudSave::HandleResponseAskUserData(int code, const LoadDataResponse& answer) {
    CloudSave& cloud = Current();
    cloud.crtPowerOnCloud = -1;
    cloud.crtGoldOnCloud = cloud.crtCashOnCloud = -1;
    cloud.versionOnCloud = 0;
    if (code != HttpCommands::kAnswered) return;
    if (answer.retcode() != SUCCESS)  // a code of the server, not a CheckSaveLoadResult
        return engine::log::Warning("POST: Response success; Result: No data on cloud");
    const auto pack = DataPack::Parse(answer.userdata());
    if (!pack) return;
    cloud.crtPowerOnCloud = pack->Power();
    cloud.crtGoldOnCloud = pack->Gold();
    cloud.crtCashOnCloud = pack->Cash();
    cloud.versionOnCloud = pack->Version();
    cloud.markOnCloud = pack->Mark();
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const bool isFromHere = pack->IsFromHere(), wasInStep = user.isSynchonized;
    const bool isNewFromOtherDevice = !isFromHere && cloud.markOnCloud != UserManagement::GetKnownCopy();
    if (isNewFromOtherDevice) {
        user.isSynchonized = false;
        kHasRefused.Set(0);
    }
    // If the copy is what this device sent last, the two saves are in step. The game may not know that yet,
    // because the server's answer to that backup can have been lost.
    if (isFromHere && pack->Version() >= UserManagement::GetLocalVersion() && !kHasRefused.Get())
        user.isSynchonized = true;
    if (user.isSynchonized != wasInStep) DSystem::instance()->SaveGameLocal();
    engine::log::Warning(engine::Format("POST: Response success; Result: {0}-{1}", cloud.crtGoldOnCloud,
                                        cloud.crtCashOnCloud));
}

// ---- Backups that the player doesn't ask for

void CloudSave::BackUp() {
    if (DSystem::instance()->userData->ggid.empty()) return;  // the player has no account for a copy
    ++Current().changes;
    kIsBackupDue.Set(1);
    Current().SendSoon(0);
}

// Each call starts the timer anew, so several changes in one frame lead to one backup.
void CloudSave::SendSoon(float seconds) {
    sending.Dispose();
    sending = engine::Timer::AfterReal(
        seconds, [this] { SendIfInStep(); }, DSystem::instance().Get());
}

// This device and the cloud are "in step" (`isSynchonized`) as long as no other device has saved since this
// device last did. Otherwise the player has to choose one of the two saves first.
void CloudSave::SendIfInStep() {
    const DSystem& game = *DSystem::instance();
    // While a request runs, this does nothing. The request sends the new change when it ends.
    if (isBusy || !GPGSManager::instance()->isSignedIn()) return;
    if (engine::Time::RealNow() >= copyKnownUntil) return LookForCopy();
    if (!game.userData->isSynchonized) return;
    SendNow();
}

void CloudSave::SendNow() {
    isBusy = true;
    DClient::SaveUserData([this, changesSent = changes](int code) {
        isBusy = false;
        LogBackup(code);
        if (code != DClient::kDone) return TryAgain();
        if (changesSent != changes) return SendSoon(0);  // the save has changed again in the meantime
        kIsBackupDue.Set(0);
    });
}

// The failed backup may have reached the cloud, with only the answer lost. So the next try looks at the copy
// first.
void CloudSave::TryAgain() {
    ForgetCopy();
    SendSoon(kTriesAgainAfter);
}

void CloudSave::ForgetCopy() { Current().copyKnownUntil = 0; }

void CloudSave::LookForCopy() {
    if (std::exchange(Current().isBusy, true)) return;
    AskForCopy([](int code, const LoadDataResponse& answer) {
        const DSystem& game = *DSystem::instance();
        CloudSave& cloud = Current();
        cloud.isBusy = false;
        if (code != HttpCommands::kAnswered) return cloud.TryAgain();
        HandleResponseAskUserData(code, answer);
        cloud.copyKnownUntil = engine::Time::RealNow() + kCopyIsKnownFor;
        // The cloud has no copy yet (a server that is out of order gives the same answer). Before the second
        // mission is won, the save holds nothing worth sending.
        const bool isFirstBackup = answer.retcode() != SUCCESS && game.userData->battleCompleted.Max() >= 2;
        const bool isChangeWaiting = kIsBackupDue.Get() && game.userData->isSynchonized;
        const bool isCopyKnown = cloud.crtPowerOnCloud != -1;
        if (isFirstBackup || isChangeWaiting) {
            cloud.SendNow();
        } else if (!game.userData->isSynchonized && isCopyKnown && !kHasRefused.Get()) {
            game.Object().Get<GPGSHelper>()->CallPopupAskLoadData();
        }
    });
}

void CloudSave::OfferCopy() {
    using enum PopupController::POPUP_NAME;
    // UPLOADFAIL is only the popup's name in the queue. Nothing has failed.
    OfferPopups::Show(UPLOADFAIL, Popup_SyncDataView::DescribedType(), [] {
        DSystem::instance()->StartRoutine(RefuseUnlessChosen());
        return true;  // lets the popup open
    });
}

void CloudSave::RefuseCopy() {
    kHasRefused.Set(1);
    if (!Current().markOnCloud.empty()) UserManagement::SetKnownCopy(Current().markOnCloud);
    engine::SettingsStore::Flush();
}

// ---- Questions

void CloudSave::AskUserToSaveDataToCloud(Action yes, Action no) {
    Question(kAskToSave, std::move(yes), std::move(no));
    PreferNo();  // makes "Yes" red and "No" green
}

void CloudSave::DetectDataOnCloudAndAskUser(Action yes, Action no) {
    if (no) no();  // a player who closes the game without an answer has declined
    Question(Current().crtPowerOnCloud == -1 ? kAskToLoad : kAskToLoadKnown, std::move(yes), std::move(no));
    PreferNo();
}

void CloudSave::OnCheckSaveGameComplete(CheckSaveLoadResult result) {
    if (result != CheckSaveLoadResult::CANCEL) return EnterMap();
    Notice(Current().isConfirmedLoadData ? kLoadCancelled : kSaveCancelled, EnterMap);
}

// ---- Saving and loading

void CloudSave::QuickSaveGameOnCloud(std::function<void(int code)> then) {
    NoteChoice();
    DClient::SaveUserData([then](int code) {
        using enum PopupController::POPUP_NAME;
        const bool isDone = code == DClient::kDone, isSignedIn = GPGSManager::instance()->isSignedIn();
        if (!isDone) ForgetCopy();
        if (then) then(code);
        int text = kSaved;
        PopupController::POPUP_NAME popup = UPLOADSUCCESS;
        if (!isDone) {
            text = isSignedIn ? kNotSaved : kNotSavedSignInFirst;
            popup = isSignedIn ? UPLOADFAIL : LOGINFAIL;
        }
        PopupController::Instance()->Push(
            [text](const ViewParams&) { Notice(text, {}, /*hasCloseButton=*/false); }, popup,
            PopupController::POPUP_TYPE::MESSAGEBOX, PopupController::DISPLAY_TYPE::ANYWHERE);
    });
}

void CloudSave::QuickEnterGameByLoadDataFromCloud(bool isInGame, Action then) {
    NoteChoice();
    DClient::LoadUserData([isInGame, then](int code) {
        if (code != DClient::kDone)
            return Notice(GPGSManager::instance()->isSignedIn() ? kNotLoaded : kNotLoadedSignInFirst, then);
        // Init resets the speeds that the player has chosen.
        DSystem::Events().HandleEvent(TimeScaleEvent{.EventAct = TimeScaleManager::EventAction::Init});
        if (isInGame) {
            // Features still have values of the old save in memory, and must not write them into the new one.
            engine::SettingsStore::Freeze();
            return Notice(
                kLoaded,
                [then] {
                    if (then) then();
                    constexpr float kDelay = 0.1f;             // seconds
                    DSystem::instance()->RestartGame(kDelay);  // only ends the process
                },
                /*hasCloseButton=*/false);
        }
        DSystem::instance()->ShowGDPRPolicy([] {
            engine::SettingsStore::SetInt("isAskedLoadData", 1);
            Current().isLoadCloudBefore = true;
            DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);
        });
    });
}

void CloudSave::AskSyncDataAtTutorial() {
    if (!Current().lessonsOffer.IsRunning())
        Current().lessonsOffer = DSystem::instance()->StartRoutine(OfferCopyInLesson());
}

void CloudSave::SignInGoogle() {
    ShowWaitingBox();
    GPGSManager::instance()->SignIn([](GPGSResult result) {
        Notice(result == GPGSResult::SUCCESS ? kSignedIn : SharedText::kSignInFailed);
    });
}

}  // namespace Orvale
