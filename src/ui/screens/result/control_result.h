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

// The result screen, which follows each battle. It first "books" the battle: it updates progress and quests,
// pays the rewards and saves, all together and only once. The numbers that count up afterwards only show what
// has been booked. So the player loses nothing if he closes the screen early.
//
// Some players get another layout (PanelBattleResult). This class works for both. Each section below has a
// source file: control_result_booking.cpp, control_result_numbers.cpp and so on.
class ControlResult : public engine::Component, public BattleStatistics {
    DESCRIBED(engine::Component)
public:
    template <class T>
    using Ref = engine::Ref<T>;

    // ---- Coming and going
    static inline Ref<ControlResult> Instance;  // empty until a battle shows its result
    void Init();                                // to be called once, when the screen has been created
    void ShowMe();                              // ends the battle; the result follows after the banner
    bool WaitsForPlayer() const;                // whether the player can leave the screen now
    bool IsContentShowing() const { return content && content->IsActive(); }
    void OnClickSpeedUp();  // the player has tapped the banner before the result: the numbers count faster
    // Leaving takes up to three steps: a card that this mission unlocks is presented, a box that the player
    // has won is opened, and the screen closes. OnCloseClick begins with the card, PrepareClose with the box,
    // and Close only closes the screen. After the box, the player has to click once more.
    void OnCloseClick();
    void PrepareClose();
    void Close();
    static bool HasWon();  // true as soon as the last boss begins to fall
    // To be called before the game pauses or ends, because the process may be killed then. Books the battle
    // if its outcome is decided. `mayGoOn` is true for a pause: a battle whose boss is dead but whose escort
    // is still alive then isn't ended, so that the player can go on fighting the escort.
    static void BookBeforeEnd(bool mayGoOn);

    Ref<engine::SceneObject> groupExit;  // shows when the player may leave

    // ---- Rewards
    // The reward is computed in two steps. CalculateCashGoldReward gives what the battle is worth: after a
    // loss, this depends on how far the player came. CalculateCash and CalculateGold take this amount as
    // `inputNum`, and return what he gets: after a loss only a part (DSystem::percentLoseReward). The cash
    // includes the three bonuses.
    void CalculateCashGoldReward(int& cash, int& gold) const;
    int CalculateCash(int inputNum, int& bonusByBooster, int& bonusByPerk, int& bonusByVIP) const;
    int CalculateGold(int inputNum) const;
    void OnSubscribeVIP();  // the player has just subscribed: he gets the bonus for this battle, too

    double FarmDamage() const { return farmDamage; }  // the health that the armoured car of a hijack has lost

    int rewardCash = 0, rewardGold = 0;
    // Parts of rewardCash. A "perk" is a card.
    int cashBonusByBooster = 0, cashBonusByPerk = 0, cashBonusByVIP = 0;
    std::shared_ptr<BoxItemData> rewardBox;  // the box that the player has won; null once it is opened
    std::shared_ptr<Prize> owedBox;  // the same box, as OwedPrizes keeps it in the save until it is opened

    // ---- More cash for an ad
    // Sets `adsRewardConefficient`. False if this battle offers no ad.
    bool CheckAndComputeAdsCoefficient(const BattleConfig& battle);
    int CalculateBonusReward() const;  // the cash that an ad adds
    void GetWatchVideoRewardClick();   // the player has pressed the button for the ad
    // Pay the cash for the ad after a win and after a loss. Only the first call pays.
    void GiveRewardVideoAdsWinBattle();
    void GiveRewardAdsFailedBattle();
    static std::string GetLocalizedAdsRewardLabel();  // the word in "x2 REWARD"

    int adsRewardConefficient = 1;  // an ad multiplies the cash by this factor; 1: no ad is offered

private:
    // ---- Coming and going
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDisable() override { StopAllRoutines(); }
    // Shows the banner and then the result. `pass` is the value of idShow at the start.
    engine::Routine<> DoCompleteBattle(int pass);
    void ClearBattlefield();
    void FinishScaleTitle();                     // after a win, the title lands with sparks
    engine::Routine<> ShowBtnQuit(float delay);  // lets the player leave after `delay` seconds
    bool ShowUnlockedCard();                     // false if this mission unlocks no card
    void OpenRewardBox();

    bool isEndBattle = false;           // ShowMe has run; it only works once
    bool isClosing = false;             // Close has run, and the map is loading
    int idShow = 0;                     // counts the calls of ShowMainResult
    std::int64_t frameCloseClick = -1;  // the frame of the last click that closes; -1 before the first one

    // All times are in seconds. The numbers begin to count one after the other, `thresHold` apart. The reward
    // follows after TallySeconds, when they have all finished.
    float TallySeconds() const { return 8 * thresHold; }
    float thresHold = 0.25f;
    float btnVideoDelayWithVideo = 2.5f;  // until the buttons for the ad and the subscription show
    float btnVideoDelayDefault = 2.25f;   // until the player may leave, if no ad is offered
    float btnQuitDelay = 2;               // the same if an ad is offered, counted from the end of the numbers

    Ref<engine::SceneObject> content;
    std::vector<Ref<engine::Motion>> dimming;  // darken the battlefield behind the result
    Ref<PanelBattleResult> panelBattleResult;  // the other layout, in place of `content`
    Ref<engine::Label> txtQuit;                // "Touch to continue"
    Ref<Defeat> defeat;
    // The two ways in which the title appears: `resultEffectTweenScaleTitle` shrinks it into place after a
    // win, and `resultEffectTweenAlphaTitle` fades it in after a loss.
    Ref<MyTweenScale> tweenScaleTxtQuit, resultEffectTweenScaleTitle;
    Ref<TweenAnimation> resultEffectTweenAlphaTitle;
    Ref<engine::CanvasParticles> resultEffectParticle;
    // Animations that begin after a delay, which OnClickSpeedUp skips.
    std::vector<Ref<MyTweenScale>> myTweenScales;
    Ref<PiggyBankEndBattle> piggyBankEndBattle;

    // ---- Booking
    void BookBattle();         // books everything, with the next three functions and those for rewards
    void BookMission();        // the progress in this kind of battle
    void BookOutcome();        // counts wins and losses
    void CounterDailyQuest();  // quests and achievements
    void TrackEndBattle();     // reports to analytics

    const BattleConfig* configBT = nullptr;  // nullptr for a battle that the tables don't know
    bool isBooked = false;                   // BookBattle has run, or must not run
    bool curTracking = false;                // whether analytics knows of the end of the battle

    // ---- The numbers
    void ShowMainResult();  // fills the screen, or the other layout if this player gets it
    void ShowHeading();
    void ShowRaidProgress();  // the raid's milestone, such as "x3"
    void ShowStatistics();    // kills, accuracy and so on
    // Lets `label` count up to `result` after `delay` seconds.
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
    void CollectReward();  // lists in Gameplay::totalReward what the battle pays
    void CreditRewards();  // pays what is in that list
    void ClimbTower();     // after a won floor of the tower
    // The cash without the bonuses.
    int BaseCash() const { return rewardCash - cashBonusByBooster - cashBonusByPerk - cashBonusByVIP; }
    engine::Routine<> CreateTotalReward(float time);  // shows the rewards after `time` seconds
    void ShowTotals();                                // for raids
    void ShowRewardStrip();                           // for all other battles

    static constexpr int kLeastToCount = 10;  // smaller amounts show at once instead of counting up
    // The rewards of a raid: `reward1` is the cash, and `reward2` the box.
    Ref<engine::SceneObject> totalReward;
    Ref<EndBattleItemAlignment> reward1, reward2;
    Ref<engine::CanvasParticles> coins;
    Ref<RewardEndBattleUI> rewardNew;  // the rewards of all other battles, and the offers
    std::string towerGift;  // the gun or skin for a tower floor (see RewardEndBattleUI); mostly empty

    // ---- More cash for an ad
    void ShowOffers();           // the ad and the VIP subscription
    int CashToMultiply() const;  // the cash that an ad multiplies
    void GiveAdReward(bool isLoss);
    void RecountAfterLoss(int base);  // shows `base`, the cash before the ad, once more
    void OnVIPClick();                // opens the offer of the subscription

    Ref<engine::Label> txtRewardedAds;
    bool isAdRunning = false, isAdPaid = false;  // `isAdPaid`: the player has got the cash for the ad
};

}  // namespace Orvale
