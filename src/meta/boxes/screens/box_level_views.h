#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "meta/boxes/box_item_data.h"
#include "meta/cards/item_card_info.h"
#include "ui/view.h"

namespace Orvale {

// What a box holds at one level.
class BoxContents : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int boxId, int level);

private:
    engine::Ref<engine::Label> txt_TotalCard, txt_EXP;
    engine::ListOf<ItemCardInfo> guarantees;
};

// One of the store's boxes, at two levels side by side.
class PopUpBoxGacha_InfoItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr std::array kBoxTypes{BoxType::LOOT, BoxType::UPPER, BoxType::PREMIUM, BoxType::ULTRA};
    void Setup(BoxType type, int fromLevel, int toLevel);  // hides one that stays as it is

private:
    engine::Ref<engine::Image> img_Box;
    engine::Ref<engine::Label> txt_BoxName;
    engine::Ref<BoxContents> before, after;
};

// What the next level of the boxes will bring.
class PopUpBoxGacha_InfoNextLevel : public View {
    DESCRIBED(View)
private:
    void PreRender() override;
    void OnClickClose();

    engine::Ref<engine::Label> txt_Levels;
    engine::ListOf<PopUpBoxGacha_InfoItem> lst_InfoItem;
};

// What the level that an opening has just reached changes.
class BoxLevelUpInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowLevelUp(bool isShow);

private:
    void OnClickClosePopUp();

    engine::Ref<engine::Label> txt_PrevLevel_Value, txt_CurretLevel_Value;
    engine::Ref<engine::SceneObject> btn_CloseOuter;
    engine::ListOf<PopUpBoxGacha_InfoItem> lst_InfoItem;
};

// The level of the boxes, and the experience towards the next.
class BoxLevelBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int level, int experience);
    void RunUp(int fromLevel, int fromExperience);  // to what the player has

private:
    engine::Routine<> Run(int level, int experience);

    engine::Ref<engine::Label> txt_Level, txt_EXP_Value;
    engine::Ref<engine::Image> img_Progress_Value;
};

}  // namespace Orvale
