#pragma once

#include "config/tables/shop/config_shop_bank_view.h"
#include "engine/ui/widgets.h"
#include "ui/parts/notification_dot.h"

// The parts of the shop's page: blocks, such as cash or gold, and a button for each block. Every row of
// ConfigShopBankView makes one block and its button.
namespace Orvale {

// A block of the shop: a heading, and below it cells in columns side by side.
class ShopBankRow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigShopBankViewRecord& record);
    // The column with this number, from 0, for the cells.
    engine::SceneObject& Column(int number) const { return columns[number].Object(); }
    bool IsHiddenByServer() const;  // whether the server hides the block; its button can stay

    // A note that the goods of this block are lost when the Outbreak (an event) ends.
    engine::Ref<engine::SceneObject> endsHere;

private:
    void OnFrame() override;

    engine::Ref<engine::Label> caption;
    engine::Ref<engine::CanvasGroup> row_CanvasGroup;
    engine::Ref<engine::RowLayout> horizontalLayoutGroup;
    engine::ListOf<engine::ColumnLayout> columns;
    const ConfigShopBankViewRecord* rowData = nullptr;
};

// A button that scrolls the page to its block. It is highlighted while this block is in view.
class ShopBankButtonCategory : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigShopBankViewRecord& record);
    void SetSelectedColor(bool isSelected);  // highlights the button, or ends that
    ShopBankCategoryType buttonCategoryType() const { return buttonCategoryData->Category(); }
    bool IsHiddenByServer() const;  // whether the server hides the button; its block can stay

private:
    void OnClickCategory();

    engine::Ref<engine::Image> img_Icon;
    engine::Ref<engine::Label> txt_ButtonCategoryName;
    engine::Ref<engine::SceneObject> selected;
    engine::Ref<NotificationDot> RedNoti;
    const ConfigShopBankViewRecord* buttonCategoryData = nullptr;
};

}  // namespace Orvale
