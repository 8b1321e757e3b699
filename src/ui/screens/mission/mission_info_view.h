#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/mission_type.h"
#include "ui/actions/mission_actions.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/view.h"

namespace engine {
class ModelView;
}

namespace Orvale {

class BattleEquipment;
class DownloadSceneUGUICtrl;
class IconCashByVipSubscription;
class IconPerkCash;
class TutorialHand;
class FarmCard;

struct BattleConfig;
struct MissionInfoViewData;
struct PositionConfig;
struct ZombieRecord;

// The mission card: what waits in the chosen mission, what the mission pays, and the button that starts it.
// The hijack, which the code calls farm mode, uses the same card with a few more widgets (`farmCard`).
class MissionInfoView : public View {
    DESCRIBED(View)
public:
    using Data = MissionInfoViewData;

    static const engine::Ref<MissionInfoView>& instance();  // empty until the card has been opened
    void PreRender() override;
    void Hide() override;

    void ShowMissionInfo(MissionType type, int battleInfoID);
    void ShowFarmModeInfo();                  // fills the card for the hijack
    void OnStartClick();                      // may warn a player who is too weak before the battle starts
    void OnButtonForceStart();                // starts the battle at once, no matter how weak the player is
    void OnUpgradeClick();                    // opens the gun shop where the player best gets more power
    void OnShopClick();                       // only opens the gun shop
    bool PassConditionToStartBattle() const;  // false if OnStartClick warns the player first
    // Whether the player has enough cash for a gun upgrade or a new gun. A warning about his power makes
    // sense only then.
    bool IsWarning() const;
    void SetupEquipment();          // replaces equipped guns that the player doesn't own
    static double PowerInBattle();  // the player's power, with the damage booster if one is active
    // What booster, subscription and card add to the cash of a campaign mission.
    static int CalculateBonusCash(int missionCash);
    static ZombieRecord* GetPicZBShow(const BattleConfig& battle);  // the enemy in the card's picture
    // What still has to be downloaded for the battles from `first` to `last`, which share one download.
    // `battleID` is the battle that the player has chosen.
    static MissingBundles GetSceneToDownload(int battleID, int first, int last);

    BattleConfig* battle = nullptr;         // nullptr for a mission that the tables don't know
    double curPower = 0, suggestPower = 0;  // the player's power, and the power that the mission asks for
    // The next Hide leaves the game's mission type as it is. This is so while the card shows the hijack.
    bool keepmissiontype = false;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;
    void OnLateFrame() override;

    // ShowMe and HideMe tell the map whether the card is open. ShowMe also resets the card's widgets, but
    // HideMe hides nothing.
    void ShowMe();
    void HideMe();
    void EnableSomeObjects();                      // brings back what OfferDownload hides
    void ShowWayOn();                              // shows which button the player should press next
    void ShowRewards(bool shown);                  // shows or hides the suggested gun level and the rewards
    void ShowBattle(const PositionConfig& place);  // fills the card, except for the hijack
    void ShowScenePicture(const PositionConfig& place);
    void ShowRule();  // the mission's special rule, if there is one
    void ShowUnknownMission(int battleInfoID);
    void SetPicZb();                           // shows the picture and name of one enemy (GetPicZBShow)
    void UpdateTextMissionUI(int difficulty);  // shows the mission's mood, such as "Restless"
    void UpdateGunStartUI(int level);          // shows the suggested gun level
    void SetPowerUI();                         // computes and shows the two powers above
    void SetCashReward(int cash, int bonus);
    void ShowCashMarks(bool isMainMission);  // icons of the subscription and the card that add cash
    void CheckIfBattleCDN();                 // offers a download if content of the battle is missing
    void OfferDownload(const MissingBundles& missing);
    bool IsFarmCard() const;   // whether the card shows the hijack
    void RealStart();          // the last step of both start buttons: loads the battle
    void ResetMissionType();   // to the campaign or, during this event, to the Outbreak
    void LoadingSceneStart();  // called when a loading screen begins
    void OnBackClick();
    void Dispatch(const DownloadSceneActionEvent& event);           // a download has ended
    void DispatchMissionInfo(const MissionInfoActionEvent& event);  // the bot presses a button

    // `title` is the name of the place, `lbmission` the number of the mission, and `txtMissionDiff` its mood.
    // `addStarNum` is a gun level that is too high for stars, such as "x12".
    engine::Ref<engine::Label> title, lbmission, txtMissionDiff, lbNameZB, lbWaves, powerLbl, addStarNum;
    // In spite of its name, `txtCashBonusByBooster` shows the sum of all bonuses.
    engine::Ref<engine::Label> txtRewardCash, txtCashBonusByBooster;
    engine::Ref<engine::Image> imgDifficulty;
    engine::Ref<engine::ModelView> picScene, picZB;
    std::string shownWeather;               // the weather in `picScene`
    engine::Ref<engine::SceneObject> rule;  // shows only for missions with a special rule
    engine::Ref<engine::Image> ruleIcon;
    engine::Ref<engine::Label> ruleText;
    engine::Ref<engine::Button> btnStart, btnUpgrade;
    // Replaces btnUpgrade if the player has lost this mission and can pay for more power.
    engine::Ref<engine::Button> btnUpgradeFirst;
    engine::Ref<engine::CanvasGroup> goRecommendAndRewards;
    // `_gunPowerNoti` is the dot on btnUpgrade. `GoEnergy` shows only in the Outbreak (an event), and
    // `goCashMissionProgress` never, because no mission has the type CashMission.
    engine::Ref<engine::SceneObject> goRewards, goCashMissionProgress, goPowerEnough, _gunPowerNoti, GoEnergy;
    std::vector<engine::Ref<engine::SceneObject>> imgWarning;  // show if the player is too weak
    // The bright stars of the gun level, and the dark ones behind them.
    std::vector<engine::Ref<engine::SceneObject>> arrStarA, arrStarInactive;
    engine::Ref<BattleEquipment> battleEquipment;
    engine::Ref<DownloadSceneUGUICtrl> downloadCtrl;
    engine::Ref<TutorialHand> tutorialHand;
    float timeTutorial = 0;  // the hand stays away until this time (Time::UnscaledNow)
    engine::Ref<FarmCard> farmCard;
    engine::Ref<IconCashByVipSubscription> cashByVip;
    engine::Ref<IconPerkCash> perkCash;
    engine::Ref<engine::SceneObject> cashMarks;  // the row with these two icons
};

}  // namespace Orvale
