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

constexpr int kServerAway = 31101;
constexpr int kSaved = 5863, kNotSaved = 5497, kNotSavedUnknown = 5227;
constexpr int kLoaded = 5210, kNotLoaded = 5229, kNotLoadedUnknown = 5228;
constexpr int kAskToSave = 101920, kAskToLoad = 5213, kAskToLoadKnown = 101922;

constexpr float kCopyIsKnownFor = 60, kTriesAgainAfter = 60;  // seconds

constexpr StoredInt kHasRefused{{GPGSHelper::KEY_IGNORE_ASK_SYNC_DATA, Space::Normal}};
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

// Until the answer has come, nothing else can be opened.
void ShowWaitingBox() {
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kPleaseWait));
}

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

// The server may answer when the battle is long under way. It waits for the player as it stands.
engine::Routine<> OfferCopyInLesson() {
    co_await engine::RealSeconds(0.5f);
    if (!IsOnMap()) {
        co_await engine::Until(
            [] { return IsOnMap() || (IsBattleOn() && CloudSave::Current().askLoadDataWhenDoneTutorial); });
        if (IsOnMap()) co_return;  // where both are shown side by side
    }
    if (!std::exchange(CloudSave::Current().askLoadDataWhenDoneTutorial, false)) co_return;
    BattleHold hold;
    hold.SetTimeScale(0);
    hold.LockCamera();
    CloudSave::Current().hasChosen = false;
    Question(
        kAskToLoadKnown,
        [] {
            ShowWaitingBox();
            CloudSave::QuickEnterGameByLoadDataFromCloud(
                true, [] { CloudSave::Current().askLoadDataWhenDoneTutorial = true; });
        },
        [] { DMessageBox::instance()->Hide(); });
    co_await engine::Until(
        [] { return !DMessageBox::instance()->IsMessageBoxShowing() && !engine::SettingsStore::IsFrozen(); });
    if (!CloudSave::Current().hasChosen) CloudSave::RefuseCopy();
}

// One that fails is none: he is asked again.
void NoteChoice() {
    CloudSave::Current().hasChosen = true;
    kHasRefused.Set(0);
}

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
            if (code != HttpCommands::kAnswered) return Notice(kServerAway);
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
    if (answer.retcode() != SUCCESS)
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
    if (!isFromHere && cloud.markOnCloud != UserManagement::GetKnownCopy()) {
        user.isSynchonized = false;
        kHasRefused.Set(0);
    }
    // Nothing has been saved for another account since, though the answer may have been lost.
    if (isFromHere && pack->Version() >= UserManagement::GetLocalVersion() && !kHasRefused.Get())
        user.isSynchonized = true;
    if (user.isSynchonized != wasInStep) DSystem::instance()->SaveGameLocal();
    engine::log::Warning(engine::Format("POST: Response success; Result: {0}-{1}", cloud.crtGoldOnCloud,
                                        cloud.crtCashOnCloud));
}

// ---- Backups that the player doesn't ask for

void CloudSave::BackUp() {
    if (DSystem::instance()->userData->ggid.empty()) return;
    ++Current().changes;
    kIsBackupDue.Set(1);
    Current().SendSoon(0);
}

// Several changes of a frame go up together. One that the game's end or a failure has kept here goes up
// later.
void CloudSave::SendSoon(float seconds) {
    sending.Dispose();
    sending = engine::Timer::AfterReal(
        seconds, [this] { Send(); }, DSystem::instance().Get());
}

void CloudSave::Send() {
    const DSystem& game = *DSystem::instance();
    if (isBusy || !GPGSManager::instance()->isSignedIn()) return;
    if (engine::Time::RealNow() >= copyKnownUntil) return LookForCopy();
    if (!game.userData->isSynchonized) return;
    SendNow();
}

void CloudSave::SendNow() {
    isBusy = true;
    DClient::SaveUserData([this, sent = changes](int code) {
        isBusy = false;
        LogBackup(code);
        if (code != DClient::kDone) return TryAgain();
        if (sent != changes) return SendSoon(0);
        kIsBackupDue.Set(0);
    });
}

// It may have got there, and only the answer was lost.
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
        // A server that is out of order also says that it has none. What is worth nothing yet stays here.
        const bool isFirst = answer.retcode() != SUCCESS && game.userData->battleCompleted.Max() >= 2;
        if (isFirst || (kIsBackupDue.Get() && game.userData->isSynchonized)) {
            cloud.SendNow();
        } else if (!game.userData->isSynchonized && cloud.crtPowerOnCloud != -1 && !kHasRefused.Get()) {
            game.Object().Get<GPGSHelper>()->CallPopupAskLoadData();
        }
    });
}

void CloudSave::OfferCopy() {
    using enum PopupController::POPUP_NAME;
    OfferPopups::Show(UPLOADFAIL, Popup_SyncDataView::DescribedType(), [] {
        DSystem::instance()->StartRoutine(RefuseUnlessChosen());
        return true;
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
    PreferNo();
}

void CloudSave::DetectDataOnCloudAndAskUser(Action yes, Action no) {
    if (no) no();
    Question(Current().crtPowerOnCloud == -1 ? kAskToLoad : kAskToLoadKnown, std::move(yes), std::move(no));
    PreferNo();
}

void CloudSave::OnCheckSaveGameComplete(CheckSaveLoadResult result) {
    if (result != CheckSaveLoadResult::CANCEL) return EnterMap();
    Notice(Current().isConfirmedLoadData ? 31102 : 31103, EnterMap);
}

// ---- Saving and loading

void CloudSave::QuickSaveGameOnCloud(std::function<void(int code)> then) {
    NoteChoice();
    DClient::SaveUserData([then](int code) {
        using enum PopupController::POPUP_NAME;
        const bool isDone = code == DClient::kDone, isSignedIn = GPGSManager::instance()->isSignedIn();
        if (!isDone) ForgetCopy();
        if (then) then(code);
        const int text = isDone ? kSaved : isSignedIn ? kNotSaved : kNotSavedUnknown;
        PopupController::Instance()->Push([text](const ViewParams&) { Notice(text, {}, false); },
                                          isDone       ? UPLOADSUCCESS
                                          : isSignedIn ? UPLOADFAIL
                                                       : LOGINFAIL,
                                          PopupController::POPUP_TYPE::MESSAGEBOX,
                                          PopupController::DISPLAY_TYPE::ANYWHERE);
    });
}

void CloudSave::QuickEnterGameByLoadDataFromCloud(bool isInGame, Action then) {
    NoteChoice();
    DClient::LoadUserData([isInGame, then](int code) {
        if (code != DClient::kDone)
            return Notice(GPGSManager::instance()->isSignedIn() ? kNotLoaded : kNotLoadedUnknown, then);
        DSystem::Events().HandleEvent(TimeScaleEvent{.EventAct = TimeScaleManager::EventAction::Init});
        if (isInGame) {
            // What features still hold in memory is of the old save, and must not reach the new one.
            engine::SettingsStore::Freeze();
            return Notice(
                kLoaded,
                [then] {
                    if (then) then();
                    DSystem::instance()->RestartGame(0.1f);
                },
                false);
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
    GPGSManager::instance()->SignIn(
        [](GPGSResult result) { Notice(result == GPGSResult::SUCCESS ? 31105 : SharedText::kSignInFailed); });
}

}  // namespace Orvale
