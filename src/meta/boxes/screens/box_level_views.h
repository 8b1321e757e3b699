#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "meta/boxes/box_item_data.h"
#include "meta/cards/item_card_info.h"
#include "ui/view.h"

namespace Orvale {

// Tells how many cards a box contains at a level, which of them are guaranteed, and how much experience the
// box gives.
class BoxContents : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int boxId, int level);

private:
    engine::Ref<engine::Label> txt_TotalCard, txt_EXP;
    engine::ListOf<ItemCardInfo> guarantees;
};

// A row with one of the shop's boxes. It compares what the box contains at two levels.
class PopUpBoxGacha_InfoItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr std::array kBoxTypes{BoxType::LOOT, BoxType::UPPER, BoxType::PREMIUM, BoxType::ULTRA};
    // Hides the row if the levels don't differ for this box.
    void Setup(BoxType type, int fromLevel, int toLevel);

private:
    engine::Ref<engine::Image> img_Box;
    engine::Ref<engine::Label> txt_BoxName;
    engine::Ref<BoxContents> before, after;
};

// The popup that tells what the next level of the boxes will bring.
class PopUpBoxGacha_InfoNextLevel : public View {
    DESCRIBED(View)
private:
    void PreRender() override;
    void OnClickClose();

    engine::Ref<engine::Label> txt_Levels;
    engine::ListOf<PopUpBoxGacha_InfoItem> lst_InfoItem;
};

// The panel that appears when the player's boxes have reached a new level. It tells what the level has
// changed.
class BoxLevelUpInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowLevelUp(bool isShow);  // shows or hides the panel

private:
    void OnClickClosePopUp();

    engine::Ref<engine::Label> txt_PrevLevel_Value, txt_CurretLevel_Value;
    engine::Ref<engine::SceneObject> btn_CloseOuter;
    engine::ListOf<PopUpBoxGacha_InfoItem> lst_InfoItem;
};

// A bar with the level of the player's boxes, and the experience that he has gained towards the next level.
class BoxLevelBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int level, int experience);  // without an animation
    // Lets the bar run from these values to the level and the experience that the player has now.
    void RunUp(int fromLevel, int fromExperience);

private:
    engine::Routine<> Run(int level, int experience);

    engine::Ref<engine::Label> txt_Level, txt_EXP_Value;
    engine::Ref<engine::Image> img_Progress_Value;
};

}  // namespace Orvale
