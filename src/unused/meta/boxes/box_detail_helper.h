#pragma once

#include <string>
#include <string_view>

namespace Orvale {

// Words for boxes and skins, for the popups that describe an item.
struct BoxDetailHelper {
    struct Info {
        std::string name, description, sprite;
    };
    static Info GetInfo(int /*boxId*/, bool /*isLocal*/) { return {}; }  // the boxes of events have none
    static Info GetSupplyStationBoxInfo(int boxId);
    static std::string GetSkinDetail(std::string_view detail);  // "FF8000:2045;…": colours and texts
};

}  // namespace Orvale
