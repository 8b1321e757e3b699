#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class Download;
class EventOnMap;
class EventTimer;

// The icon on the world map that leads to the live events, or to the Outbreak (an event with a campaign of
// its own). The icon is a child of the event's controller, and moves to the map while the map exists.
class EventIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(bool isShown, bool needsDownload = false);         // `needsDownload` adds the sign IconDownload
    void DownloadBundle(const std::vector<std::string>& names);  // starts the download at once
    void PutOn(engine::SceneObject& place);                      // moves the icon to its place on the map
    void RevertParrent();  // moves the icon from the map back to its first parent

    engine::Ref<engine::Image> pic;
    engine::Ref<EventTimer> timer;

private:
    void OnEnable() override;
    void OnClickMe();
    void BackupParrent();  // remembers the icon's first parent for RevertParrent

    engine::Ref<EventOnMap> controller;
    engine::Ref<Download> download;                  // shows the progress of a download on the icon
    engine::Ref<engine::SceneObject> IconDownload;   // the sign that a tap starts a download
    engine::Ref<engine::SceneObject> originParrent;  // the icon's parent before it moved to the map
};

}  // namespace Orvale
