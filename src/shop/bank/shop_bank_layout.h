#pragma once

#include "config/tables/shop/config_shop_bank_view.h"
#include "engine/ui/widgets.h"
#include "ui/parts/notification_dot.h"

// What the store's page is put together from, by the rows of ConfigShopBankView.
namespace Orvale {

// A block: its heading, and columns of cells side by side.
class ShopBankRow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigShopBankViewRecord& record);
    engine::SceneObject& Column(int number) const { return columns[number].Object(); }
    bool IsHiddenByServer() const;

    engine::Ref<engine::SceneObject> endsHere;  // says that its goods stay in the short-time event's space

private:
    void OnFrame() override;

    engine::Ref<engine::Label> caption;
    engine::Ref<engine::CanvasGroup> row_CanvasGroup;
    engine::Ref<engine::RowLayout> horizontalLayoutGroup;
    engine::ListOf<engine::ColumnLayout> columns;
    const ConfigShopBankViewRecord* rowData = nullptr;
};

// Jumps to a block, and shows that it is in view.
class ShopBankButtonCategory : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigShopBankViewRecord& record);
    void SetSelectedColor(bool isSelected);
    ShopBankCategoryType buttonCategoryType() const { return buttonCategoryData->Category(); }
    bool IsHiddenByServer() const;

private:
    void OnClickCategory();

    engine::Ref<engine::Image> img_Icon;
    engine::Ref<engine::Label> txt_ButtonCategoryName;
    engine::Ref<engine::SceneObject> selected;
    engine::Ref<NotificationDot> RedNoti;
    const ConfigShopBankViewRecord* buttonCategoryData = nullptr;
};

}  // namespace Orvale
