#include "meta/spinner/prize_wheel_view.h"

#include "core/list_extensions.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/text/text.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/native_ads_manager.h"
#include "ui/gui_manager.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LuckySpinnerSlot, id, showName, border, txtValue, imgReward)
DESCRIBE(PrizeWheelView, slots, panelReward, rewardCard, imgCurrency, txtValueReward, fxReward,
         OnButtonClosePanelReward)

namespace {

struct BoxOnWheel {
    const char* sprite;
    int name;  // a text id
};

// Box 1 is the loot box, 5 the premium box, and 7 the ultra box, which has the picture of the legendary box.
BoxOnWheel BoxOnWheelOf(int boxId) {
    return boxId == 1   ? BoxOnWheel{"BOX_LOOT", 101765}
           : boxId == 5 ? BoxOnWheel{"BOX_PREMIUM", 101767}
                        : BoxOnWheel{"BOX_LEGENDARY", 101772};
}

Ref<Picture> PictureOfPrize(const Prize& prize) {
    switch (prize.kind) {
        case Prize::Kind::Cash:
            return GUIManager::instance()->GetSpriteRGBA("Icon_Money0");
        case Prize::Kind::Gold:
            return GUIManager::instance()->GetSpriteRGBA("Icon_Gold0");
        case Prize::Kind::Cards:
            return CardSystemController::GetSpriteRGBA(DUtil::GetCardInfoImage(CardRarity{prize.id}));
        case Prize::Kind::Box:
            return CardSystemController::GetSpriteRGBA(BoxOnWheelOf(prize.id).sprite);
        default:
            return {};
    }
}

// If the process ends during the ad, the ad manager gives the player this prize at the next start.
void PromiseForAd(const Prize& prize) {
    using Kind = Prize::Kind;
    const auto gift = prize.kind == Kind::Cash    ? eTypeLuckyGift::GameMoney
                      : prize.kind == Kind::Gold  ? eTypeLuckyGift::PayMoney
                      : prize.kind == Kind::Cards ? eTypeLuckyGift::Card
                                                  : eTypeLuckyGift::BoxGacha;
    AdVideoManager::Instance()->CacheRewardedAds(gift, prize.IsMoney() ? prize.amount : prize.id);
}

}  // namespace

void LuckySpinnerSlot::Init() {
    prize = SlotPrize::OfRow(id);
    const Prize shown = prize.ToPrize(/*slot=*/0);  // only analytics use the slot's number
    const std::string number = DUtil::GetStringFormatNum(prize.RewardValue);
    const bool isBox = shown.kind == Prize::Kind::Box;
    imgReward->SetPicture(PictureOfPrize(shown));
    imgReward->SetActive(shown.kind != Prize::Kind::Nothing);
    constexpr float kBoxScale = 1.5f;  // boxes are shown larger than other prizes
    imgReward->Object().SetLocalScale(Vec3::One() * (isBox ? kBoxScale : 1));
    txtValue->SetText(isBox && showName
                          ? Format("x{0} {1}", number, ToUpper(DUtil::GetString(BoxOnWheelOf(shown.id).name)))
                          : number);
}

void PrizeWheelView::Init() {
    for (const auto& slot : slots) slot->Init();
}

void PrizeWheelView::Show() {
    View::Show();
    if (!isSpinning) Init();
}

void PrizeWheelView::OnDisable() {
    BusyView::OnDisable();
    panelReward->SetActive(false);
}

std::vector<SlotPrize> PrizeWheelView::Prizes() const {
    std::vector<SlotPrize> prizes;
    for (const auto& slot : slots) prizes.push_back(slot->prize);
    return prizes;
}

void PrizeWheelView::WatchAd(std::function<void()> watched) {
    AdVideoManager& ads = *AdVideoManager::Instance();
    if (isSpinning || ads.AdDisplaying()) return;
    // The promise is any prize of the wheel. Where the wheel stops is only decided after the ad.
    Prize promised = ListExtensions::RandomElement(Prizes()).ToPrize(/*slot=*/0);
    // If that slot is empty, the promise is the last slot with cash or gold.
    for (auto slot = slots.rbegin(); slot != slots.rend() && promised.kind == Prize::Kind::Nothing; ++slot) {
        const bool isMoney = (*slot)->prize.RewardType <= SpinnerRewardType::GoldJackpot;
        if (isMoney) promised = (*slot)->prize.ToPrize(/*slot=*/0);
    }
    PromiseForAd(promised);
    ads.WatchFor(EventShortTimeController::IsInSpecialSpace() ? SEGMENT_ID::reward_spinner_fr_event
                                                              : SEGMENT_ID::reward_spinner_fr,
                 std::move(watched));
}

// ---- A spin

void PrizeWheelView::BeginSpin(Routine<> turning, int slot) {
    if (isSpinning || !Object().IsActive()) return;
    SetSpinning(true);
    panelReward->SetActive(false);
    StartRoutine(RunSpin(std::make_shared<Routine<>>(std::move(turning)), slot));
}

Routine<> PrizeWheelView::RunSpin(std::shared_ptr<Routine<>> turning, int slot) {
    co_await std::move(*turning);
    SetSpinning(false);
    slots[slot]->border->SetActive(true);
    const Prize prize = slots[slot]->prize.ToPrize(slot);
    const bool isHandedOver = OwedPrizes::HandOver(prize, imgCurrency->Position());
    if (isHandedOver && prize.IsMoney()) ShowPanelReward(prize);
}

void PrizeWheelView::ShowPanelReward(const Prize& prize) {
    constexpr float kEntrance = 0.7f, kParticlesAfter = 0.2f;  // seconds
    // The panel may cover an ad, which must not take the clicks.
    NativeAdsManager::SetInteractable(false);
    panelReward->SetActive(true);
    imgCurrency->SetPicture(PictureOfPrize(prize));
    txtValueReward->SetText("+{0}", DUtil::GetStringFormatNum(prize.amount));
    panelReward->SetAlpha(0);
    panelReward->FadeTo(1, kEntrance);
    rewardCard->SetLocalScale(Vec3::One() * 0.5f);
    Tween::Scale(*rewardCard, Vec3::One(), kEntrance).Ease(Ease::OutBack);
    Timer::After(
        kParticlesAfter, [this] { fxReward->Play(); }, this);
    closableAt = Time::Now() + kEntrance;
}

void PrizeWheelView::OnButtonClosePanelReward() {
    if (Time::Now() < closableAt) return;
    NativeAdsManager::SetInteractable(true);
    panelReward->SetActive(false);
}

}  // namespace Orvale
