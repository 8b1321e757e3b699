#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/battle_statistics.h"
#include "engine/scene/component.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class Defeat;
class EndBattleItemAlignment;
class HijackDetail;
class MyTweenScale;
class PanelBattleResult;
class PiggyBankEndBattle;
class RewardEndBattleUI;
class TweenAnimation;
struct BattleConfig;
struct BoxItemData;
struct Prize;

// The screen after a battle. The battle is booked once and in one go: progress, quests, rewards and the save.
// What counts up afterwards is only for the eye, so the screen may be closed at any time. Each section below
// has a source file, control_result_THEME.cpp.
class ControlResult : public engine::Component, public BattleStatistics {
    DESCRIBED(engine::Component)
public:
    template <class T>
    using Ref = engine::Ref<T>;

    // ---- Coming and going
    static inline Ref<ControlResult> Instance;
    void Init();
    void ShowMe();
    bool WaitsForPlayer() const;  // to leave, by the main result or by the panel
    bool IsContentShowing() const { return content && content->IsActive(); }
    void OnClickSpeedUp();
    void OnCloseClick();  // a new card and a won box come first
    void PrepareClose();
    void Close();
    static bool HasWon();  // also while the last boss is still falling
    // Books what the battle has decided, before a pause or the game's end, after which no frame may follow.
    // After a pause that `mayGoOn` a boss's escort can still be fought, so with one left nothing is won yet.
    static void BookBeforeEnd(bool mayGoOn);

    Ref<engine::SceneObject> groupExit;  // shows when the player may leave

    // ---- Rewards
    void CalculateCashGoldReward(int& cash, int& gold) const;  // before a loss's cut, and without bonuses
    int CalculateCash(int inputNum, int& bonusByBooster, int& bonusByPerk, int& bonusByVIP) const;
    int CalculateGold(int inputNum) const;
    void OnSubscribeVIP();

    double FarmDamage() const { return farmDamage; }

    int rewardCash = 0, rewardGold = 0;
    int cashBonusByBooster = 0, cashBonusByPerk = 0, cashBonusByVIP = 0;  // within the cash
    std::shared_ptr<BoxItemData> rewardBox;
    std::shared_ptr<Prize> owedBox;  // the same, until it is opened

    // ---- More cash for an ad
    bool CheckAndComputeAdsCoefficient(const BattleConfig& battle);
    int CalculateBonusReward() const;  // that an ad adds
    void GetWatchVideoRewardClick();
    // These pay and save at once. A battle pays by one of them, and once.
    void GiveRewardVideoAdsWinBattle();
    void GiveRewardAdsFailedBattle();
    static std::string GetLocalizedAdsRewardLabel();

    int adsRewardConefficient = 1;

private:
    // ---- Coming and going
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDisable() override { StopAllRoutines(); }
    engine::Routine<> DoCompleteBattle(int pass);
    void ClearBattlefield();
    void FinishScaleTitle();
    engine::Routine<> ShowBtnQuit(float delay);
    bool ShowUnlockedCard();
    void OpenRewardBox();

    bool isEndBattle = false, isClosing = false;
    int idShow = 0;
    std::int64_t frameCloseClick = -1;
    float TallySeconds() const { return 8 * thresHold; }  // until the reward, after all numbers
    float thresHold = 0.25f;                              // from one number to the next
    float btnQuitDelay = 2, btnVideoDelayWithVideo = 2.5f, btnVideoDelayDefault = 2.25f;

    Ref<engine::SceneObject> content;
    std::vector<Ref<engine::Motion>> dimming;  // behind either form
    Ref<PanelBattleResult> panelBattleResult;  // for some players, in place of the content
    Ref<engine::Label> txtQuit;
    Ref<Defeat> defeat;
    Ref<MyTweenScale> tweenScaleTxtQuit, resultEffectTweenScaleTitle;
    Ref<TweenAnimation> resultEffectTweenAlphaTitle;
    Ref<engine::CanvasParticles> resultEffectParticle;
    std::vector<Ref<MyTweenScale>> myTweenScales;
    Ref<PiggyBankEndBattle> piggyBankEndBattle;

    // ---- Booking
    void BookBattle();
    void BookMission();
    void BookOutcome();
    void CounterDailyQuest();
    void TrackEndBattle();

    const BattleConfig* configBT = nullptr;  // none for a battle that the tables don't have
    bool isBooked = false, curTracking = false;

    // ---- The numbers
    void ShowMainResult();
    void ShowHeading();
    void ShowRaidProgress();
    void ShowStatistics();
    engine::Routine<> DoUpdateResult(float delay, int result, Ref<engine::Label> label,
                                     std::string extraText = {}, bool isTime = false);

    Ref<engine::Label> txtTittle, txtLevel, txtLevelValue, txtDifficulty, txtRaidBossProgress;
    Ref<engine::Label> txtZombieKill, txtHeadshotCount, txtHeadshotRate, txtAccuracy, txtSurvivalDuration;
    engine::Colour colorFailMission, colorCompleteMission;
    Ref<engine::SceneObject> mainDetail;
    Ref<HijackDetail> hijackDetail;
    Ref<engine::CanvasParticles> particleRaidBossProgress;
    double farmDamage = 0;

    // ---- Rewards
    void CollectReward();
    void CreditRewards();
    void ClimbTower();
    int BaseCash() const { return rewardCash - cashBonusByBooster - cashBonusByPerk - cashBonusByVIP; }
    engine::Routine<> CreateTotalReward(float time);
    void ShowTotals();
    void ShowRewardStrip();

    Ref<engine::SceneObject> totalReward;
    Ref<EndBattleItemAlignment> reward1, reward2;
    Ref<engine::CanvasParticles> coins;
    Ref<RewardEndBattleUI> rewardNew;
    std::string towerGift;

    // ---- More cash for an ad
    void ShowOffers();
    int CashToMultiply() const;
    void GiveAdReward(bool isLoss);
    void RecountAfterLoss(int base);
    void OnVIPClick();

    Ref<engine::Label> txtRewardedAds;
    bool isAdRunning = false, isAdPaid = false;
};

}  // namespace Orvale
