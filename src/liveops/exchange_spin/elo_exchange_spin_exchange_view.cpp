#include "liveops/exchange_spin/elo_exchange_spin_exchange_view.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/math/numbers.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/exchange_spin/elo_exchange_spin_controller.h"
#include "liveops/exchange_spin/exchange_spin_event.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/parts/prize_info.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

using Spins = ELOExchangeSpinController;
using CrystalOffer = ConfigELOExchangeSpinExchangeRewardRecord;

DESCRIBE(ELO_ExchangeSpinExchangeItem, cell, remainingExchange, btnExchange, OnClickContain, OnClickExchange)
DESCRIBE(ELO_ExchangeSpinExchangePanel, icon, totalCost, totalReceived, description, exchangeTimesGroup,
         exchangeTimesSlider, OnExchangeTimesSliderValueChanged, OnClickAdd, OnClickMinus, OnClickConfirm,
         OnClickClose)
DESCRIBE(ELO_ExchangeSpinExchangeView, items, exchangePanel, currentCrystal, info, OnClickAddCrystal)

// ---- An offer in the list

void ELO_ExchangeSpinExchangeItem::Init(const Offer& row) {
    constexpr int kRemainingText = 102644;
    offer = &row;
    const bool isSoldOut = Spins::IsSoldOut(row), isAffordable = Spins::Data()->Crystal >= row.CrystalCost;
    cell->Show(Spins::PrizeOf(row));
    cell->SetMark(isSoldOut ? RewardCell::Mark::Claimed : RewardCell::Mark::None);
    const auto exchanged = Spins::Data()->RewardExchangeCount.find(row.ID);
    const int timesBought = exchanged == Spins::Data()->RewardExchangeCount.end() ? 0 : exchanged->second;
    remainingExchange->SetActive(row.ExchangeTimes > 0);
    remainingExchange->SetTextId(kRemainingText, std::max(row.ExchangeTimes - timesBought, 0));
    btnExchange->SetText(isAffordable ? "{0}" : "<color=Rose>{0}</color>", row.CrystalCost);
    btnExchange->SetInteractable(!isSoldOut);  // without enough crystals, a tap tells the player so
    btnExchange->SetColour(isAffordable ? engine::Palette::Mint : engine::Palette::Plain);
}

void ELO_ExchangeSpinExchangeItem::OnClickContain() {
    Object().GetAbove<ELO_ExchangeSpinExchangeView>()->OnContainClick(*offer);
}
void ELO_ExchangeSpinExchangeItem::OnClickExchange() {
    Object().GetAbove<ELO_ExchangeSpinExchangeView>()->OnClickExchange(*offer);
}

// ---- The panel that asks how often the player wants to buy the offer

void ELO_ExchangeSpinExchangePanel::Show(const CrystalOffer& row) {
    constexpr int kOnceText = 102652, kHowOftenText = 102653;
    offer = &row;
    times = 1;
    most = Spins::MostExchanges(row);
    RewardCell::ShowPicture(*icon, Spins::PrizeOf(row));
    description->SetTextId(most > 1 ? kHowOftenText : kOnceText);
    exchangeTimesGroup->SetActive(most > 1);
    const int sliderEnd = std::max(most, 2);  // a slider needs two different ends, even if it is hidden
    exchangeTimesSlider->SetRange(1, static_cast<float>(sliderEnd));
    Object().SetActive(true);
    Refresh();
}

void ELO_ExchangeSpinExchangePanel::Refresh() {
    const Prize prize = Spins::PrizeOf(*offer);
    totalCost->SetText(DUtil::GetStringFormatNum(times * offer->CrystalCost));
    const bool isGunOrSkin = prize.kind == Prize::Kind::Skin || prize.kind == Prize::Kind::Gun;
    totalReceived->SetText(isGunOrSkin ? RewardCell::NameOf(prize)
                                       : "x" + DUtil::GetStringFormatNum(times * prize.amount));
    exchangeTimesSlider->SetValueSilently(static_cast<float>(times));
}

void ELO_ExchangeSpinExchangePanel::SetTimes(int next) {
    times = std::clamp(next, 1, std::max(most, 1));
    Refresh();
}

void ELO_ExchangeSpinExchangePanel::OnExchangeTimesSliderValueChanged(float value) {
    SetTimes(static_cast<int>(engine::RoundToEven(value)));
}

void ELO_ExchangeSpinExchangePanel::OnClickConfirm() {
    Object().SetActive(false);
    Spins::Exchange(*offer, times, icon->Position());
}

void ELO_ExchangeSpinExchangePanel::OnClickClose() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    Object().SetActive(false);
}

// ---- The screen with all offers

void ELO_ExchangeSpinExchangeView::PreRender() {
    exchangePanel->Object().SetActive(false);
    currentSelectedID = 0;
}

void ELO_ExchangeSpinExchangeView::Render(UIState*) {
    const auto& table = *Spins::Config()->ConfigELOExchangeSpinExchangeRewards;
    items.Show(table.records,
               [](ELO_ExchangeSpinExchangeItem& cell, const CrystalOffer* row) { cell.Init(*row); });
    currentCrystal->SetText(DUtil::GetStringFormatNum(Spins::Data()->Crystal));
    if (const auto* const selected = table.GetConfigById(currentSelectedID)) OnContainClick(*selected);
}

// Shows more about the offer, beside the list.
void ELO_ExchangeSpinExchangeView::OnContainClick(const CrystalOffer& offer) {
    currentSelectedID = offer.ID;
    info->Show(Spins::PrizeOf(offer));
}

// Doesn't buy anything yet, but opens the panel that asks how often.
void ELO_ExchangeSpinExchangeView::OnClickExchange(const CrystalOffer& offer) {
    constexpr int kTooFewCrystalsTitle = 102645, kTooFewCrystalsText = 102646;
    if (Spins::MostExchanges(offer) > 0) return exchangePanel->Show(offer);
    if (Spins::IsSoldOut(offer)) return;
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kTooFewCrystalsTitle),
                                        DUtil::GetString(kTooFewCrystalsText));
}

// Crystals are not for sale. The button only tells the player how to earn them.
void ELO_ExchangeSpinExchangeView::OnClickAddCrystal() {
    constexpr int kHowToEarnText = 102662;
    DMessageBox::Tell(kHowToEarnText);
}

}  // namespace Orvale
