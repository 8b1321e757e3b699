/*
 * Looks up rows in the tables of older offers: packs, their items, the order of promotions and the
 * skins that go with trial guns. The DESCRIBE lists name the fields of each record, many of them
 * inherited from the recommended packs. The lookups scan the rows in turn and change nothing, so
 * where several rows match, the single-row ones give the first.
 */
#include "unused/shop/older_promotion_tables.h"

#include <set>

#include "game/helpers/utils.h"

namespace Orvale {

DESCRIBE(PromoPackRecord_, index, promoType, posX, posY, sizeX, sizeY, purchaseId, name, balanceUserType,
         price, fakePrice, fPosX, fPosY, fColor, fSize, hasArrow, aPosX, aPosY, aScale, label1, posX1, posY1,
         color1, size1, label2, posX2, posY2, color2, size2)
DESCRIBE(PromoPackItemRecord_, index, packID, item, type, icon, amount, totalGold, scale, posX, posY, label1,
         posX1, posY1, color1, size1, depth1, label2, posX2, posY2, color2, size2, depth2, hasExclusive,
         exImage, exScale, exPosX, exPosY, exDepth, labelDes, desPosX, desPosY, desColor, desSize,
         desArrowPosX, desArrowPosY)
DESCRIBE(PromosRecord_, id, curUserType, name, title1, posX1, posY1, color1, size1, title2, posX2, posY2,
         color2, size2, title3, posX3, posY3, color3, size3, title4, posX4, posY4, color4, size4, nextPromo,
         userType1, userType2, lifeTime_, alertTime, delayTime)
DESCRIBE(ConfigPromoRuleRecord, promoID, gunPicMin, gunPicMax, rankMin, rankMax, nextID_Bought,
         nextID_Ignored)
DESCRIBE(TargetUserOfferCampaignRecord, packid, packname, campaignname, price)
DESCRIBE(GunTrialOfferSkinRecord, guntrial, offerskinid)
DESCRIBE(FirstPurchaseItemRecord, index, item, type, icon, amount, scale)
DESCRIBE(TriggerMissionRecord, index, namePack, missionMin, missionMax, packID, packIDBackup)
DESCRIBE(TriggerRankRecord, index, namePack, rank, packID, packIDBackup)

int ConfigPromoPack::GetPackIndexByPurchaseID(int purchaseId) const {
    const auto* pack = FindFirst([&](const auto& pack) { return pack.purchaseId == purchaseId; });
    return pack ? pack->index : -1;
}

int ConfigPromoPack::GetNumOfPack(int type) const {
    // A set, because rows may repeat an index: rows with 4, 4 and 5 count as two packs.
    std::set<int> packs;
    for (const PromoPackRecord_* pack : records)
        if (pack->promoType == type) packs.insert(pack->index);
    return static_cast<int>(packs.size());
}

std::vector<PromoPackRecord_*> ConfigPromoPack::GetListConfigByType(int type) const {
    const bool isInJapanOrKorea = VAzaveziru::Utils::is_JP_KR();
    return FindAll([&](const auto& pack) {
        // Types other than 0 ignore the country. For type 0, the two sides must agree: in Japan or
        // Korea only rows with a nonzero index pass, elsewhere only index 0.
        return pack.promoType == type && (type != 0 || (pack.index != 0) == isInJapanOrKorea);
    });
}

std::vector<PromoPackItemRecord_*> ConfigPromoPackItem::GetListItemByPackID(int packID) const {
    return FindAll([&](const auto& item) { return item.packID == packID; });
}

int ConfigPromos::GetFirstPromoIDByUserType(int userType) const {
    const auto* offer = FindFirst([&](const auto& offer) { return offer.curUserType == userType; });
    return offer ? offer->id : -1;
}

int ConfigPromos::GetNextPromoID(int position, int userType) const {
    // position is the row's place in the table, not its id, and at() throws when it is out of
    // range.
    const PromosRecord_& offer = *records.at(position);
    // A row for another kind of user restarts the chain at the first offer for userType, which may
    // be -1.
    return offer.curUserType == userType ? offer.nextPromo : GetFirstPromoIDByUserType(userType);
}

int ConfigGunTrialOfferSkin::GetSkinOfferByGun(std::string_view gunimage) const {
    const auto* offer = FindFirst([&](const auto& offer) { return offer.guntrial == gunimage; });
    return offer ? offer->offerskinid : 0;
}

}  // namespace Orvale
