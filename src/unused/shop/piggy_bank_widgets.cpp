#include "unused/shop/piggy_bank_widgets.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "core/util/dates.h"
#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "ui/gui_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/popup_controller.h"
#include "ui/ui_state.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(PopupPiggyBank, _amount, _openBtn, _notShowAdsCheck, _firstMileStoneAmount, _secondMileStoneAmount,
         _progress, _firstMileStone, _secondMileStone, _hideWhenFull, _showWhenFull, Close, NotShowAdsToday)
DESCRIBE(PiggyBankIconCtrl, _button, _goIcon, _goIconFull, _amount)
DESCRIBE(PiggyBankUI, PiggyIcon_GoldNum, PiggyPopup_GoldNum, PiggyIcon, PiggyPopup, PiggyIcon_PosSource,
         PiggyIcon_PosTarget, _notShowAdsCheck, PiggyIcon_GoldIcon, PiggyPopup_Text, _firstMileStoneValue,
         _SecondMileStoneValue, _fillSprite, _buyButton, IconPiggy_OnClick, PopupPiggy_CloseButton_OnClick,
         NotShowAdsToday)
DESCRIBE(PiggyBankUIController)

namespace {

constexpr float kFillSeconds = 0.1f, kBounceSeconds = 0.25f, kCoinSeconds = 0.75f, kAllCoinsSeconds = 1.5f;

const ConfigPiggyBankRecord& PlayersPiggy() {
    return *ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(
        GameHub::instance()->userData->piggyBank_PigLevel);
}

void KeepQuietIfTicked(const engine::SceneObject& tick) {
    if (tick.IsActiveSelf()) PiggyPopups::NotShowAds.Set(DUtil::GetToday());
}

Tween Bounce(engine::SceneObject& mark) {
    return Tween::Scale(mark, Vec3::One() * 1.2f, kBounceSeconds)
        .Ease(engine::Ease::InOutSine)
        .Loops(2, Tween::Loop::BackAndForth);
}

}  // namespace

PiggyFill::PiggyFill(const ConfigPiggyBankRecord& level)
    : gold(GameHub::instance()->userData->piggyBank_CurGoldAmount()), most(level.GoldMax) {}

bool PiggyPopups::CanAutoShowToday() { return DUtil::CanShowAdsToday(NotShowAds.Get()); }
bool PiggyPopups::IsBuyAble() { return PiggyFill(PlayersPiggy()).IsBuyAble(); }

// ---- The popup

void PopupPiggyBank::Render(UIState* state) {
    _notShowAdsCheck->SetActive(!PiggyPopups::CanAutoShowToday());
    const ConfigPiggyBankRecord* level = state->PopupBiggyBankData.Config;
    if (!level || PiggyFill(*level).gold <= 0) return;
    const PiggyFill fill(*level);
    for (const auto& part : _hideWhenFull) part->SetActive(!fill.IsFull());
    for (const auto& part : _showWhenFull) part->SetActive(fill.IsFull());
    _amount->SetText(DUtil::GetStringFormatNum(fill.gold));
    _openBtn->SetInteractable(fill.IsBuyAble());
    _firstMileStoneAmount->SetText(DUtil::FormatNumberWithComma(fill.most / 2));
    _secondMileStoneAmount->SetText(DUtil::FormatNumberWithComma(fill.most));
    ShowMilestones(fill);
}

void PopupPiggyBank::ShowMilestones(const PiggyFill& fill) {
    _progress->SetAmount(0);
    engine::Sequence steps(*this);
    if (fill.IsBuyAble())
        steps.Append(_progress->FillTo(PiggyFill::BuyAblePercent, kFillSeconds))
            .Append(Bounce(*_firstMileStone));
    steps.Append(_progress->FillTo(fill.Share(), kFillSeconds));
    if (fill.IsFull()) steps.Append(Bounce(*_secondMileStone));
    steps.Play();
}

void PopupPiggyBank::NotShowAdsToday() { _notShowAdsCheck->SetActive(!_notShowAdsCheck->IsActiveSelf()); }

void PopupPiggyBank::Close() {
    KeepQuietIfTicked(*_notShowAdsCheck);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    PopupController::Instance()->Pop(0.5f);
}

// ---- The icon on the map

void PiggyBankIconCtrl::OnEnable() {
    Tween::KillAllOf(Object());
    Object().SetLocalScale(Vec3::One());
    Tween::Scale(Object(), Vec3::One() * 1.2f, 0.75f).Loops(-1, Tween::Loop::BackAndForth);
}

void PiggyBankIconCtrl::SetStatus(bool isFull) {
    _goIcon->SetActive(!isFull);
    _goIconFull->SetActive(isFull);
}

// ---- The older widget

void PiggyBankUI::OnEnable() { _notShowAdsCheck->SetActive(!PiggyPopups::CanAutoShowToday()); }

void PiggyBankUI::ShowOnMapIcon(const std::string& gold) const {
    const auto& button = GUIManager::UIState()->piggyBankData.btnOnWM;
    const auto icon = button ? button->Get<PiggyBankIconCtrl>() : nullptr;
    if (!icon) return;
    icon->SetAmount(gold);
    icon->SetStatus(PiggyFill(PlayersPiggy()).IsFull());
}

void PiggyBankUI::Show(int goldBefore) {
    const int gold = PiggyFill(PlayersPiggy()).gold;
    PreGoldNum = std::min(goldBefore, gold);
    PiggyIcon_GoldNum->SetText(DUtil::GetStringFormatNum(PreGoldNum));
    ShowOnMapIcon(PiggyIcon_GoldNum->Text());
    Object().SetActive(true);
    PiggyIcon->SetActive(true);
    PiggyPopup->SetActive(false);
    SpawnCollectionGoldAnim(gold - PreGoldNum);
}

void PiggyBankUI::Hide() {
    PiggyIcon_GoldIcon.Clear();
    Object().SetActive(false);
}

// The first of them starts last.
void PiggyBankUI::SpawnCollectionGoldAnim(int coins) {
    std::vector<float> delays;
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
    PiggyIcon_GoldNum->SetText(DUtil::GetStringFormatNum(++PreGoldNum));
    ShowOnMapIcon(PiggyIcon_GoldNum->Text());
}

void PiggyBankUI::IconPiggy_OnClick() {
    const PiggyFill fill(PlayersPiggy());
    PiggyIcon_GoldIcon.Clear();
    PiggyIcon->SetActive(false);
    PiggyPopup->SetActive(true);
    PiggyPopup_GoldNum->SetText(fill.gold);
    PiggyPopup_Text->SetText(fill.IsFull() ? "PIGGY BANK IS FULL" : "");
    _firstMileStoneValue->SetText(DUtil::FormatNumberWithComma(fill.most / 2));
    _SecondMileStoneValue->SetText(DUtil::FormatNumberWithComma(fill.most));
    _buyButton->SetInteractable(fill.IsBuyAble());
    _fillSprite->SetAmount(static_cast<float>(PreGoldNum) / static_cast<float>(fill.most));
    _fillSprite->FillTo(fill.Share(), kAllCoinsSeconds).Delay(0.5f);
}

void PiggyBankUI::PopupPiggy_CloseButton_OnClick() {
    KeepQuietIfTicked(*_notShowAdsCheck);
    PiggyPopup->SetActive(false);
    PiggyIcon->SetActive(true);
}

engine::Ref<engine::SceneObject> PiggyBankUIController::Init() {
    piggyBank = OlderDialogs::Make<PiggyBankUI>(*this);
    return GuiController::Init();
}

void PiggyBankUIController::Show(Params params) {
    piggyBank->Show(0);
    GuiController::Show(params);
}

void PiggyBankUIController::Hide(Params params) {
    piggyBank->Hide();
    GuiController::Hide(params);
}

}  // namespace Orvale
