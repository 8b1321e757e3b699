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

struct ShopBankActionUIEvent {
    ShopBankUIAction ActionType = ShopBankUIAction::RefreshView;
};

// The store: a page of blocks, and a button for each that jumps there. ConfigShopBankView says which blocks
// there are and how their cells stand; a block that has nothing for this player is left out. Whoever wants it
// at a block sets DSystem::select_ShopBankType, and shopbank_ItemSKU for a pack, before or after he opens it.
class ShopBankView : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<ShopBankView> Instance;
    static void Open(ShopBankCategoryType category);
    static bool IsBundleAvailable(ShopBankCategoryType category);
    static void TrackSubAction(std::string_view subAction);

    // The categories that the game's server hides, "CASH|BOX"; none before it has ever said.
    static void SetHideCategories(const std::string& remoteCf);
    static std::optional<std::set<std::string>> HideCategory();

    void Show() override;
    void Hide() override;
    void Render(UIState* state) override;
    void JumpToCategory(ShopBankCategoryType category, float timeScroll);
    ShopBankCategoryType SelectedCategory() const { return selectedCategory; }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const ShopBankActionUIEvent& event);

    void Init();
    bool ShowBlock(ShopBankRow& row, ShopBankCategoryType category);
    bool ShowCells(ShopBankRow& row, ShopBankCategoryType category, const ConfigShopBankItem& goods);
    engine::Ref<ShopBankRow> RowOf(ShopBankCategoryType category) const;  // none for a block that is left out
    void OnScrollValueCheck(engine::Vec2 scroll);
    void SetSelectedCategory(ShopBankCategoryType category);
    void OnCompleteScroller(ShopBankCategoryType category);

    engine::ListOf<ShopBankButtonCategory> lst_ShopBankButtonCategory;
    engine::ListOf<ShopBankRow> lst_Row;  // in the same order
    engine::Ref<engine::ScrollView> rect_ScrollView;
    engine::Ref<engine::SceneObject> allWon;  // why it sells only gold after the Outbreak's last battle
    ShopBankCategoryType selectedCategory = ShopBankCategoryType::NONE;
    engine::Tween jump;
    bool checkScrollValue = true;  // a jump goes past other blocks
    bool isShowing = false;        // a popup that closes over it shows it once more
};

}  // namespace Orvale
