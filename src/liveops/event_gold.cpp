#include "liveops/event_gold.h"

#include <utility>

#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"

namespace Orvale {

void AskForEventGold(int price, std::function<void()> pay) {
    constexpr int kQuestion = 28200;
    if (!Price::Gold(price).CheckOrOpenBank()) return;
    EventLiveOpsController& events = *EventLiveOpsController::Instance;
    if (events.GetCurEventLiveOpsSingleData()->IsRemind) return pay();
    const auto hide = [] { DMessageBox::instance()->Hide(); };
    const auto remind = [](bool isOn) {
        if (auto* const data = EventLiveOpsController::Instance->GetCurEventLiveOpsSingleData())
            data->IsRemind = isOn;
        EventLiveOpsController::Save();
    };
    DMessageBox::instance()->ShowSpeedGoldWithRemain(
        DUtil::GetString(SharedText::kAreYouSure), DUtil::GetString(kQuestion),
        [pay = std::move(pay), hide] {
            hide();
            pay();
        },
        hide, remind, {GiftRewardData(GiftRewardType::PayMoney, price, price, "")});
}

}  // namespace Orvale
