#include "unused/meta/quests/notification_gui_event.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(NotificationGuiEvent, lbDaily, lbDailyQuest, lbPromoPack, spDaily, spDailyQuest, spPromoPack, blue,
         red, Show, NotifyDailyClick, NotifyDailyQuestClick, NotifyPromoPackClick, Back, Save)

namespace {
DataNetworkTransfer::UserData& NotifiedUser() { return *GameHub::instance()->userData; }
}  // namespace

void NotificationGuiEvent::Show() {
    Object().SetActive(true);
    ShowSwitches();
    isNotifyDailySave = NotifiedUser().isNotifyDaily;
    isNotifyDailyQuestSave = NotifiedUser().isNotifyDailyQuest;
    isNotifyPromoPackSave = NotifiedUser().isNotifyPromoPack;
}

void NotificationGuiEvent::ShowSwitches() {
    ShowSwitch(*lbDaily, *spDaily, NotifiedUser().isNotifyDaily);
    ShowSwitch(*lbDailyQuest, *spDailyQuest, NotifiedUser().isNotifyDailyQuest);
    ShowSwitch(*lbPromoPack, *spPromoPack, NotifiedUser().isNotifyPromoPack);
}

void NotificationGuiEvent::ShowSwitch(engine::Label& label, engine::Image& sprite, bool isOn) const {
    label.SetText(isOn ? "ON" : "OFF");
    isOn ? SetOnColor(sprite) : SetOffColor(sprite);
}

void NotificationGuiEvent::NotifyDailyClick() {
    NotifiedUser().isNotifyDaily ^= true;
    ShowSwitches();
}

void NotificationGuiEvent::NotifyDailyQuestClick() {
    NotifiedUser().isNotifyDailyQuest ^= true;
    ShowSwitches();
}

void NotificationGuiEvent::NotifyPromoPackClick() {
    NotifiedUser().isNotifyPromoPack ^= true;
    ShowSwitches();
}

void NotificationGuiEvent::Back() {
    Object().SetActive(false);
    NotifiedUser().isNotifyDaily = isNotifyDailySave;
    NotifiedUser().isNotifyDailyQuest = isNotifyDailyQuestSave;
    NotifiedUser().isNotifyPromoPack = isNotifyPromoPackSave;
}

}  // namespace Orvale
