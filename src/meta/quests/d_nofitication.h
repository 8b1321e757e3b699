#pragma once

#include <string>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The banner of a finished quest. It is switched off: what is queued is dropped, one message a frame, and
// nothing calls MoveIn.
class DNofitication : public SingletonMono<DNofitication> {
    DESCRIBED(SingletonMono)
public:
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

    void ShowDailyQuest(const std::string& title, const std::string& message);
    void MoveIn();
    void MoveOut();

    engine::OrderedMap<std::string, NotificationInfo> dicMessage;  // by coloured title
    bool isShow = false;

private:
    void OnFrame() override;

    engine::Ref<engine::CanvasGroup> group;
    engine::Vec2 positionIn, positionOut{0, 300};
    float timeToHide = 0;
};

}  // namespace Orvale
