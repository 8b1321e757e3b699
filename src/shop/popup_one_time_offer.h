#pragma once

#include <vector>

#include "shop/money_button.h"
#include "ui/view.h"

namespace Orvale {

// The popup of the flash sale, with its two packs of cash. OneTimeOfferController says when it comes.
class PopupOneTimeOffer : public View {
    DESCRIBED(View)
private:
    void Render(UIState* state) override;
    void OnButtonCloseClick();

    // Each list has one entry for the first pack and one for the second: the button that buys the pack, its
    // picture, and the amount of cash.
    std::vector<engine::Ref<MoneyButton>> btnPack;
    std::vector<engine::Ref<engine::Image>> imgPack;
    std::vector<engine::Ref<engine::Label>> txtPackValue;
};

}  // namespace Orvale
