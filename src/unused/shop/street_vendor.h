#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "unused/shop/campaign_ltv_rule.h"

// The street vendor's flash sale: packs in place of the usual products, for those who have played and spent
// enough. No sale is ever announced.
namespace Orvale {

struct StreetVendorConfigItem {
    int iId = 0, iOldPurchaseId = 0, iPackType = 0;
    int iMinMissionId = 0, iInstallDay = 0;  // the least that he must have
    std::string sNewSku;
    std::string sLtvType;  // "all", or the names of spending classes
    std::string sCurrentPrice, sFakePrice, sSaleTag;

    bool IsValidCondition(int installDays, int highestMission, std::string_view ltvType) const;
    float ConvertCurrentPriceToNumber() const;  // "4.99$"; 0 for anything else
};

class StreetVendorConfig {
public:
    explicit StreetVendorConfig(std::string_view config) { ParseConfig(config); }
    void ParseConfig(std::string_view config);  // keeps what it has when the text is no JSON

    std::vector<IAPReplace> GetListNewIap() const;
    const StreetVendorConfigItem* GetItemDetail(int oldPurchaseId, std::string_view newSku) const;
    const StreetVendorConfigItem* GetItemDetail(int packId) const;
    std::vector<int> GetAllValidPacks(int installDays, int highestMission, std::string_view ltvType) const;

    int iEventCode = 0, iIntervalMission = 0, iLogBundleShowed = 0;
    std::string sEvenTitle, sFlashSaleTag;
    std::vector<StreetVendorConfigItem> aAllItems;
};

struct StreetVendorPack {
    int iPackType = 0;
    std::vector<int> aPackPurchaseIds;

    void PushPack(int purchaseId);  // once each
};

// What the player has bought in a sale, kept in the settings store as "7|3|3,8,".
struct StreetVendorUserData {
    int iCurrentEventCode = -1;
    int eUserLtvType = 0;  // as DSystem::GetUserTypeLTV, when the sale began for him
    std::string sLogPurchaseIdBought;

    void LoadDataLocal();
    void LoadData(std::string_view stored);
    void SaveDataLocal() const;
    std::string ToRawData() const;

    void CheckToInitNewEvent(int eventCode);
    void PushPurchaseIdxToListBought(int purchaseId) {
        sLogPurchaseIdBought += std::to_string(purchaseId) + ",";
    }
    bool IsPurchaseIdxBought(int purchaseId) const;
};

}  // namespace Orvale
