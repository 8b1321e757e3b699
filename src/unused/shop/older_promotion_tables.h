#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/tables/shop/config_recommend.h"

// Offers as they were laid out before: packs, what is in them, their order, and when each comes. No file
// comes with any of these tables. Their columns are some of those of the recommended packs.
namespace Orvale {

struct PromoPackRecord_ : RecommendPackRecord {
    DESCRIBED_RECORD()
};

class ConfigPromoPack : public VAzaveziru::GConfigDataTable<PromoPackRecord_> {
public:
    PromoPackRecord_* GetConfigByIndex(int index) const { return FindRecordByIndex("index", index); }
    int GetPackIndexByPurchaseID(int purchaseId) const;  // -1 without one
    int GetNumOfPack(int type) const;
    // Of type 0, pack 0 is for most countries, and the others are for Japan and Korea.
    std::vector<PromoPackRecord_*> GetListConfigByType(int type) const;

private:
    void OnDataLoaded() override { RebuildIndexField("index"); }
};

struct PromoPackItemRecord_ : RecommendPackItemRecord {
    DESCRIBED_RECORD()
};

class ConfigPromoPackItem : public VAzaveziru::GConfigDataTable<PromoPackItemRecord_> {
public:
    PromoPackItemRecord_* GetConfigByIndex(int index) const { return FindRecordByIndex("index", index); }
    std::vector<PromoPackItemRecord_*> GetListItemByPackID(int packID) const;

private:
    void OnDataLoaded() override { RebuildIndexField("index"); }
};

struct PromosRecord_ : RecommendRecord {
    DESCRIBED_RECORD()
};

class ConfigPromos : public VAzaveziru::GConfigDataTable<PromosRecord_> {
public:
    PromosRecord_* GetConfigById(int id) const { return FindRecordByIndex("id", id); }
    int GetFirstPromoID() const { return records.front()->id; }
    int GetFirstPromoIDByUserType(int userType) const;     // -1 without one
    int GetNextPromoID(int position, int userType) const;  // the first one, unless that row is for them

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct ConfigPromoRuleRecord {
    DESCRIBED_RECORD()
    std::uint8_t promoID = 0;
    std::string gunPicMin, gunPicMax;  // the best gun that he may have
    int rankMin = 0, rankMax = 0;
    int nextID_Bought = 0, nextID_Ignored = 0;
};

class ConfigPromoRule : public VAzaveziru::GConfigDataTable<ConfigPromoRuleRecord> {
public:
    ConfigPromoRuleRecord* GetConfigByPromoID(int promoID) const {
        return FindRecordByIndex("promoID", promoID);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("promoID"); }
};

// ---- For players of some kind

struct TargetUserOfferCampaignRecord {
    DESCRIBED_RECORD()
    int packid = 0;
    std::string packname, campaignname;
    float price = 0;
};

class ConfigTargetUserOfferCampaign : public VAzaveziru::GConfigDataTable<TargetUserOfferCampaignRecord> {
public:
    TargetUserOfferCampaignRecord* GetRecordByPackId(int packid) const {
        return FindFirst([&](const auto& campaign) { return campaign.packid == packid; });
    }
};

struct GunTrialOfferSkinRecord {
    DESCRIBED_RECORD()
    std::string guntrial;
    int offerskinid = 0;
};

class ConfigGunTrialOfferSkin : public VAzaveziru::GConfigDataTable<GunTrialOfferSkinRecord> {
public:
    int GetSkinOfferByGun(std::string_view gunimage) const;  // 0 without one
};

// ---- The gift with a first purchase, and packs that missions and ranks brought

struct FirstPurchaseItemRecord {
    DESCRIBED_RECORD()
    std::uint8_t index = 0;
    std::string item, type, icon;
    int amount = 0;
    float scale = 0;
};

struct TriggerMissionRecord {
    DESCRIBED_RECORD()
    std::uint8_t index = 0;
    std::string namePack;
    int missionMin = 0, missionMax = 0;
    int packID = 0, packIDBackup = 0;
};

struct TriggerRankRecord {
    DESCRIBED_RECORD()
    std::uint8_t index = 0;
    std::string namePack;
    int rank = 0;
    int packID = 0, packIDBackup = 0;
};

template <class Record>
class TableByNumber : public VAzaveziru::GConfigDataTable<Record> {
public:
    using VAzaveziru::GConfigDataTable<Record>::GConfigDataTable;
    Record* GetConfigByIndex(int index) const { return this->FindRecordByIndex("index", index); }
    const std::vector<Record*>& GetListItem() const { return this->records; }

private:
    void OnDataLoaded() override { this->RebuildIndexField("index"); }
};

class ConfigFirstPurchaseItem : public TableByNumber<FirstPurchaseItemRecord> {};
class ConfigTriggerMission : public TableByNumber<TriggerMissionRecord> {
public:
    ConfigTriggerMission() : TableByNumber("ConfigTriggerRank") {}
};
class ConfigTriggerRank : public TableByNumber<TriggerRankRecord> {};

}  // namespace Orvale
