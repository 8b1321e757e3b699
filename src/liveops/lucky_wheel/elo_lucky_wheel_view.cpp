#include "liveops/lucky_wheel/elo_lucky_wheel_view.h"

#include <algorithm>

#include "effects/set_ui_effect_uv.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "liveops/event_gold.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_odds.h"
#include "liveops/list/event_live_ops_view.h"
#include "liveops/lucky_wheel/elo_lucky_wheel_controller.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/prize_info.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using Events = EventLiveOpsController;
using Wheel = ELOLuckyWheelController;
using WheelPrize = ConfigELOLuckyWheelDetailRecord;

DESCRIBE(ELO_LuckyWheelContent, Cell, border, MythicalEffect, OnClickMe)
DESCRIBE(ELO_LuckyWheelFrame, imgFrame)
DESCRIBE(ELO_LuckyWheelView, MaxRandomTime, TimeCur, FinishSpinAlphaCur, ListContent, Tabs, BtnSpin,
         AllRewardObtained, paying, imgGlow, Frame, odds, info, OnSpinClick)
DESCRIBE(ELO_LuckyWheelRewardView, Icon, Des, Amount, OnBtnSkipClick)

namespace {

constexpr int kWheelRules = 102484;

// What the board shows for a row. If the player already had the skin, the board shows the gold that he can
// win instead. But if he has won the skin on this wheel, the board goes on showing the skin.
Prize ShownInSlot(const WheelPrize& row) {
    return row.Type == ItemType::WEAPON_SKIN && Wheel::IsWon(row)
               ? Prize{.kind = Prize::Kind::Skin, .item = row.Val}
               : Wheel::PrizeOf(row);
}

// The name of the picture behind the board. Wheels with one of the four announcements ELO_LuckyWheelIntro_1
// to _4 have the picture that suits the announcement. For other wheels, the number in the name of their
// bundle chooses the picture. If the name has no number, the picture is random.
const char* FrameOf(const ConfigEventLiveOpsRecord& event) {
    static constexpr std::array kFrames{"lw_bg_muted_blue", "lw_bg_olive_green", "lw_bg_bronze",
                                        "lw_bg_purple",     "lw_bg_turquoise",   "lw_bg_brown"};
    constexpr int kCount = std::ssize(kFrames), kAnnouncements = 4;
    const auto announcement = EventKind::NumberOf(event.BundleIntro);
    if (announcement && *announcement >= 1 && *announcement <= kAnnouncements)
        return kFrames[*announcement - 1];
    const auto wheel = EventKind::NumberOf(event.BundleConfigName);
    return kFrames[wheel ? *wheel % kCount : engine::Random::Range(0, kCount)];
}

}  // namespace

// ---- The board

void ELO_LuckyWheelContent::Init(const Row& row) {
    reward = &row;
    Cell->Show(ShownInSlot(row), row.Rarity);
    Cell->SetScale(row.IconScale);
    Cell->SetMark(Wheel::IsWon(row) ? RewardCell::Mark::Claimed : RewardCell::Mark::None);
    const bool isMythical = row.Rarity == Rarity::Mythical;
    MythicalEffect->SetActive(isMythical);
    Cell->Get<SetUIEffectUV>()->SetEnabled(isMythical);  // not visible at present, see SetUIEffectUV
}

void ELO_LuckyWheelContent::OnClickMe() { Object().GetAbove<ELO_LuckyWheelView>()->OnContainClick(*this); }

void ELO_LuckyWheelFrame::Refresh() {
    if (const auto* const event = Events::Instance->GetCurConfigEventLiveOpsRecord())
        imgFrame->SetPicture(Events::GetSpriteRGBA(FrameOf(*event)));
}

ELO_LuckyWheelView::ELO_LuckyWheelView() : EventScreen(kWheelRules) {}

void ELO_LuckyWheelView::Refresh() {
    const auto& rows = Events::CurrentConfig<ELOConfigLuckyWheel>()->ConfigELOLuckyWheelDetail->records;
    ListContent.Show(rows, [](ELO_LuckyWheelContent& slot, const WheelPrize* row) { slot.Init(*row); });
    const auto price = Wheel::PriceOfSpin();
    AllRewardObtained->SetActive(!price);
    odds->Object().SetActive(price.has_value());
    paying->SetActive(price.has_value());
    BtnSpin->SetText("{0:N0}", price.value_or(0));
    odds->Show(Wheel::Odds());
    if (!Selected) {  // the first skin, or the first prize if the wheel has no skin
        const auto skin = std::ranges::find(rows, ItemType::WEAPON_SKIN, &WheelPrize::Type);
        Selected = &ListContent[skin == rows.end() ? 0 : static_cast<int>(skin - rows.begin())];
    }
    OnContainClick(*Selected);
    Frame->Refresh();
    ShowTabs();
}

void ELO_LuckyWheelView::OnFrame() {
    EventScreen::OnFrame();
    // A wheel has ended while the tabs are shown.
    if (Tabs.Count() > 0 && Tabs.Count() != std::ssize(ListEventLuckyWheelActivated())) ShowTabs();
}

void ELO_LuckyWheelView::ShowTabs() {
    std::vector<ConfigEventLiveOpsRecord> running = ListEventLuckyWheelActivated();
    if (running.size() < 2) running.clear();  // a single wheel needs no tabs
    Tabs.Show(running, [this](engine::Button& tab, const ConfigEventLiveOpsRecord& event) {
        tab.SetTextId(event.EventNameDes);
        tab.SetInteractable(event.EventName != Events::Instance->CurEventName);
        tab.SetClick([this, event] {
            Selected = {};  // the other wheel has other prizes
            EventLiveOpsView::Open(event);
        });
    });
}

// Selects a prize: the light stands on it, and a card beside the board describes it.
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
    const auto price = Wheel::PriceOfSpin();
    if (!price || isSpinning) return;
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

// The prize is chosen and saved before the light begins to jump. The board is refreshed only after the light
// has stopped, so that it doesn't show the prize too early.
void ELO_LuckyWheelView::Spin() {
    if (isSpinning || !Wheel::PriceOfSpin()) return;
    SetSpinning(true);
    const WheelPrize* const won = Wheel::PayAndDraw();
    if (won)
        StartRoutine(Chase(won->ID));
    else
        SetSpinning(false);
}

engine::Routine<> ELO_LuckyWheelView::Chase(int wonId) {
    constexpr float kBlinkSeconds = 1;
    ELO_LuckyWheelContent& won = SlotOf(wonId);
    // The light jumps only to prizes that could be won. The prize of this spin already counts as won, and is
    // added.
    std::vector<ELO_LuckyWheelContent*> candidates{&won};
    for (const WheelPrize* row : Wheel::AvailableRewards()) candidates.push_back(&SlotOf(row->ID));
    int at = -1;  // the index of the prize that the light stands on; it never stays there for two steps
    for (int step = 0; step <= MaxRandomTime && candidates.size() > 1; ++step) {
        co_await engine::Seconds(TimeCur.At(static_cast<float>(step)));
        int next = at;
        while (next == at) next = engine::Random::Range(0, static_cast<int>(candidates.size()));
        at = next;
        SoundManager::instance()->PlayAudio2D(EffectID::Spinning);
        Light(*candidates[at]);
    }
    Light(won);
    engine::CanvasGroup& light = *won.border;
    for (float passed = 0; passed < kBlinkSeconds; passed += engine::Time::Delta()) {
        light.SetAlpha(FinishSpinAlphaCur.At(passed));
        co_await engine::NextFrame();
    }
    light.SetAlpha(1);
    SoundManager::instance()->PlayAudio2D(EffectID::SpinEnd);
    SetSpinning(false);
    HandOver(wonId);
    Refresh();
}

// A skin is presented on its own screen, and any other prize in the popup ELO_LuckyWheelRewardView. The
// position only matters for money.
void ELO_LuckyWheelView::HandOver(int wonId) {
    const Prize prize = Wheel::PrizeOf(*SlotOf(wonId).reward);
    if (prize.kind == Prize::Kind::Skin) return void(OwedPrizes::HandOver(prize, Position()));
    GUIManager::instance()->ShowView<Popup_ELO_LuckyWheelRewardView>({prize});
}

// ---- The popup with the prize

void ELO_LuckyWheelRewardView::PreRender() {
    const Prize prize = std::any_cast<Prize>(viewData.at(0));
    isClaimed = false;
    RewardCell::ShowPicture(*Icon, prize);
    Des->SetText(RewardCell::NameOf(prize));
    const std::string amount = RewardCell::AmountOf(prize);
    Amount->SetActive(!amount.empty());
    Amount->SetText(amount);
}

// The back key doesn't close the popup before the player has claimed the prize.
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
