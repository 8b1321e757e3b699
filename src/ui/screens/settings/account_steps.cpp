#include "ui/screens/settings/account_steps.h"

#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/services/device_services.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/deleteDataResponse.pb.h"
#include "net/network_infos.h"
#include "services/account/gpgs_manager.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/loss_question.h"
#include "ui/parts/bubble_message.h"

namespace Orvale {

namespace {

constexpr int kWarningText = 31050, kNoticeText = 31051;
constexpr int kKeepInStepText = 5576, kSignOutText = 5657, kIdCopiedText = 102454;
constexpr int kDeleteText = 5627, kDeleteHereText = 5628, kNotDeletedText = 31104;
constexpr int kDeletedText = 5630, kClosingText = 5631, kThanksText = 5632;
// Seconds after the deletion until a notice tells of it, and then until the game closes.
constexpr float kUntilNotice = 2, kUntilQuit = 0.2f;

void RunIfSet(const AccountSteps::Action& action) {
    if (action) action();
}

void WarnOfLoss(const std::string& question, AccountSteps::Action yes) {
    AskAboutLoss(DUtil::GetString(kWarningText), question, std::move(yes));
}

// A message box without buttons.
void ShowWait() {
    DMessageBox::instance()->Show(DMessageType::Blank, DUtil::GetString(kNoticeText),
                                  DUtil::GetString(SharedText::kPleaseWait));
}

void DeleteEverywhere() {
    ShowWait();
    DeleteDataCommand(DSystem::instance()->GetUserId())
        .SendCommand([](int code, const DeleteDataResponse& answer) {
            if (code == HttpCommands::kAnswered && answer.retcode() == SUCCESS)
                return AccountSteps::DeleteAccountLocal();
            DMessageBox::instance()->ShowNotice(DUtil::GetString(kNoticeText),
                                                DUtil::GetString(kNotDeletedText));
        });
}

}  // namespace

void AccountSteps::StartOptionSignGGBehavior(Action syncConfirmed, Action syncDeclined, Action success,
                                             Action afterSignIn) {
    GPGSManager::instance()->SignIn([=](GPGSResult result) {
        const DSystem& game = *DSystem::instance();
        if (result == GPGSResult::SUCCESS) {
            RunIfSet(success);
            if (game.userData->isSynchonized)
                ShowDialogAskSyncData(syncConfirmed, syncDeclined);
            else
                RunIfSet(afterSignIn);
        } else if (game.curSceneID == SceneID::Map) {
            DMessageBox::Tell(SharedText::kSignInFailed);
        }
    });
}

void AccountSteps::ShowDialogAskSyncData(Action confirmed, Action declined) {
    DMessageBox::instance()->Ask(
        DMessageBox::NoticeTitle(), DUtil::GetString(kKeepInStepText), [confirmed] { RunIfSet(confirmed); },
        [declined] {
            DSystem::instance()->userData->isSynchonized = false;
            CloudSave::RefuseCopy();  // the game asks again only if another device has saved
            RunIfSet(declined);
        });
}

void AccountSteps::SignOut(Action then) {
    WarnOfLoss(DUtil::GetString(kSignOutText), [then] {
        GPGSManager::instance()->SignOut();
        RunIfSet(then);
        DSystem::instance()->SaveGameLocal();
    });
}

void AccountSteps::CopyId() {
    engine::Sharing::Current().Copy(DSystem::instance()->GetUserId());
    BubbleMessage::Instance()->Show(DUtil::GetString(kIdCopiedText));
}

// ---- Deleting

void AccountSteps::DeleteAccount() {
    WarnOfLoss(DUtil::GetString(kDeleteText), [] {
        const auto deleteHere = [] {
            ShowWait();
            DeleteAccountLocal();
        };
        // Without a game server there is no save in the cloud.
        if (!NetworkInfos::HasGameServer()) return deleteHere();
        // Without a sign-in, only the save on this device can be deleted.
        if (GPGSManager::instance()->isSignedIn())
            DeleteEverywhere();
        else
            WarnOfLoss(DUtil::ParseString(kDeleteHereText, "Google"), deleteHere);
    });
}

void AccountSteps::DeleteAccountLocal() {
    GPGSManager::instance()->SignOut();
    ProcessToDeletePlayerPrefs();
    // From now on this run never saves. Otherwise the next save would bring the deleted data back.
    DSystem::instance()->isDataLoadOK = false;
    // The notice waits in real time, because game time stands still if a battle is paused.
    const auto tell = [] {
        const std::string lines = DUtil::GetString(kDeletedText) + "\n" + DUtil::GetString(kThanksText) +
                                  "\n\n" + DUtil::GetString(kClosingText);
        DMessageBox::instance()->Show(DMessageType::OKBtnOnly, DUtil::GetString(kNoticeText), lines, [] {
            DSystem::instance()->ApplicationQuitWithoutSaveData(kUntilQuit);
        });
    };
    engine::Timer::AfterReal(kUntilNotice, tell, DSystem::instance().Get());
}

// Only the keys about downloaded content stay, because this content isn't deleted.
void AccountSteps::ProcessToDeletePlayerPrefs() {
    using engine::SettingsStore;
    constexpr int kMissing = -1;
    std::vector<std::pair<const char*, int>> kept;
    for (const char* key : {"BMDataVersion", "BMChangeDate0", "BMChangeDate1"})
        if (const int value = SettingsStore::GetInt(key, kMissing); value != kMissing)
            kept.emplace_back(key, value);
    SettingsStore::DeleteAll();
    for (const auto& [key, value] : kept) SettingsStore::SetInt(key, value);
    SettingsStore::Flush();
}

}  // namespace Orvale
