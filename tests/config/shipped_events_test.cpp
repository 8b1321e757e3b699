// The bundles of live-ops events keep the rules of docs/events.md.
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/liveops/config_event_calendar.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "config/tables/shop/config_sku.h"
#include "engine/data/content_bundle.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "liveops/exchange_spin/exchange_spin_event.h"
#include "liveops/gacha_box/gacha_box_event.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "liveops/step_up/step_up_event.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "shop/product_grants.h"
#include "terms/price_type.h"

namespace {

using namespace Orvale;

class ShippedEvents : public testing::Test {
protected:
    // Finds the bundles by the start of their folder's name. The path is relative, so the tests
    // must run from the folder that holds assets. An empty list is a failure, since the loops over
    // it would otherwise pass without checking anything. The order is whatever the file system
    // gives.
    static std::vector<std::string> BundlesOf(std::string_view kind) {
        std::vector<std::string> names;
        for (const auto& folder : std::filesystem::directory_iterator("assets/bundles"))
            if (const std::string name = folder.path().filename(); name.starts_with(kind))
                names.push_back(name);
        EXPECT_FALSE(names.empty());
        return names;
    }

    // Reads one table straight from a built-in bundle. A table that can't be had throws, which
    // ends the test with the names of both instead of following a null pointer.
    template <class Table>
    static const Table& Load(const std::string& bundle, const char* name) {
        VAzaveziru::ConfigSlot<Table> slot;
        VAzaveziru::ConfigLoader::LoadConfigDirect(slot, *engine::ContentBundle::BuiltIn(bundle + ".qzobj"),
                                                   name);
        if (!slot.Get()) throw engine::Error(bundle + " has no " + name);
        return *slot.Get();
    }

    static void ExpectNumbered(const auto& table) {
        int next = 0;
        for (const auto* row : table) EXPECT_EQ(row->ID, next++) << "ids go up from 0, without gaps";
    }

    // Looks up the sale of a skin written as picture name and number, and checks what it is paid
    // with. The cut is at the last underscore, so the picture name may hold others: "Magnum_12"
    // gives "Magnum" and 12. Without an underscore npos + 1 wraps to 0, both parts are the whole
    // name, and the number falls back to 0 unless that name is itself one.
    void ExpectSoldBy(PriceType kind, const std::string& skin) const {
        const std::size_t end = skin.rfind('_');
        const auto* const sale = tables.configSkinForSale()->GetRecordByPicName(
            skin.substr(0, end), engine::ParseInt(skin.substr(end + 1)).value_or(0));
        // This leaves only the helper; the test that called it goes on with the next skin.
        ASSERT_TRUE(sale) << skin;
        EXPECT_EQ(sale->pricetype, engine::Index(kind)) << skin;
    }

    void ExpectPrice(const ConfigSKURecord* product, float price) const {
        ASSERT_TRUE(product);
        // The product's price is in hundredths: 4.99 becomes 499. The half allows for the rounding
        // of floats.
        EXPECT_NEAR(product->DefaultPrice, price * 100, 0.5f) << product->sku;
    }

    // Members are built in this order, so the game is there before the manager is asked for.
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
};

// An order that comes late finds its way by that.
TEST_F(ShippedEvents, WhatTheOutbreakSellsForMoneyBelongsToIt) {
    // Packs sold for gold are exempt. The sku of each other one must be recognised as the event's.
    for (const std::string& bundle : BundlesOf("EventShortTimeForm"))
        for (const auto* pack : Load<ConfigPromotionPacks>(bundle, "ConfigPromotionPacks"))
            EXPECT_TRUE(pack->IsForGold() || ProductGrants::IsOfEventSpace(pack->sku))
                << bundle << " sells " << pack->sku;
}

TEST_F(ShippedEvents, LuckyWheelsPriceEachSpin) {
    for (const std::string& bundle : BundlesOf("ELO_LuckyWheel_")) {
        SCOPED_TRACE(bundle);
        const auto& slots = Load<ConfigELOLuckyWheelDetail>(bundle, "ConfigELOLuckyWheelDetail");
        const auto& prices = Load<ConfigELOLuckyWheelPrice>(bundle, "ConfigELOLuckyWheelPrice");
        const auto& rates = Load<ConfigELOLuckyWheelRate>(bundle, "ConfigELOLuckyWheelRate");
        ExpectNumbered(slots);
        ExpectNumbered(prices);
        // There is one price for each slot, so the table of prices lasts for as many spins as the
        // wheel has slots.
        EXPECT_EQ(slots.count(), prices.count());
        // A rarity without a starting rate would put a slot on the wheel that has no chance at
        // first.
        for (const auto* slot : slots) EXPECT_GT(rates.GetInitRate(slot->Rarity), 0) << slot->ID;
        EXPECT_THAT(slots.GetListSkins().size(), testing::AnyOf(2, 3))
            << "the announcement has places for them";
        for (const std::string& skin : slots.GetListSkins()) ExpectSoldBy(PriceType::ELO_LuckyWheel, skin);
    }
}

TEST_F(ShippedEvents, EachStepHoldsSomething) {
    for (const std::string& bundle : BundlesOf("ELO_StepUpPurchase_")) {
        SCOPED_TRACE(bundle);
        const auto& steps = Load<ConfigELOStepUpPurchaseItems>(bundle, "ConfigELOStepUpPurchaseItems");
        const auto& contents =
            Load<ConfigELOStepUpPurchaseItemDetail>(bundle, "ConfigELOStepUpPurchaseItemDetail");
        ExpectNumbered(steps);
        for (const auto* step : steps) {
            // A step only points at its contents by id; an id that finds none would be a step with
            // nothing in it.
            EXPECT_FALSE(contents.GetConfigById(step->ItemDetail).empty()) << step->ID;
            // Only for these steps is Val a sku and Amount a price in dollars.
            if (step->ELO_SUPItemType == ELO_SUPItemType::IAP)
                ExpectPrice(tables.configSKU()->GetRecordBySKU(step->Val), step->Amount);
        }
        // Skins from the steps are held to the price type of the lucky wheel, not to one of their
        // own.
        for (const auto* thing : contents)
            if (thing->Type == ItemType::WEAPON_SKIN) ExpectSoldBy(PriceType::ELO_LuckyWheel, thing->Val);
    }
}

TEST_F(ShippedEvents, WheelsOfFortuneHaveTenSlots) {
    for (const std::string& bundle : BundlesOf("ELO_WheelOfFortune_")) {
        SCOPED_TRACE(bundle);
        const auto& slots = Load<ConfigELOWheelOfFortuneDetail>(bundle, "ConfigELOWheelOfFortuneDetail");
        const auto& rates = Load<ConfigELOWheelOfFortuneRate>(bundle, "ConfigELOWheelOfFortuneRate");
        ExpectNumbered(slots);
        EXPECT_EQ(slots.count(), 10);
        for (const auto* slot : slots) {
            EXPECT_GT(slot->Capacity, 0) << slot->ID;
            EXPECT_GT(rates.GetInitRate(slot->Rarity), 0) << slot->ID;
            if (slot->Type == ItemType::WEAPON_SKIN) ExpectSoldBy(PriceType::ELO_WheelOfFortune, slot->Val);
        }
        // The pack's SKU is an id here, so it is first turned into the store's name and then into
        // the product.
        for (const auto* pack : Load<ConfigELOEventTicketPack>(bundle, "ConfigELOEventTicketPack"))
            ExpectPrice(tables.configSKU()->GetRecordBySKU(tables.configSKU()->GetSKUByID(pack->SKU)),
                        pack->Price);
    }
}

TEST_F(ShippedEvents, ExchangeSpinsRewardWhoeverSpinsMore) {
    for (const std::string& bundle : BundlesOf("ELO_ExchangeSpin_")) {
        SCOPED_TRACE(bundle);
        const auto& rewards = Load<ConfigELOExchangeSpinRewards>(bundle, "ConfigELOExchangeSpinRewards");
        const auto& goods =
            Load<ConfigELOExchangeSpinExchangeRewards>(bundle, "ConfigELOExchangeSpinExchangeRewards");
        const auto& milestones =
            Load<ConfigELOExchangeSpinMilestones>(bundle, "ConfigELOExchangeSpinMilestones");
        ExpectNumbered(rewards);
        ExpectNumbered(goods);
        ExpectNumbered(milestones);
        // Equal neighbours pass this check; only a milestone that needs fewer spins than the one
        // before it fails.
        EXPECT_TRUE(std::ranges::is_sorted(milestones.records, {},
                                           &ConfigELOExchangeSpinMilestoneRecord::SpinRequire));
        // A ReceiveTimes of 0 means no limit. If each reward had one, a player who spins on could
        // use them all up.
        EXPECT_TRUE(std::ranges::any_of(rewards.records, [](const auto* row) {
            return row->ReceiveTimes == 0;
        })) << "something can always be won";
        for (const auto* reward : rewards)
            if (reward->Type == ItemType::WEAPON_SKIN)
                ExpectSoldBy(PriceType::ELO_ExchangeSpinCrystal, reward->RewardID);
    }
}

TEST_F(ShippedEvents, TheBoxOfSkinsHoldsEachRarity) {
    const auto& contents = Load<ConfigELOGachaBoxDetail>("ELO_GachaBox", "ConfigELOGachaBoxDetail");
    // The five rarities here match the five rates summed below, so no rate can lead to an empty
    // list.
    for (int rarity = 0; rarity < 5; ++rarity)
        EXPECT_FALSE(contents.GetConfigByRarity(Rarity{rarity}).empty()) << rarity;
    // Each level must share out the full 100 among its rarities. The margin is for adding floats.
    for (const auto* level : Load<ConfigELOGachaBoxRate>("ELO_GachaBox", "ConfigELOGachaBoxRate"))
        EXPECT_NEAR(level->RateCommon + level->RateUncommon + level->RateRare + level->RateLegendary +
                        level->RateMythic,
                    100, 0.01f)
            << level->Level;
}

TEST_F(ShippedEvents, TheCalendarNamesBundlesThatAreThere) {
    for (const ConfigEventCalendarRecord* event : *tables.configEventCalendar()) {
        // ParseEnum throws on a name that is no EventID.
        EXPECT_NO_THROW(engine::ParseEnum<EventID>(event->eventType)) << event->eventName;
        EXPECT_GT(event->lengthDays, 0) << event->eventName;
        // An event that comes again must end before its next start: 7 days long and every 5 would
        // overlap by 2. An everyDays of 0 sets no such rule.
        EXPECT_TRUE(event->everyDays == 0 || event->everyDays >= event->lengthDays) << event->eventName;
        // The names are joined by bars and used as they stand, whereas Load adds the ending
        // itself. Empty parts are dropped, so an event without bundles passes.
        for (const std::string& bundle : engine::Split(event->useBundle, "|", engine::EmptyParts::Drop))
            EXPECT_TRUE(engine::ContentBundle::BuiltIn(bundle)) << bundle;
    }
}

}  // namespace
