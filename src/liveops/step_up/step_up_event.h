#pragma once

#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "game/trade.h"
#include "liveops/event_kind.h"
#include "liveops/step_up/elo_step_up_purchase_object.h"

namespace Orvale {

struct ELOConfigStepUpPurchase : ELOConfig {
    using ELOConfig::ELOConfig;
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

struct EventLiveOpsStepUpPurchaseData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr int kNoStep = -1;
    void Take(const EventOffer& offer) override;

    std::vector<int> ListIDCollected;  // steps, as they were taken
    int IDRewardAds = kNoStep;         // the one that an ad is to pay
};

// Takes steps of the open event. The trade that pays for a step also notes its reward as owed; then it is
// handed over.
class ELOStepUpPurchaseController {
public:
    static EventOffer StepOffer(const std::string& eventName, int step);
    // Pays for it and takes it; false when it is taken or he is short.
    static bool GetStepUpPurchaseReward(int step, engine::Vec3 from, const Price& price = {});
    static void Present(const EventOffer& offer, engine::Vec3 from);

    static void OnStartWatchAds(int step);
    static void OnEndWatchAds(engine::Vec3 from);
    static void ReclaimWatchAds();  // what an ad has paid in another run
};

}  // namespace Orvale
