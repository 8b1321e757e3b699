#pragma once

#include <functional>
#include <memory>

#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace Orvale {

struct PopupObject;

// The queue of the popups that open by themselves when the player comes to the world map, such as the daily
// gift or an offer. They open one after the other, as soon as nothing is in their way. The code that closes a
// popup has to call Pop or RemovePopup. Otherwise the next popup never opens.
class PopupController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Popups that wait at the same time open in this order.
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
    // MESSAGEBOX is a message in the DMessageBox, which calls Pop by itself. All other popups are CONTROLLER.
    enum class POPUP_TYPE { CONTROLLER, MESSAGEBOX };
    enum class DISPLAY_TYPE { WORLDMAP, ANYWHERE };  // where the popup may open
    using Open = std::function<void(const ViewParams&)>;
    static constexpr int kNoPack = -1;  // as `packType`: the popup offers nothing

    static const engine::Ref<PopupController>& Instance();

    // Puts a popup into the queue; `open` then shows it. Many of the names belong to popups that the game no
    // longer has, and Push ignores these. A popup that may open ANYWHERE goes to the front of the queue.
    // `delay` is in real seconds, and begins when nothing else keeps the popup from opening. `checkDuplicate`
    // has no effect. `packType` is the kind of the offer, if the popup has one.
    void Push(Open open, POPUP_NAME name, POPUP_TYPE type = POPUP_TYPE::CONTROLLER,
              DISPLAY_TYPE display = DISPLAY_TYPE::WORLDMAP, ViewParams parameters = {}, float delay = 0,
              bool checkDuplicate = false, int packType = kNoPack);
    void Pop(float delay);  // removes the open popup after this many seconds, so that the next one can open
    void RemovePopup();     // removes the open popup at once
    void ClearPopup();      // empties the queue
    void RemoveAllPopups() { ClearPopup(); }  // another name for ClearPopup

    std::vector<std::shared_ptr<PopupObject>> PopupList;
    std::shared_ptr<PopupObject> CurPopup;  // the open popup, which is still the first in PopupList; or null

private:
    void OnCreate() override;
    void OnFrame() override;
    bool MayOpen(const PopupObject& popup);  // writes to the log why a popup can't open yet
    std::string Listed() const;              // the names of all popups, for the log

    std::string loggedReason;  // why the first popup has to wait; the log gets each reason only once
};

// One popup in the queue.
struct PopupObject {
    // The group to which a popup belongs. Nothing in the game asks for it at present.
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
    float Delay = 0;  // what is left of the delay, in real seconds
    int PackType = PopupController::kNoPack;

    void Open() const { CallPopup(Parameters); }

    // These functions tell the popup's group. Nothing calls them at present.
    bool IsOtherPopup() const;
    bool IsBannerEvent1() const;
    bool IsBannerEvent2() const;
    bool IsOtherBanner() const;
    bool IsEventPack1() const;
    bool IsEventPack2() const;
    // True for the groups up to BANNER_OTHER, and for an offer that is free.
    bool IsQualifiedForFirstPlayOfFirstSession() const;
    POOL GetPoolType() const;
};

}  // namespace Orvale
