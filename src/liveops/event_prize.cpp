#include "liveops/event_prize.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "game/d_system.h"
#include "game/game_hub.h"
#include "game/helpers/float_extensions.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

namespace {

int IdOfBox(const std::string& type) {
    const auto kind = engine::ParseEnum<BoxType>(type);
    const auto* const row = ConfigManager::instance()->configBoxDetail()->GetRecordByBoxType(kind);
    if (!row) throw engine::Error("there is no box of the type " + type);
    return row->id;
}

}  // namespace

int EventPrize::CashFor(int amount, int mission) {
    if (mission < 1) mission = GameHub::instance()->userData->battleCompleted.Max();
    // Without this flag, the player would get the smallest amount while he is in the Outbreak.
    constexpr bool kAlsoInOutbreak = true;
    const auto* const step =
        ConfigManager::instance()->ConfigShopBankCashProgression()->GetConfigById(mission, kAlsoInOutbreak);
    // RoundToK rounds to the nearest thousand.
    return engine::ToInt(FloatExtensions::RoundToK(step->Multiplier * static_cast<float>(amount)));
}

Prize EventPrize::Of(ItemType type, const std::string& value, int amount, const EventTerms& terms,
                     int mission) {
    using Kind = Prize::Kind;
    // Uses the present value of `amount`, which some cases change before they call this function.
    const auto prize = [&](Kind kind, TradeFeature reason, int id = 0) {
        return Prize{.kind = kind, .id = id, .amount = amount, .location = terms.boxes, .reason = reason};
    };
    const auto prizeWithName = [&](Kind kind) {
        Prize named = prize(kind, terms.goldAndSkins);
        named.item = value;
        return named;
    };
    switch (type) {
        case ItemType::WEAPON:
            return prizeWithName(Kind::Gun);
        case ItemType::WEAPON_SKIN:
            if (terms.goldForOwnedSkin > 0 && DSystem::instance()->isOwnedGunSkin(value))
                return Of(ItemType::GOLD, "", terms.goldForOwnedSkin, terms);
            return prizeWithName(Kind::Skin);
        case ItemType::ELO_CRYSTAL:
            return prizeWithName(Kind::Crystal);
        case ItemType::GOLD:
            return prize(Kind::Gold, terms.goldAndSkins);
        case ItemType::CASH:
            amount = CashFor(amount, mission);
            return prize(Kind::Cash, terms.cash);
        case ItemType::CARD:
            if (terms.growsCards)  // by the same rule as the milestones of the Outbreak
                amount = EventShortTimeController::GetMilestoneRewardMultipliedCardCount(amount);
            return prize(Kind::Cards, terms.others, static_cast<int>(engine::ParseEnum<CardRarity>(value)));
        case ItemType::GACHABOX:
            return prize(Kind::Box, terms.others, IdOfBox(value));
        case ItemType::HIJACK_TICKET:
            return prize(Kind::HijackTicket, terms.others);
        case ItemType::RAIDBOSS_TICKET:
            return prize(Kind::RaidBossTicket, terms.others);
        case ItemType::LUCKY_SPINNER_TICKET:
            return prize(Kind::LuckySpinnerTicket, terms.others);
        case ItemType::WHEEL_TICKET:
            return prize(Kind::WheelTicket, terms.others);
        case ItemType::EST_COIN:
            return prize(Kind::Coin, terms.others);
        default:
            return {};
    }
}

}  // namespace Orvale
