#include "meta/spinner/lucky_wheel.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "shop/bank/shop_bank_view.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/game_director.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LuckyWheel, curSlotIndex, curve, btnRewardedAds, btnSpinTicket, txtNextAdsSpinAfter, notiDot,
         OnBtnTicketSpin, OnButtonWatchAdsToSpin)

namespace {

constexpr int kLeastSteps = 30;  // so that the light goes round a few times

// "EST" stands for the short-time event.
int WheelTickets() { return DSystem::instance()->userData->EST_WheelTicket; }

}  // namespace

void LuckyWheel::OnCreate() {
    PrizeWheelView::OnCreate();
    GameDirector::Events().AddEventHandler<&LuckyWheel::Dispatch>(this);
}

void LuckyWheel::OnDestroy() { GameDirector::Events().RemoveEventHandler<&LuckyWheel::Dispatch>(this); }

void LuckyWheel::Dispatch(const LuckyWheelActionEvent& event) {
    if (event.ActionType != LuckWheelAction::SpinAfterAdsWatched) return;
    const int from = curSlotIndex;
    Spin(from, PayAndRoll(Prizes(), from, /*isForAd=*/true));
}

void LuckyWheel::OnFrame() {
    PrizeWheelView::OnFrame();
    // Without a saved number the stock is empty, so the first visit fills it.
    const bool isFirstVisit = !AdsSpins.since.Get();
    if (isFirstVisit && ServerConfigManager::instance()->HaveServerTime) {
        AdsSpins.since.Set(ServerConfigManager::instance()->Now());
        AdsSpins.count.Set(AdsSpins.cap);
    }
    AdsSpins.Refill();
    const auto left = AdsSpins.UntilNext();
    txtNextAdsSpinAfter->SetActive(AdsSpins.Left() < 1);
    txtNextAdsSpinAfter->SetText(left ? Format("{0}: {1}h{2}m{3}s", DUtil::GetString(SharedText::kNextAdIn),
                                               left->Hours(), left->Minutes(), left->Seconds())
                                      : "-- : -- : --");
    btnRewardedAds->SetText("{0}/{1}", AdsSpins.Left(), AdsSpins.cap);
    btnRewardedAds->SetInteractable(!isSpinning && AdsSpins.Left() > 0);
    btnSpinTicket->SetText("{0}/1", WheelTickets());
    btnSpinTicket->SetInteractable(!isSpinning);
    notiDot->SetActive(WheelTickets() > 0);
}

int LuckyWheel::PayAndRoll(const std::vector<SlotPrize>& prizes, int from, bool isForAd) {
    const int count = static_cast<int>(prizes.size());
    const int steps = Random::Range(kLeastSteps, kLeastSteps + count);  // all slots are equally likely
    Trade{}.Make([&] {
        if (isForAd)
            AdsSpins.Take();
        else
            DSystem::instance()->AddWheelTicket(-1, /*hidesNumber=*/false, TradeFeature::LuckyWheel);
        const int slot = (from + steps) % count;
        OwedPrizes::Add(prizes[slot].ToPrize(slot));
    });
    return steps;
}

void LuckyWheel::OnBtnTicketSpin() {
    if (isSpinning) return;
    if (WheelTickets() < 1) return ShopBankView::Open(ShopBankCategoryType::OFFER);
    Spin(curSlotIndex, PayAndRoll(Prizes(), curSlotIndex, /*isForAd=*/false));
}

void LuckyWheel::OnButtonWatchAdsToSpin() {
    if (AdsSpins.Left() < 1) return;
    // If the screen has gone during the ad, the player gets his prize without a spin.
    WatchAd([self = Ref(this), prizes = Prizes(), from = curSlotIndex] {
        if (self)
            GameDirector::Events().HandleEvent(LuckyWheelActionEvent(LuckWheelAction::SpinAfterAdsWatched));
        else
            PayAndRoll(prizes, from, /*isForAd=*/true);
    });
}

void LuckyWheel::Spin(int from, int steps) {
    BeginSpin(SpinAnim1(from, steps), (from + steps) % static_cast<int>(slots.size()));
}

Routine<> LuckyWheel::SpinAnim1(int from, int steps) {
    for (int step = 1; step <= steps; ++step) {
        curSlotIndex = (from + step) % static_cast<int>(slots.size());
        for (const auto& slot : slots) slot->border->SetActive(slot == slots[curSlotIndex]);
        SoundManager::instance()->PlayAudio2D(EffectID::Spin);
        co_await RealSeconds(curve.At(static_cast<float>(step) / static_cast<float>(steps)));
    }
    // The frame of the slot pulses twice.
    Tween::Scale(*slots[curSlotIndex]->border, Vec3::One() * 1.1f, 0.1f).Loops(4, Tween::Loop::BackAndForth);
    SoundManager::instance()->PlayAudio2D(EffectID::Mystery_Win);
    constexpr float kPauseBeforePrize = 0.25f;  // seconds
    co_await RealSeconds(kPauseBeforePrize);
}

}  // namespace Orvale
