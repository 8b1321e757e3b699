/*
 * Looks up offers, their packs and the packs' items, and works out how long an offer lasts. The
 * tables are linked by numbers: an offer's id is the promoType of its packs, and a pack's index is
 * the packID of its items. lifeTime() overwrites the loaded lifeTime_ and then keeps that value
 * until ResetLifeTime clears the flag, so a new round needs that call before its own time is read.
 */
#include "config/tables/shop/config_recommend.h"

#include <algorithm>
#include <set>

#include "core/is_one_of.h"
#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(RecommendRecord, id, curUserType, name, title1, posX1, posY1, color1, size1, title2, posX2, posY2,
         color2, size2, title3, posX3, posY3, color3, size3, title4, posX4, posY4, color4, size4, nextPromo,
         userType1, userType2, lifeTime_, alertTime, delayTime, repeat, timePerRepeat)
DESCRIBE(RecommendPackRecord, index, promoType, posX, posY, sizeX, sizeY, purchaseId, name, balanceUserType,
         price, fakePrice, fPosX, fPosY, fColor, fSize, hasArrow, aPosX, aPosY, aScale, label1, dim1, posX1,
         posY1, color1, size1, label2, dim2, posX2, posY2, color2, size2, hasOffer, offerStr, buyTimes, bgExt,
         highlightText, highlightItem, highlightItemX, highlightItemY, hasBandroll, bandrollText,
         highlightItem2, highlightItem2X, highlightItem2Y, nameColor, priceX, priceY, priceColor, priceSize,
         timerColor, timerX, timerY, timerSize)
// In a pair such as (depth1, "0"), the text is the value of an empty cell.
DESCRIBE(RecommendPackItemRecord, index, packID, item, type, icon, amount, totalGold, scale, posX, posY,
         label1, posX1, posY1, color1, size1, (depth1, "0"), label2, posX2, posY2, color2, size2,
         (depth2, "0"), hasExclusive, exImage, exScale, exPosX, exPosY, exDimW, exDimH, (exDepth, "0"),
         labelDes, desScale, desPosX, desPosY, desRotX, desRotY, desRotZ, desAlign, desColor, desSize,
         desArrowPosX, desArrowPosY, hasEventLabel, eventName, isShow, fakeAmount, fakeAmountX, fakeAmountY,
         redLineSize, extraIcon, label1FontStyle, label2FontStyle)
CONFIG_TABLE(ConfigRecommend)
CONFIG_TABLE(ConfigRecommendPack)
CONFIG_TABLE(ConfigRecommendPackItem)

// ---- Offers

// A player sees the offers one after the other, and then in further rounds. In the first round, the offer
// lasts for `lifeTime_`. The times of later rounds are in `timePerRepeat`; if it has too few, its last time
// counts. Such a time replaces `lifeTime_`, and `lifeTime_change` notes this.
std::int64_t RecommendRecord::lifeTime() {
    const int round = GameHub::instance()->userData->curPromoRepeat();
    // The first round has the number 0. With a `repeat` of 3, rounds 1 to 3 have times of their
    // own, while round 4 gets whatever lifeTime_ holds by then.
    const bool hasOwnTime = round > 0 && round <= repeat;
    if (!hasOwnTime || lifeTime_change) return lifeTime_;
    const std::vector<std::string> times = engine::Split(timePerRepeat, ";", engine::EmptyParts::Drop);
    if (times.empty()) return lifeTime_;
    CDebug::Log("-------------change lifeTime");
    // With "300;200;100", round 2 gives min(2, 3) - 1 = 1 and so "200"; round 5, if `repeat`
    // allows it, gives 2 and so "100". The index can't fall below 0, because `round` is at least 1
    // and `times` isn't empty here.
    const std::string& text = times[std::min<std::size_t>(round, times.size()) - 1];
    const auto time = engine::ParseInt<std::int64_t>(text);
    if (!time) throw engine::Error(engine::Format("\"{0}\" is not a valid duration of offer {1}", text, id));
    // The flag is set only after the text has been parsed, so after an error the next call tries
    // again.
    lifeTime_change = true;
    lifeTime_ = *time;
    return lifeTime_;
}

void ConfigRecommend::OnDataLoaded() {
    if (GameHub::instance() && GameHub::instance()->isUseCheat)
        for (RecommendRecord* offer : records) offer->delayTime = 1;  // no effect: nothing reads delayTime
    RebuildIndexField("id");
}

int ConfigRecommend::GetIDbyIndex(int position) const {
    return position >= 0 && position < count() ? records[position]->id : 0;
}

int ConfigRecommend::GetFirstPromoIDByUserType(int userType) const {
    const auto* offer = FindFirst([&](const auto& offer) { return offer.curUserType == userType; });
    return offer ? offer->id : -1;
}

// `position` counts rows, but the result is an id. A position outside the table also leads to the
// first offer for `userType`, or to -1 if there is none.
int ConfigRecommend::GetNextPromoID(int position, int userType) const {
    const bool hasRow = position >= 0 && position < count();
    if (hasRow && records[position]->curUserType == userType) return records[position]->nextPromo;
    return GetFirstPromoIDByUserType(userType);
}

// Only the flag is cleared. lifeTime_ keeps the time of the last round that was read until
// lifeTime() replaces it.
void ConfigRecommend::ResetLifeTime() {
    for (RecommendRecord* offer : records) offer->lifeTime_change = false;
}

// ---- Packs

RecommendPackRecord* ConfigRecommendPack::GetPack(int index) const {
    return FindFirst([&](const auto& pack) { return pack.index == index; });
}

// The rows store purchaseId as a std::int16_t, so a number above 32767 finds nothing.
RecommendPackRecord* ConfigRecommendPack::GetConfigByPurchaseId(int purchaseId) const {
    return FindFirst([&](const auto& pack) { return pack.purchaseId == purchaseId; });
}

int ConfigRecommendPack::GetPackIndexByPurchaseID(int purchaseId) const {
    const RecommendPackRecord* pack = GetConfigByPurchaseId(purchaseId);
    return pack ? pack->index : -1;
}

std::vector<RecommendPackRecord*> ConfigRecommendPack::GetListConfigByType(int promo) const {
    return FindAll([&](const auto& pack) {
        return pack.promoType == promo && !IsOneOf(pack.purchaseId, DDefine::s_skipPacksByPurchaseId);
    });
}

// Rows can share an index, and the set counts each index once: rows with the indexes 4, 4 and 5
// make 2 packs.
int ConfigRecommendPack::GetNumOfPack(int promo) const {
    std::set<int> packs;
    for (const RecommendPackRecord* pack : records)
        if (pack->promoType == promo) packs.insert(pack->index);
    return static_cast<int>(packs.size());
}

void ConfigRecommendPack::SetPackType(int packType) {
    for (RecommendPackRecord* pack : records) pack->balanceUserType = packType;
}

// ---- Items

std::vector<RecommendPackItemRecord*> ConfigRecommendPackItem::GetListItemByPackID(int packID) const {
    return FindAll([&](const auto& item) { return item.packID == packID; });
}

}  // namespace Orvale
