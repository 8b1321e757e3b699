#include "liveops/step_up/elo_step_up_purchase_view.h"

#include <algorithm>

#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "liveops/event_gold.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_timer.h"
#include "liveops/real_time_controller.h"
#include "liveops/step_up/step_up_event.h"
#include "services/ads/ad_video_manager.h"
#include "shop/money_button.h"
#include "terms/shared_text.h"
#include "ui/parts/bubble_message.h"
#include "ui/parts/prize_info.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

using Events = EventLiveOpsController;
using StepUp = ELOStepUpPurchaseController;
using Steps = ELOConfigStepUpPurchase;
using engine::SceneObject;

DESCRIBE(ELO_StepUpPurchaseContent, BG, titleText, TimeAvailable, Selected, Collected, Locks, MessageGO,
         EffectBG, Buttons, Arrow, ArrowGlow, collectFree, collectAds, collectGold, collectIAP, rewards,
         btnVideo, OnFreeCollectClick, OnWatchAdsCollectClick, OnGoldCollectClick, OnIAPCollectClick,
         OnClickMe)
DESCRIBE(ELO_StepUpPurchaseView, ListELO_StepUpPurchaseContent, ScrollRectRef)

namespace {

const ELO_StepUpPurchaseObject& LookOfSteps() {
    return *Events::CurrentConfig<Steps>()->ELO_StepUpPurchaseObject;
}
// Whether only one step opens on each day.
bool HasDays() { return LookOfSteps().Form == ELO_SUPForm::Form2; }
int StepsTaken() {
    return static_cast<int>(
        Events::CurrentProgress<EventLiveOpsStepUpPurchaseData>()->ListIDCollected.size());
}

}  // namespace

// ---- The card of a step

const ConfigELOStepUpPurchaseItemsRecord& ELO_StepUpPurchaseContent::Row() const {
    return *Events::CurrentConfig<Steps>()->ConfigELOStepUpPurchaseItems->records[index];
}

void ELO_StepUpPurchaseContent::Init(int step) {
    constexpr int kOpensInText = 102516;
    index = step;
    const int taken = StepsTaken();
    const std::int64_t dayBegins = Events::Instance->GetCurConfigEventLiveOpsRecord()->EventStartTimeStamp +
                                   index * DUtil::kSecondsInDay;
    const bool waitsForDay = HasDays() && index >= taken && RealTimeController::Seconds() < dayBegins;
    opensAt = waitsForDay ? dayBegins : 0;
    const bool isNext = index == taken;
    myState = index < taken            ? MyState::Collected
              : isNext && opensAt == 0 ? MyState::Avaliable
                                       : MyState::Lock;
    Selected->SetActive(myState == MyState::Avaliable);
    Collected->SetActive(myState == MyState::Collected);
    Buttons->SetActive(myState != MyState::Collected);
    Locks->SetActive(myState == MyState::Lock);
    MessageGO->SetActive(index == taken + 1);
    EffectBG->SetActive(isNext);
    // Without a time, TimeAvailable hides.
    TimeAvailable->CountTo(opensAt ? std::optional(opensAt) : std::nullopt, kOpensInText);

    const ELO_SUPContainObject& look = LookOfSteps().GetELO_SUPObjectByStyle(Row().ELO_SUPContainObjectStyle);
    BG->SetPicture(look.ItemBGSprite);
    if (HasDays())
        titleText->SetTextId(SharedText::kDay, index + 1);
    else
        titleText->SetText("#{0}", index + 1);
    titleText->SetColour(look.ItemTextTitleColor);
    const bool isLast = index + 1 == Events::CurrentConfig<Steps>()->ConfigELOStepUpPurchaseItems->count();
    Arrow->SetActive(!isLast && taken >= index);
    ArrowGlow->SetActive(!isLast && isNext);
    ShowRewards();
    ShowPrice();
}

void ELO_StepUpPurchaseContent::ShowRewards() {
    const auto prizes = StepUp::StepOffer(Events::Instance->CurEventName, Row().ID).Prizes;
    rewards.Show(prizes, [](RewardCell& cell, const Prize& prize) { cell.Show(prize); });
    const auto skin = std::ranges::find(prizes, Prize::Kind::Skin, &Prize::kind);
    // The button plays a video of the skin. An empty name hides it.
    btnVideo->Init(skin == prizes.end() ? "" : skin->item);
}

void ELO_StepUpPurchaseContent::ShowPrice() {
    using enum ELO_SUPItemType;
    const ELO_SUPItemType type = Row().ELO_SUPItemType;
    collectFree->SetActive(type == Free);
    collectAds->SetActive(type == WatchAds);
    collectGold->SetActive(type == Gold);
    collectIAP->Object().SetActive(type == IAP);
    if (type == Gold) collectGold->SetText("{0:N0}", Row().Amount);
    // `Val` is the store's name of the product, and `Amount` the price in dollars.
    if (type == IAP) collectIAP->Offer(Row().Val, Row().Amount);
    const bool isOpen = myState == MyState::Avaliable;
    for (const auto& button : {collectFree, collectAds, collectGold}) button->SetInteractable(isOpen);
    collectIAP->Button().SetInteractable(isOpen);
}

// The step's day can begin while the screen is open.
void ELO_StepUpPurchaseContent::OnFrame() {
    if (opensAt && RealTimeController::Seconds() >= opensAt) Init(index);
}

void ELO_StepUpPurchaseContent::OnFreeCollectClick() {
    StepUp::GetStepUpPurchaseReward(Row().ID, Position());
}

void ELO_StepUpPurchaseContent::OnWatchAdsCollectClick() {
    AdVideoManager& ads = *AdVideoManager::Instance();
    if (ads.AdDisplaying()) return;
    // If the game ends during the ad, ReclaimWatchAds later gives the rewards that OnStartWatchAds notes. So
    // the value for CacheRewardedAds doesn't matter.
    StepUp::OnStartWatchAds(Row().ID);
    ads.CacheRewardedAds(eTypeLuckyGift::ELO_SUP_Reward, Row().ID);
    AdVideoManager::WatchFor(SEGMENT_ID::elo_sup_reward,
                             [from = Position()] { StepUp::OnEndWatchAds(from); });
}

void ELO_StepUpPurchaseContent::OnGoldCollectClick() {
    AskForEventGold(static_cast<int>(Row().Amount),
                    [step = Row().ID, price = Row().Amount, from = Position()] {
                        StepUp::GetStepUpPurchaseReward(step, from, Price::Gold(static_cast<int>(price)));
                    });
}

void ELO_StepUpPurchaseContent::OnIAPCollectClick() {
    const EventOffer offer = StepUp::StepOffer(Events::Instance->CurEventName, Row().ID);
    Events::Purchase(/*sku=*/Row().Val, /*price=*/Row().Amount, offer,
                     [offer, from = Position()] { StepUp::Present(offer, from); });
}

void ELO_StepUpPurchaseContent::OnClickMe() {
    // kFirstDayText says "Begin with the first step."
    constexpr int kInOrderText = 102520, kFirstDayText = 102523, kNextDayText = 102524;
    if (myState != MyState::Lock) return;
    BubbleMessage::Instance()->Show(DUtil::GetString(!HasDays()          ? kInOrderText
                                                     : StepsTaken() == 0 ? kFirstDayText
                                                                         : kNextDayText));
}

// ---- The screen

void ELO_StepUpPurchaseView::OnCreate() {
    EventScreen::OnCreate();
    Instance = this;
}

int ELO_StepUpPurchaseView::RulesText() const {
    constexpr int kRulesWithDays = 102519, kRules = 102518;
    return HasDays() ? kRulesWithDays : kRules;
}

void ELO_StepUpPurchaseView::Refresh() {
    constexpr float kSecondsToStep = 0.25f;
    const auto& steps = Events::CurrentConfig<Steps>()->ConfigELOStepUpPurchaseItems->records;
    ListELO_StepUpPurchaseContent.Show(
        steps, [](ELO_StepUpPurchaseContent& card, const auto*, int step) { card.Init(step); });
    engine::Canvas::LayoutNow();
    if (*IsFirstTime) {
        IsFirstTime = false;
        StartRoutine(ShowAllSteps());
    } else {
        const int next = std::min(StepsTaken(), ListELO_StepUpPurchaseContent.Count() - 1);
        ScrollRectRef->ScrollTo(*ListELO_StepUpPurchaseContent[next].Get<engine::Box>(), kSecondsToStep);
    }
}

// When the player opens the event for the first time, the list scrolls to its last step and back, so that he
// sees all rewards.
engine::Routine<> ELO_StepUpPurchaseView::ShowAllSteps() {
    // In such a position, x is 0 at the left end of the list and 1 at its right end.
    constexpr engine::Vec2 kFirstStep{0, 0}, kLastStep{1, 0};
    constexpr float kSecondsToLast = 2, kSecondsBack = 0.25f;
    ScrollRectRef->SetInteractable(false);
    ScrollRectRef->ScrollTo(kLastStep, kSecondsToLast);
    co_await engine::Seconds(kSecondsToLast);
    ScrollRectRef->ScrollTo(kFirstStep, kSecondsBack);
    ScrollRectRef->SetInteractable(true);
}

}  // namespace Orvale
