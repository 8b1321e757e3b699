#pragma once

#include <functional>

#include "engine/ui/text_field.h"
#include "engine/ui/widgets.h"
#include "meta/boosters/boost_controls.h"
#include "meta/equipment/gear_info.h"
#include "terms/boost_items.h"
#include "ui/parts/d_mini_loading.h"

namespace Orvale {

// What the loadout screen is made of.

class BattlePreparationView;
struct UpgradeWeaponRecord;

// A slot's gun, with two ways into the shop.
class BattlePrepareWeaponCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const UpgradeWeaponRecord* gun);
    void ShowLockGun(bool locked) { challengeLockObj->SetActive(locked); }
    bool IsGunIconAvailable() const {
        return !record || weaponInfoCtrl->IsGunIconAvailable();
    }  // an empty slot needs none

private:
    void OnShopClick();
    void OnSkinClick();

    engine::Ref<WeaponInfoCtrl> weaponInfoCtrl;
    engine::Ref<engine::SceneObject> challengeLockObj;
    engine::Ref<BattlePreparationView> view;
    const UpgradeWeaponRecord* record = nullptr;
};

// The switch of the challenge mode, which is never on offer, with the two pages that explain it.
class BattlePrepareChallangeCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup() { toggle->SetOnSilently(false); }
    void Hide();
    void CheckShowHint();
    void ShowHintPanel() { HintPanel->SetActive(true); }
    void OnHintPanelClose();
    void OnCloseHint();
    void ShowDeactiveText();  // once on a device

    std::function<void(int oldCash, int newCash)> onCashChange;
    bool modeAvailable = false, useChallengeValue = false;

private:
    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::SceneObject> toggleCheck, HintPanel, HintP2Obj, ShowHintBtn;
};

class ChallengeModeCashChangeCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int oldCash, int newCash);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> lbCaption;
};

// Of too little power, or of a download, where the button "no" says yes.
class EnterBattleWarningCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int gun);
    void ShowWarningDownload();
    void Hide() { Object().SetActive(false); }

private:
    enum class WarningType { Power, Download };

    void OnBtnYes();
    void OnBtnNo();

    engine::Ref<engine::Label> lbTitle, lbCaption, lbYes, lbNo;
    WarningType warningtype = WarningType::Power;
    int _gunid = 0;
};

// The name by which other players of a raid see him.
class PlayerNameUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void Show();
    void Hide() { Object().SetActive(false); }
    bool CheckName(bool showError = true);  // and keeps a good one
    const std::string& GetName() const { return input->Text(); }
    void FocusInput() { input->Select(); }
    void ShowPlayerNameHint();
    void ClosePlayerNameHint();

    engine::Ref<engine::TextField> input;

private:
    void OnDisable() override;

    engine::Ref<engine::SceneObject> playerNameHint;
    engine::Ref<engine::Box> arrow;
    engine::Tween bob;
    int minLength = 3, maxLength = 12;
    bool isInit = false;
};

// A gauge of a gun's heat, which fills and then pulses.
class OverheatCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& statName, const std::vector<float>& statsData, float delay);
    void ResetData();

    std::int64_t _timeRemainCoolDown = 0;  // seconds

private:
    void OnFrame() override;
    void PlayAnim(bool isAtMax);

    engine::Ref<engine::Image> _base, _lightFx, _maxFx;
    engine::Ref<engine::Label> _statName, _countDownText;
    engine::Colour _countDownTextColorFrom = engine::Colour::Hex(0xFF8000),
                   _colorGreen = engine::Colour::Hex(0x2DBC3E);
    float _animSpeed = 1, _timeRemainCoolDownUpdate = 0;
    engine::Tween _statSequence, _initSequence;
};

// The bar of downloads and a boost's two places, by the names that this screen knows them by.
using DMiniLoadingCtrl = DMiniLoading;
using EquippedBoostCtrl = EquippedBoostControl;
using InventoryBoostCtrl = InventoryBoostControl;

}  // namespace Orvale
