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

// Reads the gap at this position, from 0, in a list such as "24;24;24".
float GapIn(const std::string& gaps, int position) {
    return static_cast<float>(engine::ParseInt(engine::Split(gaps, ";").at(position)).value());
}

// The game's server can hide blocks and buttons by their names. Until the server has sent a list, the table
// decides.
bool IsHidden(const ConfigShopBankViewRecord& record, const std::string& name) {
    const auto hidden = ShopBankView::HideCategory();
    return hidden ? hidden->contains(name) : !record.defaultShow;
}

// The number of the text that is the block's heading.
int HeadingOf(const ConfigShopBankViewRecord& record) {
    return engine::ParseInt(record.categoryName).value_or(0);
}

}  // namespace

// ---- A block

void ShopBankRow::Init(const ConfigShopBankViewRecord& record) {
    rowData = &record;
    Object().SetName("Row_" + engine::ToText(record.Category()) + "_0");  // the 0 has no meaning
    caption->SetTextId(HeadingOf(record));
    horizontalLayoutGroup->SetGap({GapIn(record.spacingBetweenColumn, 0), 0});
    // The padding at the left, the bottom, the right and the top.
    horizontalLayoutGroup->SetPadding(
        {0, static_cast<float>(record.rowPaddingBot), 0, static_cast<float>(record.rowPaddingTop)});
    // Only the length of this list matters: it is the number of columns.
    columns.Show(std::vector<int>(record.maxColumn), [&](engine::ColumnLayout& column, int, int number) {
        column.Object().SetName("Column_" + engine::ToText(record.Category()) + "_" + std::to_string(number));
        column.SetGap({0, GapIn(record.itemSpacingInColumn, number)});
    });
}

// The server's list names a block by the number of its heading, such as "28042", but the block's button by
// the category, such as "CASH". So the server can hide the block without the button, or the button alone.
bool ShopBankRow::IsHiddenByServer() const { return IsHidden(*rowData, rowData->categoryName); }

// A block outside of the screen becomes transparent, so that it isn't drawn.
void ShopBankRow::OnFrame() {
    const engine::Rect screen = engine::Rect::Between({}, engine::Screen::Size());
    const bool isOutside = row_CanvasGroup->Box().AreaOnScreen().Common(screen).IsEmpty();
    row_CanvasGroup->SetAlpha(isOutside ? 0 : 1);
}

// ---- A button

void ShopBankButtonCategory::Init(const ConfigShopBankViewRecord& record) {
    buttonCategoryData = &record;
    Object().SetName("Category_" + engine::ToText(record.Category()));
    img_Icon->SetPicture(GUIManager::instance()->GetSpriteBase(record.iconName));
    txt_ButtonCategoryName->SetTextId(HeadingOf(record));
    SetSelectedColor(false);
    // Only these two blocks have something that the player can get without paying again: a free box, and gold
    // of the fund. A dot tells him about it.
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
    constexpr float kSeconds = 0.25f;
    ShopBankView::Instance->JumpToCategory(buttonCategoryType(), kSeconds);
}

}  // namespace Orvale
