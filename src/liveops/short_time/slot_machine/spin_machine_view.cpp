#include "liveops/short_time/slot_machine/spin_machine_view.h"

#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/short_time/slot_machine/spin_machine_column.h"
#include "liveops/short_time/slot_machine/spin_machine_reward.h"
#include "liveops/short_time/slot_machine/spin_machine_reward_panel.h"
#include "meta/boxes/owed_prizes.h"
#include "shop/bank/shop_bank_view.h"
#include "terms/effect_id.h"
#include "terms/trade_feature.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(SpinMachineView, _columns, _currentLevelDisplay, _rewardPanel, _currentCoinText, _currentTokenText,
         _spinBtn, _levelUpBtn, _showRewardPanelBtn, _toggleSkipAnimation, _finalReward, _finalPanel,
         _finalRewardAmount, _finalEffect, _rollSpeed, _skipSpeed, isSpinning, Spin, LevelUp, ShowRewardPanel)

namespace {

// Two reds for prices that the player can't pay, one for each colour of the buttons.
constexpr const char *kRedOnMint = "#9C1B3A", *kRedOnGrey = "Coral";

std::string RedIf(bool isTooExpensive, const char* red, const std::string& text) {
    return isTooExpensive ? engine::Format("<color={0}>{1}</color>", red, text) : text;
}

void PlayMachineClick() { SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal); }

}  // namespace

// ---- What the screen shows

void SpinMachineView::Show() {
    View::Show();
    if (_columns.Count() != SpinMachine::SlotCount()) Init();
    _finalPanel->SetActive(false);
    if (!spin.IsRunning()) SetSpinning(false);
    Refresh();
}

void SpinMachineView::Init() {
    // Only the length of this vector matters: it is the number of reels.
    _columns.Show(std::vector<int>(SpinMachine::SlotCount()), [](SpinMachineColumn& column, int, int slot) {
        column.Init(SpinMachine::RequiredLevel(slot));
    });
}

void SpinMachineView::Refresh() {
    const auto& user = *DSystem::instance()->userData;
    const SpinMachineLevelRecord& level = SpinMachine::Level();
    const auto number = [](int amount) { return DUtil::GetStringFormatNum(amount); };
    _spinBtn->SetText(RedIf(user.EST_coin < level.SpinCost, kRedOnMint, number(level.SpinCost)));
    const bool hasTooFewTokens = user.EST_currentToken < level.LevelUpCost;
    if (SpinMachine::IsAtTop())
        _levelUpBtn->SetText("MAX");
    else
        _levelUpBtn->SetText(RedIf(hasTooFewTokens, kRedOnGrey, number(user.EST_currentToken)) + "/" +
                             number(level.LevelUpCost));
    _levelUpBtn->SetInteractable(!isSpinning && !SpinMachine::IsAtTop() && !hasTooFewTokens);
    _currentTokenText->SetText(number(user.EST_currentToken));
    _currentCoinText->SetText(number(user.EST_coin));
    _currentLevelDisplay->SetLevel(user.EST_spinMachineLevel, SpinMachine::MaxLevel());
    for (int slot = 0; slot < _columns.Count(); ++slot)
        _columns[slot].SetStatus(/*isLocked=*/slot >= level.Slot);
}

void SpinMachineView::SetSpinning(bool spins) {
    isSpinning = spins;
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetButtonsInteractable(!spins);
    for (const auto& button : {_spinBtn, _levelUpBtn, _showRewardPanelBtn}) button->SetInteractable(!spins);
}

void SpinMachineView::Hide() {
    spin.Stop();
    for (int slot = 0; slot < _columns.Count(); ++slot) _columns[slot].CancelRoll();
    SetSpinning(false);
    View::Hide();
}

// ---- A spin

void SpinMachineView::Spin() {
    if (isSpinning) return;
    PlayMachineClick();
    DSystem& game = *DSystem::instance();
    const int cost = SpinMachine::Level().SpinCost;
    // Some offers of the shop contain coins.
    if (game.userData->EST_coin < cost) return ShopBankView::Open(ShopBankCategoryType::OFFER);
    SetSpinning(true);
    // The player already sees the price as a floating number, such as "-10", but gets the coins back at once.
    // They are taken for good in the trade that gives the reward (SpinMachine::Pay).
    game.AddESTCoin(-cost, /*hidesNumber=*/false, TradeFeature::SpinMachine);
    game.AddESTCoin(cost, /*hidesNumber=*/true, TradeFeature::SpinMachine);
    _currentCoinText->SetText(DUtil::GetStringFormatNum(game.userData->EST_coin - cost));
    spin = StartRoutine(RunSpin(&SpinMachine::Draw()));
}

bool SpinMachineView::IsAnyRolling() const {
    for (int slot = 0; slot < _columns.Count(); ++slot)
        if (_columns[slot].IsRolling()) return true;
    return false;
}

// The reels turn and stop one after the other. Then the reward appears in the middle, and flies to the top
// bar or opens a popup.
engine::Routine<> SpinMachineView::RunSpin(const SpinMachine::Pattern* pattern) {
    // The first reel makes 4 whole turns, and each further reel 2 more than the one before.
    constexpr int kLeastLaps = 4, kMoreLaps = 2;
    constexpr float kPauseAfterReels = 0.2f, kGrowTime = 0.4f;  // seconds
    constexpr float kMoneyTime = 0.5f, kOtherTime = 0.8f;       // seconds until the player gets the reward
    constexpr float kMoneyFlightTime = 0.3f;                    // seconds; other rewards open a popup instead
    const std::vector<SpinMachine::Type> stops = SpinMachine::Stops(*pattern);
    const float speed = _toggleSkipAnimation->IsOn() ? _skipSpeed : _rollSpeed;
    for (int slot = 0; slot < std::ssize(stops); ++slot)
        _columns[slot].Roll(kLeastLaps + kMoreLaps * slot, stops[slot], speed);
    while (IsAnyRolling()) co_await engine::NextFrame();
    co_await engine::Seconds(kPauseAfterReels);

    const Prize prize = SpinMachine::PrizeOf(*pattern);
    _finalPanel->SetActive(true);
    _finalReward->Init(pattern->RewardType);
    _finalRewardAmount->SetText(DUtil::GetStringFormatNum(prize.amount));
    _finalEffect->Play();
    _finalReward->Object().SetLocalScale({});  // the picture grows from nothing
    Tween::Scale(_finalReward->Object(), Vec3::One(), kGrowTime).Ease(engine::Ease::OutCubic);
    const bool isMoney = prize.IsMoney();
    co_await engine::Seconds(isMoney ? kMoneyTime : kOtherTime);
    SpinMachine::Pay(*pattern, _finalReward->Position());
    if (isMoney) co_await engine::Seconds(kMoneyFlightTime);
    _finalPanel->SetActive(false);
    SetSpinning(false);
    Refresh();
}

// ---- The other buttons

void SpinMachineView::LevelUp() {
    constexpr float kGrowth = 0.25f, kSeconds = 0.4f;  // the marks grow by a quarter for a moment
    if (levelRise.IsRunning()) return;                 // a double tap must not buy two levels
    PlayMachineClick();
    if (SpinMachine::LevelUp())
        levelRise =
            Tween::Punch(_currentLevelDisplay->Object(), Tween::Of::Scale, Vec3::One() * kGrowth, kSeconds);
    Refresh();
}

void SpinMachineView::ShowRewardPanel() {
    PlayMachineClick();
    _rewardPanel->Show();
}

}  // namespace Orvale
