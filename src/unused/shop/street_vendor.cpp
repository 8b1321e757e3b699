/*
 * Reads a flash sale from JSON, picks the packs that a player qualifies for and keeps a record of
 * what he bought. StreetVendorConfig holds the packs and answers questions about them;
 * StreetVendorUserData knows just the event code of the sale. Load the record before
 * CheckToInitNewEvent, as a load overwrites all of it, and save afterwards, because changes stay
 * in memory until SaveDataLocal.
 */
#include "unused/shop/street_vendor.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "unused/shop/server_words.h"

namespace Orvale {

using engine::Value, ServerWords::ListIn, ServerWords::NumberIn, ServerWords::WordIn;

namespace {

constexpr StoredText kVendorRecord{{"streetvendorudata", Space::Normal}};

}  // namespace

// ---- The sale

bool StreetVendorConfigItem::IsValidCondition(int installDays, int highestMission,
                                              std::string_view ltvType) const {
    // Both minimums are inclusive. The class is looked for as a piece of sLtvType, so "A" fits
    // "A,B", and an empty ltvType fits any list.
    return installDays >= iInstallDay && highestMission >= iMinMissionId &&
           (engine::EqualsIgnoringCase(sLtvType, "all") || sLtvType.find(ltvType) != sLtvType.npos);
}

float StreetVendorConfigItem::ConvertCurrentPriceToNumber() const {
    // "4.99$" loses its sign and gives 4.99; "$4.99" ends in a digit and gives 0.
    if (!sCurrentPrice.ends_with('$')) return 0;
    return engine::ParseReal(engine::Trim(sCurrentPrice.substr(0, sCurrentPrice.size() - 1))).value_or(0);
}

void StreetVendorConfig::ParseConfig(std::string_view config) {
    const auto sale = DUtil::JsonIn(config);
    if (!sale) return;
    iEventCode = NumberIn(*sale, "eventCode");
    sEvenTitle = WordIn(*sale, "eventTitle");
    iIntervalMission = NumberIn(*sale, "intervalMission");
    sFlashSaleTag = WordIn(*sale, "flashsaleTag");
    iLogBundleShowed = NumberIn(*sale, "logBundleShowed");
    // Parsing again replaces the packs instead of adding to them, so pointers from GetItemDetail
    // must not be kept across a call.
    aAllItems.clear();
    for (const Value& pack : ListIn(*sale, "packinfos"))
        aAllItems.push_back({.iId = NumberIn(pack, "id"),
                             .iOldPurchaseId = NumberIn(pack, "oldpurchaseid"),
                             .iPackType = NumberIn(pack, "packtype"),
                             .iMinMissionId = NumberIn(pack, "minmission"),
                             .iInstallDay = NumberIn(pack, "installday"),
                             .sNewSku = WordIn(pack, "newsku"),
                             .sLtvType = WordIn(pack, "typeltv"),
                             .sCurrentPrice = WordIn(pack, "crtprice"),
                             .sFakePrice = WordIn(pack, "fakeprice"),
                             .sSaleTag = WordIn(pack, "saleofftag")});
}

std::vector<IAPReplace> StreetVendorConfig::GetListNewIap() const {
    std::vector<IAPReplace> replaced;
    for (const StreetVendorConfigItem& pack : aAllItems)
        replaced.push_back({pack.iOldPurchaseId, pack.sNewSku});
    return replaced;
}

const StreetVendorConfigItem* StreetVendorConfig::GetItemDetail(int oldPurchaseId,
                                                                std::string_view newSku) const {
    const auto pack = std::ranges::find_if(aAllItems, [&](const auto& pack) {
        return pack.iOldPurchaseId == oldPurchaseId && pack.sNewSku == newSku;
    });
    // Points into aAllItems, at the first match if several fit.
    return pack == aAllItems.end() ? nullptr : &*pack;
}

const StreetVendorConfigItem* StreetVendorConfig::GetItemDetail(int packId) const {
    const auto pack = std::ranges::find(aAllItems, packId, &StreetVendorConfigItem::iId);
    return pack == aAllItems.end() ? nullptr : &*pack;
}

std::vector<int> StreetVendorConfig::GetAllValidPacks(int installDays, int highestMission,
                                                      std::string_view ltvType) const {
    std::vector<int> ids;
    for (const StreetVendorConfigItem& pack : aAllItems)
        if (pack.IsValidCondition(installDays, highestMission, ltvType)) ids.push_back(pack.iId);
    return ids;
}

void StreetVendorPack::PushPack(int purchaseId) {
    if (!IsOneOf(purchaseId, aPackPurchaseIds)) aPackPurchaseIds.push_back(purchaseId);
}

// ---- The player's record

void StreetVendorUserData::LoadDataLocal() { LoadData(kVendorRecord.Get()); }
void StreetVendorUserData::SaveDataLocal() const { kVendorRecord.Set(ToRawData()); }

void StreetVendorUserData::LoadData(std::string_view stored) {
    *this = {};
    const auto parts = engine::Split(stored, "|");
    if (parts.size() < 3) return;
    // "7|3|3,8," gives event 7, class 3 and the list "3,8,". With fewer than three parts the
    // defaults stay, so the event is -1.
    iCurrentEventCode = engine::ParseInt(parts[0]).value_or(-1);
    eUserLtvType = engine::ParseInt(parts[1]).value_or(0);
    sLogPurchaseIdBought = parts[2];
}

std::string StreetVendorUserData::ToRawData() const {
    return engine::Format("{0}|{1}|{2}", iCurrentEventCode, eUserLtvType, sLogPurchaseIdBought);
}

void StreetVendorUserData::CheckToInitNewEvent(int eventCode) {
    // Any other code, even a lower one, empties the list and takes the class anew. The same code
    // keeps the class from the beginning of the sale, whatever it would be now.
    if (eventCode != iCurrentEventCode) *this = {eventCode, DSystem::instance()->GetUserTypeLTV(), {}};
}

bool StreetVendorUserData::IsPurchaseIdxBought(int purchaseId) const {
    // The commas on both sides keep ids whole: in ",18," a search for ",8," finds nothing, where a
    // bare 8 would be found. The log has no leading comma, so one is put before the first id.
    return ("," + sLogPurchaseIdBought).find("," + std::to_string(purchaseId) + ",") != std::string::npos;
}

}  // namespace Orvale
