#pragma once

#include <string>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The banner for a finished quest. The game doesn't show it at present: nothing calls MoveIn, and each frame
// deletes one of the messages that wait.
class DNofitication : public SingletonMono<DNofitication> {
    DESCRIBED(SingletonMono)
public:
    // Only DailyQuest is used.
    enum class NotifycationType {
        Quest = 0,
        DailyQuest = 1,
        Achievement = 2,
        EventQuest = 3,
        Tier = 4,
        NewHero = 5
    };
    struct NotificationInfo {
        NotifycationType Type = NotifycationType::Quest;
        std::string Des;
    };

    // In spite of its name, this only adds the message to those that wait.
    void ShowDailyQuest(const std::string& title, const std::string& message);
    void MoveIn();   // shows the banner for three seconds
    void MoveOut();  // hides the banner

    // The messages that wait. The key is a colour and the title: "E7701E|Quest done".
    engine::OrderedMap<std::string, NotificationInfo> dicMessage;
    bool isShow = false;

private:
    void OnFrame() override;

    engine::Ref<engine::CanvasGroup> group;
    engine::Vec2 positionIn, positionOut{0, 300};  // the banner's places while it is visible and hidden
    float timeToHide = 0;                          // seconds until the banner disappears
};

}  // namespace Orvale
