#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "liveops/event_statics.h"

// What events of older versions have left behind. No event of today asks for it.
namespace Orvale {

struct EventBundleIAPInfoLite {
    int index = 0;
    std::string iap;
};

struct MiniEventInfo {  // its tickets
    int ticketperday = 0, maxtimebuy = 0, price = 0, ticketonetimebuy = 0;
};

DESCRIBED_ENUM(User_LTVType, int, free = 0, cpi3 = 1, minor5 = 2, dolphin10 = 3, dolphin15 = 4, dolphin20 = 5,
               whale30 = 6, whale40 = 7, whale50 = 8, whaleMax = 9)

struct DiamondDealerUserData {
    DESCRIBED_RECORD()
    DiamondDealerUserData();  // with the player's level

    int iCurrentEventCode = 0;
    User_LTVType eUserLtvType = User_LTVType::free;
    std::vector<int> lstPackBought, lstFreePack;
    int spinCount = 0;
    std::int64_t spinDate = 0, eventRemainTime = 0;
    bool isAlreadyOffer = false;
    std::int64_t eventOfferTime = 0;
    bool isEventReady = false;
    int userRank = 0;
};

struct OlderEvents {
    // ---- Which event there was last
    static inline engine::PerRun<int> Form{1}, currentEventCodeNumer;
    static inline engine::PerRun<std::string> currentEventCodeName{std::string("memorialday2017")};
    static void LoadDefaultConfigFromDB();
    static void SaveEventStaticInfoDB();

    // ---- Texts of their settings
    static engine::Colour GetColorFromName(std::string_view name);  // white for an unknown one
    static engine::Colour GetColorFromComplexStr(std::string_view r, std::string_view g, std::string_view b);
    static float GetFloat(std::string_view text);  // "51/255"
    static std::vector<EventBundleIAPInfo> ConvertStringToListEventIAPInfo(std::string_view json,
                                                                           bool printDebug = false);
    static std::vector<MiniEventInfo> ConvertStringToListEventTicketInfo(std::string_view json);
    static std::vector<EventBundleIAPInfoLite> ConvertStringToListEventIAPInfoLite(std::string_view json);

    // ---- What they sold
    static inline engine::PerRun<std::vector<EventBundleIAPInfoLite>> dynamicIapInfos;
    static const EventBundleIAPInfoLite* GetIAPDynamicProduct(std::string_view askIap);  // none without it
    static std::vector<std::string> GetListStringOfIAPInfos();

    // The progress in the one wheel that all events shared, as progress of today's; empty when there is none.
    static std::string ConvertOldData(const std::string& text);
    static bool IsOldELOData();
    static void SetIsOldELOData(bool isOld);
};

// A line of a popup that no event opens.
class EventFirstShowPopUp : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override { txt_FirstTimeShow->SetTextId(101919, "\n"); }

    engine::Ref<engine::Label> txt_FirstTimeShow;
};

}  // namespace Orvale
