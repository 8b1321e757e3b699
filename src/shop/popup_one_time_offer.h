#pragma once

#include <vector>

#include "shop/money_button.h"
#include "ui/view.h"

namespace Orvale {

// The flash sale: two packs of cash, once in a run.
class PopupOneTimeOffer : public View {
    DESCRIBED(View)
private:
    void Render(UIState* state) override;
    void OnButtonCloseClick();

    std::vector<engine::Ref<MoneyButton>> btnPack;
    std::vector<engine::Ref<engine::Image>> imgPack;
    std::vector<engine::Ref<engine::Label>> txtPackValue;
};

}  // namespace Orvale
