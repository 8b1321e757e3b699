#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_view.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_odds.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_quest_notifier.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"

// The screen with the wheel. Its popups are in elo_wheel_of_fortune_tickets.cpp.
namespace Orvale {

using Events = EventLiveOpsController;
using FortuneData = EventLiveOpsWheelOfFortuneData;
using FortuneSlot = ConfigELOWheelOfFortuneDetailRecord;
using engine::Vec3;

DESCRIBE(ELO_WheelOfFortuneSlot, border, imgReward, imgFrame, imgHighlight, imgFrameDisable, ownedSkin,
         txtAmount, txtRemainTurns, OnTouchIconReward)
DESCRIBE(ELO_WheelOfFortuneView, slots, wheel, groupFinish, groupRate, toggleSkipAnim, btnSpin, btnShopTicket,
         btnQuest, questNoti, curves, rotateTime, minRotation, OnButtonSpin, OnButtonTicketPack,
         OnButtonQuest, OnToggleSkip)

namespace {

constexpr int kFortuneRules = 102394;
// Whether spins have no animation. Empty means no. The choice lasts until the game ends, also when the
// screen is closed.
engine::PerRun<std::optional<bool>> isSkipAnim;

const ConfigELOWheelOfFortuneDetail& SlotTable() {
    return *Events::CurrentConfig<ELOConfigWheelOfFortune>()->ConfigELOWheelOfFortuneDetail;
}
FortuneData& Progress() { return *Events::CurrentProgress<FortuneData>(); }

}  // namespace

// ---- The slots

// If the player owns a skin, the slot still shows it, with a mark. PrizeOf would return the gold that he gets
// instead.
void ELO_WheelOfFortuneSlot::SetReward(const FortuneSlot& row) {
    const bool isSkin = row.Type == ItemType::WEAPON_SKIN;
    const bool isOwned = isSkin && DSystem::instance()->isOwnedGunSkin(row.Val);
    prize = std::make_shared<const Prize>(isSkin ? Prize{.kind = Prize::Kind::Skin, .item = row.Val}
                                                 : ELOWheelOfFortuneController::PrizeOf(row));
    const int left = std::max(row.Capacity - Progress().SpinHistory[row.ID], 0);
    RewardCell::ShowPicture(*imgReward, *prize);
    imgReward->Object().SetLocalScale(Vec3::One() * row.IconScale);
    txtAmount->SetText(RewardCell::AmountOf(*prize));
    txtRemainTurns->SetText("x{0}", left);
    txtRemainTurns->SetColour(left > 0 ? engine::Palette::Text : engine::Palette::Coral);
    imgFrame->SetColour(RewardCell::ColourOf(row.Rarity));
    imgHighlight->SetActive(row.Rarity >= Rarity::Legendary && left > 0);
    imgFrameDisable->SetActive(left < 1);
    ownedSkin->SetActive(isOwned);
    border->SetActive(false);
}

void ELO_WheelOfFortuneSlot::OnTouchIconReward() { RewardCell::ShowTip(imgReward->Object(), *prize); }

// ---- The screen

ELO_WheelOfFortuneView::ELO_WheelOfFortuneView() : EventScreen(kFortuneRules) {}

void ELO_WheelOfFortuneView::OnCreate() {
    EventScreen::OnCreate();
    questNoti->SetNotiContext<ELOWheelOfFortuneQuestNotifier>();
}

void ELO_WheelOfFortuneView::PreRender() {
    EventScreen::PreRender();
    ELOWheelOfFortuneController::instance()->EnterEvent = true;
    toggleSkipAnim->SetOnSilently(isSkipAnim->value_or(false));
}

void ELO_WheelOfFortuneView::OnDisable() {
    EventScreen::OnDisable();
    ELOWheelOfFortuneController::instance()->EnterEvent = false;
}

void ELO_WheelOfFortuneView::OnToggleSkip(bool skips) { *isSkipAnim = skips; }

void ELO_WheelOfFortuneView::Refresh() {
    const auto& rows = SlotTable().records;
    for (std::size_t i = 0; i < std::min(slots.size(), rows.size()); ++i) slots[i]->SetReward(*rows[i]);
    for (const auto* quest : *Events::CurrentConfig<ELOConfigWheelOfFortune>()->ConfigELOQuest)
        ELOWheelOfFortuneController::StateOf(*quest);  // begins the quest, if it has not begun
    if (!questNoti->Notifiers.empty())
        static_cast<ELOWheelOfFortuneQuestNotifier&>(*questNoti->Notifiers.front())
            .SetContext(&Progress(), Events::CurrentConfig<ELOConfigWheelOfFortune>()->ConfigELOQuest);
    auto& controller = *ELOWheelOfFortuneController::instance();
    controller.EndEvent = controller.IsWonOut();
    controller.UpdateRewardRate();
    groupRate->Show(controller.RewardRate);
    groupFinish->SetActive(controller.EndEvent);
    btnSpin->SetInteractable(!controller.EndEvent && Progress().RemainTicket > 0);
    for (const auto& button : {btnShopTicket, btnQuest}) button->SetInteractable(!controller.EndEvent);
}

void ELO_WheelOfFortuneView::SetSpinning(bool spins) {
    EventScreen::SetSpinning(spins);
    for (const auto& button : {btnSpin, btnShopTicket, btnQuest}) button->SetInteractable(!spins);
}

// ---- A spin

// The player gets the slot's prize when the wheel has stopped. Until then the slots show their old numbers.
void ELO_WheelOfFortuneView::OnButtonSpin() {
    if (isSpinning) return;
    SetSpinning(true);
    const auto slot = ELOWheelOfFortuneController::instance()->PayAndDraw();
    if (!slot) return SetSpinning(false);
    StartRoutine(Turn(*slot));
}

engine::Routine<> ELO_WheelOfFortuneView::Turn(int slot) {
    // Degrees. The wheel stops at a random place of the slot, but not at its edge. Each of the ten slots has
    // 36 degrees.
    constexpr float kOffCentre = 14.5f;
    for (const auto& each : slots) each->border->SetActive(false);
    const float sector = 360.0f / static_cast<float>(slots.size());
    // The angles at which the wheel begins and stops. The object of the wheel gets them with a minus sign.
    const float from = engine::Repeat(-wheel->LocalAngles().z, 360);
    const float to = 360.0f * static_cast<float>(minRotation) + sector * static_cast<float>(slot) +
                     engine::Random::Range(-kOffCentre, kOffCentre);
    const float seconds = isSkipAnim->value_or(false) ? 0 : engine::Random::Range(rotateTime.x, rotateTime.y);
    const int curve = engine::Random::Range(0, static_cast<int>(curves.size()));
    if (seconds > 0) SoundManager::instance()->PlayAudio2D("Sound/Cards/Spin");
    for (float passed = 0; passed < seconds; passed += engine::Time::Delta()) {
        wheel->SetLocalAngles({0, 0, -engine::LerpUnclamped(from, to, curves[curve].At(passed / seconds))});
        co_await engine::NextFrame();
    }
    wheel->SetLocalAngles({0, 0, -to});
    OnSpinCompleted(slot);
}

void ELO_WheelOfFortuneView::OnSpinCompleted(int slot) {
    // The same prize that PayAndDraw has noted as owed
    const Prize prize = ELOWheelOfFortuneController::PrizeOf(*SlotTable().GetConfigByID(slot));
    SetSpinning(false);
    Refresh();
    slots[slot]->border->SetActive(true);
    OwedPrizes::HandOver(prize, slots[slot]->imgReward->Position());
}

void ELO_WheelOfFortuneView::OnButtonTicketPack() {
    GUIManager::instance()->ShowView<Popup_ELO_WheelOfFortuneShopTicketView>();
}
void ELO_WheelOfFortuneView::OnButtonQuest() {
    GUIManager::instance()->ShowView<Popup_ELO_WheelOfFortuneQuestView>();
}

}  // namespace Orvale
