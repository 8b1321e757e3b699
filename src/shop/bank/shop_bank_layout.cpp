#include "shop/bank/shop_bank_layout.h"

#include "engine/input/screen.h"
#include "engine/text/text.h"
#include "meta/boxes/screens/box_offer.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/growth_fund_system.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ShopBankRow, caption, endsHere, row_CanvasGroup, horizontalLayoutGroup, columns)
DESCRIBE(ShopBankButtonCategory, img_Icon, txt_ButtonCategoryName, selected, RedNoti, OnClickCategory)

namespace {

float GapIn(const std::string& gaps, int number) {
    return static_cast<float>(engine::ParseInt(engine::Split(gaps, ";").at(number)).value());
}

// As long as the server has said nothing, the table decides.
bool IsHidden(const ConfigShopBankViewRecord& record, const std::string& name) {
    const auto hidden = ShopBankView::HideCategory();
    return hidden ? hidden->contains(name) : !record.defaultShow;
}

int HeadingOf(const ConfigShopBankViewRecord& record) {
    return engine::ParseInt(record.categoryName).value_or(0);
}

}  // namespace

// ---- A block

void ShopBankRow::Init(const ConfigShopBankViewRecord& record) {
    rowData = &record;
    Object().SetName("Row_" + engine::ToText(record.Category()) + "_0");
    caption->SetTextId(HeadingOf(record));
    horizontalLayoutGroup->SetGap({GapIn(record.spacingBetweenColumn, 0), 0});
    horizontalLayoutGroup->SetPadding(
        {0, static_cast<float>(record.rowPaddingBot), 0, static_cast<float>(record.rowPaddingTop)});
    columns.Show(std::vector<int>(record.maxColumn), [&](engine::ColumnLayout& column, int, int number) {
        column.Object().SetName("Column_" + engine::ToText(record.Category()) + "_" + std::to_string(number));
        column.SetGap({0, GapIn(record.itemSpacingInColumn, number)});
    });
}

// The server names blocks by the number of their heading, and buttons by their category.
bool ShopBankRow::IsHiddenByServer() const { return IsHidden(*rowData, rowData->categoryName); }

// What is far from the window isn't drawn.
void ShopBankRow::OnFrame() {
    const engine::Rect screen = engine::Rect::Between({}, engine::Screen::Size());
    row_CanvasGroup->SetAlpha(row_CanvasGroup->Box().AreaOnScreen().Common(screen).IsEmpty() ? 0 : 1);
}

// ---- A button

void ShopBankButtonCategory::Init(const ConfigShopBankViewRecord& record) {
    buttonCategoryData = &record;
    Object().SetName("Category_" + engine::ToText(record.Category()));
    img_Icon->SetPicture(GUIManager::instance()->GetSpriteBase(record.iconName));
    txt_ButtonCategoryName->SetTextId(HeadingOf(record));
    SetSelectedColor(false);
    const bool isBox = record.Category() == ShopBankCategoryType::BOX;
    const bool hasDot = isBox || record.Category() == ShopBankCategoryType::GROWTH;
    RedNoti->Object().SetActive(hasDot);
    if (hasDot)
        RedNoti->SetNotiContext(isBox ? Notifier::KindOf<FreeBoxNotifier>
                                      : Notifier::KindOf<GrowthFundNotifier>);
}

void ShopBankButtonCategory::SetSelectedColor(bool isSelected) { selected->SetActive(isSelected); }

bool ShopBankButtonCategory::IsHiddenByServer() const {
    return IsHidden(*buttonCategoryData, engine::ToText(buttonCategoryType()));
}

void ShopBankButtonCategory::OnClickCategory() {
    ShopBankView::Instance->JumpToCategory(buttonCategoryType(), 0.25f);
}

}  // namespace Orvale
