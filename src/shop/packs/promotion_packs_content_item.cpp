#include "shop/packs/promotion_packs_content_item.h"

#include "config/config_manager.h"
#include "engine/core/enum_info.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "liveops/passes/pass_system.h"
#include "meta/boxes/combo_card_box_system.h"
#include "shop/packs/popup_promotion_packs.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

DESCRIBE(PromotionPacksContentItem, container, lst_ContentFormats)

namespace {

// OwnedThisPromo doesn't know packs that come back each season or each day. For these packs, other flags tell
// whether the present one has been bought.
bool IsBought(const std::string& sku) {
    using Boxes = ComboCardBoxSystem;
    return PromotionSystem::instance()->OwnedThisPromo(sku) ||
           (PassSystem::IsOneOfDailyPassEndSeasonSkinPacks(sku) &&
            PassSystem::instance()->DailyPassData().boughtLastSeasonEndSeasonSkinPack) ||
           (Boxes::IsComboCardBoxSku(sku) && Boxes::BoughtComboCardBoxPackToday.Get());
}

}  // namespace

void PromotionPacksContentItem::Init(const std::string& sku, TradeFeature where) {
    Object().SetName("Pack " + sku);
    current_Sku = sku;
    location = where;
    cfPromotionPacksRecord = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku);
    if (!cfPromotionPacksRecord) {
        Object().SetActive(false);
        return engine::log::Error("Missing config sku " + sku);
    }
    const std::size_t format = engine::Index(cfPromotionPacksRecord->packFormat);
    if (format >= lst_ContentFormats.size()) {
        Object().SetActive(false);
        return engine::log::Error(engine::Format("Missing format {0}", cfPromotionPacksRecord->packFormat));
    }
    TakeLayout(lst_ContentFormats[format]);
    currentFormat->Init(*cfPromotionPacksRecord, where, *this);
    CheckOwnedItem();
}

void PromotionPacksContentItem::TakeLayout(const engine::TemplateRef& layout) {
    if (currentFormat && currentFormat->Object().Original() == layout) return;
    if (currentFormat) {
        // A tap on a button of the old layout may have led to this call, so the layout lives until the frame
        // ends.
        currentFormat->Object().SetActive(false);
        currentFormat->Object().Destroy();
    }
    currentFormat = layout->Clone(container.Get())->Get<PromotionPacksContentFormat>();
    // The layout fills the whole container.
    currentFormat->Get<engine::Box>()->SetAnchor(engine::Anchor::Fill());
    currentFormat->Get<engine::Box>()->SetSize({});
}

void PromotionPacksContentItem::CheckOwnedItem() {
    if (!cfPromotionPacksRecord) return;
    // The page of a bought no-ads pack stays visible, and shows how long the player still sees no ads.
    if (cfPromotionPacksRecord->packType == PromotionPackType::REMOVE_ADS)
        return currentFormat->SetupRemoveAdsPackForOwnedState();
    if (!IsBought(current_Sku)) return;
    engine::log::Info("--> promotion: " + current_Sku + " hide object because user have owned this pack");
    Object().SetActive(false);
}

void PromotionPacksContentItem::HidePopUp(const std::function<void()>& onNext) {
    if (location == TradeFeature::PopupPromotionPacks) return PopupPromotionPacks::Leave(onNext);
    // The page of the piggy bank stays, because the player always has a piggy bank.
    if (cfPromotionPacksRecord->packType != PromotionPackType::PIGGYBANK) Object().SetActive(false);
}

}  // namespace Orvale
