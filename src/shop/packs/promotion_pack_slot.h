#pragma once

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Over a gun or skin that the player has already: the gold that he gets in its place.
class PromotionPackConverItemGroup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ConfigPromotionPacksItemsRecord& item);

private:
    engine::Ref<engine::Label> txt_GoldValue, txt_OwnedItem;
};

// A thing in a pack, with its picture and name.
class PromotionPackSlot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A skin that comes without its gun also names it.
    void ShowGun(const ConfigPromotionPacksItemsRecord& gunOrSkin, bool isWithoutGun);
    void ShowThing(const engine::Ref<engine::Picture>& picture, const std::string& name = {});

    engine::Ref<engine::Image> imgGun;
    engine::Ref<engine::Label> txtGunName;

private:
    void OnToolTipBtnPointerDown();

    engine::Ref<engine::Label> txtSkinPower;
    engine::Ref<PromotionPackConverItemGroup> converItemGroup;
    engine::Ref<engine::SceneObject> btnToolTip;
    int gunId = 0, skinIndex = 0;
};

}  // namespace Orvale
