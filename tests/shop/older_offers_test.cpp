// Rules of offers that nothing makes any more.
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/gear/config_upgrade_drone.h"
#include "config/tables/rewards/config_sponsor_tv.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_target_user_offer.h"
#include "engine/data/wall_clock.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "tests/config/table_rows.h"
#include "tests/support/on_map.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"
#include "unused/meta/guns/select_ui_weapon_view.h"
#include "unused/shop/campaign_ltv_rule.h"
#include "unused/shop/drone_sale_mng.h"
#include "unused/shop/drone_shop_view.h"
#include "unused/shop/event_segments.h"
#include "unused/shop/legacy_collection_event_button_ctrl.h"
#include "unused/shop/offer_dialogs.h"
#include "unused/shop/offer_segments.h"
#include "unused/shop/older_packs.h"
#include "unused/shop/older_promotion_tables.h"
#include "unused/shop/payment_view.h"
#include "unused/shop/piggy_bank_widgets.h"
#include "unused/shop/recommend_pack_mng.h"
#include "unused/shop/sale_widgets.h"
#include "unused/shop/shop_bank_item_offer.h"
#include "unused/shop/sponsor_tv.h"
#include "unused/shop/street_vendor.h"
#include "unused/shop/zur_promotions.h"

namespace Orvale::test {
namespace {

using engine::DateTime;
using testing::ElementsAre;

// Every test here starts on the map and works through the game's own singletons. What a test
// writes to these two references is what the code under test reads, so no argument has to carry
// it.
struct OlderOffers : OnMap {
    DSystem& system = *DSystem::instance();
    // Bound once, from the member above it, so the order of the two declarations matters. A test
    // that made system.userData point elsewhere would go on writing to the old object through this
    // name.
    DataNetworkTransfer::UserData& user = *system.userData;
};

TEST_F(OlderOffers, AreForPlayersOfSomeKind) {
    using Server = ServerConfigManager;
    // The country lists are matched against this value letter for letter: TH;VN holds for it and
    // TH;vn does not.
    system.countryAutoDetect = "VN";
    // Each row names the rule, its text and the answer, so one loop serves three functions of the
    // same shape. Case counts for payment as well: FREE holds and free does not.
    const std::tuple<bool (*)(std::string_view), const char*, bool> cases[] = {
        {Server::IsValidCountries, "ALL", true},        {Server::IsValidCountries, "TH;VN", true},
        {Server::IsValidCountries, "TH;vn", false},     {Server::IsValidCountries, "", false},
        {Server::IsValidPaymentSegment, "", true},      {Server::IsValidPaymentSegment, "FREE", true},
        {Server::IsValidPaymentSegment, "free", false}, {Server::IsValidPaymentSegment, "PAID", false},
        {Server::IsValidPlatform, "", false},           {Server::IsValidPlatform, "ANDROID", true},
        {Server::IsValidPlatform, "IOS", false}};
    for (const auto& [rule, text, holds] : cases) EXPECT_EQ(rule(text), holds) << text;
    // The fields are split at the stars, and each condition must hold before the last field is
    // handed out. With NEW and a new player the answer is _sale; OLD fails for the same player,
    // and three fields without a fourth give nothing.
    system.IsNewRegisterUser = true;
    EXPECT_EQ(Server::SuffixOfSegment("ALL*FREE*NEW*_sale"), "_sale");
    EXPECT_FALSE(Server::SuffixOfSegment("ALL*FREE*NEW"));
    EXPECT_FALSE(Server::SuffixOfSegment("ALL*FREE*OLD*_sale"));

    // Fields are start, end, two numbers, platform, countries, payment and the rest. Countries
    // after ALL are exceptions: ALL,TH takes VN in, and ALL,TH,VN shuts it out. Dates put the day
    // first, so 8/13/2025 has no such month and spoils its row, as does a date without a year or a
    // line that stops after the dates.
    const std::pair<const char*, bool> segments[] = {
        {"1/3/2025;8/3/2025;2;1;ALL;ALL,TH;FREE;YES;none;_spring", true},
        {"1/3/2025;8/3/2025;2;1;ALL;ALL,TH,VN;FREE;YES;none;_spring", false},
        {"1/3/2025;5/3/2025;2;1;ALL;VN;FREE;YES;none;default", false},
        {"1/3/2025;8/3/2025;2;1;IOS;VN;FREE;YES;none;default", false},
        {"1/3/2025;8/3/2025;2;1;ALL;VN;FREE;NO;400000;default", false},
        {"1/3/2025;8/13/2025;2;1;ALL;ALL,TH;FREE;YES;none;_spring", false},
        {"1/3;8/3/2025;2;1;ALL;ALL,TH;FREE;YES;none;_spring", false},
        {"1/3/2025;8/3/2025", false}};
    // Noon matters for the third row. Its end, 5/3/2025, counts from the midnight at which that
    // day begins, so twelve hours later the segment is over.
    Server::instance()->currentServerTime = DateTime(2025, 3, 5, 12);
    for (const auto& [line, holds] : segments)
        EXPECT_EQ(MonkeyEventSegment(line).IsSegmentValid(), holds) << line;
    // The row is out of its time, yet it can still be asked for its suffix. The word default
    // stands for having none and is not passed on as a name.
    EXPECT_EQ(MonkeyEventSegment(segments[2].first).suffix_bundle, "");
}

TEST_F(OlderOffers, CountWhoHasSeenThem) {
    // An entry is a key, a colon and four numbers, and a semicolon ends it. The second entry is
    // two numbers short on purpose.
    OfferSegmentUserData seen("10_20:1_2_-1_-1;30_40:1_2;");
    // The lost battles are the second number of the entry, here 2.
    EXPECT_EQ(seen.Find("10_20")->iLoseBattleCounter, 2);
    // A short entry keeps its key but none of its numbers: 1_2 comes back as 0_0_-1_-1, not as
    // 1_2_-1_-1. The complete entry is written out as it was read.
    EXPECT_EQ(seen.ToRawData(), "10_20:1_2_-1_-1;30_40:0_0_-1_-1;");
    // A reference into the collection, not a copy, so what is changed through it is seen by the
    // questions put to the collection below.
    CustomSegmentData& segment = *seen.Find("30_40");
    segment.IncreaseLoseBattleCounter();
    EXPECT_EQ(segment.iLoseBattleCounter, 0) << "it was never shown";
    // From here the offer counts as shown, and the same call that did nothing before now raises
    // the counter from 0 to 1.
    segment.ResetForShowing(60, 60);
    segment.IncreaseLoseBattleCounter();
    EXPECT_EQ(segment.iLoseBattleCounter, 1);
    EXPECT_TRUE(seen.IsOfferRunning("30_40"));
    // Showing lasts 60 seconds and the delay another 60. At 90 the first has passed and the
    // second, which lasts until 120, has not, so the offer is in its delay and no longer running.
    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(90));
    EXPECT_FALSE(seen.IsOfferRunning("30_40"));
    EXPECT_TRUE(seen.IsOfferDelay("30_40"));

    // The key is made of the first and last mission, 10 and 20, and has the same form as the keys
    // in the stored text above. That is how an offer finds its counters.
    const CustomOfferSegment offer{
        .sUserType = "paid", .iStartMission = 10, .iEndMission = 20, .iSpecialOpenAtDayOfWeek = 3};
    EXPECT_EQ(offer.GetSegmentKey(), "10_20");
    // Unlike the server's rules for countries and payment, this comparison ignores case: Paid fits
    // paid. ALL fits whatever type the offer has.
    EXPECT_TRUE(offer.IsValidUserType("ALL") && offer.IsValidUserType("Paid") &&
                !offer.IsValidUserType("free"));
    // Day 3 is compared with the clock the fixture starts with, so this holds only while that
    // clock stands on a Wednesday. The 90 seconds added above must not carry it past midnight.
    EXPECT_TRUE(offer.IsValidDayOfWeek()) << "a Wednesday";
}

TEST_F(OlderOffers, FollowACampaignAndReplaceProducts) {
    // The order of the rules is part of the test, because the first one that fits is taken. The
    // fields left out of either rule are there to show the defaults.
    const CampaignLTVRule rules(R"({"root": [
        {"src": "web", "cpnNa": "spring", "cpnId": "7", "evt": "first", "priorityOffer": 2},
        {"src": "web", "cpnNa": "", "cpnId": "8", "evt": "second", "timelife": 5, "replaceiap": [{"idx": 3, "sku": "new"}]}]})");
    // The source has to fit first, so tv finds nothing in spite of the right id and name. After
    // that either the id or a part of the name is enough: 7 fits by its id, and early spring
    // because it contains spring. A web campaign that fits the first rule in neither way falls to
    // the second, although its id is not 8 either.
    const std::tuple<const char*, const char*, const char*, const char*> cases[] = {
        {"web", "7", "", "first"},
        {"web", "9", "early spring", "first"},
        {"web", "9", "autumn", "second"},
        {"tv", "7", "spring", ""}};
    for (const auto& [source, id, name, event] : cases) {
        // The answer is a pointer into the rules and is null when none fits, so it is turned into
        // text before it is compared.
        const auto* rule = rules.GetIngameEventName(source, id, name);
        EXPECT_EQ(rule ? rule->ingameEventName : "", event) << source << id << name;
    }
    // The first rule has no timelife and gets 24 hours.
    EXPECT_EQ(rules.allcampaignLTVRules[0].timelifeInHour, 24);
    // The number 2 in priorityOffer does not switch the flag on.
    EXPECT_FALSE(rules.allcampaignLTVRules[0].priorityOffer);
    EXPECT_EQ(rules.allcampaignLTVRules[1].listIapReplace[0].sku, "new");
    EXPECT_EQ(CampaignLTVRule("no json").ToStr(), "nullorempty");
    // Damaged rules are kept, not dropped. The first has only its source, and the bare 7, which is
    // no object at all, still takes a place in the list with all its fields blank.
    EXPECT_EQ(CampaignLTVRule(R"({"root": [{"src": "web"}, 7]})").ToStr(), "( web ;  +  )(  ;  +  )");

    EXPECT_TRUE(SpecialCondition::IsShowPackForUnpaidUser(11));
    // The start is stored in ticks, so the 23 hours are subtracted in ticks too. That is too
    // recent for 12; one day later the player is 47 hours old and the same question is answered
    // with yes.
    user.firstStartTime = engine::WallClock::Now().Ticks() - 23 * engine::TimeSpan::kHour;
    EXPECT_FALSE(SpecialCondition::IsShowPackForUnpaidUser(12));
    engine::WallClock::Advance(engine::TimeSpan::FromDays(1));
    EXPECT_TRUE(SpecialCondition::IsShowPackForUnpaidUser(12));
}

TEST_F(OlderOffers, TheStreetVendorSellsToThoseWhoHavePlayed) {
    // The two packs differ in what they ask of the player: the first wants two days since
    // installing and takes every group, the second wants no days but only the groups in its list.
    // Their prices carry the dollar sign at opposite ends.
    const StreetVendorConfig sale(
        R"({"eventCode": 7, "eventTitle": "Sale", "intervalMission": 2, "flashsaleTag": "new",
        "logBundleShowed": 0, "packinfos": [
        {"id": 1, "oldpurchaseid": 3, "newsku": "a", "packtype": 1, "minmission": 5, "installday": 2, "typeltv": "ALL",
         "crtprice": "4.99$", "fakeprice": "9.99$", "saleofftag": "-50%"},
        {"id": 2, "oldpurchaseid": 4, "newsku": "b", "packtype": 1, "minmission": 5, "installday": 0, "typeltv": "free,minor5",
         "crtprice": "$4.99", "fakeprice": "", "saleofftag": ""}]})");
    // The arguments are days since installing, mission and group. Three days and mission 5 satisfy
    // the first pack, whose limits are included; whale30 is not on the second pack's list.
    EXPECT_THAT(sale.GetAllValidPacks(3, 5, "whale30"), ElementsAre(1));
    // One day is less than the two the first pack asks for, so only the second is left.
    EXPECT_THAT(sale.GetAllValidPacks(1, 5, "free"), ElementsAre(2));
    EXPECT_FLOAT_EQ(sale.GetItemDetail(1)->ConvertCurrentPriceToNumber(), 4.99f);
    // The second form of the lookup goes by the old purchase id and the sku, 4 and b, not by the
    // pack's own id 2. Its price begins with the sign, and the conversion gives 0 for that, where
    // 4.99$ gave 4.99.
    EXPECT_EQ(sale.GetItemDetail(4, "b")->ConvertCurrentPriceToNumber(), 0);
    EXPECT_EQ(sale.GetListNewIap()[1].idx, 4);
    EXPECT_EQ(StreetVendorConfig(R"({"packinfos": [{"id": 1}]})").GetItemDetail(1)->sNewSku, "");

    StreetVendorUserData bought;
    user.purchasedMoney = 12;
    // The event has to be set before anything is recorded, because purchases are kept under its
    // code; the 7 is the first field of the stored text below.
    bought.CheckToInitNewEvent(7);
    bought.PushPurchaseIdxToListBought(13);
    // Whole numbers are compared. A search in the stored text would find 3 inside 13 and take it
    // for bought.
    EXPECT_TRUE(bought.IsPurchaseIdxBought(13) && !bought.IsPurchaseIdxBought(3));
    bought.SaveDataLocal();
    EXPECT_EQ(bought.ToRawData(), "7|4|13,");
    // A second object shows that the data went through the local store and was not merely still in
    // memory.
    StreetVendorUserData again;
    again.LoadDataLocal();
    EXPECT_TRUE(again.IsPurchaseIdxBought(13));
    // Two fields of three are not enough. The object does not keep what it had loaded before but
    // falls back to -1, which stands for no event.
    again.LoadData("7|3");
    EXPECT_EQ(again.iCurrentEventCode, -1);
}

TEST_F(OlderOffers, DronesAreCheaperAtWeekends) {
    DroneSaleMng& drones = *DroneSaleMng::instance();
    ServerConfigManager& clock = *ServerConfigManager::instance();
    // In March 2025 the 7th is a Friday and the 10th a Monday. A sale found open on Friday or
    // Saturday ends with Sunday the 9th; one forced open on Monday ends with that same day.
    const std::tuple<int, bool, bool, int> cases[] = {
        {7, false, true, 9}, {8, false, true, 9}, {10, false, false, 0}, {10, true, true, 10}};
    for (const auto& [day, isCheated, isOpen, lastDay] : cases) {
        // The day is padded to two digits, so 7 becomes 2025/03/07. The time and the cheat must
        // both be set before Init, which decides from them whether there is a sale.
        clock.GetServerTimeOnly(engine::Format("2025/03/{0:00} 10:00:00", day), "");
        drones.CheatActiveSale = isCheated;
        drones.Init();
        EXPECT_EQ(drones.isActiveSaleOff, isOpen) << day;
        // A closed sale has no end worth comparing, and its row has day 0, which is no date.
        if (isOpen)
            EXPECT_EQ(DateTime::FromFileTime(drones.timeEndSaleOff), DateTime(2025, 3, lastDay, 23, 59, 59));
    }
}

TEST_F(OlderOffers, PopupsAndAdsAreReadFromTexts) {
    // The times stand before the semicolon and the coefficient after it; without the second part
    // the coefficient is 1.
    EXPECT_THAT(AdsRule("3,5,8;2").times, ElementsAre(3, 5, 8));
    EXPECT_EQ(AdsRule("3,5").COEFFICIENT, 1);
    // A rectangle takes exactly the four numbers x, y, width and height; three give no rectangle
    // rather than one filled up with zeros.
    EXPECT_FALSE(SpecialPopupRules::getXYWH("1;2;3"));
    // The rules are read from the text called staticconfigs inside the bundle. The rectangle and
    // the colour are given as strings there, the string's id as a plain number.
    const engine::ContentBundle bundle(
        "Popup", {{"staticconfigs",
                   R"({"BANNER_XYWH": "1;2;3;4", "TITLE_STRING_COLOR": "#FF0000", "DES_STRING_ID": 7})"}});
    const SpecialPopupRules rules(&bundle);
    EXPECT_TRUE(rules.isInited);
    EXPECT_THAT(*rules.bannerInfo, ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(rules.titleStringColor, engine::Colour::Hex(0xFF0000));
    EXPECT_EQ(rules.desStringID, 7);
    EXPECT_FALSE(SpecialPopupRules(nullptr).isInited);
    EXPECT_EQ(SpecialPopupSignal().GetCountryCode4Popup(), "PopupImage.qzobj");
    // What comes back is the name of a picture, whatever the method is called. An index of 2 goes
    // between the name and its ending; the default index adds nothing.
    EXPECT_EQ(SpecialPopupSignal{.popupIndex = 2}.GetCountryCode4Popup(), "PopupImage2.qzobj");
    EXPECT_NE(ZURPromotionContent::GetNormalContent("rifle").find("rifle"), std::string::npos);
}

TEST_F(OlderOffers, RecommendPacksByTheirTables) {
    using Mng = RecommendPackMng;
    ConfigManager& tables = *ConfigManager::instance();
    // Only pack 5 has an item, and that item is BestOffer, which stands for a gun still to be
    // chosen. The one row that could choose it is for owners of a gun called Nothing, so the pack
    // comes to nothing and the list stays empty.
    Fill<TargetUserTriggerRecord>(tables.configTargetUserOfferTrigger,
                                  "id platform usertype condition packid",
                                  {"1 all paid install_day>=0 4", "2 all free install_day>=0 5"});
    Fill<RecommendPackItemRecord>(tables.configTargetUserPackItem, "index packID item type",
                                  {"1 5 BestOffer GUN"});
    Fill<RecommendRecord>(tables.configTargetUser, "id", {"4", "5"});
    Fill<OfferBaseOnGunRecord>(tables.configOfferBaseOnGun, "gunhave gunoffer", {"Nothing AK47"});
    EXPECT_TRUE(Mng::GetTargetUserOfferPack().empty()) << "there is no best gun for him";
    // These lists are compared in order. The step from 3 to 9 puts 200 in front and leaves the
    // other two as they were.
    EXPECT_THAT(Mng::GetInvalidBattlePack35Ids(3), ElementsAre(210, 213));
    EXPECT_THAT(Mng::GetInvalidBattlePack35Ids(9), ElementsAre(200, 210, 213));
    EXPECT_THAT(Mng::GetInvalidBattlePackPlusIds(1), ElementsAre(0, 1, 13, 14, 471, 472));
    // Each number is written as 1000 plus itself, 5 as 1005 and 2 as 1002, so both take four
    // digits and the id can be cut apart again.
    EXPECT_EQ(Mng::GetUniqueID(Mng::TYPE::STARTER, 5, 2), "STARTER+10051002");
    std::vector<RecommendPackRecord> packs(3);
    // Places 1 and 2 share the lowest price and the earlier one is expected. The first pair names
    // its type because the loop takes the type of the whole list from it.
    for (const auto& [place, price] : {std::pair(0, 5.0f), {1, 3.0f}, {2, 3.0f}}) packs[place].price = price;
    EXPECT_EQ(Mng::GetPackIndexWithLowestPrice(packs), 1);

    ConfigPromoPack older;
    older.LoadFromString(
        TableText<PromoPackRecord_>("index promoType purchaseId", {"0 0 5", "1 0 6", "2 3 7"}));
    // Rows 0 and 1 are both of type 0, yet with this country the list begins with row 1.
    system.countryAutoDetect = "KR";
    EXPECT_EQ(older.GetListConfigByType(0).at(0)->index, 1);
    // A purchase that no row has gives -1, which must not be used as an index.
    EXPECT_EQ(older.GetPackIndexByPurchaseID(9), -1);
    ConfigPromoRule rules;
    rules.LoadFromString(TableText<ConfigPromoRuleRecord>("promoID nextID_Bought", {"1 2", "2 3"}));
    EXPECT_EQ(rules.GetConfigByPromoID(2)->nextID_Bought, 3);
}

TEST_F(OlderOffers, CardsSayHowMuchCheaperTheyAre) {
    EXPECT_EQ(SaleCard::PercentOff(100, 67), 33);
    // The exact figure is 29.93, and it is cut, not rounded, so a card does not promise more than
    // is given.
    EXPECT_EQ(SaleCard::PercentOff(999, 700), 29);
    // A usual price of zero must not be divided by; it counts as nothing off.
    EXPECT_EQ(SaleCard::PercentOff(0, 0), 0);
    // The pack costs 4.99. Against 9.99 that is 50.05 percent off, shown as 50. A usual price no
    // higher than the pack's own gives no figure at all, which is not the same as 0 percent.
    const std::pair<const char*, std::optional<int>> prices[] = {
        {"$9.99", 50}, {"4.99", std::nullopt}, {"", std::nullopt}};
    RecommendPackRecord pack;
    pack.price = 4.99f;
    for (const auto& [usual, percent] : prices) {
        pack.fakePrice = usual;
        EXPECT_EQ(PromoPackObjectNewCtrl::Discount(pack), percent) << usual;
    }
    EXPECT_EQ(PromoPackObjectNewCtrl::ColoredTitle("PASS PLUS"), "PASS <color=#4F7EF6>PLUS</color>");
    pack.name = "No reload";
    EXPECT_FALSE(SaleCard::IsSaleOffNoreload(pack));
    // The name of the pack alone is not enough; the boost on sale has to be number 1 as well.
    user.idBoostSale = 1;
    EXPECT_TRUE(SaleCard::IsSaleOffNoreload(pack));
    // Price and item come from separate lists: boost 1 is in both, boost 8 has an item but no
    // price. Ids that are in neither, the negative one included, give 0 instead of an error.
    for (const auto& [boost, price, item] :
         {std::tuple(1, 1400, 11), {5, 0, 0}, {8, 0, 15}, {9, 0, 0}, {-1, 0, 0}}) {
        EXPECT_EQ(BoostSaleUI::GetPriceSaleOffBoost(boost), price);
        EXPECT_EQ(BoostSaleUI::GetIdItemByBoostID(boost), item);
    }
}

TEST_F(OlderOffers, SalesHaveTheirDaysAndCountries) {
    const CountrySale& sale = SaleoffEventController::Sale;
    // The sale's own limits are used, so the test stays right when its dates are changed. The
    // start belongs to the sale and the end does not.
    for (const auto& [now, isOpen] : {std::pair(sale.start, true), {sale.end, false}}) {
        engine::WallClock::Set(now);
        EXPECT_EQ(sale.IsValidEventTime(), isOpen);
    }
    for (const auto& [country, isMeant] : {std::pair("ID", true), {"id", false}, {"", false}}) {
        system.countryAutoDetect = country;
        EXPECT_EQ(sale.IsValidCountries(), isMeant) << country;
    }
}

TEST_F(OlderOffers, SponsorsPayTheGiftsOfTheirTable) {
    // The second column decides what is paid: 1 is gold and 0 is cash. The third row has type 7,
    // which pays nothing although its icon and value are the same as those of the first.
    Fill<ConfigSponsorTVItem>(ConfigManager::instance()->configSponsorTV, "id type icon value",
                              {"1 1 Icon_Gold0 5", "2 0 Icon_Money0 9", "3 7 Icon_Gold0 5"});
    // The balances are read beforehand because the player already has some of both; only the
    // differences are tested.
    const std::int64_t gold = system.payMoney(), cash = system.gameMoney();
    // Gifts 0 and 4 are not in the table and 3 has a type that is not paid. They must be refused
    // without changing the balance, which the sums below would show.
    for (const auto& [gift, isPaid] : {std::pair(0, false), {1, true}, {2, true}, {3, false}, {4, false}})
        EXPECT_EQ(SponsorTVGui::ClaimRewards(gift), isPaid) << gift;
    EXPECT_EQ(system.payMoney() - gold, 5);
    // Cash grows with the player's level, 9 for each one, whereas the 5 gold are paid as they
    // stand.
    EXPECT_EQ(system.gameMoney() - cash, 9 * system.level());
}

TEST_F(OlderOffers, EachRowOfTheDroneShopChoosesItsOwnDrone) {
    const auto& drones = ConfigManager::instance()->configDrone()->GetAllConfig();
    // The view takes its drones from the state of the UI and not from the table, so they have to
    // be there before it is made and rendered.
    GUIManager::UIState()->DroneShopData.DroneRecords = drones;
    const auto shop = Make<DroneShopView>();
    shop->PreRender();
    const auto rows = shop->Object().GetAllBelow<DroneItemCtrl>();
    // This stops the test when rows are missing, as back() on an empty list is undefined.
    ASSERT_EQ(rows.size(), drones.size());
    // The last row must select the last drone. If the rows shared one fixed index, such as 0, this
    // would show it.
    rows.back()->OnClick();
    EXPECT_EQ(shop->SelectedIndex() + 1, std::ssize(drones));
}

TEST_F(OlderOffers, AmountsOfAnOfferKeepTheirPlaces) {
    const auto cell = Make<ShopBankItemOffer>();
    // A copy, so the shared table keeps its row while the rewards are rewritten here.
    auto row = *ConfigManager::instance()->configShopBankCashItem()->GetConfigByIndex(0);
    row.itemReward = "Icon_Gold0;;Icon_Money0";
    // The gap in the middle shows no reward, but it still counts when amounts are matched to
    // icons. The cell has two rewards, and the second gets 3 from the third place, not the blank
    // from the second.
    row.itemRewardAmount = "1;;3";
    cell->Init({&row, ShopBankCategoryType::CASH});
    ASSERT_EQ(cell->itemReward.Count(), 2);
    EXPECT_EQ(cell->itemReward[1].itemData.rewardAmount, 3);
}

TEST_F(OlderOffers, APurchaseIsAskedForWithItsAmountAndPrice) {
    const auto store = Make<PaymentView>();
    // Both purchases have an amount of 3, but only item 12 mentions it in the question. Neither
    // text contains the other, so a mix-up would fail.
    for (const auto& [item, offer] : {std::pair(10, "Ammo: 400 Gold"), {12, "Ammo +3: 400 Gold"}}) {
        store->BuyItemInGame({.itemID = item,
                              .iconName = "Icon_Gold0",
                              .amount = 3,
                              .price = 400,
                              .priceType = PriceType::PriceTypePay,
                              .nameItem = "Ammo"});
        EXPECT_TRUE(Shows(DMessageBox::instance()->Object(), offer)) << item;
        // The box is one shared object. Left open, it would still be showing the first question
        // when the second is asked.
        DMessageBox::instance()->Hide();
    }
}

TEST_F(OlderOffers, DialogsOpenAgain) {
    const auto store = Make<PaymentView>();
    const auto dialog = Make<DialogNotEnough>();
    // This must be announced before the dialog is opened, or the error it logs would count against
    // the test.
    game.ExpectError("ConfigMonkeyEventPacks_v2");  // no tickets are sold any more
    // Once would not be enough: what the first closing leaves behind, such as a faded or shrunken
    // window, only shows on the second opening.
    for (int time = 0; time < 2; ++time) {
        store->ShowPayment();
        EXPECT_EQ(store->CanvasGroup().Alpha(), 1);
        store->Hide();
        dialog->showTicketBuyPromo(9);
        // The dialog grows and shrinks over some time, so each change is given half a second
        // before it is looked at.
        game.Run(0.5f);
        EXPECT_TRUE(dialog->IsActive() && dialog->Object().LocalScale().x > 0.5f);
        dialog->HideMe();
        game.Run(0.5f);
        EXPECT_FALSE(dialog->IsActive());
    }
}

TEST_F(OlderOffers, APurchaseIsStored) {
    // Saving first leaves nothing waiting to be written. What is flushed during the call after it
    // therefore comes from the purchase itself.
    system.SaveGameLocal();
    EXPECT_FALSE(game.FlushesDuring(
                         [] { RecommendPackMng::OnPurchased(1, 1, RecommendPackMng::TYPE::STARTER, false); })
                     .empty());
}

TEST_F(OlderOffers, CoinsOfThePiggyBankStopWithIt) {
    // The step has to be set before the bank is shown, because the number it starts from is worked
    // out from it.
    user.piggyBank_CurStep = 4;
    const auto bank = Make<PiggyBankUI>();
    bank->Show(0);
    // Kept as a copy, since the label goes on changing while the coins arrive.
    const std::string before = bank->PiggyIcon_GoldNum->Text();
    EXPECT_EQ(before, "120") << "only the last step flies in";
    bank->Hide();
    // Three seconds give coins still in flight time to land. If hiding did not stop them, the
    // number would have moved by now.
    game.Run(3);
    EXPECT_EQ(bank->PiggyIcon_GoldNum->Text(), before);
    bank->Show(0);
    // The click skips the flight, so the icon's number equals the popup's at once, with no time
    // run in between.
    bank->IconPiggy_OnClick();
    EXPECT_EQ(bank->PiggyIcon_GoldNum->Text(), bank->PiggyPopup_GoldNum->Text()) << "all of it, at once";
}

TEST(OfferCampaign, AWideLabelMakesRoomForItsIcon) {
    // From 94 to 120 the label grows by 26. The first place moves back by the same 26, from 9 to
    // -17, and the second by 39, from -47 to -86, which is one and a half times as much.
    EXPECT_EQ(OfferCampaignEventButton::PlacesOfDownload(94), std::pair(9, -47));
    EXPECT_EQ(OfferCampaignEventButton::PlacesOfDownload(120), std::pair(-17, -86));
}

TEST_F(OlderOffers, BarsOfDronesAreReadFromTheirTable) {
    using Attribute = DroneShopView::DroneAttribute;
    UpgradeDroneRecord drone;
    // Semicolons separate the bars, which are taken by position in the order of the attributes,
    // and colons separate the parts of a bar.
    drone.progressShow = "2:1:3;1:0;4:x:5";
    // Parts that are absent become 0, so 1:0 gives 1, 0, 0. A part that is no number spoils those
    // after it too: in 4:x:5 the 5 is lost and 4, 0, 0 is left.
    const std::pair<Attribute, WeaponStatsCtrl::Parts> bars[] = {
        {Attribute::Dmg, {2, 1, 3}}, {Attribute::DelayTime, {1, 0, 0}}, {Attribute::DeployTime, {4, 0, 0}}};
    for (const auto& [attribute, parts] : bars)
        EXPECT_EQ(DroneShopView::GetItemStatsData(attribute, &drone), parts);
    // Without a drone the bar is not blank but has 1 as its first part.
    EXPECT_EQ(DroneShopView::GetItemStatsData(Attribute::Dmg, nullptr), (WeaponStatsCtrl::Parts{1, 0, 0}));
}

}  // namespace
}  // namespace Orvale::test
