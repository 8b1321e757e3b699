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

// Shows the older screens, among them the HUD and the result of a battle, and the message boxes. All of them
// are on one canvas, where positions in the world are pixels of the screen. Don't confuse this class with
// GUIManager, which shows the newer screens.
class GuiManager : public SingletonMono<GuiManager> {
    DESCRIBED(SingletonMono)
public:
    using Params = std::vector<engine::Value>;

    // ---- Each older screen has a controller. The first Show makes the screen. Hide leaves it active, but
    // nobody can see it.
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
    // Does nothing for a screen that has never been shown or hidden.
    template <class T>
    void Toggle(const engine::Ref<T>& controller) {
        const auto status = _status.find(&T::DescribedType());
        if (status == _status.end()) return;
        const bool isShown = status->second;
        if (isShown)
            Hide(controller);
        else
            Show(controller);
    }
    // Lets the controller load what its screen needs. Most controllers do nothing.
    template <class T>
    void Preload(const engine::Ref<T>& controller) {
        controller->Preload();
    }
    // Shows and hides nothing: only notes for Toggle whether the screen is shown.
    template <class T>
    void SetStatus(bool isShown) {
        _status[&T::DescribedType()] = isShown;
    }
    // Call this after the controller's screen was destroyed. The next Show then makes a new one.
    void RemoveGuiObject(const GuiController& controller);

    // Switches the object off after a second.
    static engine::Routine<> DeactiveObject(engine::Ref<engine::SceneObject> object);
    engine::SceneObject& UIRoot();  // the canvas
    // The message boxes are made when they are first used: the usual one, one that lists rewards, and one
    // that asks a question without a title (Cortana).
    const engine::Ref<DMessageBox>& dMessageBox();
    engine::Ref<DMessageBoxRewardList> dMessageBoxRewardList();
    engine::Ref<DMessageBoxCortana> dMessageBoxCortana();
    const ManualScale& manualScale();  // only screens in src/unused need it
    bool IsMessageBoxShowing() const;  // whether the usual message box shows
    void ShowNotice();                 // nothing calls this function; its code is in src/unused

    // ---- The world map
    bool CheckOnWorldMap() const;   // whether the map shows and nothing covers it
    bool IsWorldMapActive() const;  // whether the map shows, even if something covers it
    void ResetHistory();            // closes all screens, also the map
    // Hides nothing: protects the map from the click that has closed a screen. `hidden` is ignored.
    void HideHide(const engine::SceneObject* hidden);

    // ---- In battle
    // Shows a damage number, if the player's settings allow it. `toxic` is damage by poison, and `recover`
    // means healing. The number rises from the health bar of `zb`. Only without such a target does it rise
    // from `pos`. `isMain` is false for the damage of other players, whose numbers are small and plain.
    void ShowDamage(double damage, DamageType damType, engine::Vec3 pos, bool toxic = false,
                    bool recover = false, IShowDmgTarget* zb = nullptr, bool isMain = true);
    // Shows how many tokens an enemy has dropped at `position`, beside the picture of a token.
    void ShowTokenDrop(int amount, const engine::Ref<engine::Picture>& sprite, engine::Vec3 position);
    // The place of the target's health bar on the screen. It is far outside of the screen if the target is
    // behind the player. For a boss it is the boss bar of the HUD, unless `forceOnZombieHead` is set.
    // `cacheOriginPos` is set to the bar's place in the world, or to 0 if the bar is a part of the HUD.
    engine::Vec3 GetHPUIPosition(IShowDmgTarget* target, engine::Vec3& cacheOriginPos,
                                 bool forceOnZombieHead = false);
    engine::Vec3 GetHPUIPosition(engine::Vec3 worldPosition);  // the place on the screen for any other point
    // The place on the health bar where the last hit has taken health away. Damage numbers appear there.
    // `offsetX` is set to its distance from the bar's middle, but not for a boss.
    engine::Vec3 GetHPUIPosRatio(IShowDmgTarget* target, float& offsetX);
    bool IsFrontofPlayer(const engine::SceneObject* target);
    const engine::Ref<PlayerController>& mainPlayer();

    // ---- Which popup led to a purchase. Only screens in src/unused report their popups.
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
    std::string PopLastShowedPopup() const;  // the last popup's name for analytics; removes nothing

    // ---- These functions let older code open newer screens, or send them a command
    void ShowWeaponShop(int gunid, bool showChallengTutor);  // selects the gun, and ignores the flag
    void ShowWeaponShop();
    void ShowSupplyDepot();  // the spinner, or the wheel or slot machine of the Outbreak event
    void ShowTowerPassView();
    void ShowTowerInfoView();
    void ShowCardInfoView();
    // These four are defined beside their popups, in meta/cards/screens. ShowUpgradeCardView buys the next level
    // of the cards and shows the result. ShowUnlockCardView only shows a card that has been unlocked before.
    // `onNext` is called after the player has closed the popup.
    void ShowUpgradeCardView(int idCard, std::function<void()> onNext);
    void ShowUpgradeCardView(const struct ConfigCardRecord& card, std::function<void()> onNext);
    void ShowUpgradeCardView(const std::vector<const struct ConfigCardRecord*>& cards,
                             std::function<void()> onNext);
    void ShowUnlockCardView(const struct ConfigCardRecord& card, std::function<void()> onNext);
    void ShowQuest();
    void ShowRaidBoss();
    void ShowShopBank();      // sells card boxes, gold and packs
    void ShowEventLiveOps();  // the list of live events
    // The screens that react to the next six commands are in src/unused. "RB" means raid boss.
    void RaidbossBoss_Refresh();
    void BattleEquipmentEnterBattle();
    void BattleEquipmentUpdateRBTicket();
    void BattleEquipmentShowBoostBonus();
    void BattleEquipmentOnPlayClick();
    void BattleEquipmentRemoveDroneNotice();
    // Shows how the player's power rises from `power1` to `power2`.
    void ShowPopupUpdatePower(double power1, double power2);

    // ---- These functions do nothing, because their screens are gone. Older code still calls them.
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
    engine::Ref<PlayerBehitController> playerBehitController;  // claw marks and blood when an enemy hits
    engine::Ref<ShotPopupController> shotPopupController;      // names of skills and special hits
    engine::Ref<ComboController> comboController;              // a counter for kills, which never shows
    engine::Ref<RadaController> radaController;                // the radar
    engine::Ref<ShowDamageController> showDamageController;    // damage numbers
    engine::Ref<ShowTokenDropController> showTokenDropController;
    engine::Ref<IngameNotification> ingameNofication;   // icons over enemies
    engine::Ref<AutoEnableUIPanel> autoEnableUIPanel;   // switches off panels that only the map needs
    engine::Ref<BlockRayCast> BlockRaycast;             // can block all touches for a moment
    engine::Ref<engine::PictureAtlas> uiAtlasEventCDN;  // pictures for events

    // Wishes for the next load of the map. `autoShowQ` opens the quests five frames after the load. The
    // others open nothing. At present no code sets any of them.
    bool autoShowQ = false, autoShowMonkeyEvent = false, autoShowBossChallengeEvent = false,
         autoShowTrialMissionEvent = false, autoShowView = false;

    // The last results of GetHPUIPosition and GetHPUIPosRatio.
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

    engine::Ref<engine::SceneObject> _UIcamera;       // the canvas
    std::set<std::string> _dicGui;                    // the names of controllers that have made their screen
    std::map<const engine::TypeInfo*, bool> _status;  // by the controller's type: whether its screen is shown
    engine::Ref<DMessageBox> _dMessageBox;

    bool isShowDelayed = false;  // whether a wish of the last load of the map still waits
    bool delayShowQ = false;     // whether this wish is to open the quests
    int curCountFrame = 0;       // the number of frames since that load

    std::vector<std::string> listShowedPopup;  // names of types, the latest one last
    // Whether TrackShowPopup leaves out the next visit to the shop that follows a sale. It does so only once.
    bool ignore1stTimeSale = true;

    // Where damage numbers appear on a health bar. `appearOffsetY` and `appearOffsetYBoss` are the heights
    // above the bar (negative below it), and `sizeMulti` is the width of an enemy's bar. Their unit is half
    // the screen's height. `sizeMultiBoss` is a factor for the width of the boss bar.
    float appearOffsetY = 0.15f, appearOffsetYBoss = 0.04f, sizeMulti = 0.095f, sizeMultiBoss = 1;
    float oldHpSliderTemp = 1, hpSliderTemp = 1;  // parts of the full health before and after the last hit
    engine::Ref<PlayerController> _player;        // see mainPlayer
};

}  // namespace Orvale
