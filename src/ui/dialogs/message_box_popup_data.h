#pragma once

#include <functional>
#include <string>

#include "terms/price_type.h"
#include "ui/d_message_box.h"

namespace Orvale {

// Which parts of a MessageBoxPopupData the popup shows.
// Type1: a plain message. Its third button does the same as "No".
// Type2: a message that can have a third button of its own and an item.
// ShowPrice: a question with a price.
// The popup shows nothing for the other types.
DESCRIBED_ENUM(MessageBoxOpen, int, Type1, Type2, Type3, ShowMultiRewards, ShowFreeGold, ShowPrice)

// An item that a message shows, for example because the player can buy it.
struct ItemInfoShow {
    bool isShow = false;
    std::string nameIcon = {}, nameItem = {};
    int amount = 0;
    std::string strX = {};  // a text beside the amount, such as "x"
    int price = 0;          // 0: no price is shown
    PriceType priceType = PriceType::Unknown;
    bool isShowAmount = true;
    int itemType = 0;  // 1: the caption is split into two lines, at a ':'; 0: the caption is shown as it is
};

// One message for MessageBoxPopup.
struct MessageBoxPopupData {
    MessageBoxOpen OpenType = MessageBoxOpen::Type1;
    DMessageType MsgType = DMessageType::Information;
    std::string Title = {}, Caption = {};
    std::function<void()> YesAction = {}, NoAction = {}, TriAction = {};
    bool IsShowLoading = false;
    std::string WarningText = {}, SubCaption = {};
    Orvale::ItemInfoShow ItemInfoShow = {};
    // Whether the popup closes after the answer. If not, the action has to close the popup.
    bool HideOnYesAction = false, HideOnNoAction = false;
    int price = 0;  // for ShowPrice
    PriceType priceType = PriceType::Unknown;
};

}  // namespace Orvale
