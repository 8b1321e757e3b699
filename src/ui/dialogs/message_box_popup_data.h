#pragma once

#include <functional>
#include <string>

#include "terms/price_type.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBED_ENUM(MessageBoxOpen, int, Type1, Type2, Type3, ShowMultiRewards, ShowFreeGold, ShowPrice)

// The item that a message is about.
struct ItemInfoShow {
    bool isShow = false;
    std::string nameIcon = {}, nameItem = {};
    int amount = 0;
    std::string strX = {};  // stands beside the amount
    int price = 0;
    PriceType priceType = PriceType::Unknown;
    bool isShowAmount = true;
    int itemType = 0;  // 1: the caption is two lines, with a ':' between them
};

// One message for MessageBoxPopup, which passes over all open types but Type1, Type2 and ShowPrice.
struct MessageBoxPopupData {
    MessageBoxOpen OpenType = MessageBoxOpen::Type1;
    DMessageType MsgType = DMessageType::Information;
    std::string Title = {}, Caption = {};
    std::function<void()> YesAction = {}, NoAction = {}, TriAction = {};
    bool IsShowLoading = false;
    std::string WarningText = {}, SubCaption = {};
    Orvale::ItemInfoShow ItemInfoShow = {};
    bool HideOnYesAction = false, HideOnNoAction = false;  // else the action has to close the popup
    int price = 0;
    PriceType priceType = PriceType::Unknown;
};

}  // namespace Orvale
