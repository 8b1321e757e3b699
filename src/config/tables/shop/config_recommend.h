#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/config_data_table.h"

// An older system of offers, with three kinds of tables: offers, the packs of an offer, and the items of a
// pack. There are several sets of these three tables. All of them are empty at present, so the game has no
// such offers. ConfigPromotionPacks contains today's packs.
namespace Orvale {

// An offer. When its time is over, the offer `nextPromo` follows. Its screen has up to four titles, each with
// a place, a colour and a size.
struct RecommendRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int curUserType = 0;  // the type of players who get the offer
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
    int nextPromo = 0;  // the id of the next offer
    int userType1 = 0;  // unused, like `userType2`
    int userType2 = 0;
    std::int64_t lifeTime_ = 0;  // how long the offer lasts in the first round; use lifeTime() instead
    std::int64_t alertTime = 0;  // unused
    std::int64_t delayTime = 0;  // unused
    int repeat = 0;              // how many later rounds have a time of their own
    std::string timePerRepeat;   // the times of these rounds, such as "300;200;100"

    bool lifeTime_change = false;  // whether `lifeTime_` already contains the time of a later round

    // How long the offer lasts in the player's current round. No code asks for this at present, so nothing
    // says in which unit the times are.
    std::int64_t lifeTime();
};

class ConfigRecommend : public VAzaveziru::GConfigDataTable<RecommendRecord> {
public:
    ConfigRecommend() : GConfigDataTable("ConfigRecommed") {}  // an old, misspelled name, only for the log

    RecommendRecord* GetConfigById(int id) const { return FindRecordByIndex("id", id); }
    // The next four return the id of an offer. `position` is the number of a row, from 0.
    int GetIDbyIndex(int position) const;  // 0 after the last row
    int GetFirstPromoID() const { return GetIDbyIndex(0); }
    int GetFirstPromoIDByUserType(int userType) const;  // -1 if there is none
    // The offer that follows the one at `position`. If the offer at `position` is not for `userType`, the
    // result is the first offer for this type.
    int GetNextPromoID(int position, int userType) const;
    int GetNumOfPromos() const { return count(); }
    const std::vector<RecommendRecord*>& GetAllConfig() const { return records; }

    void ResetLifeTime();  // lets lifeTime() read the time of the next round

private:
    void OnDataLoaded() override;
};

// A pack of an offer. Most columns describe its banner: places, colours and sizes. Names such as `fPosX`
// belong to a crossed-out price, names such as `aPosX` to an arrow, and names with 1 and 2 to two labels.
struct RecommendPackRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int promoType = 0;  // the id of the offer
    float posX = 0;
    float posY = 0;
    int sizeX = 0;
    int sizeY = 0;
    std::int16_t purchaseId = 0;  // a row of ConfigSKU
    std::string name;
    int balanceUserType = 0;  // unused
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
    std::string dim1;  // unused, like `dim2`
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
    bool hasOffer = false;  // whether the banner has a mark with the text `offerStr`
    std::string offerStr;
    int buyTimes = 0;   // unused
    std::string bgExt;  // the picture of the background
    bool highlightText = false;
    bool highlightItem = false;
    float highlightItemX = 0;
    float highlightItemY = 0;
    bool hasBandroll = false;  // whether the banner has a ribbon
    std::string bandrollText;  // despite its name, the picture of the ribbon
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
    // Like GetConfigByIndex, but null if the table is empty. GetConfigByIndex can raise an error then.
    RecommendPackRecord* GetPack(int index) const;
    RecommendPackRecord* GetConfigByPurchaseId(int purchaseId) const;
    int GetPackIndexByPurchaseID(int purchaseId) const;  // -1 if there is none

    // `promo` is the id of an offer. The list leaves out packs that are no longer sold.
    std::vector<RecommendPackRecord*> GetListConfigByType(int promo) const;
    int GetNumOfPack(int promo) const;  // unlike the list, this counts packs that are no longer sold, too
    int GetNumOfPack() const { return count(); }
    const std::vector<RecommendPackRecord*>& GetAllConfig() const { return records; }

    void SetPackType(int packType);  // despite its name, sets `balanceUserType` of all packs

private:
    void OnDataLoaded() override { RebuildIndexField("index"); }
};

// An item of a pack. Most columns described how the item was shown. Of those after `amount`, the code only
// reads `posX`, `posY` and `isShow`.
struct RecommendPackItemRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int packID = 0;    // `index` of the pack
    std::string item;  // the name of a gun, a booster or another item
    std::string type;  // "GUN", "SKIN", "EQUIPMENT", "BOOST" or another kind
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
