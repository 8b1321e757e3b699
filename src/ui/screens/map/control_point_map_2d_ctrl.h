#pragma once

#include <limits>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "terms/mission_type.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

class ControlMapView;
class Download;
class NotificationDot;

// An icon on the world map: a mission with its number, or a feature such as the shop. When the player taps
// the icon, it tells the map to run the action `funcName`. If the feature still has to be downloaded, the tap
// starts the download instead.
class ControlPointMap2DCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    static constexpr int kNoMission = std::numeric_limits<int>::min();
    // A mission whose name is this text gets the large icon of a boss mission. The text itself is not shown.
    static constexpr int kBossText = 10;

    struct Look {
        std::string iconName;    // a picture, as for MissionLook::Sprite
        int nameText = 0;        // the text id of a feature's name; 0 for a mission, or kBossText
        std::string funcName;    // the action, by its name in ConfigIconOnMapUI
        int idMark = 0;          // the place on the map, as a row of ConfigPosition
        std::string strMission;  // the mission's number; empty for a feature
        int difficultInfo = 0;   // the mission's mood (see MissionLook)
        Orvale::MissionType type = Orvale::MissionType::Normal;
        std::string highlight;  // a picture behind the icon; empty for none
        engine::Vec2 highlightAt;
        int special_mission_y = 0;    // how high above the icon the badge for a special rule is
        std::string special_mission;  // the `type` of the battle
    };
    void SetUp(const Look& look, engine::Ref<ControlMapView> scriptToInvoke);

    void OnClick();
    // Shows "Sale" on the shop's icon if a gun that the player lacks is on sale.
    void DetectNotificationShow();
    void ShowReadOut(std::string_view text);  // a countdown or "FREE" on the icon; empty hides it
    // Changes the icon's picture and name. The Outbreak, an event, replaces the spinner and shows this here.
    void ShowAs(const engine::Ref<engine::Picture>& picture, int nameText) {
        if (pic->ShownPicture() != picture) pic->SetPicture(picture);
        text->SetTextId(nameText);
    }
    void ActiveWaitingObj(bool active);  // a turning mark that asks the player to wait
    // Reports the end of the download to analytics.
    void HandleDownloadDone(const std::string& funcName, const std::vector<std::string>& bundles);

    int MissionInfoId = kNoMission;                                 // the mission's number
    std::string funcName;                                           // see Look
    int idMark = 0;                                                 // see Look
    Orvale::MissionType missiontype = Orvale::MissionType::Normal;  // the kind of battle that a tap chooses
    // Whether the battle has a special rule, and whether the mark of ActiveWaitingObj is shown.
    bool isspecialmission = false, isWaitingObjActive = false;
    engine::Ref<engine::Image> pic;
    engine::Ref<NotificationDot> notifier, blueNotifier;  // the red dot and the blue one
    engine::Ref<engine::SceneObject> goNoServerTime;      // a mark: a countdown needs the server's time

private:
    void OnEnable() override;
    void OnDestroy() override;
    void ShowSpecialMission(const Look& look);
    void ShowName(const Look& look);
    void ShowMission(const Look& look);
    void ShowMissionLabel();
    void PrepareDownloads();  // lets a tap download the feature's bundles, if they are missing
    void RegisterListener();  // for the events that can change the notice on the icon
    void RemoveListener();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Image> highlight, iconspecialmission;
    engine::Ref<engine::Label> text, txtMission;  // a feature's name, and "Mission" with a number
    engine::Ref<engine::Label> numR;              // a short notice, such as "Sale"
    // The boxes around `txtMission` and `text`, the mark of a battle with beacons, the box around `numR`, and
    // the mark of ActiveWaitingObj.
    engine::Ref<engine::SceneObject> goMission, goName, goPylonMission, imgHalo, WaitingObj;
    engine::Ref<Orvale::Download> Download;  // for features that have to be downloaded
    // The colours of names: of battles, features, bonus battles and missions under construction.
    engine::Colour redDiff = engine::Colour::Hex(0xFF4818), orangeDiff = engine::Colour::Hex(0xD4FD10);
    engine::Colour bonusDiff = engine::Colour::Hex(0x00FFFF), ucDiff = engine::Colour::Hex(0xEDDF00);
    engine::Vec2 _defaultIconSize{35, 45}, _defaultBossIconSize{52.5f, 67.5f};

    engine::Ref<ControlMapView> scriptToInvoke;  // runs the action after a tap
    engine::Colour missionColour;
    std::vector<engine::Event<>*> listenedTo;  // the events that call DetectNotificationShow
};

}  // namespace Orvale
