#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/enum_info.h"
#include "engine/ui/widgets.h"
#include "terms/shop_bank_category_type.h"
#include "ui/view.h"

namespace Orvale {

class ConfigShopBankItem;
class ShopBankButtonCategory;
class ShopBankRow;

DESCRIBED_ENUM(ShopBankUIAction, int, RefreshView = 1, JumpToCategory = 2)

// Send this event to make the open shop show its goods anew, for example after a purchase. The shop ignores
// JumpToCategory.
struct ShopBankActionUIEvent {
    ShopBankUIAction ActionType = ShopBankUIAction::RefreshView;
};

// The shop, which the code also calls the bank. It is a page of blocks, such as cash or gold, and has a
// button for each block that scrolls there. ConfigShopBankView says which blocks there are and how their
// cells are arranged. A block that has nothing for this player is left out.
//
// To open the shop at a block, call Open. To open it at a certain pack, also set DSystem::shopbank_ItemSKU.
class ShopBankView : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<ShopBankView> Instance;
    static void Open(ShopBankCategoryType category);  // opens the shop at the block of this category
    // Whether everything that the block needs has been downloaded. The block with boxes also needs a player
    // who has unlocked cards.
    static bool IsBundleAvailable(ShopBankCategoryType category);
    // Tells analytics what the player does in the shop, such as "BUY".
    static void TrackSubAction(std::string_view subAction);

    // Stores which buttons and blocks the game's server hides, such as "CASH|28042": the button of the
    // category CASH, and the block whose heading is text 28042.
    static void SetHideCategories(const std::string& remoteCf);
    // Returns the names that SetHideCategories has stored. Without a value, the server has never sent a list.
    static std::optional<std::set<std::string>> HideCategory();

    void Show() override;
    void Hide() override;
    void Render(UIState* state) override;  // shows what each block sells now
    // Scrolls to a block within `timeScroll` seconds. 0 shows the block at once.
    void JumpToCategory(ShopBankCategoryType category, float timeScroll);
    // The category whose button is highlighted.
    ShopBankCategoryType SelectedCategory() const { return selectedCategory; }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const ShopBankActionUIEvent& event);  // shows the goods anew

    void Init();  // makes the blocks and their buttons
    // Both functions fill a block, and return false if it has nothing for this player. ShowCells is for
    // blocks that consist of cells, such as cash.
    bool ShowBlock(ShopBankRow& row, ShopBankCategoryType category);
    bool ShowCells(ShopBankRow& row, ShopBankCategoryType category, const ConfigShopBankItem& goods);
    // Null for a block that is left out.
    engine::Ref<ShopBankRow> RowOf(ShopBankCategoryType category) const;
    void OnScrollValueCheck(engine::Vec2 scroll);             // the page has moved
    void SetSelectedCategory(ShopBankCategoryType category);  // highlights the button of this block
    void OnCompleteScroller(ShopBankCategoryType category);   // JumpToCategory has reached the block

    engine::ListOf<ShopBankButtonCategory> lst_ShopBankButtonCategory;
    engine::ListOf<ShopBankRow> lst_Row;  // the blocks, in the same order as their buttons
    engine::Ref<engine::ScrollView> rect_ScrollView;
    // A text that shows after the last battle of the Outbreak (an event). It says why the shop then sells
    // only gold.
    engine::Ref<engine::SceneObject> allWon;
    ShopBankCategoryType selectedCategory = ShopBankCategoryType::NONE;
    engine::Tween jump;  // the scrolling to a block, while it lasts
    // Whether scrolling changes the highlighted button. This is off during a jump, which goes past other
    // blocks.
    bool checkScrollValue = true;
    // True from the opening to the closing of the shop. Show is also called when a popup above the shop
    // closes.
    bool isShowing = false;
};

}  // namespace Orvale
