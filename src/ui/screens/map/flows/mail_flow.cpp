#include "ui/screens/map/flows/mail_flow.h"

#include "game/game_hub.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/mail/mail_box_view.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(MailFlow)

namespace {
constexpr int kLastVersionWithoutMail = 69;
}

FirstTimeFlag MailFlow::FirstShow{
    "first_time_unlock_mail",
    [] { return GameHub::instance()->userData->newUserVersion > kLastVersionWithoutMail; }};

MailFlow::MailFlow()
    : IconFlow({.unlock = "Mail",
                .least = 4,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Mail,
                .text = 102559,  // what the guide says
                .track = "MAIL",
                .highlight = {}}) {}  // the spotlight is as large as the button

bool MailFlow::GatesHold() { return ServerConfigManager::instance()->IsEnableMailBox; }

engine::Routine<> MailFlow::Steps() {
    // While this introduction was in the queue, the server may have switched the mail off.
    co_await QuickTutorial::Expect(engine::Until([this] { return GatesHold(); }));
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);
    constexpr float kHandWidth = 75, kHandHeight = 140;  // with BottonCenter, the hand is below the button
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), QuickTutorial::AnchorPresets::BottonCenter,
                                     kHandWidth, kHandHeight, /*onWorldMap=*/false);
    co_await Track(2);  // tells analytics that this step is done
    const auto hasOpened = [] {
        return MailBoxView::Instance && MailBoxView::Instance->mailitems.Count() > 0;
    };
    co_await QuickTutorial::Expect(engine::Until(hasOpened));
    const auto mails = MailBoxView::Instance;
    co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(mails->mailitems[0].Object()), /*onWorldMap=*/false);
    co_await Track(3);
    co_await engine::NextFrame();
    if (!mails) co_return;  // the player has closed the mail
    // The welcome mail has the id 0 and contains a gift.
    const auto* const openMail = mails->mail_content->Mail();
    const auto& claimButton = mails->mail_content->btnclaim;
    if (openMail && openMail->id == 0 && claimButton->IsInteractable())
        co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(claimButton->Object()), /*onWorldMap=*/false);
    // Points at the button that leads back to the map.
    TopPersistentHUD::Instance()->TriggerTutorialBackWM();
}

}  // namespace Orvale
