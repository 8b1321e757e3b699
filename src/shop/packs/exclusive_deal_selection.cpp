#include "shop/packs/exclusive_deal_selection.h"

#include "config/config_manager.h"
#include "game/d_system.h"
#include "liveops/event_live_ops_controller.h"
#include "shop/packs/promotion_packs_content_format.h"
#include "shop/promotions/promotion_system.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ExclusiveSkinOption, imgItem, imgBorder, Select)
DESCRIBE(ExclusiveDealSelection, picker, skinOptions, Show, Confirm, Cancel)

void ExclusiveSkinOption::SetSkin(const std::string& skin) {
    skinName = skin;
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgItem, skin);
}

void ExclusiveSkinOption::Select() { Object().GetAbove<ExclusiveDealSelection>()->SelectOption(skinName); }

void ExclusiveDealSelection::Show() {
    // This panel is on the page of the exclusive deal, so the table has this pack.
    const auto* deal = ConfigManager::instance()->configPromotionPacks()->GetSkinExclusiveRecord();
    const auto items = PromotionSystem::instance()->GetListPackItems(*deal);
    if (items.empty()) return;  // there is no skin that the player could still get
    std::vector<std::string> skins = EventLiveOpsController::ExclusiveSkins();
    std::erase_if(skins, [](const std::string& skin) { return DSystem::instance()->isOwnedGunSkin(skin); });
    skinOptions.Show(skins,
                     [](ExclusiveSkinOption& option, const std::string& skin) { option.SetSkin(skin); });
    SelectOption(items.front().gunPic);  // the skin that the pack contains now
    picker->SetActive(true);
}

void ExclusiveDealSelection::SelectOption(const std::string& skin) {
    selected = skin;
    for (int i = 0; i < skinOptions.Count(); ++i)
        skinOptions[i].ShowSelected(skinOptions[i].SkinName() == skin);
}

void ExclusiveDealSelection::Confirm() {
    PromotionSystem::ExclusiveSkin.Set(selected);
    picker->SetActive(false);
    Object().GetAbove<PromotionPacksContentFormat>()->RenderDetail();  // shows the pack with the chosen skin
}

}  // namespace Orvale
