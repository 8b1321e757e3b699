#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/config_data_table.h"

// Offers of the store: which one a player sees and for how long, its packs, and what is in each of them.
// Many offers have three such tables of their own.
namespace Orvale {

struct RecommendRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int curUserType = 0;  // the players that it is for
    std::string name;
    std::string title1;
    float posX1 = 0;
    float posY1 = 0;
    std::string color1;
    int size1 = 0;
    std::string title2;
    float posX2 = 0;
    float posY2 = 0;
    std::string color2;
    int size2 = 0;
    std::string title3;
    float posX3 = 0;
    float posY3 = 0;
    std::string color3;
    int size3 = 0;
    std::string title4;
    float posX4 = 0;
    float posY4 = 0;
    std::string color4;
    int size4 = 0;
    int nextPromo = 0;  // the offer after this one
    int userType1 = 0;
    int userType2 = 0;
    std::int64_t lifeTime_ = 0;
    std::int64_t alertTime = 0;
    std::int64_t delayTime = 0;
    int repeat = 0;             // how often the offer comes round with a life time of its own
    std::string timePerRepeat;  // these life times: "300;200;100"

    bool lifeTime_change = false;  // lifeTime_ is already that of the player's current round

    std::int64_t lifeTime();
};

class ConfigRecommend : public VAzaveziru::GConfigDataTable<RecommendRecord> {
public:
    ConfigRecommend() : GConfigDataTable("ConfigRecommed") {}

    RecommendRecord* GetConfigById(int id) const { return FindRecordByIndex("id", id); }
    int GetIDbyIndex(int position) const;  // 0 beyond the list
    int GetFirstPromoID() const { return GetIDbyIndex(0); }
    int GetFirstPromoIDByUserType(int userType) const;  // -1 without one
    // The first one for `userType` when the row at this position is for others.
    int GetNextPromoID(int position, int userType) const;
    int GetNumOfPromos() const { return count(); }
    const std::vector<RecommendRecord*>& GetAllConfig() const { return records; }

    void ResetLifeTime();  // for the next round

private:
    void OnDataLoaded() override;
};

// A pack with its banner: where the price (f), the arrow (a), labels, highlights and the countdown stand.
struct RecommendPackRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int promoType = 0;  // the offer
    float posX = 0;
    float posY = 0;
    int sizeX = 0;
    int sizeY = 0;
    std::int16_t purchaseId = 0;  // of its product in ConfigSKU
    std::string name;
    int balanceUserType = 0;
    float price = 0;
    std::string fakePrice;
    float fPosX = 0;
    float fPosY = 0;
    std::string fColor;
    int fSize = 0;
    bool hasArrow = false;
    float aPosX = 0;
    float aPosY = 0;
    float aScale = 0;
    std::string label1;
    std::string dim1;
    float posX1 = 0;
    float posY1 = 0;
    std::string color1;
    int size1 = 0;
    std::string label2;
    std::string dim2;
    float posX2 = 0;
    float posY2 = 0;
    std::string color2;
    int size2 = 0;
    bool hasOffer = false;
    std::string offerStr;
    int buyTimes = 0;
    std::string bgExt;
    bool highlightText = false;
    bool highlightItem = false;
    float highlightItemX = 0;
    float highlightItemY = 0;
    bool hasBandroll = false;
    std::string bandrollText;
    bool highlightItem2 = false;
    float highlightItem2X = 0;
    float highlightItem2Y = 0;
    std::string nameColor;
    float priceX = 0;
    float priceY = 0;
    std::string priceColor;
    int priceSize = 0;
    std::string timerColor;
    float timerX = 0;
    float timerY = 0;
    int timerSize = 0;
};

class ConfigRecommendPack : public VAzaveziru::GConfigDataTable<RecommendPackRecord> {
public:
    RecommendPackRecord* GetConfigByIndex(int index) const { return FindRecordByIndex("index", index); }
    RecommendPackRecord* GetPack(int index) const;
    RecommendPackRecord* GetConfigByPurchaseId(int purchaseId) const;
    int GetPackIndexByPurchaseID(int purchaseId) const;  // -1 without one

    std::vector<RecommendPackRecord*> GetListConfigByType(int promo) const;  // without retired packs
    int GetNumOfPack(int promo) const;
    int GetNumOfPack() const { return count(); }
    const std::vector<RecommendPackRecord*>& GetAllConfig() const { return records; }

    void SetPackType(int packType);  // the user type of all packs

private:
    void OnDataLoaded() override { RebuildIndexField("index"); }
};

// An item of a pack, with its icon, labels (1, 2, des) and the mark of exclusive things (ex).
struct RecommendPackItemRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int packID = 0;
    std::string item;  // a gun's or a boost's name
    std::string type;  // "GUN", "BOOST" or another
    std::string icon;
    int amount = 0;
    int totalGold = 0;
    float scale = 0;
    float posX = 0;
    float posY = 0;
    std::string label1;
    float posX1 = 0;
    float posY1 = 0;
    std::string color1;
    int size1 = 0;
    int depth1 = 0;
    std::string label2;
    float posX2 = 0;
    float posY2 = 0;
    std::string color2;
    int size2 = 0;
    int depth2 = 0;
    bool hasExclusive = false;
    std::string exImage;
    float exScale = 0;
    float exPosX = 0;
    float exPosY = 0;
    int exDimW = 0;
    int exDimH = 0;
    int exDepth = 0;
    std::string labelDes;
    float desScale = 0;
    float desPosX = 0;
    float desPosY = 0;
    float desRotX = 0;
    float desRotY = 0;
    float desRotZ = 0;
    int desAlign = 0;
    std::string desColor;
    int desSize = 0;
    float desArrowPosX = 0;
    float desArrowPosY = 0;
    bool hasEventLabel = false;
    std::string eventName;
    bool isShow = false;
    int fakeAmount = 0;
    float fakeAmountX = 0;
    float fakeAmountY = 0;
    int redLineSize = 0;
    std::string extraIcon;
    int label1FontStyle = 0;
    int label2FontStyle = 0;
};

class ConfigRecommendPackItem : public VAzaveziru::GConfigDataTable<RecommendPackItemRecord> {
public:
    RecommendPackItemRecord* GetConfigByIndex(int index) const { return FindRecordByIndex("index", index); }
    std::vector<RecommendPackItemRecord*> GetListItemByPackID(int packID) const;

private:
    void OnDataLoaded() override { RebuildIndexField("index"); }
};

}  // namespace Orvale
