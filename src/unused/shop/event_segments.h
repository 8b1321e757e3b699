#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/content_bundle.h"
#include "engine/data/date_time.h"
#include "engine/math/colour.h"
#include "ui/popup_controller.h"

// What a server said of events, ads and popups: whom they are for, and how they look. None says so any more.
namespace Orvale {

// One line of an event, its fields joined by ";":
// 1/3/2025;8/3/2025;2;1;ALL;ALL,VN,TH;PAID;NO;30;_spring
struct MonkeyEventSegment {
    explicit MonkeyEventSegment(std::string_view line);

    bool IsSegmentValid() const;  // it runs, and is for this player
    bool IsValidTime() const;     // by the server's last word
    bool IsValidPlatform() const;
    bool IsValidCountries() const;
    bool IsValidTimelifeUser() const;

    bool isParseValid = false;  // it had all ten fields, and two dates
    engine::DateTime timeStart, timeEnd;
    int formId = 0, sellingType = 0;
    std::string platform;
    std::string countriesValid, countriesIgnored;  // "ALL" but those, "VN,TH,"
    std::string paymentSegment;
    bool isForNewRegisterUser = false, isForReturnUser = false;
    int returnAfterDay = 0;
    std::string suffix_bundle;
};

// "3,5,8;2"
struct AdsRule {
    explicit AdsRule(std::string_view rule);

    std::vector<int> times;
    int COEFFICIENT = 1;
};

// How a popup of the server's looks, by "staticconfigs" in its bundle. A rectangle is x, y, width and height.
struct SpecialPopupRules {
    using Rectangle = std::array<int, 4>;

    explicit SpecialPopupRules(const engine::ContentBundle* bundle);
    static std::optional<Rectangle> getXYWH(std::string_view text);  // "10;20;300;40"

    bool isInited = false;
    std::optional<Rectangle> bannerInfo, titleStringInfo, desStringInfo;
    int titleStringID = -1, desStringID = -1, buttonStringID = -1, maxTimeDisplayPerDay = -1;
    engine::Colour titleStringColor = engine::Colour::White(), desStringColor = engine::Colour::White();
    std::string linkAction;
};

// What the button of such a popup does.
DESCRIBED_ENUM(SPECIAL_POPUP_ACTION_CMD, int, NONE = 0, GOTO_SHOP = 1, GOTO_STORE = 2, GOTO_SPECIAL_LINK = 3,
               GOTO_MAIN_EVENT = 4, GOTO_CROSSBOW_EVENT = 5, GOTO_MYSTERY_EVENT = 6,
               GOTO_WEAPON_INVENTORY = 7)

struct SpecialPopupSignal {
    bool IsWWWSpecialLink() const { return popupActionLink.find("://") != std::string::npos; }
    bool IsValidCountriesForSpecialPopup() const;
    std::int64_t GetRemainTicksOfCurrentSpecialPopup() const;
    std::string GetCountryCode4Popup() const;  // the file of its banner: "PopupImage2_de.qzobj"
    void RequestDownloadBanner() { countryCode4Popup = GetCountryCode4Popup(); }

    int popupIndex = 0;  // below 1: it has no number
    std::string countriesForPopup;
    std::int64_t specialPopupRemainTimeInMilliseconds = 0;
    engine::DateTime beginSpecialPopupTimer;
    std::optional<SpecialPopupRules> popupImageRules;
    std::string popupActionLink;
    SPECIAL_POPUP_ACTION_CMD popupActionCmd = SPECIAL_POPUP_ACTION_CMD::NONE;
    int minimumMissionRequired = 0;
    PopupController::POPUP_NAME popupName = PopupController::POPUP_NAME::ASKTOSYNCDATA;
    std::string baseName = "PopupImage", countryCode4Popup;
};

}  // namespace Orvale
