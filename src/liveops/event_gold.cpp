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
    // The progress is never null here, because the screen of the event is open.
    const bool skipsQuestion = events.GetCurEventLiveOpsSingleData()->IsRemind;
    if (skipsQuestion) return pay();
    const auto hide = [] { DMessageBox::instance()->Hide(); };
    const auto skipQuestionFromNowOn = [](bool isOn) {
        if (auto* const data = EventLiveOpsController::Instance->GetCurEventLiveOpsSingleData())
            data->IsRemind = isOn;
        EventLiveOpsController::Save();
    };
    // Asks whether the player wants to spend the gold, with a switch that turns off further questions. The
    // box shows the price as if it were a reward, hence GiftRewardData.
    DMessageBox::instance()->ShowSpeedGoldWithRemain(
        DUtil::GetString(SharedText::kAreYouSure), DUtil::GetString(kQuestion),
        [pay = std::move(pay), hide] {
            hide();
            pay();
        },
        hide, skipQuestionFromNowOn,
        {GiftRewardData(GiftRewardType::PayMoney, /*number=*/price, /*value=*/price, /*strValue=*/"")});
}

}  // namespace Orvale
