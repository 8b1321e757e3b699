#include "meta/spinner/lucky_spinner.h"

#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/server_config_manager.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/remove_ads_banners.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/guide/qz2_tutorial_node.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LuckySpinner, wheel, curve, bannerRemoveAds, objNoServerTime, ticketSpinnerTopBar, btnFreeSpin,
         btnTicketSpin, btnRewardedAds, txtRemainSpinTicket, txtRemainFree, txtNextFreeSpinAfter,
         txtNextAdsSpinAfter, notiDot, TutorialNodes, OnButtonFreeSpin, OnButtonTicketSpin,
         OnButtonWatchAdsToSpin, OnClickGetTicket)

namespace {

constexpr int kSpinText = 101715, kNextFreeSpinText = 101717, kTicketText = 102602;

// Shows the time until the next spin, or dashes while the server hasn't told the time.
void ShowWaitForSpin(Label& label, int text, const RefillingStock& stock) {
    const auto left = stock.UntilNext();
    label.SetActive(stock.Left() < 1);
    label.SetText(left ? Format("{0}: {1}h{2}m", DUtil::GetString(text), left->Hours(), left->Minutes())
                       : "-- : -- : --");
}

}  // namespace

void LuckySpinner::OnSceneStart() { notiDot->SetNotiContext<ClaimNotifier>(); }

void LuckySpinner::OnFrame() {
    using Spins = LuckySpinnerManager;
    PrizeWheelView::OnFrame();
    Spins::FreeSpins.Refill();
    Spins::AdsSpins.Refill();
    const bool isInEvent = EventShortTimeController::IsInSpecialSpace();
    // Only one of the three buttons shows: free spins are used first, then tickets, then ads.
    const Payment next = Spins::RemainFreeSpin() > 0     ? Payment::Free
                         : Spins::RemainSpinTicket() > 0 ? Payment::Ticket
                                                         : Payment::Ad;
    for (const auto& [button, payment] : {std::pair(btnFreeSpin, Payment::Free),
                                          {btnTicketSpin, Payment::Ticket},
                                          {btnRewardedAds, Payment::Ad}}) {
        button->SetActive(payment == next);
        button->SetInteractable(!isSpinning && Spins::Left(payment) > 0);
    }
    btnRewardedAds->SetText("{0} ({1}/{2})", DUtil::GetString(kSpinText), Spins::AdsSpins.Left(),
                            Spins::AdsSpins.cap);
    txtRemainFree->SetText("{0}/{1}", Spins::RemainFreeSpin(), Spins::FreeSpins.cap);
    txtRemainSpinTicket->SetText(DUtil::GetStringFormatNum(Spins::RemainSpinTicket()));
    ShowWaitForSpin(*txtNextFreeSpinAfter, kNextFreeSpinText, Spins::FreeSpins);
    ShowWaitForSpin(*txtNextAdsSpinAfter, SharedText::kNextAdIn, Spins::AdsSpins);
    ticketSpinnerTopBar->SetActive(!isInEvent);
    bannerRemoveAds->SetActive(!isInEvent && next == Payment::Ad && !isSpinning &&
                               BannerRemoveAds::IsWanted());
    objNoServerTime->SetActive(!ServerConfigManager::instance()->HaveServerTime);
}

void LuckySpinner::Spin(Payment payment) {
    if (isSpinning) return;
    const auto slot = LuckySpinnerManager::Spin(Prizes(), payment);
    if (slot) BeginSpin(Turn(*slot), *slot);
}

void LuckySpinner::OnButtonWatchAdsToSpin() {
    if (LuckySpinnerManager::AdsSpins.Left() < 1) return;
    // The player gets his prize even if the screen has gone during the ad. Then no wheel turns.
    WatchAd([self = Ref(this), prizes = Prizes()] {
        const int slot = LuckySpinnerManager::Spin(prizes, Payment::Ad).value();  // an ad always pays a spin
        if (self) self->BeginSpin(self->Turn(slot), slot);
    });
}

Routine<> LuckySpinner::Turn(int slot) {
    constexpr float kFullTurns = 720;  // degrees: two full turns before the wheel comes to the slot
    // The wheel stops up to so many degrees beside the middle of the slot. Each of the eight slots has 22.5
    // degrees to either side, so the pointer never stands on the line between two slots.
    constexpr float kOffCentre = 19;
    for (const auto& other : slots) other->border->SetActive(false);
    const float sector = 360.0f / static_cast<float>(slots.size());
    const float seconds = Random::Range(1.1f, 1.3f);
    const float from = Repeat(-wheel->LocalAngles().z, 360) - 360;  // the present angle, from -360 to 0
    const float to = kFullTurns + sector * static_cast<float>(slot) + Random::Range(-kOffCentre, kOffCentre);
    SoundManager::instance()->PlayAudio2D("Sound/Cards/Spin");
    for (float passed = 0; passed < seconds;) {
        co_await NextFrame();
        passed += Time::Delta();
        wheel->SetLocalAngles({0, 0, -LerpUnclamped(from, to, curve.At(Clamp01(passed / seconds)))});
    }
    SoundManager::instance()->PlayAudio2D(EffectID::Mystery_Win);
}

void LuckySpinner::OnClickGetTicket() { DMessageBox::Tell(kTicketText); }

}  // namespace Orvale
