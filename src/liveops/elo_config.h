#pragma once

#include "config/tables/liveops/config_elo_event_ticket_pack.h"
#include "config/tables/liveops/config_elo_exchange_spin.h"
#include "config/tables/liveops/config_elo_gacha_box_detail.h"
#include "config/tables/liveops/config_elo_gacha_box_rate.h"
#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_quest.h"
#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "config/tables/liveops/config_elo_wheel_of_fortune_detail.h"
#include "config/tables/liveops/config_elo_wheel_rate.h"
#include "terms/event_id.h"

// The tables of an event, out of its own bundle. What the bundle lacks is a table without rows.
namespace Orvale {

class ELO_StepUpPurchaseObject;

struct ELOConfig {
    explicit ELOConfig(EventID kind) : EventLiveOpsType(kind) {}
    virtual ~ELOConfig() = default;

    const EventID EventLiveOpsType;
};

template <EventID kind>
struct ELOConfigOf : ELOConfig {
    static constexpr EventID kKind = kind;
    ELOConfigOf() : ELOConfig(kind) {}
};

struct ELOConfigLuckyWheel : ELOConfigOf<EventID::EVENT_LUCKY_WHEEL> {
    Orvale::ConfigELOLuckyWheelDetail* ConfigELOLuckyWheelDetail = nullptr;
    Orvale::ConfigELOLuckyWheelPrice* ConfigELOLuckyWheelPrice = nullptr;
    Orvale::ConfigELOLuckyWheelRate* ConfigELOLuckyWheelRate = nullptr;
};

struct ELOConfigStepUpPurchase : ELOConfigOf<EventID::EVENT_STEP_UP_PURCHASE> {
    Orvale::ConfigELOStepUpPurchaseItems* ConfigELOStepUpPurchaseItems = nullptr;
    Orvale::ConfigELOStepUpPurchaseItemDetail* ConfigELOStepUpPurchaseItemDetail = nullptr;
    engine::Ref<Orvale::ELO_StepUpPurchaseObject> ELO_StepUpPurchaseObject;
};

struct ELOConfigWheelOfFortune : ELOConfigOf<EventID::EVENT_WHEEL_OF_FORTUNE> {
    Orvale::ConfigELOWheelOfFortuneDetail* ConfigELOWheelOfFortuneDetail = nullptr;
    Orvale::ConfigELOQuest* ConfigELOQuest = nullptr;
    Orvale::ConfigELOEventTicketPack* ConfigELOEventTicketPack = nullptr;
    Orvale::ConfigELOWheelOfFortuneRate* ConfigELOWheelOfFortuneRate = nullptr;
};

struct ELOConfigGachaBox : ELOConfigOf<EventID::EVENT_GACHA_BOX> {
    Orvale::ConfigELOGachaBoxRate* ConfigELOGachaBoxRate = nullptr;
    Orvale::ConfigELOGachaBoxDetail* ConfigELOGachaBoxDetail = nullptr;
    Orvale::ConfigELOGachaBoxRateSkin* ConfigELOGachaBoxRateSkin = nullptr;
};

struct ELOConfigExchangeSpin : ELOConfigOf<EventID::EVENT_EXCHANGE_SPIN> {
    Orvale::ConfigELOExchangeSpinRewards* ConfigELOExchangeSpinRewards = nullptr;
    Orvale::ConfigELOExchangeSpinMilestones* ConfigELOExchangeSpinMilestones = nullptr;
    Orvale::ConfigELOExchangeSpinExchangeRewards* ConfigELOExchangeSpinExchangeRewards = nullptr;
};

}  // namespace Orvale
