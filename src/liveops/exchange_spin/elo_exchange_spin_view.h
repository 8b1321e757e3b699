#pragma once

#include <vector>

#include "liveops/event_screen.h"

namespace Orvale {

class RewardCell;
struct ConfigELOExchangeSpinMilestoneRecord;
struct ConfigELOExchangeSpinRewardRecord;

// A prize on the board, and among those that a spin has drawn.
class ELO_ExchangeSpinRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Row = ConfigELOExchangeSpinRewardRecord;

    void Init(const Row& row, bool received);
    void DoAnimActive(float duration, int loopTimes);  // the border flashes

    const Row* reward = nullptr;

private:
    engine::Ref<engine::CanvasGroup> border;
};

class ELO_ExchangeSpinRewardRateItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigELOExchangeSpinRewardRecord& row, float rate);

private:
    engine::Ref<RewardCell> cell;
    engine::Ref<engine::Label> title, rate;
};

// Crystals for so many spins.
class ELO_ExchangeSpinMilestoneItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh(const ConfigELOExchangeSpinMilestoneRecord& row);
    // Of the bar, on which the milestones stand at equal distances.
    static float FillFraction(const std::vector<ConfigELOExchangeSpinMilestoneRecord*>& rows, int spins);

private:
    void OnClickClaim();

    engine::Ref<engine::Label> requireText, rewardAmountText;
    engine::Ref<engine::SceneObject> claimedGO, claimBtn;
    const ConfigELOExchangeSpinMilestoneRecord* milestone = nullptr;
};

// The exchange spin event. What a spin draws is final when it is paid for; the lights, and the panel on which
// he claims it, only present it. After a restart the panel shows what he has not claimed yet.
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
    void AskToSpin(int times, int price);
    void Spin(int times, int price);
    engine::Routine<> Reveal(std::vector<ConfigELOExchangeSpinRewardRecord*> pool);  // what could be drawn
    void Flash(const ConfigELOExchangeSpinRewardRecord& reward, float seconds, int times) const;
    void ShowDraws();
    void OnClickConfirmClaim();
    static engine::Routine<> ClaimAll(engine::Ref<ELO_ExchangeSpinView> screen);
    void OnClickClose();
    void ShowRates();
    void OnClickExchange();
    void OnClickRewardRateBtn() { rewardRatePanel->SetActive(true); }
    void OnClickCloseRates() { rewardRatePanel->SetActive(false); }

    static constexpr int kManySpins = 10;
    int _spinCost = 9, _spin10TimesCost = 89;  // gold
    int _maxRandomTime = 12;                   // flashes before the first draw
    engine::ListOf<ELO_ExchangeSpinRewardItem> rewards, draws;
    engine::ListOf<ELO_ExchangeSpinMilestoneItem> milestones;
    engine::ListOf<ELO_ExchangeSpinRewardRateItem> rates;
    engine::Ref<engine::Label> currentCrystal, spinCount;
    engine::Ref<engine::Button> btnSpin, btnSpin10, btnExchange, btnClaim, btnClose;
    engine::Ref<engine::Toggle> toggleSkipAnimation;
    engine::Ref<engine::Image> progressImage;
    engine::Ref<engine::SceneObject> rewardPanel, rewardRatePanel;
    bool isClaiming = false;
};

}  // namespace Orvale
