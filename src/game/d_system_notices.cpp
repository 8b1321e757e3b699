#include "core/event_manager.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/host/open_link.h"
#include "engine/services/device_services.h"
#include "engine/text/text.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "net/network_infos.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/country_use_languages.h"
#include "ui/actions/shop_actions.h"
#include "ui/d_message_box.h"
#include "ui/dialogs/message_box_popup_data.h"
#include "ui/game_director.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace Orvale {

namespace {
constexpr int kAcceptText = 3026;
constexpr float kToastTime = 1.5f, kToastFade = 0.6f;  // seconds
// 0 when the player has accepted the policy, else the number of the question's next showing, from 1 on.
constexpr auto kPolicyKey = "GDPRCounter";
constexpr int kAccepted = 0, kFirstShowing = 1;
// Texts of the questions about notifications and about the policy.
constexpr int kStayInformedTitle = 101864, kMayWeNotifyText = 101863;
constexpr int kPolicyTitle = 5626, kWeCareText = 5622, kBackupText = 5623;
constexpr int kAgreeWithButtonText = 5624, kReadAnyTimeText = 5625;
}  // namespace

// Shows a line of text that fades by itself (a toast).
void DSystem::ShowNotify(const std::string& text) {
    if (!tweenAlpha) return;
    tweenAlpha->Object().SetActive(true);
    lbNotify->SetText(DUtil::GetString(text, /*force=*/false));  // this GetString returns the text as it is
    engine::Tween::KillAllOf(*tweenAlpha);
    tweenAlpha->SetAlpha(1);
    tweenAlpha->FadeTo(0, kToastFade).Delay(kToastTime).Unscaled().OnEnd([this] {
        tweenAlpha->Object().SetActive(false);
    });
}

// Asks the player once whether he allows notifications, but not in his first session.
void DSystem::CheckShowPopUp_AskPermissionNotification() {
    if (userData->hasShow_PopUp_CheckNotification || QZ2TutorialController::IsRunning() ||
        engine::Notifications::Current().AreAllowed() || userData->sessionId < 1)
        return;
    userData->hasShow_PopUp_CheckNotification = 1;
    const auto close = [this] {
        SaveGameLocal();
        DMessageBox::instance()->Hide();
    };
    const auto allow = [close] {
        engine::Notifications::Current().OpenSettings();
        close();
    };
    const auto refuse = [this, close] {
        AppsflyerEventTracking::TrackEventNotAllowNotification(engine::WallClock::Now().ToText(),
                                                               GetHighestMissionID(), userData->sessionPerday,
                                                               userData->sessionId);
        close();
    };
    DMessageBox::instance()->ShowCustom(DMessageType::AskPermission_Notification,
                                        engine::ToUpper(DUtil::GetString(kStayInformedTitle)),
                                        DUtil::GetString(kMayWeNotifyText), allow, refuse,
                                        /*showCloseBtn=*/false);
}

// The player can put the question off until its last showing, which only lets him accept. Without a page that
// holds the policy, the question leaves out the lines that speak of the page.
void DSystem::ShowGDPRPolicy(Action then) {
    const int showing = engine::SettingsStore::GetInt(kPolicyKey, kFirstShowing);
    if (showing < kFirstShowing || showing > MAX_DELAY_ACCEPT_POLICY) return then();
    const auto storeAndGoOn = [then](int counter) -> Action {
        return [then, counter] {
            engine::SettingsStore::SetInt(kPolicyKey, counter);
            then();
        };
    };
    std::vector<std::string> lines{DUtil::GetString(kWeCareText), DUtil::GetString(kBackupText)};
    Action openPage;
    if (const std::string& page = NetworkInfos::Servers().PolicyPage; !page.empty()) {
        lines.push_back(DUtil::ParseString(kAgreeWithButtonText, DUtil::GetString(kAcceptText)));
        lines.push_back(DUtil::GetString(kReadAnyTimeText));
        openPage = [this, page] {
            engine::OpenLink(engine::Format("{0}?lang={1}", page, CountryUseLanguages{langUseByCountry()}));
        };
    }
    const bool isLastChance = showing == MAX_DELAY_ACCEPT_POLICY;
    const MessageBoxPopupData question{
        .OpenType = MessageBoxOpen::Type2,
        .MsgType = isLastChance ? DMessageType::GDPROKOnly : DMessageType::GDPRQuestion,
        .Title = DUtil::GetString(kPolicyTitle),
        .Caption = engine::Join(lines, "\n"),
        .YesAction = storeAndGoOn(kAccepted),
        .NoAction = storeAndGoOn(showing + 1),
        .TriAction = openPage,  // the third button
        .HideOnYesAction = true,
        .HideOnNoAction = true};
    GameDirector::Events().HandleEvent(MessageBoxPopupOpenEvent{question});
}

void DSystem::OpenStoreToRate() {
    if (const std::string& page = NetworkInfos::Servers().STORE_URL; !page.empty()) engine::OpenLink(page);
}

}  // namespace Orvale
