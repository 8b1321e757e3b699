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

// An icon on the world map: a mission with its number, or a feature. A tap asks the map for its action.
class ControlPointMap2DCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    static constexpr int kNoMission = std::numeric_limits<int>::min();
    static constexpr int kBossText = 10;  // as its name, it makes the icon a boss's

    struct Look {
        std::string iconName;
        int nameText = 0;  // none for a mission
        std::string funcName;
        int idMark = 0;
        std::string strMission;
        int difficultInfo = 0;
        Orvale::MissionType type = Orvale::MissionType::Normal;
        std::string highlight;
        engine::Vec2 highlightAt;
        int special_mission_y = 0;
        std::string special_mission;
    };
    void SetUp(const Look& look, engine::Ref<ControlMapView> scriptToInvoke);

    void OnClick();
    void DetectNotificationShow();
    void ShowReadOut(std::string_view text);  // a countdown or "FREE" on the icon; empty hides it
    void ShowAs(const engine::Ref<engine::Picture>& picture, int nameText) {
        if (pic->ShownPicture() != picture) pic->SetPicture(picture);
        text->SetTextId(nameText);
    }
    void ActiveWaitingObj(bool active);
    void HandleDownloadDone(const std::string& funcName, const std::vector<std::string>& bundles);

    int MissionInfoId = kNoMission;
    std::string funcName;
    int idMark = 0;  // of its place
    Orvale::MissionType missiontype = Orvale::MissionType::Normal;
    bool isspecialmission = false, isWaitingObjActive = false;
    engine::Ref<engine::Image> pic;
    engine::Ref<NotificationDot> notifier, blueNotifier;
    engine::Ref<engine::SceneObject> goNoServerTime;

private:
    void OnEnable() override;
    void OnDestroy() override;
    void ShowSpecialMission(const Look& look);
    void ShowName(const Look& look);
    void ShowMission(const Look& look);
    void ShowMissionLabel();
    void PrepareDownloads();
    void RegisterListener();
    void RemoveListener();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Image> highlight, iconspecialmission;
    engine::Ref<engine::Label> text, txtMission, numR;
    engine::Ref<engine::SceneObject> goMission, goName, goPylonMission, imgHalo, WaitingObj;
    engine::Ref<Orvale::Download> Download;
    engine::Colour redDiff = engine::Colour::Hex(0xFF4818), orangeDiff = engine::Colour::Hex(0xD4FD10);
    engine::Colour bonusDiff = engine::Colour::Hex(0x00FFFF), ucDiff = engine::Colour::Hex(0xEDDF00);
    engine::Vec2 _defaultIconSize{35, 45}, _defaultBossIconSize{52.5f, 67.5f};

    engine::Ref<ControlMapView> scriptToInvoke;
    engine::Colour missionColour;
    std::vector<engine::Event<>*> listenedTo;
};

}  // namespace Orvale
