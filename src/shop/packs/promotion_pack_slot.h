#pragma once

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Lies over the picture of a gun or skin that the player already owns. The pack converts such a thing into
// gold, and this component shows how much.
class PromotionPackConverItemGroup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ConfigPromotionPacksItemsRecord& item);

private:
    engine::Ref<engine::Label> txt_GoldValue, txt_OwnedItem;
};

// Shows one thing of a pack: its picture and its name, and for a skin also the power that it adds.
class PromotionPackSlot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `isWithoutGun` is true for a pack of skins only. No other slot then shows the gun, so the text of the
    // skin begins with the gun's name.
    void ShowGun(const ConfigPromotionPacksItemsRecord& gunOrSkin, bool isWithoutGun);
    // Shows anything but a gun or a skin. Slots for such things have only the two widgets below. An empty
    // `name` hides the label.
    void ShowThing(const engine::Ref<engine::Picture>& picture, const std::string& name = {});

    // In spite of their names, these show the picture and the name of any thing, not only of a gun.
    engine::Ref<engine::Image> imgGun;
    engine::Ref<engine::Label> txtGunName;

private:
    void OnToolTipBtnPointerDown();  // describes the skin

    engine::Ref<engine::Label> txtSkinPower;
    engine::Ref<PromotionPackConverItemGroup> converItemGroup;
    engine::Ref<engine::SceneObject> btnToolTip;
    int gunId = 0;
    int skinIndex = 0;  // 0 for a gun without a skin
};

}  // namespace Orvale
