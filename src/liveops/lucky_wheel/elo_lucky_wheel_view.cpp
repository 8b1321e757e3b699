#include "liveops/lucky_wheel/elo_lucky_wheel_view.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "core/random_generator.h"
#include "effects/set_ui_effect_uv.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/trade.h"
#include "liveops/event_gold.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_odds.h"
#include "liveops/event_prize.h"
#include "liveops/list/event_live_ops_view.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/prize_info.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using Events = EventLiveOpsController;
using Wheel = ELOConfigLuckyWheel;
using WheelData = EventLiveOpsLuckyWheelData;
using WheelPrize = ConfigELOLuckyWheelDetailRecord;

DESCRIBE(ELO_LuckyWheelContent, Cell, border, MythicalEffect, OnClickMe)
DESCRIBE(ELO_LuckyWheelFrame, imgFrame)
DESCRIBE(ELO_LuckyWheelView, MaxRandomTime, TimeCur, FinishSpinAlphaCur, ListContent, Tabs, BtnSpin,
         AllRewardObtained, paying, imgGlow, Frame, odds, info, OnSpinClick)
DESCRIBE(ELO_LuckyWheelRewardView, Icon, Des, Amount, OnBtnSkipClick)

namespace {

constexpr int kWheelRules = 102484;

Prize PrizeOfSlot(const WheelPrize& row) {
    return EventPrize::Of(row.Type, row.Val, row.Amount, EventPrize::kLuckyWheel,
                          Events::CurrentProgress<WheelData>()->MaxBattleCompleted);
}

bool IsWon(const WheelPrize& row) {
    return IsOneOf(row.ID, Events::CurrentProgress<WheelData>()->ListIDCollected);
}

// A skin that is won stays one, though he has it now.
Prize ShownInSlot(const WheelPrize& row) {
    return row.Type == ItemType::WEAPON_SKIN && IsWon(row) ? Prize{.kind = Prize::Kind::Skin, .item = row.Val}
                                                           : PrizeOfSlot(row);
}

float WeightOf(const WheelPrize& row) {
    return Events::CurrentConfig<Wheel>()->ConfigELOLuckyWheelRate->GetInitRate(row.Rarity);
}

void GetLuckyWheelReward(const WheelPrize& reward) {  // notes that it is won
    AppsflyerEventTracking::TrackGetRewardEventSpin(reward);
    Events::CurrentProgress<WheelData>()->ListIDCollected.push_back(reward.ID);
    Events::Save();
}

EventOdds::Percent OddsNow() {
    EventOdds::Percent odds{};
    float total = 0;
    for (const WheelPrize* row : ELO_LuckyWheelView::AvailableRewards()) {
        odds[engine::Index(row->Rarity)] += WeightOf(*row);
        total += WeightOf(*row);
    }
    for (float& percent : odds) percent *= total > 0 ? 100 / total : 0;
    return odds;
}

}  // namespace

// ---- The board

void ELO_LuckyWheelContent::Init(const Row& row) {
    reward = &row;
    Cell->Show(ShownInSlot(row), row.Rarity);
    Cell->SetScale(row.IconScale);
    Cell->SetMark(IsWon(row) ? RewardCell::Mark::Claimed : RewardCell::Mark::None);
    const bool isMythical = row.Rarity == Rarity::Mythical;  // it shines also when it is won
    MythicalEffect->SetActive(isMythical);
    Cell->Get<SetUIEffectUV>()->SetEnabled(isMythical);
}

void ELO_LuckyWheelContent::OnClickMe() { Object().GetAbove<ELO_LuckyWheelView>()->OnContainClick(*this); }

void ELO_LuckyWheelFrame::Refresh() {
    static constexpr std::array kFrames{"lw_bg_muted_blue", "lw_bg_olive_green", "lw_bg_bronze",
                                        "lw_bg_purple",     "lw_bg_turquoise",   "lw_bg_brown"};
    const auto* const event = Events::Instance->GetCurConfigEventLiveOpsRecord();
    if (!event) return;
    // The number in the name of the bundle that announces it, or else of its own.
    const auto intro = EventKind::NumberOf(event->BundleIntro),
               own = EventKind::NumberOf(event->BundleConfigName);
    const int number = intro && *intro >= 1 && *intro <= 4 ? *intro - 1
                       : own                               ? *own % static_cast<int>(kFrames.size())
                             : engine::Random::Range(0, static_cast<int>(kFrames.size()));
    imgFrame->SetPicture(Events::GetSpriteRGBA(kFrames[number]));
}

ELO_LuckyWheelView::ELO_LuckyWheelView() : EventScreen(kWheelRules) {}

std::vector<const WheelPrize*> ELO_LuckyWheelView::AvailableRewards() {
    const auto& rows = Events::CurrentConfig<Wheel>()->ConfigELOLuckyWheelDetail->records;
    std::vector<const WheelPrize*> left(rows.begin(), rows.end());
    std::erase_if(left, [](const WheelPrize* row) { return IsWon(*row); });
    return left;
}

std::optional<int> ELO_LuckyWheelView::PriceOfSpin() {
    const auto won = static_cast<int>(Events::CurrentProgress<WheelData>()->ListIDCollected.size());
    const auto* const row = Events::CurrentConfig<Wheel>()->ConfigELOLuckyWheelPrice->GetConfigById(won);
    return row ? std::optional(row->Price) : std::nullopt;
}

void ELO_LuckyWheelView::Refresh() {
    const auto& rows = Events::CurrentConfig<Wheel>()->ConfigELOLuckyWheelDetail->records;
    ListContent.Show(rows, [](ELO_LuckyWheelContent& slot, const WheelPrize* row) { slot.Init(*row); });
    const auto price = PriceOfSpin();
    AllRewardObtained->SetActive(!price);
    odds->Object().SetActive(price.has_value());
    paying->SetActive(price.has_value());
    BtnSpin->SetText("{0:N0}", price.value_or(0));
    odds->Show(OddsNow());
    if (!Selected) {
        const auto skin = std::ranges::find(rows, ItemType::WEAPON_SKIN, &WheelPrize::Type);
        Selected = &ListContent[skin == rows.end() ? 0 : static_cast<int>(skin - rows.begin())];
    }
    OnContainClick(*Selected);
    Frame->Refresh();
    ShowTabs();
}

void ELO_LuckyWheelView::OnFrame() {
    EventScreen::OnFrame();
    if (Tabs.Count() > 0 && Tabs.Count() != std::ssize(ListEventLuckyWheelActivated())) ShowTabs();
}

void ELO_LuckyWheelView::ShowTabs() {
    std::vector<ConfigEventLiveOpsRecord> running = ListEventLuckyWheelActivated();
    if (running.size() < 2) running.clear();
    Tabs.Show(running, [this](engine::Button& tab, const ConfigEventLiveOpsRecord& event) {
        tab.SetTextId(event.EventNameDes);
        tab.SetInteractable(event.EventName != Events::Instance->CurEventName);
        tab.SetClick([this, event] {
            Selected = {};
            EventLiveOpsView::Open(event);
        });
    });
}

void ELO_LuckyWheelView::OnContainClick(ELO_LuckyWheelContent& slot) {
    if (isSpinning) return;
    Selected = &slot;
    Light(slot);
    info->Show(ShownInSlot(*slot.reward));
}

void ELO_LuckyWheelView::Light(const ELO_LuckyWheelContent& lit) const {
    for (int i = 0; i < ListContent.Count(); ++i) ListContent[i].border->SetActive(&ListContent[i] == &lit);
}

ELO_LuckyWheelContent& ELO_LuckyWheelView::SlotOf(int id) const {
    int place = 0;
    while (ListContent[place].reward->ID != id) ++place;
    return ListContent[place];
}

// ---- A spin

void ELO_LuckyWheelView::OnSpinClick() {
    if (const auto price = PriceOfSpin(); price && !isSpinning)
        AskForEventGold(*price, [self = engine::Ref(this)] {
            if (self) self->Spin();
        });
}

void ELO_LuckyWheelView::SetSpinning(bool spins) {
    EventScreen::SetSpinning(spins);
    imgGlow->SetActive(!spins);
    BtnSpin->SetInteractable(!spins);
    for (int i = 0; i < Tabs.Count(); ++i) Tabs[i].SetInteractable(!spins);
}

const WheelPrize& ELO_LuckyWheelView::Draw() {
    const auto rows = AvailableRewards();
    std::vector<float> weights;
    for (const WheelPrize* row : rows) weights.push_back(WeightOf(*row));
    return *rows[RandomGenerator::Choose(weights)];
}

const WheelPrize* ELO_LuckyWheelView::Pay() {
    const WheelPrize* won = nullptr;
    Trade{.price = Price::Gold(PriceOfSpin().value()), .reason = TradeFeature::ELO_LuckyWheel}.Make([&] {
        won = &Draw();
        OwedPrizes::Add(PrizeOfSlot(*won));
        GetLuckyWheelReward(*won);
    });
    return won;
}

// The board stays as it is until the light has stopped.
void ELO_LuckyWheelView::Spin() {
    if (isSpinning || !PriceOfSpin()) return;
    SetSpinning(true);
    const WheelPrize* const won = Pay();
    won ? void(StartRoutine(Chase(won->ID))) : SetSpinning(false);
}

engine::Routine<> ELO_LuckyWheelView::Chase(int won) {
    std::vector<ELO_LuckyWheelContent*> left{&SlotOf(won)};
    for (const WheelPrize* row : AvailableRewards()) left.push_back(&SlotOf(row->ID));
    int at = -1;
    for (int step = 0; step <= MaxRandomTime && left.size() > 1; ++step) {
        co_await engine::Seconds(TimeCur.At(static_cast<float>(step)));
        int next = at;
        while (next == at) next = engine::Random::Range(0, static_cast<int>(left.size()));
        at = next;
        SoundManager::instance()->PlayAudio2D(EffectID::Spinning);
        Light(*left[at]);
    }
    Light(*left[0]);
    engine::CanvasGroup& light = *left[0]->border;
    for (float passed = 0; passed < 1; passed += engine::Time::Delta()) {
        light.SetAlpha(FinishSpinAlphaCur.At(passed));
        co_await engine::NextFrame();
    }
    light.SetAlpha(1);
    SoundManager::instance()->PlayAudio2D(EffectID::SpinEnd);
    SetSpinning(false);
    HandOver(won);
    Refresh();
}

void ELO_LuckyWheelView::HandOver(int won) {
    const Prize prize = PrizeOfSlot(*SlotOf(won).reward);
    if (prize.kind == Prize::Kind::Skin) return void(OwedPrizes::HandOver(prize, Position()));
    GUIManager::instance()->ShowView<Popup_ELO_LuckyWheelRewardView>({prize});
}

// ---- Its prize

void ELO_LuckyWheelRewardView::PreRender() {
    const Prize prize = std::any_cast<Prize>(viewData.at(0));
    isClaimed = false;
    RewardCell::ShowPicture(*Icon, prize);
    Des->SetText(RewardCell::NameOf(prize));
    const std::string amount = RewardCell::AmountOf(prize);
    Amount->SetActive(!amount.empty());
    Amount->SetText(amount);
}

std::string ELO_LuckyWheelRewardView::GetBackWarning() const {
    return std::string(isClaimed ? "" : GUIManager::CAN_NOT_BACK);
}

void ELO_LuckyWheelRewardView::OnBtnSkipClick() {
    if (std::exchange(isClaimed, true)) return;
    const Prize prize = std::any_cast<Prize>(viewData.at(0));
    const engine::Vec3 from = Icon->Position();
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    OwedPrizes::HandOver(prize, from);
}

}  // namespace Orvale
