#include "unused/meta/spinner/control_timing_gift.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/cards/config_timing_gift.h"
#include "effects/sound_manager.h"
#include "effects/text_change_eff.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/effect_id.h"
#include "terms/quest_type.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ControlTimingGiftItem, amount, icon, border)
DESCRIBE(TimingGiftReel, itemsPos, sprLight, giftItems, btnFreeSpin, btnGoldSpin, btnVideoSpin)
DESCRIBE(ControlTimingGift, reels, curveStart, curveDown, curveEnd, cellHeight, processBar,
         popupProgressBonusSpin, SetGoldSpin, HideTimingGift, OnShowSpinInfo, OnHideSpinInfo)

namespace {

// Where the next change of his money floats up.
void ShowChangeBeside(const SceneObject& widget) {
    const auto& bar = TopPersistentHUD::Instance();
    if (!bar) return;
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = bar->GoldPos->Parent()->ToLocal(widget.ToWorld({40, 0, 0}));
}

}  // namespace

std::array<int, 7> TGConst::TimeToReSpin() {
    if (DSystem::instance()->isUseCheat) return {30, 30, 30, 30, 30, 30, 30};
    return {120, 120, 300, 300, 600, 600, 1200};
}

SpinItem::Step SpinItem::Advance(float dt, float cellHeight, const Curves& curves) {
    constexpr float kBraking = TGConst::scrollLimit;
    const int count = nOfItems();
    const auto move = [&](float by) {
        if ((y += by) > cellHeight * static_cast<float>(count)) y = 0;
    };
    if (curstate == SpinState::Start) {
        move(maxSpeed * dt * curves.start.At(curStartTime += dt));
        if (curStartTime >= curves.start.Length()) curstate = SpinState::Up;
        return Step::Moved;
    }
    if (curstate == SpinState::End) {
        move(maxSpeed * dt / kBraking * curves.end.At(curEndTime += dt));
        if (curEndTime < curves.end.Length()) return Step::Moved;
        move(static_cast<float>(RoundToEven(y / cellHeight)) * cellHeight - y);
        isActive = false;
        curstate = SpinState::None;
        return Step::Stopped;
    }

    move(curSpeed * dt);
    const int reached = ToInt(y / cellHeight) + 1, item = reached >= count ? 0 : reached;
    const int passed = (item + count - std::exchange(curItemID, item)) % count;
    loopCount -= passed;
    if (curstate == SpinState::Down) {
        const float left = (cellHeight * static_cast<float>(loopCount + 1) - std::fmod(y, cellHeight)) /
                           (cellHeight * kBraking);
        curSpeed = item == targetItemID && loopCount < 1
                       ? 0
                       : std::max(maxSpeed * curves.down.At(1 - left), maxSpeed / kBraking);
        if (curSpeed <= 0) curEndTime = 0, curstate = SpinState::End;
    } else if (loopCount <= TGConst::scrollLimit) {
        curstate = SpinState::Down;
    }
    return passed > 0 ? Step::Ticked : Step::Moved;
}

// ---- A cell

void ControlTimingGiftItem::SetDataView(const ConfigTGItemData& row) {
    constexpr std::array kColours{Colour::Hex(0x96FF96), Colour::Hex(0xFF9600), Colour::Hex(0x9696FF)};
    icon->SetPicture(GUIManager::instance()->GetSpriteRGBA(row.iconName));
    amount->SetText(row.amount);
    amount->SetColour(kColours[row.colorID % kColours.size()]);
}

void ControlTimingGiftItem::OnGettingItem() {
    Tween::Scale(border->Object(), Vec3::One() * 1.1f, 0.3f)
        .Ease(Ease::InOutQuad)
        .Loops(2, Tween::Loop::BackAndForth);
}

// ---- The reels

void TimingGiftReel::FlashLight() {
    constexpr int kStrokes = 6;
    Tween::KillAllOf(*sprLight);
    sprLight->SetActive(true);
    sprLight->SetLocalScale(Vec3::One());
    Tween::Scale(*sprLight, Vec3::One() * 1.1f, 0.25f)
        .Loops(kStrokes, Tween::Loop::BackAndForth)
        .OnEnd([this] { sprLight->SetActive(false); });
}

void ControlTimingGift::InitAllItems() {
    constexpr int kRepeated = 3;  // so that the column goes round without a gap
    curPinItem.assign(reels.size(), {});
    for (std::size_t reel = 0; reel < reels.size(); ++reel) {
        auto cells = curPinItem[reel].configItems =
            ConfigManager::instance()->configTGItem()->GetAllItemOfSpin(static_cast<std::uint8_t>(reel));
        for (int i = 0; i < kRepeated && !cells.empty(); ++i) cells.push_back(cells[i]);
        reels[reel]->giftItems.Show(
            cells, [](ControlTimingGiftItem& cell, const ConfigTGItemData* row) { cell.SetDataView(*row); });
    }
}

bool ControlTimingGift::isSpinning() const { return std::ranges::any_of(curPinItem, &SpinItem::isActive); }

void ControlTimingGift::OnLateFrame() {
    for (int reel = 0; reel < std::ssize(curPinItem); ++reel)
        if (const SpinItem& item = curPinItem[reel];
            item.isActive && item.curstate != SpinState::None && item.nOfItems() > 0)
            Spin(reel);
}

void ControlTimingGift::Spin(int reel) {
    SpinItem& item = curPinItem[reel];
    TimingGiftReel& widgets = *reels[reel];
    const SpinItem::Step step = item.Advance(Time::Delta(), cellHeight, {curveStart, curveDown, curveEnd});
    widgets.itemsPos->Get<Box>()->SetOffset({0, item.y});
    if (step != SpinItem::Step::Moved) SoundManager::instance()->PlayAudio2D(EffectID::Spin);
    if (step != SpinItem::Step::Stopped) return;
    const int cell = item.curItemID == 0 ? item.nOfItems() : item.curItemID;
    widgets.giftItems[cell].OnGettingItem();
    widgets.FlashLight();
    AddGift(reel, cell);
    isRunVideoSpin = false;
    EnabledButtonGoldSpin(true, reel);
    EnabledButtonFreeSpin(true, reel);
}

void ControlTimingGift::AddGift(int reel, int cell) {
    ShowChangeBeside(reels[reel]->giftItems[cell].Object());
    const ConfigTGItemData& prize = *curPinItem[reel].configItems[curPinItem[reel].curItemID];
    const bool isGold = prize.giftType == "AddPayMoney";
    Trade{.allowed = [&] { return isGold || prize.giftType == "AddGameMoney"; }}.Make([&] {
        DSystem& game = *DSystem::instance();
        isGold ? game.AddPayMoney(prize.amount, TradeFeature::Casino)
               : game.AddGameMoney(prize.amount, TradeFeature::Casino);
        if (isGold) game.dailyQuestManager->Counter(DailyQuestType::MakeGoldFromCasino, prize.amount);
        isWatchVideoForSpin = false;
    });
}

void ControlTimingGift::ResetSpinPosition() {
    for (SpinItem& item : curPinItem) item.y = 0;
    for (const auto& reel : reels) reel->itemsPos->Get<Box>()->SetOffset({});
}

// ---- Buttons

void ControlTimingGift::SetGoldSpin(int reel) {
    if (Price::Gold(TGConst::cost.at(reel)).IsAffordable())
        ShowChangeBeside(reels.at(reel)->btnGoldSpin->Object());
    PayForSpin(reel);
}

void ControlTimingGift::PayForSpin(int reel) {
    Trade{.price = Price::Gold(TGConst::cost.at(reel)), .reason = TradeFeature::Casino}.Make([&] {
        EnabledButtonGoldSpin(false, reel);
        for (std::size_t i = 0; i < reels.size(); ++i) reels[i]->btnGoldSpin->SetText(TGConst::cost.at(i));
    });
}

void ControlTimingGift::EnabledButtonVideoSpins(bool first, bool second, bool third) {
    constexpr int kLastMissionWithout = 4;
    const bool areShown =
        DTutorialManager::GetTutorialType() != DTutorialManager::TutorialType::FirstGameNew ||
        DSystem::instance()->GetHighestMissionID() > kLastMissionWithout;
    const std::array enabled{first, second, third};
    for (std::size_t i = 0; i < reels.size(); ++i) {
        reels[i]->btnVideoSpin->SetInteractable(enabled.at(i));
        reels[i]->btnVideoSpin->SetActive(areShown);
    }
}

void ControlTimingGift::ChangeTextVideoSpin(int reel, int textId, int seconds) {
    constexpr int kWatchText = 5063, kWithoutAdsText = 8058;
    if (reel < 0 || reel >= std::ssize(reels)) return;
    if (textId == kWatchText && DSystem::instance()->IsSubscriptionAdsOffer()) textId = kWithoutAdsText;
    reels[reel]->btnVideoSpin->SetText(seconds == -1 ? DUtil::GetString(textId)
                                                     : DUtil::TimeToString(seconds, "00:00"));
}

void ControlTimingGift::DisableAllButtonVideoAds(int textId) {
    EnabledButtonVideoSpins(false, false, false);
    for (int reel = 0; textId != -1 && reel < std::ssize(reels); ++reel)
        ChangeTextVideoSpin(reel, textId, -1);
}

void ControlTimingGift::OnAdsOpenHandle(bool success) {
    HasVideoSession = success;
    if (success) return void(isRunVideoSpin = isWatchVideoForSpin = true);
    DMessageBox::instance()->Show(DMessageType::Information, "information", DUtil::GetString(5065));
    DisableAllButtonVideoAds(5064);
}

// It wanders while a reel turns, and sinks afterwards.
void ControlTimingGift::UpdateProcessBar() {
    const float now = processBar->Amount();
    const bool turns = std::ranges::any_of(
        curPinItem, [](const SpinItem& item) { return item.isActive && item.curSpeed > 0; });
    float next = turns ? now : 0;
    while (turns && next == now) next = Clamp01(Random::Range(now - 0.5f, now + 0.5f));
    Tween::KillAllOf(*processBar);
    if (next != now) processBar->FillTo(next, std::abs(next - now)).OnEnd([this] { UpdateProcessBar(); });
}

void ControlTimingGift::HideTimingGift() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_TIMINGGIFT)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    GuiManager::instance()->HideHide(&Object());
    OnHideSpinInfo();
}

int ControlTimingGift::MaxNumSpinBonusRule(const std::vector<ConfigTGBonusRuleData*>& rules) {
    int most = 0;
    for (const auto* rule : rules) most = std::max(most, rule->numSpin);
    return most;
}

std::vector<float> ControlTimingGift::CalculateMilestonePosition(
    const std::vector<ConfigTGBonusRuleData*>& rules) {
    constexpr float kBarWidth = 380, kBarStart = -270;
    const auto most = static_cast<float>(std::max(MaxNumSpinBonusRule(rules), 1));
    std::vector<float> places;
    for (const auto* rule : rules)
        places.push_back(static_cast<float>(rule->numSpin) / most * kBarWidth + kBarStart);
    return places;
}

}  // namespace Orvale
