#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class Download;
class EventOnMap;
class EventTimer;

// The icon of an event on the world map. It belongs to the event's controller, and is only lent to the map.
class EventIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(bool isShown, bool needsDownload = false);
    void DownloadBundle(const std::vector<std::string>& names);  // at once
    void PutOn(engine::SceneObject& place);
    void RevertParrent();  // back to where it first came from

    engine::Ref<engine::Image> pic;
    engine::Ref<EventTimer> timer;

private:
    void OnEnable() override;
    void OnClickMe();
    void BackupParrent();

    engine::Ref<EventOnMap> controller;
    engine::Ref<Download> download;
    engine::Ref<engine::SceneObject> IconDownload, originParrent;
};

}  // namespace Orvale
