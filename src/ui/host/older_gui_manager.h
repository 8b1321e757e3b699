#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <typeinfo>

#include "core/singleton_mono.h"

namespace engine {
class Picture;
class PictureAtlas;
}  // namespace engine

namespace Orvale {

class AutoEnableUIPanel;
class BlockRayCast;
class ComboController;
class DMessageBox;
class DMessageBoxCortana;
class DMessageBoxRewardList;
class GuiController;
class GuiPlayerSettingController;
class IShowDmgTarget;
class IngameNotification;
class MainUIController;
class ManualScale;
class PlayerBehitController;
class PlayerController;
class RadaController;
class ShotPopupController;
class ShowDamageController;
class ShowTokenDropController;
class UIResultControl;
enum class DamageType : int;

// The host of the older screens, among them the battle's HUD and result, and of the message box. They all
// stand on one canvas, whose world positions are pixels of the screen. Newer screens are GUIManager's.
class GuiManager : public SingletonMono<GuiManager> {
    DESCRIBED(SingletonMono)
public:
    using Params = std::vector<engine::Value>;

    // ---- Controllers. The first Show makes the screen; a hidden one stays active, out of sight.
    template <class T>
    void Show(const engine::Ref<T>& controller, const Params& params = {}) {
        ShowController(*controller, params);
        SetStatus<T>(true);
    }
    template <class T>
    void Hide(const engine::Ref<T>& controller, const Params& params = {}) {
        if (controller) HideController(*controller, params);
        SetStatus<T>(false);
    }
    template <class T>
    void Toggle(const engine::Ref<T>& controller) {
        if (const auto status = _status.find(&T::DescribedType()); status != _status.end())
            status->second ? Hide(controller) : Show(controller);
    }
    template <class T>
    void Preload(const engine::Ref<T>& controller) {
        controller->Preload();
    }
    template <class T>
    void SetStatus(bool isShown) {
        _status[&T::DescribedType()] = isShown;
    }
    void RemoveGuiObject(const GuiController& controller);

    static engine::Routine<> DeactiveObject(engine::Ref<engine::SceneObject> object);  // in a second
    engine::SceneObject& UIRoot();                                                     // the canvas
    const engine::Ref<DMessageBox>& dMessageBox();  // made by its first use
    engine::Ref<DMessageBoxRewardList> dMessageBoxRewardList();
    engine::Ref<DMessageBoxCortana> dMessageBoxCortana();
    const ManualScale& manualScale();
    bool IsMessageBoxShowing() const;  // without making it
    void ShowNotice();                 // nothing calls it: src/unused has its code

    // ---- The world map
    bool CheckOnWorldMap() const;  // it is up, and nothing covers it
    bool IsWorldMapActive() const;
    void ResetHistory();  // closes all screens, and hides the map
    void HideHide(const engine::SceneObject* hidden);

    // ---- In battle
    void ShowDamage(double damage, DamageType damType, engine::Vec3 pos, bool toxic = false,
                    bool recover = false, IShowDmgTarget* zb = nullptr, bool isMain = true);
    void ShowTokenDrop(int amount, const engine::Ref<engine::Picture>& sprite, engine::Vec3 position);
    // Where the target's health bar belongs; far off the screen for one behind the player.
    engine::Vec3 GetHPUIPosition(IShowDmgTarget* target, engine::Vec3& cacheOriginPos,
                                 bool forceOnZombieHead = false);
    engine::Vec3 GetHPUIPosition(engine::Vec3 worldPosition);
    // The place on that bar at which the last hit took its piece.
    engine::Vec3 GetHPUIPosRatio(IShowDmgTarget* target, float& offsetX);
    bool IsFrontofPlayer(const engine::SceneObject* target);
    const engine::Ref<PlayerController>& mainPlayer();

    // ---- Which popup led to a purchase
    template <class T>
    void TrackShowPopup(const T* popup) {
        if (popup) TrackShowPopup(T::DescribedType().qualified);
    }
    template <class T>
    void RemoveTrackShowPopup(const T* popup) {
        if (popup) RemoveTrackShowPopup(T::DescribedType().qualified);
    }
    void TrackShowPopup(const std::string& typeName);
    void RemoveTrackShowPopup(const std::string& typeName);
    std::string PopLastShowedPopup() const;

    // ---- Ways into the newer screens
    void ShowWeaponShop(int gunid, bool showChallengTutor);
    void ShowWeaponShop();
    void ShowSupplyDepot();
    void ShowTowerPassView();
    void ShowTowerInfoView();
    void ShowCardInfoView();
    // These lie with their popups, in meta/cards/screens. An upgrade is made before it shows.
    void ShowUpgradeCardView(int idCard, std::function<void()> onNext);
    void ShowUpgradeCardView(const struct ConfigCardRecord& card, std::function<void()> onNext);
    void ShowUpgradeCardView(const std::vector<const struct ConfigCardRecord*>& cards,
                             std::function<void()> onNext);
    void ShowUnlockCardView(const struct ConfigCardRecord& card, std::function<void()> onNext);
    void ShowQuest();
    void ShowRaidBoss();
    void ShowShopBank();
    void ShowEventLiveOps();
    void RaidbossBoss_Refresh();
    void BattleEquipmentEnterBattle();
    void BattleEquipmentUpdateRBTicket();
    void BattleEquipmentShowBoostBonus();
    void BattleEquipmentOnPlayClick();
    void BattleEquipmentRemoveDroneNotice();
    void ShowPopupUpdatePower(double power1, double power2);

    // ---- Ways into screens that are gone. Their callers remain, and nothing happens.
    void ShowShow();
    void ShowTestDamage();
    void ShowRaidbossDisconnectDialog();
    void ShowRaidbossNameErrorDialog();
    void ShowRaidbossBossSelection();
    void HideRaidbossBossSelection();
    void RaidbossBoss_UpdateRaidbossTicket();
    void SupplyDepot_SetVideoSpin();
    void SupplyDepot_CheckVideoSpin();
    void SupplyDepot_HandleVideoOpend(bool);
    void ShowBattleEquipment();
    void BattleEquipmentRefreshShow();
    void NewHeroEvent_ShowNewHeroEvent();
    void NewHeroEvent_OnNormalBoxClick();
    void NewHeroEvent_ReinitBigReward();

    engine::Ref<MainUIController> mainUIController;
    engine::Ref<UIResultControl> uiResultControl;
    engine::Ref<GuiPlayerSettingController> uiPlayerSettingController;
    engine::Ref<PlayerBehitController> playerBehitController;
    engine::Ref<ShotPopupController> shotPopupController;
    engine::Ref<ComboController> comboController;
    engine::Ref<RadaController> radaController;
    engine::Ref<ShowDamageController> showDamageController;
    engine::Ref<ShowTokenDropController> showTokenDropController;
    engine::Ref<IngameNotification> ingameNofication;
    engine::Ref<AutoEnableUIPanel> autoEnableUIPanel;
    engine::Ref<BlockRayCast> BlockRaycast;
    engine::Ref<engine::PictureAtlas> uiAtlasEventCDN;

    // What opens by itself five frames after the next load of the map.
    bool autoShowQ = false, autoShowMonkeyEvent = false, autoShowBossChallengeEvent = false,
         autoShowTrialMissionEvent = false, autoShowView = false;

    engine::Vec3 showHpUIPosition, showHpUIPositionRatio;

private:
    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void LoadingSceneStart();
    void LoadingSceneEnd();
    void ShowController(GuiController& controller, const Params& params);
    void HideController(GuiController& controller, const Params& params);
    float BossBarRatio(const IShowDmgTarget& boss) const;

    engine::Ref<engine::SceneObject> _UIcamera;
    std::set<std::string> _dicGui;  // the controllers whose screens are made
    std::map<const engine::TypeInfo*, bool> _status;
    engine::Ref<DMessageBox> _dMessageBox;

    bool isShowDelayed = false, delayShowQ = false;
    int curCountFrame = 0;

    std::vector<std::string> listShowedPopup;
    bool ignore1stTimeSale = true;

    // Offsets of health bars, in halves of the screen's height.
    float appearOffsetY = 0.15f, appearOffsetYBoss = 0.04f, sizeMulti = 0.095f, sizeMultiBoss = 1;
    float oldHpSliderTemp = 1, hpSliderTemp = 1;
    engine::Ref<PlayerController> _player;
};

}  // namespace Orvale
