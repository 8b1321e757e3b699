#include "ui/parts/icon_notification_ctrl.h"

namespace Orvale {

DESCRIBE(IconNotificationCtrl, _redCircle, _redCircleLabel, _txtLabel)

void IconNotificationCtrl::CheckShow(std::string_view text) {
    SetActive(!text.empty());
    if (text.empty()) return;
    const bool isPlain = text == RED_CIRCLE_STR;
    _redCircle->SetActive(isPlain);
    _redCircleLabel->SetActive(!isPlain);
    if (!isPlain) _txtLabel->SetText(text);
}

void IconNotificationCtrl::CheckShowNumber(int number) {
    CheckShow(number == 0 ? "" : number > 99 ? "99+" : engine::ToText(number));
}

}  // namespace Orvale
