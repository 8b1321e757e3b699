/*
 * Declares a mission panel that is set up once with Init and then shown and hidden many times. The
 * chosen mission lives in curMissionSelect, which the panel's own methods only read or clear. The
 * recommended gun's id and level are shared by the methods that draw it, label its button and
 * equip it.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "game/loaded_scenes.h"

namespace engine {
class GridLayout;
}

namespace Orvale {

// Forward declarations are enough because these types appear below only inside Ref or as a
// reference; code that uses their members must include their headers.
class ControlBotPlayerInfo;
class MyTweenScale;
class NewChallengeModeComponent;
struct BattleConfig;

// The mission panel of the older, flat map: rewards, the gun to take, and the start.
class ControlMission : public engine::Component, public LoadedScenes {
    DESCRIBED(engine::Component)
public:
    void Init();
    void ShowMe();
    void HideMe();
    void OnStartClick();
    void ToggleBtnStart(bool shows) { btnStart->SetActive(shows); }
    static bool CheckMapDownloaded();  // the raid's
    void DownloadSceneDone();
    static std::string GetZombieName(const std::string& sprite);

    // ---- The recommended gun
    void UpdateChallengeUI();
    // Takes the suggested level out of the record and passes it to the overload below.
    void UpdateGunStartUI(const BattleConfig& battle);
    void UpdateGunStartUI(int gunLvl);
    void UpdateGunPic();
    // Changes the id alone. The level stays as the last battle gave it, and the picture and button
    // wait for UpdateGunPic and RefreshBtnRecommend.
    void SetChallengeGun(int gunId) { idGunRecommend = gunId; }
    void RefreshBtnRecommend();
    void ActiveButtonBuy(bool shows);
    void OnBuyClick();
    void OnClickChallengeAcceptBtn(bool isUseChallenge);

    void AutoScaleIphoneX();
    void AutoScale34();
    void AutoScale85();

    int curMissionSelect = 0;  // 0: none
    // Cleared by OnClickChallengeAcceptBtn once the challenge is accepted.
    bool isChangeGunChallenge = false;
    engine::Ref<engine::Label> lbGunRecom, addStarNum, txtX;

private:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void LoadingSceneStart();
    void OnLobbyReady();
    bool IsGunEquipped() const;

    engine::Ref<engine::Label> GunTrialTitle, lbgoldReward, lbcashReward;
    engine::Ref<engine::Image> picGunRecommend;
    std::vector<ObjectRef> arrStarA, arrStarInactive;
    engine::Ref<engine::Button> btnStart, btnBuy;
    ObjectRef gospecialmission, goEquiped, goRecommend, goReward, goldIcon, cashIcon, goRewardEndless,
        goEndlessHighScore, unlockEndLess;
    ObjectRef _rightObj, separator, downloadCtrl, Content;
    engine::Ref<NewChallengeModeComponent> newChallengeModeComp;
    engine::Ref<ControlBotPlayerInfo> lobby;
    engine::Ref<MyTweenScale> cashTween, goldTween;

    // What moves on other shapes of screens.
    engine::Ref<engine::Box> startBattleBtnExit, EndlessReward, EndlessRewardGroup1, EndlessRewardPanel,
        EndlessHighScore, EndlessUnlock;
    engine::Ref<engine::GridLayout> EndlessRewardGrid;

    int idGunRecommend = 0, lvGunRecommend = 0;
};

}  // namespace Orvale
