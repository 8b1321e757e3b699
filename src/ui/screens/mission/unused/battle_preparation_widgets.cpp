#include "ui/screens/mission/unused/battle_preparation_widgets.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/screens/config_tutorial.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "core/util/markup.h"
#include "effects/text_change_eff.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/mission/unused/battle_preparation_view.h"

namespace Orvale {

DESCRIBE(BattlePrepareWeaponCtrl, weaponInfoCtrl, challengeLockObj, view, OnShopClick, OnSkinClick)
DESCRIBE(BattlePrepareChallangeCtrl, toggle, toggleCheck, HintPanel, HintP2Obj, ShowHintBtn, ShowHintPanel,
         OnHintPanelClose, OnCloseHint)
DESCRIBE(ChallengeModeCashChangeCtrl, lbCaption, Hide)
DESCRIBE(EnterBattleWarningCtrl, lbTitle, lbCaption, lbYes, lbNo, OnBtnYes, OnBtnNo)
DESCRIBE(PlayerNameUICtrl, input, playerNameHint, arrow, minLength, maxLength, FocusInput)
DESCRIBE(OverheatCtrl, _base, _lightFx, _maxFx, _statName, _countDownText, _countDownTextColorFrom,
         _animSpeed)

namespace {
constexpr const char *kChallengeHintKey = "new_chlg", *kChallengeOffKey = "new_chlg_deactive";
}

void BattlePrepareWeaponCtrl::Setup(const UpgradeWeaponRecord* gun) {
    if (!gun) return;
    record = gun;
    weaponInfoCtrl->SetWeapon(gun->idItem, DSystem::instance()->userData->GunLevel(),
                              GunSkinManager::GetCurSkinIndex(gun->idItem));
}

void BattlePrepareWeaponCtrl::OnShopClick() {
    GameDirector::PlayBtnSound();
    if (!record) return;
    view->goForward = true;
    GuiManager::instance()->ShowWeaponShop(record->idItem, false);
}

void BattlePrepareWeaponCtrl::OnSkinClick() {
    OnShopClick();
    if (!record) return;
    const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(record->idItem);
    for (SkinForSaleRecord* sale : ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(gun))
        if (sale->SellStatus() == GunSkinSaleStatus::Available)
            return GameDirector::Events().HandleEvent(
                GUIActionEvent(UIAction::OpenWeaponSkinView,
                               {"picname=" + gun, engine::Format("skinid={0}", sale->skinIndex)}));
}

// ---- The challenge mode

void BattlePrepareChallangeCtrl::Hide() {
    Object().SetActive(false);
    toggle->SetActive(false);
    ShowHintBtn->SetActive(false);
}

void BattlePrepareChallangeCtrl::CheckShowHint() {
    const bool isNew = engine::SettingsStore::GetInt(kChallengeHintKey, 0) == 0;
    HintPanel->SetActive(isNew);
    if (!isNew) HintP2Obj->SetActive(false);
}

void BattlePrepareChallangeCtrl::OnHintPanelClose() {
    HintPanel->SetActive(false);
    if (engine::SettingsStore::GetInt(kChallengeHintKey, 0) == 0 && modeAvailable) HintP2Obj->SetActive(true);
    engine::SettingsStore::SetInt(kChallengeHintKey, 1);
}

void BattlePrepareChallangeCtrl::OnCloseHint() {
    HintP2Obj->SetActive(false);
    GuiManager::instance()->BattleEquipmentShowBoostBonus();
}

void BattlePrepareChallangeCtrl::ShowDeactiveText() {
    using engine::SettingsStore;
    if (!modeAvailable || useChallengeValue || !SettingsStore::GetInt(kChallengeHintKey, 0) ||
        SettingsStore::GetInt(kChallengeOffKey, 0))
        return;
    TextChangeEff::Slots().posShow = toggleCheck->Position() + engine::Vec3{0.2f, 0, 0};
    if (IsActive())
        DSystem::NotiChallenge(
            engine::Format(DUtil::GetString(5834), engine::Format("[DCB43A]{0}[-]", DUtil::GetString(5730))));
    SettingsStore::SetInt(kChallengeOffKey, 1);
}

void ChallengeModeCashChangeCtrl::Show(int oldCash, int newCash) {
    lbCaption->SetTextId(8343, DUtil::GetColorText(DUtil::GetString(5730), "dcb43a"),
                         DUtil::GetStringFormatNum(oldCash), DUtil::GetStringFormatNum(newCash));
    Object().SetActive(true);
}

// ---- Warnings

void EnterBattleWarningCtrl::Show(int gun) {
    warningtype = WarningType::Power;
    _gunid = gun;
    lbTitle->SetTextId(5262);
    lbCaption->SetTextId(5263);
    lbYes->SetTextId(5264);
    lbNo->SetText("Upgrade gun");
    Object().SetActive(true);
}

void EnterBattleWarningCtrl::ShowWarningDownload() {
    warningtype = WarningType::Download;
    lbTitle->SetTextId(5262);
    lbCaption->SetTextId(5580);
    lbNo->SetText("YES");
    lbYes->SetText("NO");
    Object().SetActive(true);
}

void EnterBattleWarningCtrl::OnBtnYes() {
    Hide();
    if (warningtype == WarningType::Power) GuiManager::instance()->BattleEquipmentEnterBattle();
}

void EnterBattleWarningCtrl::OnBtnNo() {
    Hide();
    if (warningtype == WarningType::Power) return GuiManager::instance()->ShowWeaponShop(_gunid, false);
    GuiManager::instance()->BattleEquipmentEnterBattle();
}

// ---- The player's name

void PlayerNameUICtrl::Init() {
    if (std::exchange(isInit, true)) return;
    auto& user = *DSystem::instance()->userData;
    if (user.playerName.empty()) user.playerName = user.isLoginGoogle ? user.ggid : "Player";
    input->SetText(user.playerName);
}

void PlayerNameUICtrl::Show() {
    Init();
    Object().SetActive(true);
}

bool PlayerNameUICtrl::CheckName(bool showError) {
    Init();
    const auto length = std::ssize(engine::ToCodePoints(input->Text()));
    if (length < std::max(minLength, 1) || length > maxLength) {
        if (showError) GuiManager::instance()->ShowRaidbossNameErrorDialog();
        return false;
    }
    DSystem::instance()->userData->playerName = input->Text();
    return true;
}

void PlayerNameUICtrl::OnDisable() {
    if (isInit && input && DSystem::instance()) CheckName(false);
    bob.Kill();
}

void PlayerNameUICtrl::ShowPlayerNameHint() {
    playerNameHint->SetActive(DSystem::instance()->userData->tutorialStep >=
                                  ConfigManager::instance()->configTutorial()->GetEndTuto() &&
                              engine::SettingsStore::GetInt(DDefine::SHOW_HINT_PLAYER_NAME, -1) < 1);
    if (playerNameHint->IsActiveSelf() && !bob.IsRunning())
        bob = arrow->SlideTo({arrow->Offset().x, -165}, 0.5f)
                  .Ease(engine::Ease::Linear)
                  .Loops(-1, engine::Tween::Loop::BackAndForth);
}

void PlayerNameUICtrl::ClosePlayerNameHint() {
    playerNameHint->SetActive(false);
    engine::SettingsStore::SetInt(DDefine::SHOW_HINT_PLAYER_NAME, 1);
}

// ---- The heat

void OverheatCtrl::Init(const std::string& statName, const std::vector<float>& statsData, float delay) {
    if (statsData.size() != 3) return;
    ResetData();
    _statName->SetText(statName);
    const bool isAtMax = engine::ToInt(statsData[0]) == 1;
    _initSequence =
        _base->FillTo(statsData[0], _animSpeed).Delay(delay).Ease(engine::Ease::OutQuad).OnEnd([=, this] {
            PlayAnim(isAtMax);
        });
}

void OverheatCtrl::ResetData() {
    _statSequence.Kill();
    _initSequence.Kill();
    _base->SetAmount(0);
    _lightFx->SetActive(false);
    _maxFx->SetActive(false);
    _maxFx->SetColour(_colorGreen.WithAlpha(0));
    _countDownText->SetColour(engine::Colour::White());
}

void OverheatCtrl::PlayAnim(bool isAtMax) {
    using engine::Ease, engine::Tween;
    _maxFx->SetActive(isAtMax);
    _lightFx->SetActive(true);
    _lightFx->SetAlpha(1);
    _lightFx->Object().SetLocalScale({0, 1, 1});
    _statSequence =
        engine::Sequence(*this)
            .Append(Tween::Scale(_lightFx->Object(), engine::Vec3::One(), _animSpeed).Ease(Ease::OutQuad))
            .Insert(0.25f * _animSpeed, _lightFx->FadeTo(0, 1.5f * _animSpeed).Ease(Ease::InQuad))
            .Append(_countDownText->ColourTo(_countDownTextColorFrom, _animSpeed / 2)
                        .Loops(2, Tween::Loop::BackAndForth))
            .AppendWait(3.25f * _animSpeed)
            .Append(_maxFx->FadeTo(1, _animSpeed / 3).Loops(2, Tween::Loop::BackAndForth))
            .AppendWait(3 * _animSpeed)
            .Play()
            .OnEnd([=, this] { PlayAnim(isAtMax); });
}

void OverheatCtrl::OnFrame() {
    if (_timeRemainCoolDown < 1 || (_timeRemainCoolDownUpdate += engine::Time::UnscaledDelta()) <= 1) return;
    --_timeRemainCoolDownUpdate;
    --_timeRemainCoolDown;
}

}  // namespace Orvale
