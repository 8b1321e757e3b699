/*
 * Shows how full the player's piggy bank is: in a popup page, on a map icon, and in an older
 * corner widget with flying coins and a popup of its own. The figures come from PiggyFill, a
 * snapshot of the gold held against a level's maximum, and from half full on the bank can be
 * bought. In the older widget, Show sets PreGoldNum back by at most one step of coins, each coin
 * that lands counts it up, and a tap takes the count reached as the start of the popup's bar. Both
 * popups share one stored day, written on closing with the box ticked.
 */
#include "unused/shop/piggy_bank_widgets.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "core/util/dates.h"
#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/popup_controller.h"
#include "ui/ui_state.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(PopupPiggyBank, _amount, _openBtn, _notShowAdsCheck, _firstMileStoneAmount, _secondMileStoneAmount,
         _progress, _firstMileStone, _secondMileStone, _amountHodler, _hideWhenFull, _showWhenFull, Close,
         NotShowAdsToday)
DESCRIBE(PiggyBankIconCtrl, _button, _goIcon, _goIconFull, _amount)
DESCRIBE(PiggyBankUI, PiggyIcon_GoldNum, PiggyPopup_GoldNum, PiggyIcon, PiggyPopup, PiggyIcon_PosSource,
         PiggyIcon_PosTarget, _notShowAdsCheck, PiggyIcon_GoldIcon, PiggyPopup_Text, _firstMileStoneValue,
         _SecondMileStoneValue, _fillSprite, _buyButton, _firstMileStoneScale, _secondMileStoneScale,
         _hideWhenFull, _showWhenFull, IconPiggy_OnClick, PopupPiggy_CloseButton_OnClick, NotShowAdsToday)
DESCRIBE(PiggyBankUIController)

namespace {

// kAllCoinsSeconds has two uses: it spreads out the starts of the flying coins, and it is the time
// the older popup's bar takes to fill.
constexpr float kFillSeconds = 0.1f, kBounceSeconds = 0.25f, kCoinSeconds = 0.75f, kAllCoinsSeconds = 1.5f;

// Looked up afresh on each call, so a change of level shows at once. The result is dereferenced
// unchecked: the table must have a record for the player's level.
const ConfigPiggyBankRecord& PlayersPiggy() {
    return *ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(
        GameHub::instance()->userData->piggyBank_PigLevel);
}

// The visible tick is itself the setting. Unticked, this writes nothing and the stored day stays
// as it was.
void KeepQuietIfTicked(const engine::SceneObject& tick) {
    if (tick.IsActiveSelf()) PiggyPopups::NotShowAds.Set(DUtil::GetToday());
}

using Parts = std::vector<engine::Ref<engine::SceneObject>>;
// Sets both lists whichever way it goes, so parts switched over for a full bank come back once it
// is no longer full.
void ShowFull(const PiggyFill& fill, const Parts& hideWhenFull, const Parts& showWhenFull) {
    for (const auto& part : hideWhenFull) part->SetActive(!fill.IsFull());
    for (const auto& part : showWhenFull) part->SetActive(fill.IsFull());
}

Tween Bounce(engine::SceneObject& mark) {
    // The second loop plays the first one backwards, so the mark ends at its own size after 0.5
    // seconds. An odd number of loops would leave it swollen.
    return Tween::Scale(mark, Vec3::One() * 1.2f, kBounceSeconds)
        .Ease(engine::Ease::InOutSine)
        .Loops(2, Tween::Loop::BackAndForth);
}

}  // namespace

// The level gives only the maximum; the gold is always the player's own, read at this moment. Make
// a new one after the gold changes instead of keeping an old one.
PiggyFill::PiggyFill(const ConfigPiggyBankRecord& level)
    : gold(GameHub::instance()->userData->piggyBank_CurGoldAmount()), most(level.GoldMax) {}

bool PiggyPopups::CanAutoShowToday() { return DUtil::CanShowAdsToday(NotShowAds.Get()); }
bool PiggyPopups::IsBuyAble() { return PiggyFill(PlayersPiggy()).IsBuyAble(); }

// ---- The popup

void PopupPiggyBank::Render(UIState* state) {
    // Comes before the early return, so that the box is right even when there is no gold to show.
    _notShowAdsCheck->SetActive(!PiggyPopups::CanAutoShowToday());
    const ConfigPiggyBankRecord* level = state->PopupBiggyBankData.Config;
    // The null test must stay first, since PiggyFill reads the record. With no record or no gold,
    // the other parts keep what they last showed.
    if (!level || PiggyFill(*level).gold <= 0) return;
    const PiggyFill fill(*level);
    ShowFull(fill, _hideWhenFull, _showWhenFull);
    PopAmount();
    _amount->SetText(DUtil::GetStringFormatNum(fill.gold));
    _openBtn->SetInteractable(fill.IsBuyAble());
    // The half here goes with BuyAblePercent: change one and the other must follow. It is a
    // whole-number division, so a maximum of 5001 shows 2500.
    _firstMileStoneAmount->SetText(DUtil::FormatNumberWithComma(fill.most / 2));
    _secondMileStoneAmount->SetText(DUtil::FormatNumberWithComma(fill.most));
    ShowMilestones(fill);
}

void PopupPiggyBank::PopAmount() {
    const auto scale = [this](float to, float seconds, engine::Ease ease) {
        return Tween::Scale(*_amountHodler, Vec3::One() * to, seconds).Ease(ease);
    };
    // Starts huge, drops to normal size, overshoots to double and settles at 1, all within 0.55
    // seconds.
    _amountHodler->SetLocalScale(Vec3::One() * 15);
    engine::Sequence(*this)
        .Append(scale(1, 0.25f, engine::Ease::OutSine))
        .Append(scale(2, 0.2f, engine::Ease::OutBack))
        .Append(scale(1, 0.1f, engine::Ease::InSine))
        .Play();
}

void PopupPiggyBank::ShowMilestones(const PiggyFill& fill) {
    _progress->SetAmount(0);
    engine::Sequence steps(*this);
    // The bar stops at the half mark so that the milestone bounces just as it is reached. With
    // 3000 of 4000 it fills to 0.5, bounces the first mark, then goes on to 0.75; with 1000 it
    // runs straight to 0.25.
    if (fill.IsBuyAble())
        steps.Append(_progress->FillTo(PiggyFill::BuyAblePercent, kFillSeconds))
            .Append(Bounce(*_firstMileStone));
    steps.Append(_progress->FillTo(fill.Share(), kFillSeconds));
    if (fill.IsFull()) steps.Append(Bounce(*_secondMileStone));
    steps.Play();
}

// Only flips the tick; nothing is stored until Close reads it.
void PopupPiggyBank::NotShowAdsToday() { _notShowAdsCheck->SetActive(!_notShowAdsCheck->IsActiveSelf()); }

void PopupPiggyBank::Close() {
    KeepQuietIfTicked(*_notShowAdsCheck);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    PopupController::Instance()->Pop(0.5f);
}

// ---- The icon on the map

void PiggyBankIconCtrl::Init(std::function<void()> action) {
    constexpr float kSwellSeconds = 0.75f;
    const engine::Colour kTint{1, 235 / 255.0f, 4 / 255.0f, 1};
    // Each call adds one more handler and more endless tweens, so call Init once per icon.
    // ShowGold sees to that by calling it only while iconOnMap is unset.
    _button->clicked.Add(std::move(action));
    Tween::Scale(Object(), Vec3::One() * 1.2f, kSwellSeconds)
        .Ease(engine::Ease::Linear)
        .Loops(-1, Tween::Loop::BackAndForth);
    // Both pictures pulse from the start, since SetStatus may swap them at any time. One without
    // an Image is skipped.
    for (const auto& icon : {_goIcon, _goIconFull})
        if (const auto image = icon->Get<engine::Image>())
            image->ColourTo(kTint, kSwellSeconds)
                .Ease(engine::Ease::Linear)
                .Loops(-1, Tween::Loop::BackAndForth);
}

void PiggyBankIconCtrl::SetStatus(bool isFull) {
    _goIcon->SetActive(!isFull);
    _goIconFull->SetActive(isFull);
}

// ---- The older widget

void PiggyBankUI::OnEnable() {
    _notShowAdsCheck->SetActive(!PiggyPopups::CanAutoShowToday());
    LoadingManager::LoadingSceneStart().Add(this, &PiggyBankUI::Hide);
}
void PiggyBankUI::OnDisable() { LoadingManager::LoadingSceneStart().Remove(this, &PiggyBankUI::Hide); }

void PiggyBankUI::ShowGold(int amount) {
    const std::string gold = DUtil::GetStringFormatNum(amount);
    PiggyIcon_GoldNum->SetText(gold);
    // The map button may not exist yet when the widget first shows, so each call looks again until
    // it finds the icon. Until then only the corner icon gets the number.
    if (const auto& button = GUIManager::UIState()->piggyBankData.btnOnWM; !iconOnMap && button)
        if ((iconOnMap = button->Get<PiggyBankIconCtrl>()))
            iconOnMap->Init([self = engine::Ref(this)] {
                // The handler stays on the map's button and may outlive this widget, hence the
                // test before the call.
                if (self) self->IconPiggy_OnClick();
            });
    if (!iconOnMap) return;
    iconOnMap->SetAmount(gold);
    iconOnMap->SetStatus(PiggyFill(PlayersPiggy()).IsFull());
}

void PiggyBankUI::Show(int goldBefore) {
    const int gold = PiggyFill(PlayersPiggy()).gold;
    // Old coins must go before PreGoldNum is set anew, or one still in flight would add to the new
    // count as it lands.
    RemoveAllGoldIconClone();
    // At most one step of coins flies. With 500 gold, a step of 20 and goldBefore 0, the count
    // starts at 480 and 20 coins follow; with 12 gold it starts at 0. A goldBefore above the gold
    // gives no coins. std::clamp needs its lower bound not above the upper, so neither gold nor
    // step may be negative.
    PreGoldNum = std::clamp(goldBefore, std::max(gold - PlayersPiggy().GoldPerStep, 0), gold);
    ShowGold(PreGoldNum);
    Object().SetActive(true);
    PiggyIcon->SetActive(true);
    PiggyPopup->SetActive(false);
    SpawnCollectionGoldAnim(gold - PreGoldNum);
}

void PiggyBankUI::Hide() {
    RemoveAllGoldIconClone();
    Object().SetActive(false);
}

void PiggyBankUI::RemoveAllGoldIconClone() {
    // Tweens are killed before the list is cleared, because their end handlers hold references to
    // these coins.
    for (int i = 0; i < PiggyIcon_GoldIcon.Count(); ++i) Tween::KillAllOf(PiggyIcon_GoldIcon[i].Object());
    PiggyIcon_GoldIcon.Clear();
}

// The first of them starts last.
void PiggyBankUI::SpawnCollectionGoldAnim(int coins) {
    std::vector<float> delays;
    // Three coins get delays of 1.0, 0.5 and 0 seconds. With no coins the loop doesn't run, so
    // nothing is divided by zero.
    for (int i = 1; i <= coins; ++i)
        delays.push_back(static_cast<float>(coins - i) / static_cast<float>(coins) * kAllCoinsSeconds);
    PiggyIcon_GoldIcon.Show(delays, [this](engine::Image& coin, float delay) {
        coin.Object().SetPosition(PiggyIcon_PosSource->Position());
        Tween::Move(coin.Object(), PiggyIcon_PosTarget->Position(), kCoinSeconds)
            .Delay(delay)
            .OnEnd([this, &coin] { OnCoinArrived(coin); });
    });
}

void PiggyBankUI::OnCoinArrived(engine::Image& coin) {
    coin.SetActive(false);
    // Show started the count as many short of the gold as there are coins, so the last landing
    // brings it to the true amount.
    ShowGold(++PreGoldNum);
}

void PiggyBankUI::IconPiggy_OnClick() {
    const PiggyFill fill(PlayersPiggy());
    // Stops the count where it is: PreGoldNum keeps the coins landed so far, while the label jumps
    // to the full amount.
    RemoveAllGoldIconClone();
    ShowGold(fill.gold);
    PiggyIcon->SetActive(false);
    if (iconOnMap) iconOnMap->Object().SetActive(false);
    PiggyPopup->SetActive(true);
    PiggyPopup_GoldNum->SetText(fill.gold);
    PiggyPopup_Text->SetText(fill.IsFull() ? "PIGGY BANK IS FULL" : "");
    _firstMileStoneValue->SetText(DUtil::FormatNumberWithComma(fill.most / 2));
    _SecondMileStoneValue->SetText(DUtil::FormatNumberWithComma(fill.most));
    _buyButton->SetInteractable(fill.IsBuyAble());
    ShowFull(fill, _hideWhenFull, _showWhenFull);
    // The bar starts from the coins already counted. Tapped at 1980 with 2000 of 4000 in the bank,
    // it grows from 0.495 to 0.5 and the first milestone bounces.
    const float before = static_cast<float>(PreGoldNum) / static_cast<float>(fill.most);
    _fillSprite->SetAmount(before);
    _fillSprite->FillTo(fill.Share(), kAllCoinsSeconds)
        .Delay(0.5f)
        .OnEnd([this, before, share = fill.Share()] { OnProgressDoneAnimation(before, share); });
}

// The milestone that the last coins reached.
void PiggyBankUI::OnProgressDoneAnimation(float shareBefore, float share) {
    // Nothing bounces below half, nor when the bar was full before it moved.
    if (share < PiggyFill::BuyAblePercent || shareBefore >= 1) return;
    Bounce(shareBefore < PiggyFill::BuyAblePercent ? *_firstMileStoneScale : *_secondMileStoneScale);
}

void PiggyBankUI::PopupPiggy_CloseButton_OnClick() {
    KeepQuietIfTicked(*_notShowAdsCheck);
    PiggyPopup->SetActive(false);
    // Only one icon comes back: the one on the map if it was found, otherwise the corner one.
    PiggyIcon->SetActive(!iconOnMap);
    if (iconOnMap) iconOnMap->Object().SetActive(true);
}

engine::Ref<engine::SceneObject> PiggyBankUIController::Init() {
    // Show and Hide use piggyBank without a test, so Init must have run before either.
    piggyBank = OlderDialogs::Make<PiggyBankUI>(*this);
    return GuiController::Init();
}

void PiggyBankUIController::Show(Params params) {
    // Zero is below any lower bound in PiggyBankUI::Show, so a whole step of coins flies in, or
    // all the gold if there is less.
    piggyBank->Show(0);
    GuiController::Show(params);
}

void PiggyBankUIController::Hide(Params params) {
    piggyBank->Hide();
    GuiController::Hide(params);
}

}  // namespace Orvale
