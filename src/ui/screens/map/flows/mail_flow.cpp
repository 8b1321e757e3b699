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
                .text = 102559,
                .track = "MAIL",
                .highlight = {}}) {}

bool MailFlow::GatesHold() { return ServerConfigManager::instance()->IsEnableMailBox; }

engine::Routine<> MailFlow::Steps() {
    co_await QuickTutorial::Expect(engine::Until([this] { return GatesHold(); }));
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), QuickTutorial::AnchorPresets::BottonCenter, 75,
                                     140, false);
    co_await Track(2);
    const auto hasOpened = [] {
        return MailBoxView::Instance && MailBoxView::Instance->mailitems.Count() > 0;
    };
    co_await QuickTutorial::Expect(engine::Until(hasOpened));
    const auto mails = MailBoxView::Instance;
    co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(mails->mailitems[0].Object()), false);
    co_await Track(3);
    co_await engine::NextFrame();
    if (!mails) co_return;  // he has left
    const auto* const open = mails->mail_content->Mail();
    if (open && open->id == 0 && mails->mail_content->btnclaim->IsInteractable())
        co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(mails->mail_content->btnclaim->Object()), false);
    TopPersistentHUD::Instance()->TriggerTutorialBackWM();
}

}  // namespace Orvale
