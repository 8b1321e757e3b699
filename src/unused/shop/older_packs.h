#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "unused/shop/promotions/promo_pack_item.h"
#include "unused/shop/recommend_pack_mng.h"
#include "unused/shop/sale_card.h"

// The packs of the older payment screen, by the tables of config_recommend.h.
namespace Orvale {

class PromoPackCtrl : public SaleCard {
    DESCRIBED(SaleCard)
};

class PromoPackItemCtrl : public PromoPackItem {
    DESCRIBED(PromoPackItem)
};

// A pack with its prices and labels, which look different while ammunition without reloading is on sale.
class PromoPackObject : public SaleCard {
    DESCRIBED(SaleCard)
public:
    void CheckSaleOffNoReload(const RecommendPackRecord& pack);

    engine::Ref<engine::Label> promoPackPrice, promoPackFakePrice, extraText1, extraText2;
    engine::Ref<engine::SceneObject> highlightText;
};

class PromoPackObjectNewCtrl : public PromoPackObject {
    DESCRIBED(PromoPackObject)
public:
    using Items = std::vector<RecommendPackItemRecord*>;
    void InitInfo(const RecommendPackRecord& pack, const Items& items, RecommendPackMng::TYPE type,
                  engine::TimeSpan lifeTime);
    static std::string ColoredTitle(const std::string& title);  // "PLUS" in a colour of its own
    // Per cent; none when it isn't cheaper.
    static std::optional<int> Discount(const RecommendPackRecord& pack);

    engine::Ref<engine::Label> promoPackTitle;

private:
    void ShowPrice(const RecommendPackRecord& pack);
    void ShowTexts(const RecommendPackRecord& pack, const Items& items);
    void ShowMarks(const RecommendPackRecord& pack);

    engine::Ref<engine::Label> middleText, lifeTimeText, bgBonusDes;
    engine::Ref<engine::Image> bgSprite, bandRoll;
    engine::Ref<engine::SceneObject> btnBuy, promoPackPriceIcon, arrowFakePrice, bgBonus, highlightItem,
        highlightItem2, descText3;
    engine::ListOf<PromoPackItemCtrl> itemCell;
};

// A pack whose time runs. At its end it hides, and asks the payment screen for other packs.
class PromoPackObjectCtrl : public SaleCard {
    DESCRIBED(SaleCard)
public:
    float backupLifeTime = 0;  // seconds left
    RecommendPackMng::TYPE crtType = RecommendPackMng::TYPE::NONE;
    int purchaseIdOfBtn = 0;

private:
    void OnFrame() override;
    void OnTimeOut();

    engine::Ref<engine::Label> lifeTimeText;
};

}  // namespace Orvale
