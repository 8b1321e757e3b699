#pragma once

#include <functional>
#include <memory>

#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace Orvale {

struct PopupObject;

// The popups that greet the player wait here, and open one at a time when nothing is in their way. Each calls
// Pop when it closes.
class PopupController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // In the order in which they open.
    DESCRIBED_NESTED_ENUM(POPUP_NAME, int, ASKTOSYNCDATA, ASKTOLOGINGAME, ASKTOUPLOADDATA, ASKTODOWNLOADEVENT,
                          UPLOADSUCCESS, UPLOADFAIL, LOGINFAIL, NEWSETTING, GAMERATING, GAMEFEEDBACK,
                          VIPSUBSCRIPTION, RECALLREWARD, DAILYREWARD, DAILYPACK, EVENTBANNER, EVENTBANNER1,
                          EVENTBANNER2, BANNEROTHER, EVENTLOGINREWARD, WATCHVIDEOADS, UPGRADEGUN, EVENTPACK,
                          TARGETOFFERPACK, GUNTRIALOFFER, PROMOTIONPACK, STARTERPACK, SPECIALOFFER,
                          FREEBOOSTFROMENDLESS, FREENORELOADDAILY, NEWFEATURE, SALEOFFBOOST, SALEOFFGUN,
                          FEEDBACKSNIPER, REMINDFB, RESTART_WHEN_COMPLETE_CDN, DOWNLOAD_CDN_FAILED,
                          REWARDFROMLASTEVENT, PROGRESSION_PACK_POPUP, DOUBLE_REWARD, DIAMOND_DEALER,
                          PIGGY_BANK, PROMOTION, GROWTH_FUND, ONETIMEOFFER, BATTLEPASSBANNER, GENERAL,
                          UNKNOWN)
    enum class POPUP_TYPE { CONTROLLER, MESSAGEBOX };
    enum class DISPLAY_TYPE { WORLDMAP, ANYWHERE };
    using Open = std::function<void(const ViewParams&)>;
    static constexpr int kNoPack = -1;

    static const engine::Ref<PopupController>& Instance();

    // Names that the game doesn't support are dropped. The delay is in real seconds.
    void Push(Open open, POPUP_NAME name, POPUP_TYPE type = POPUP_TYPE::CONTROLLER,
              DISPLAY_TYPE display = DISPLAY_TYPE::WORLDMAP, ViewParams parameters = {}, float delay = 0,
              bool checkDuplicate = false, int packType = kNoPack);
    void Pop(float delay);
    void RemovePopup();
    void ClearPopup();
    void RemoveAllPopups() { ClearPopup(); }

    std::vector<std::shared_ptr<PopupObject>> PopupList;
    std::shared_ptr<PopupObject> CurPopup;  // the first of them, while it is open

private:
    void OnCreate() override;
    void OnFrame() override;
    bool MayOpen(const PopupObject& popup);
    std::string Listed() const;

    std::string loggedReason;
};

// A popup that waits.
struct PopupObject {
    enum class POOL {
        OTHER,
        BANNER_EVENT_1,
        BANNER_EVENT_2,
        BANNER_OTHER,
        EVENT_PACK_1,
        EVENT_PACK_2,
        EVENT_OTHER
    };

    PopupController::Open CallPopup;
    PopupController::POPUP_NAME PopupName;
    PopupController::POPUP_TYPE PopupType;
    PopupController::DISPLAY_TYPE DisplayType;
    ViewParams Parameters;
    float Delay = 0;
    int PackType = PopupController::kNoPack;

    void Open() const { CallPopup(Parameters); }

    bool IsOtherPopup() const;
    bool IsBannerEvent1() const;
    bool IsBannerEvent2() const;
    bool IsOtherBanner() const;
    bool IsEventPack1() const;
    bool IsEventPack2() const;
    bool IsQualifiedForFirstPlayOfFirstSession() const;
    POOL GetPoolType() const;
};

}  // namespace Orvale
