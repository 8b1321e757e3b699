#pragma once

#include <functional>

#include "engine/ui/text_field.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"
#include "terms/boost_items.h"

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
    bool IsGunIconAvailable() const { return !record || weaponInfoCtrl->IsGunIconAvailable(); }  // an empty slot needs none

private:
    void OnShopClick();
    void OnSkinClick();

    engine::Ref<WeaponInfoCtrl> weaponInfoCtrl;
    engine::Ref<engine::SceneObject> challengeLockObj;
    engine::Ref<BattlePreparationView> view;
    const UpgradeWeaponRecord* record = nullptr;
};

// The switch of the challenge mode, which is never on offer.
class BattlePrepareChallangeCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup() { toggle->SetOnSilently(false); }
    void Hide() { Object().SetActive(false); }
    void ShowDeactiveText() {}

    std::function<void(int oldCash, int newCash)> onCashChange;

private:
    engine::Ref<engine::Toggle> toggle;
};

class ChallengeModeCashChangeCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int oldCash, int newCash);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> lbCaption;
};

// Here the button "no" says yes.
class EnterBattleWarningCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowWarningDownload();
    void Hide() { Object().SetActive(false); }

private:
    void OnBtnYes() { Hide(); }
    void OnBtnNo();

    engine::Ref<engine::Label> lbTitle, lbCaption, lbYes, lbNo;
};

// The name by which other players of a raid see him.
class PlayerNameUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void Show();
    void Hide() { Object().SetActive(false); }
    bool CheckName();  // and keeps a good one
    void FocusInput() { input->Select(); }
    void ShowPlayerNameHint();
    void ClosePlayerNameHint();

    engine::Ref<engine::TextField> input;

private:
    void OnDisable() override;

    engine::Ref<engine::SceneObject> playerNameHint;
    int minLength = 3, maxLength = 12;
    bool isInit = false;
};

}  // namespace Orvale
