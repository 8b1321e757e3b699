/*
 * Holds the state and widget references of a loadout view and leaves its panels to small
 * controllers for guns, gloves, drone, boosts and the challenge. Clicks arrive in private
 * handlers, and the buttons of both guns share one ChangeGun that takes a slot number. Drone
 * readiness is a static value, so it belongs to no single view, while the boost cells, the view
 * data and goForward belong to the instance. Several public methods and handlers have empty
 * bodies, and calls to them change nothing.
 */
#pragma once

#include "engine/core/per_run.h"
#include "ui/actions/mission_actions.h"
#include "ui/ui_state.h"
#include "ui/view.h"
#include "unused/ui/screens/mission/loadout/battle_prepare_challange_ctrl.h"
#include "unused/ui/screens/mission/loadout/battle_prepare_weapon_ctrl.h"
#include "unused/ui/screens/mission/loadout/challenge_mode_cash_change_ctrl.h"
#include "unused/ui/screens/mission/loadout/enter_battle_warning_ctrl.h"
#include "unused/ui/screens/mission/loadout/equipped_boost_ctrl.h"
#include "unused/ui/screens/mission/loadout/inventory_boost_ctrl.h"
#include "unused/ui/screens/mission/loadout/player_name_ui_ctrl.h"

namespace Orvale {

// The loadout before a battle: guns, armour, drone, gloves and boosts. Nothing opens it; the mission card
// starts battles by itself.
class BattlePreparationView : public View {
    DESCRIBED(View)
public:
    // Has to stand before BoostUICtrl, whose fields already use the alias.
    template <class T>
    using Ref = engine::Ref<T>;

    // A boost that he has, and the slot that it goes into.
    class BoostUICtrl : public engine::Component {
        DESCRIBED(engine::Component)
    public:
        void Setup(bool isOn, BattlePreparationView& screen);
        void UpdateEquip(BoostItems boost);

        Ref<InventoryBoostCtrl> inventoryBoost;
        Ref<EquippedBoostCtrl> equippedBoost;
    };

    void PreRender() override;
    void Hide() override;
    void RefreshShow();
    void ShowMe();

    // ---- Into the battle
    void OnPlayClick();
    void EnterBattle();
    void OnShowMap();  // of a raid
    void OnP2PStart();
    // The comma operator stores 4 first and then yields true. No gun or battle is looked at, and
    // whatever the caller had in bestGun is overwritten.
    bool HaveEnoughPowerForBattle(int& bestGun) const { return bestGun = 4, true; }
    // Reads the answer off the widget instead of a stored flag, so switching that object on or off
    // changes the result. newChallengeModeComp must be bound before the call.
    bool ChecIfHaveChallenge() const { return newChallengeModeComp->Object().IsActiveSelf(); }
    void UpdateChallengeModeUI() { HideLockGun(); }

    // ---- The drone
    static void CheckDroneUI();
    static bool IsDroneReady();

    // ---- Boosts
    static int GetIdItemByBoostID(BoostItems boost);
    static std::string GetNameByBoostID(BoostItems boost);
    // The view points at a string literal, which lives as long as the program, so a caller may
    // keep it.
    static std::string_view GetFirsttBBKey() { return "bb_local"; }
    void UnHighlightBoost(BoostItems boost);
    EquippedBoostCtrl* GetCellCanEquipBoost(BoostItems boost) const;  // none when one holds it already
    void Reposition(bool hasChallenge);
    void Reset();
    void ShowEff();

    // From here to ShowAds the bodies are empty; UpdateBoost leaves even its argument untouched.
    void UpdateBoost(InventoryBoostCtrl&) {}
    void AutoUseBoost() {}
    void ShowBoostBonus() {}
    void UpdateHandSkinBoost() {}
    void ClearBoosts() {}
    void LockDrone() {}
    void ShowAds() {}

    bool goForward = false;  // he leaves for the battle or another screen
    std::vector<Ref<InventoryBoostCtrl>> arrIBoostCtrl;
    std::vector<Ref<EquippedBoostCtrl>> arrEBoostCtrl;

private:
    // Static, so that CheckDroneUI and IsDroneReady can work without a view; inline lets the
    // header itself define it.
    static inline engine::PerRun<bool> droneReady;

    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;
    void Dispatch(const BattlePreparationUIActionEvent& event);
    void Init();
    void ShowDroneHint();
    void OnLoadingSceneStart();
    void OnEquipItemChange();
    void ArmorItemChange();
    void UpdateDroneUI();
    void UpdateRaidbossTicket();
    void CheckDefaultBoosts();
    void HideLockGun();

    void OnHandClick();
    // Only marks that he leaves; no screen is opened from here.
    void OnDroneClick() { goForward = true; }
    void OnAvatarClick();
    void OnChangeGunClick();
    // Slots count from zero: the first button passes 0, the second 1.
    void OnChangeGun1Click() { ChangeGun(0); }
    void OnChangeGun2Click() { ChangeGun(1); }
    void ChangeGun(int slot);
    void OnSwitchGunClick();
    void OnUpgradeClick();
    void OnRepairClick();
    void OnClickLockGun();
    // Flips the dialog's own state, so a second click closes what the first one opened and there
    // is no extra flag to keep in step.
    void OnHintClick() { hintDialog->SetActive(!hintDialog->IsActiveSelf()); }
    void OnCloseHintBB1();
    // Switches off the second child alone; BBHintChild1 stays as it is.
    void OnCloseHintBB2() { BBHintChild2->SetActive(false); }
    void OnClosePlayerNameHint();
    void OnBuyGreClick() {}
    void OnBuyAidClick() {}
    void OnBtnBoost() {}

    Ref<engine::Button> playBtn, showMapBtn, droneBtn, btnArmorRepair;
    Ref<BattlePrepareWeaponCtrl> battlePrepareWeapon1Ctrl, battlePrepareWeapon2Ctrl;
    Ref<engine::Label> numlbArmorLevel, numlbArmorHP, lbUnlockAmmor, lbUpgradeAmmorPrice, lbRepairAmmorPrice,
        lbUnlockDrone, fightLb, lbNameBoost, lbDetailBoost;
    Ref<engine::Image> iconMoneyUpgrade, spIconArmor, promoUpgrade;
    Ref<engine::SceneObject> goArmorLock, droneBlurObj, droneNotificationIcon, hintDialog, hintContentNormal,
        hintContentP2P, BBHintChild1, BBHintChild2, boostGroup1Obj;
    std::vector<Ref<engine::Box>> boostGroup2;
    Ref<BoostUICtrl> expCapsuleBoostCtrl;
    Ref<engine::Box> BBBtn;
    Ref<DroneInfoCtrl> droneInfoCtrl;
    Ref<GloveInfoCtrl> gloveInfoCtrl;
    Ref<PlayerNameUICtrl> playerNameUI;
    Ref<BattlePrepareChallangeCtrl> newChallengeModeComp;
    Ref<ChallengeModeCashChangeCtrl> challengeCashChange;
    Ref<EnterBattleWarningCtrl> battleWarning;

    BattlePreparationViewData data;
    bool isInit = false;
};

}  // namespace Orvale
