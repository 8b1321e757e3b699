#pragma once

#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "game/trade.h"
#include "liveops/event_kind.h"
#include "liveops/step_up/elo_step_up_purchase_object.h"

namespace Orvale {

// The tables of a step-up event, and the look of its screen. ELOConfig explains the functions. Table() loads
// the table that has the name of the field's type.
struct ELOConfigStepUpPurchase : ELOConfig {
    using ELOConfig::ELOConfig;
    // The cells with the names of skins. The schedule can replace these names.
    std::vector<std::string*> Skins() const override {
        return SkinsIn(*ConfigELOStepUpPurchaseItemDetail, &ConfigELOStepUpPurchaseItemDetailRecord::Val);
    }
    Share Progress(const EventLiveOpsSingleData& data) const override;
    std::optional<EventOffer> OfferOf(const std::string& eventName, const std::string& sku) const override;

    Orvale::ConfigELOStepUpPurchaseItems* ConfigELOStepUpPurchaseItems = Table();
    Orvale::ConfigELOStepUpPurchaseItemDetail* ConfigELOStepUpPurchaseItemDetail = Table();
    engine::Ref<Orvale::ELO_StepUpPurchaseObject> ELO_StepUpPurchaseObject =
        bundle->Load<Orvale::ELO_StepUpPurchaseObject>("Data");
};

// The player's progress in a step-up event.
struct EventLiveOpsStepUpPurchaseData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr int kNoStep = -1;
    void Take(const EventOffer& offer) override;  // notes that the player has taken the step

    std::vector<int> ListIDCollected;  // the steps that the player has taken
    int IDRewardAds = kNoStep;         // the step for which the player has begun to watch an ad
};

// The rules for taking a step. The trade that pays for a step also notes its rewards as owed (OwedPrizes), so
// they can't be lost. After the trade, Present gives them to the player.
class ELOStepUpPurchaseController {
public:
    static EventOffer StepOffer(const std::string& eventName, int step);  // the rewards of a step
    // Takes the price of a step, if there is one, and gives its rewards. Returns false if the player has
    // taken the step already, or has too little gold.
    static bool GetStepUpPurchaseReward(int step, engine::Vec3 from, const Price& price = {});
    // Gives the owed rewards of `offer`. `from` is the place on the screen from which money flies.
    static void Present(const EventOffer& offer, engine::Vec3 from);

    static void OnStartWatchAds(int step);         // notes the step and its rewards
    static void OnEndWatchAds(engine::Vec3 from);  // gives the rewards that were noted
    static void ReclaimWatchAds();                 // gives the rewards for an ad during which the game ended
};

}  // namespace Orvale
