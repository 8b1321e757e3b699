#include "liveops/exchange_spin/elo_exchange_spin_view.h"

#include <numeric>

#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/decimals.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "liveops/event_gold.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/exchange_spin/elo_exchange_spin_controller.h"
#include "liveops/exchange_spin/exchange_spin_event.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using Spins = ELOExchangeSpinController;
using SpinReward = ConfigELOExchangeSpinRewardRecord;
using SpinMilestone = ConfigELOExchangeSpinMilestoneRecord;

DESCRIBE(ELO_ExchangeSpinRewardItem, border)
DESCRIBE(ELO_ExchangeSpinRewardRateItem, cell, title, rate)
DESCRIBE(ELO_ExchangeSpinMilestoneItem, requireText, rewardAmountText, claimedGO, claimBtn, OnClickClaim)
DESCRIBE(ELO_ExchangeSpinView, _spinCost, _spin10TimesCost, _maxRandomTime, rewards, draws, milestones, rates,
         currentCrystal, spinCount, btnSpin, btnSpin10, btnExchange, btnClaim, btnClose, toggleSkipAnimation,
         progressImage, rewardPanel, rewardRatePanel, OnClickSpin, OnClickSpin10Times, OnClickConfirmClaim,
         OnClickClose, OnClickExchange, OnClickRewardRateBtn, OnClickCloseRates)

namespace {

constexpr int kExchangeRules = 102650;

}  // namespace

// ---- The parts of the screen

void ELO_ExchangeSpinRewardItem::Init(const Row& row, bool received) {
    reward = &row;
    const auto cell = Get<RewardCell>();
    cell->Show(Spins::PrizeOf(row));
    cell->SetMark(received ? RewardCell::Mark::Claimed : RewardCell::Mark::None);
    border->SetAlpha(0);
}

void ELO_ExchangeSpinRewardItem::DoAnimActive(float duration, int loopTimes) {
    constexpr float kAppears = 0.8f, kVanishes = 0.2f;  // parts of a flash
    engine::Tween::KillAllOf(border->Object());
    border->SetAlpha(0);
    engine::Sequence(border->Object())
        .Append(border->FadeTo(1, kAppears * duration))
        .Append(border->FadeTo(0, kVanishes * duration))
        .Play()
        .Loops(loopTimes);
}

void ELO_ExchangeSpinRewardRateItem::Init(const SpinReward& row, float share) {
    const Prize prize = Spins::PrizeOf(row);
    cell->Show(prize);
    title->SetText("{0}  <color=Gold>{1}</color>", engine::ToUpper(RewardCell::NameOf(prize)),
                   RewardCell::AmountOf(prize));
    rate->SetText(DUtil::PercentText(share * 100));
}

void ELO_ExchangeSpinMilestoneItem::Refresh(const SpinMilestone& row) {
    milestone = &row;
    constexpr int kSpinsText = 28248;
    requireText->SetTextId(kSpinsText, row.SpinRequire);
    rewardAmountText->SetText(row.RewardAmount);
    claimedGO->SetActive(Spins::IsClaimed(row));
    claimBtn->SetActive(Spins::CanClaim(row));
}

void ELO_ExchangeSpinMilestoneItem::OnClickClaim() { Spins::ClaimMilestone(*milestone); }

float ELO_ExchangeSpinMilestoneItem::FillFraction(const std::vector<SpinMilestone*>& rows, int spins) {
    const int last = static_cast<int>(rows.size()) - 1;
    int passed = 0;  // the index of the last milestone that the player has passed
    for (int i = 0; i <= last; ++i)
        if (rows[i]->SpinRequire < spins) passed = i;
    if (passed >= last) return 1;
    const auto from = static_cast<float>(rows[passed]->SpinRequire),
               to = static_cast<float>(rows[passed + 1]->SpinRequire);
    return ((static_cast<float>(spins) - from) / (to - from) + static_cast<float>(passed)) /
           static_cast<float>(last);
}

// ---- The board

ELO_ExchangeSpinView::ELO_ExchangeSpinView() : EventScreen(kExchangeRules) {}

void ELO_ExchangeSpinView::PreRender() {
    EventScreen::PreRender();
    rewardRatePanel->SetActive(false);
    rewardPanel->SetActive(false);
    btnSpin->SetText(_spinCost);
    btnSpin10->SetText(_spin10TimesCost);
    ShowRates();
}

void ELO_ExchangeSpinView::Refresh() {
    const auto& data = *Spins::Data();
    rewards.Show(Spins::Config()->ConfigELOExchangeSpinRewards->records,
                 [&](ELO_ExchangeSpinRewardItem& cell, const SpinReward* row) {
                     cell.Init(*row, Spins::IsRewardReceived(*row, data.RewardReceivedCount));
                 });
    const auto& goals = Spins::Config()->ConfigELOExchangeSpinMilestones->records;
    milestones.Show(
        goals, [](ELO_ExchangeSpinMilestoneItem& item, const SpinMilestone* row) { item.Refresh(*row); });
    progressImage->SetAmount(ELO_ExchangeSpinMilestoneItem::FillFraction(goals, data.SpinCount));
    currentCrystal->SetText(DUtil::GetStringFormatNum(data.Crystal));
    spinCount->SetText(data.SpinCount);
    const bool isSoldOut = Spins::RewardPool().empty();
    for (const auto& button : {btnSpin, btnSpin10}) button->SetInteractable(!isSoldOut);
    if (!Spins::UnclaimedDraws().empty() && !rewardPanel->IsActiveSelf()) ShowDraws();
}

// The list always shows the rates from the start of the event. Prizes that can't be won any more still count.
void ELO_ExchangeSpinView::ShowRates() {
    const auto& rows = Spins::Config()->ConfigELOExchangeSpinRewards->records;
    const float total = std::accumulate(rows.begin(), rows.end(), 0.0f,
                                        [](float sum, const SpinReward* row) { return sum + row->Rate; });
    rates.Show(rows, [&](ELO_ExchangeSpinRewardRateItem& line, const SpinReward* row) {
        line.Init(*row, row->Rate / total);
    });
}

void ELO_ExchangeSpinView::SetSpinning(bool spins) {
    EventScreen::SetSpinning(spins);
    for (const auto& button : {btnSpin, btnSpin10, btnExchange}) button->SetInteractable(!spins);
}

// ---- A spin

void ELO_ExchangeSpinView::AskToSpin(int times, int price) {
    if (isSpinning) return;
    AskForEventGold(price, [self = engine::Ref(this), times, price] {
        if (self) self->Spin(times, price);
    });
}

// The prizes are the player's as soon as Spins::Spin returns. The board shows them only after the lights have
// run, so it is not refreshed before.
void ELO_ExchangeSpinView::Spin(int times, int price) {
    SetSpinning(true);
    const auto pool = Spins::RewardPool();
    const bool hasSpun = Spins::Spin(times, price);
    if (hasSpun && !toggleSkipAnimation->IsOn()) return void(StartRoutine(Reveal(pool)));
    SetSpinning(false);
    if (hasSpun) Refresh();
}

void ELO_ExchangeSpinView::Flash(const SpinReward& reward, float seconds, int times) const {
    for (int i = 0; i < rewards.Count(); ++i)
        if (rewards[i].reward == &reward) rewards[i].DoAnimActive(seconds, times);
}

engine::Routine<> ELO_ExchangeSpinView::Reveal(std::vector<SpinReward*> pool) {
    constexpr float kStep = 0.15f;             // seconds from one random prize to the next
    constexpr float kRandomFlash = 2 * kStep;  // seconds; the next prize begins to flash halfway through
    constexpr float kWonFlash = 0.15f;         // seconds
    constexpr int kFlashesOfWon = 3;           // how often a prize flashes that the player has won
    constexpr float kUntilNextWon = 0.5f;      // seconds
    // No prize flashes twice in a row. `last` is the index of the prize before, or -1 at the beginning.
    for (int flash = 0, last = -1; flash < _maxRandomTime && pool.size() > 1; ++flash) {
        int next = last;
        while (next == last) next = engine::Random::Range(0, static_cast<int>(pool.size()));
        last = next;
        SoundManager::instance()->PlayAudio2D(EffectID::Spinning);
        Flash(*pool[next], kRandomFlash, /*times=*/1);
        co_await engine::Seconds(kStep);
    }
    const int count = static_cast<int>(Spins::Data()->LastSpinRewards.size());
    for (int draw = 0; draw < count; ++draw) {
        Flash(Spins::RewardOfDraw(draw), kWonFlash, kFlashesOfWon);
        co_await engine::Seconds(kUntilNextWon);
        SoundManager::instance()->PlayAudio2D(EffectID::SpinEnd);
    }
    SetSpinning(false);
    Refresh();
}

// ---- Claiming the prizes of a spin

void ELO_ExchangeSpinView::ShowDraws() {
    const auto unclaimed = Spins::UnclaimedDraws();
    std::vector<int> allDraws;
    for (const auto& [draw, reward] : Spins::Data()->LastSpinRewards) allDraws.push_back(draw);
    rewardPanel->SetActive(true);
    btnClaim->SetActive(!unclaimed.empty() && !isClaiming);
    btnClose->SetActive(unclaimed.empty());
    draws.Show(allDraws, [&](ELO_ExchangeSpinRewardItem& cell, int draw) {
        cell.Init(Spins::RewardOfDraw(draw), !IsOneOf(draw, unclaimed));
    });
}

void ELO_ExchangeSpinView::OnClickConfirmClaim() {
    if (std::exchange(isClaiming, true)) return;
    btnClaim->SetActive(false);
    SetSpinning(true);  // nothing spins, but the player can't leave the screen now
    // This screen is switched off while a new skin is presented, and would stop its own routines then.
    DSystem::instance()->StartRoutine(ClaimAll(this));
}

// Claims one prize after the other. If a box or a skin opens a screen of its own, the next prize waits until
// the player has closed this screen. Money is only added up, and flies to the player at the end.
engine::Routine<> ELO_ExchangeSpinView::ClaimAll(engine::Ref<ELO_ExchangeSpinView> screen) {
    int cash = 0, gold = 0;
    const engine::Vec3 from = screen->rewardPanel->Position();
    for (auto unclaimed = Spins::UnclaimedDraws(); !unclaimed.empty(); unclaimed = Spins::UnclaimedDraws()) {
        if (const auto prize = Spins::ClaimDraw(unclaimed.front())) {
            if (prize->kind == Prize::Kind::Cash) cash += prize->amount;
            if (prize->kind == Prize::Kind::Gold) gold += prize->amount;
        }
        co_await engine::NextFrame();
        co_await engine::Until([] { return !OwedPrizes::IsShowing(); });
        if (screen) screen->ShowDraws();
    }
    constexpr bool kShowNow = true;
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    if (cash > 0) notices.AddCash(cash, from, kShowNow);
    if (gold > 0) notices.AddGold(gold, from, kShowNow);
    if (!screen) co_return;
    screen->isClaiming = false;
    screen->SetSpinning(false);
    screen->Refresh();
    const bool wasSingleSpin = screen->draws.Count() == 1;
    if (wasSingleSpin) screen->OnClickClose();
}

void ELO_ExchangeSpinView::OnClickClose() { rewardPanel->SetActive(false); }

void ELO_ExchangeSpinView::OnClickExchange() {
    GUIManager::instance()->ShowView<Screen_ELO_ExchangeSpinExchangeView>();
}

}  // namespace Orvale
