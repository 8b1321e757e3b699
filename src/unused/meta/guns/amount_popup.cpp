#include "unused/meta/guns/amount_popup.h"

#include <algorithm>

#include "game/helpers/numbers.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(AmountPopup, _lbAmount, _lbPrice, Next1, Next10, Pre1, Pre10, OnCloseClick)

int AmountPopup::Stepped(int by) const {
    if (by > 0 && _amount >= _max) return 1;
    return by < 0 && _amount <= 1 ? _max : _amount + by;
}

void AmountPopup::Step(int by) {
    _amount = std::clamp(Stepped(by), 1, std::max(_max, 1));
    UpdateAmount();
}

void AmountPopup::UpdateAmount() {
    _lbAmount->SetText(DUtil::GetStringFormatNum(_amount));
    _lbPrice->SetText(DUtil::GetStringFormatNum(std::int64_t{_amount} * _price));
}

void AmountPopup::OnCloseClick() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

}  // namespace Orvale
