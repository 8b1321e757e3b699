#include "liveops/gacha_box/elo_gacha_box_view.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/helpers/decimals.h"
#include "liveops/event_gold.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"
#include "liveops/gacha_box/gacha_box_event.h"
#include "meta/boxes/owed_prizes.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/second_click.h"

// The screen of a gacha box, and the popups with its odds.
namespace Orvale {

using GachaBox = ELOGachaBoxController;

DESCRIBE(ELO_GachaBoxView, txtLevel, txtLevelProgress, txtPriceX10, imgLevelProgress, imgBoxCenter, btnPlayX1,
         btnPlayX10, OnClickPlay, OnButtonShowRewardInfo, OnButtonShowProbability)
DESCRIBE(ELO_GachaBoxLevelUp, txtLevelBeforeValue, txtLevelAfterValue, txtProbabilityBefore,
         txtProbabilityAfter, OnButtonClose)
DESCRIBE(ELO_GachaBoxProbability, txtLevel, txtProbability, OnButtonClose)
DESCRIBE(ELO_GachaBoxReward, cell, txtRate)
DESCRIBE(ELO_GachaBoxRewardInfo, gachaBoxRewards, OnButtonClose)

namespace {

constexpr int kBoxRules = 102439, kBoxLevelText = 28203;

// How many boxes lead from this level to the next.
int PointsOf(int level) {
    return GachaBox::config()->ConfigELOGachaBoxRate->GetConfigByLevel(level)->LevelUpPoint;
}

void ShowOdds(const std::vector<engine::Ref<engine::Label>>& labels, int level) {
    for (std::size_t rarity = 0; rarity < labels.size(); ++rarity)
        labels[rarity]->SetText(
            DUtil::PercentText(GachaBox::GetRarityRate(Rarity{static_cast<int>(rarity)}, level)));
}

void ClosePopup() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

}  // namespace

// ---- The screen

ELO_GachaBoxView::ELO_GachaBoxView() : EventScreen(kBoxRules) {}

void ELO_GachaBoxView::OnCreate() {
    EventScreen::OnCreate();
    Instance = this;
}

void ELO_GachaBoxView::PreRender() {
    EventScreen::PreRender();
    hasUnclaimed = !GachaBox::CachedRewards().empty();
}

// Waits until no other screen or popup covers this one. If boxes have been opened since, the bar of the box
// level rises. If prizes from an earlier run of the game are unclaimed, the screen opens on which the player
// claims them.
void ELO_GachaBoxView::OnFrame() {
    EventScreen::OnFrame();
    if (GUIManager::HasPopup() || !GUIManager::instance()->IsCurrentView<Screen_ELO_GachaBoxView>()) return;
    if (levelBefore) {
        const Level last = *std::exchange(levelBefore, {});
        StartRoutine(PlayAnimIncreaseProgress(last.level, last.points));
    }
    if (!std::exchange(hasUnclaimed, false)) return;
    ELO_GachaBoxClaimRewardView::Reset = true;
    GUIManager::instance()->ShowView<Screen_ELO_GachaBoxClaimRewardView>();
}

void ELO_GachaBoxView::Refresh() {
    btnPlayX1->SetText("{0:N0}", GachaBox::PriceToPay(1));
    btnPlayX10->SetText("{0:N0}", GachaBox::PriceToPay(GachaBox::kManyBoxes));
    txtPriceX10->SetText("{0:N0}", GachaBox::GetPrice(GachaBox::kManyBoxes));
    ShowLevel(levelBefore.value_or(Level{GachaBox::data()->Level, GachaBox::data()->LevelProgress}));
}

void ELO_GachaBoxView::ShowLevel(Level now) {
    const int points = PointsOf(now.level);
    txtLevel->SetTextId(kBoxLevelText, now.level);
    imgLevelProgress->SetAmount(static_cast<float>(now.points) / static_cast<float>(points));
    const bool isHighest = now.level >= GachaBox::config()->ConfigELOGachaBoxRate->GetMaxLevel();
    txtLevelProgress->SetText(isHighest ? "" : engine::Format("{0}/{1}", now.points, points));
}

void ELO_GachaBoxView::OnClickPlay(int boxes) {
    if (IsForAnotherButton()) return;  // a quick second tap, which was meant for a button that has gone
    AskForEventGold(GachaBox::PriceToPay(boxes), [self = engine::Ref(this), boxes] {
        if (self) self->OpenBoxes(boxes);
    });
}

void ELO_GachaBoxView::OpenBoxes(int boxes) {
    if (isSpinning) return;
    const Level now{GachaBox::data()->Level, GachaBox::data()->LevelProgress};
    // Paying refreshes all screens. While isSpinning is true, this screen goes on showing the old level.
    SetSpinning(true);
    const bool isOpen = GachaBox::instance()->Open(boxes);
    SetSpinning(false);
    if (!isOpen) return;
    levelBefore = now;
    ELO_GachaBoxClaimRewardView::Reset = true;
    GUIManager::instance()->ShowView<Screen_ELO_GachaBoxClaimRewardView>();
}

// Lets the bar rise from the given level and points to the present ones. The bar is filled once for each
// level between them.
engine::Routine<> ELO_GachaBoxView::PlayAnimIncreaseProgress(int level, int points) {
    constexpr float kSecondsOfLevel = 0.5f;
    constexpr float kShakeSeconds = 0.2f;
    constexpr float kShake = 0.75f;  // the part of its size by which the level's number grows and shrinks
    const int first = level, last = GachaBox::data()->Level, lastPoints = GachaBox::data()->LevelProgress;
    SetSpinning(true);  // the player can't leave the screen while the bar rises
    for (; level <= last; ++level) {
        const int end = level < last ? PointsOf(level) : lastPoints;
        for (float passed = 0; passed < kSecondsOfLevel && points < end;
             passed += engine::Time::UnscaledDelta()) {
            const float done = passed / kSecondsOfLevel;
            ShowLevel({level, points + static_cast<int>(static_cast<float>(end - points) * done)});
            co_await engine::NextFrame();
        }
        if (level < last)
            engine::Tween::Shake(txtLevel->Object(), engine::Tween::Of::Scale, engine::Vec3::One() * kShake,
                                 kShakeSeconds);
        points = 0;
    }
    ShowLevel({last, lastPoints});
    SetSpinning(false);
    if (last > first) GUIManager::instance()->ShowView<Popup_ELO_GachaBoxLevelUpView>({first, last});
}

void ELO_GachaBoxView::OnButtonShowRewardInfo() {
    GUIManager::instance()->ShowView<Popup_ELO_GachaBoxRewardInfoView>();
}
void ELO_GachaBoxView::OnButtonShowProbability() {
    GUIManager::instance()->ShowView<Popup_ELO_GachaBoxProbabilityView>();
}

// ---- The popups

// The level before and the present one are the parameters of this popup.
void ELO_GachaBoxLevelUp::PreRender() {
    const int from = std::any_cast<int>(viewData.at(0)), to = std::any_cast<int>(viewData.at(1));
    txtLevelBeforeValue->SetText(from);
    txtLevelAfterValue->SetText(to);
    ShowOdds(txtProbabilityBefore, from);
    ShowOdds(txtProbabilityAfter, to);
}
void ELO_GachaBoxLevelUp::OnButtonClose() { ClosePopup(); }

void ELO_GachaBoxProbability::PreRender() {
    txtLevel->SetText("{0:D2}", GachaBox::GetBoxLevel());
    ShowOdds(txtProbability, GachaBox::GetBoxLevel());
}
void ELO_GachaBoxProbability::OnButtonClose() { ClosePopup(); }

void ELO_GachaBoxRewardInfo::PreRender() {
    auto rewards = GachaBox::config()->ConfigELOGachaBoxDetail->records;
    std::ranges::stable_sort(rewards, std::greater(), [](const auto* reward) { return reward->Rarity; });
    gachaBoxRewards.Show(rewards, [](ELO_GachaBoxReward& slot, const GachaBox::Reward* reward) {
        const bool isGunOrSkin =
            reward->RewardType == ItemType::WEAPON_SKIN || reward->RewardType == ItemType::WEAPON;
        if (isGunOrSkin)  // the skin is chosen only when the player opens a box
            slot.cell->ShowUnknownSkin(reward->Rarity);
        else
            slot.cell->Show(GachaBox::PrizeOf(*reward), reward->Rarity);
        slot.cell->SetScale(reward->ImageScale);
        slot.txtRate->SetText(DUtil::PercentText(GachaBox::GetItemRate(reward->Rarity)));
    });
}
void ELO_GachaBoxRewardInfo::OnButtonClose() { ClosePopup(); }

}  // namespace Orvale
