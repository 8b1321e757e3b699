#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/enum_info.h"
#include "engine/ui/text_widget.h"
#include "terms/shop_bank_category_type.h"
#include "ui/view.h"

namespace Orvale {

class ShopBankBoxContent;

DESCRIBED_ENUM(ShopBankUIAction, int, RefreshView = 1, JumpToCategory = 2)

struct ShopBankActionUIEvent {
    ShopBankUIAction ActionType = ShopBankUIAction::RefreshView;
};

// The store. So far it has only its block of boxes, once the cards are open.
class ShopBankView : public View {
    DESCRIBED(View)
public:
    static void Open(ShopBankCategoryType category);
    static bool IsBundleAvailable(ShopBankCategoryType category);  // it has something to sell
    static void TrackSubAction(std::string_view subAction);

    // The categories that the game's server hides, "CASH|BOX"; none before it has ever said.
    static void SetHideCategories(const std::string& remoteCf);
    static std::optional<std::set<std::string>> HideCategory();

    void Show() override;
    void Hide() override;
    void Render(UIState* state) override;

    engine::Ref<ShopBankBoxContent> shopBankItemContent;

private:
    engine::Ref<engine::Label> txtNothingYet;
};

}  // namespace Orvale
