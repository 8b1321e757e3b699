#pragma once

#include <vector>

#include "liveops/event_screen.h"

namespace Orvale {

class RewardCell;
struct ConfigELOExchangeSpinMilestoneRecord;
struct ConfigELOExchangeSpinRewardRecord;

// A prize. The board shows one for each prize that can be won, and the panel after a spin one for each that
// was won.
class ELO_ExchangeSpinRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Row = ConfigELOExchangeSpinRewardRecord;

    // `received` adds a mark. On the board it means that the prize can't be won again, and in the panel that
    // the player has claimed the prize.
    void Init(const Row& row, bool received);
    void DoAnimActive(float duration, int loopTimes);  // flashes the border; a flash takes `duration` seconds

    const Row* reward = nullptr;

private:
    engine::Ref<engine::CanvasGroup> border;
};

// A line in the panel that tells how likely each prize is.
class ELO_ExchangeSpinRewardRateItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigELOExchangeSpinRewardRecord& row, float share);  // `share` is from 0 to 1

private:
    engine::Ref<RewardCell> cell;
    engine::Ref<engine::Label> title, rate;
};

// A milestone: crystals that the player can claim after a certain number of spins.
class ELO_ExchangeSpinMilestoneItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh(const ConfigELOExchangeSpinMilestoneRecord& row);
    // How much of the bar is filled, from 0 to 1. The milestones stand on the bar at equal distances, however
    // many spins lie between them. The bar begins at the first milestone. As long as the player has not
    // reached this milestone, the result is below 0, and the bar is empty.
    static float FillFraction(const std::vector<ConfigELOExchangeSpinMilestoneRecord*>& rows, int spins);

private:
    void OnClickClaim();

    engine::Ref<engine::Label> requireText, rewardAmountText;
    engine::Ref<engine::SceneObject> claimedGO, claimBtn;  // the tick when claimed, and the button to claim
    const ConfigELOExchangeSpinMilestoneRecord* milestone = nullptr;
};

// The screen of an exchange, with the board of prizes. The prizes of a spin are chosen and saved when the
// player pays. The lights that run over the board afterwards are only a show. At their end a panel opens,
// where he claims the prizes. If he leaves the game before, the panel opens when he comes back to this
// screen.
class ELO_ExchangeSpinView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    ELO_ExchangeSpinView();

private:
    void PreRender() override;
    void Refresh() override;
    void SetSpinning(bool spins) override;
    void OnClickSpin() { AskToSpin(1, _spinCost); }
    void OnClickSpin10Times() { AskToSpin(kManySpins, _spin10TimesCost); }
    void AskToSpin(int times, int price);  // asks the player whether he wants to pay, and then calls Spin
    void Spin(int times, int price);
    // Lets the light run over `pool`, the prizes that the spin could give, and then shows what it gave.
    engine::Routine<> Reveal(std::vector<ConfigELOExchangeSpinRewardRecord*> pool);
    // Lets the border of this prize on the board flash. Each flash takes `seconds`.
    void Flash(const ConfigELOExchangeSpinRewardRecord& reward, float seconds, int times) const;
    void ShowDraws();            // opens the panel with the prizes of the last spin
    void OnClickConfirmClaim();  // claims them all
    static engine::Routine<> ClaimAll(engine::Ref<ELO_ExchangeSpinView> screen);
    void OnClickClose();     // closes only the panel with the prizes
    void ShowRates();        // fills `rates`; OnClickRewardRateBtn opens their panel
    void OnClickExchange();  // opens the shop for crystals
    void OnClickRewardRateBtn() { rewardRatePanel->SetActive(true); }
    void OnClickCloseRates() { rewardRatePanel->SetActive(false); }

    static constexpr int kManySpins = 10;
    int _spinCost = 9, _spin10TimesCost = 89;  // gold
    int _maxRandomTime = 12;  // how many prizes flash before the board shows the first one that was won
    engine::ListOf<ELO_ExchangeSpinRewardItem> rewards, draws;  // on the board, and in the panel after a spin
    engine::ListOf<ELO_ExchangeSpinMilestoneItem> milestones;
    engine::ListOf<ELO_ExchangeSpinRewardRateItem> rates;
    engine::Ref<engine::Label> currentCrystal, spinCount;
    engine::Ref<engine::Button> btnSpin, btnSpin10, btnExchange, btnClaim, btnClose;
    engine::Ref<engine::Toggle> toggleSkipAnimation;
    engine::Ref<engine::Image> progressImage;          // the bar of the milestones
    engine::Ref<engine::SceneObject> rewardPanel;      // opens after a spin, with `draws` and `btnClaim`
    engine::Ref<engine::SceneObject> rewardRatePanel;  // shows `rates`
    bool isClaiming = false;                           // whether ClaimAll is running
};

}  // namespace Orvale
