#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// A note that the player closes. GuiManager::ShowNotice shows it, and nothing calls that.
class NoticeControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe() { Object().SetActive(true); }
    void OnCloseClick() { Object().SetActive(false); }
};

}  // namespace Orvale
