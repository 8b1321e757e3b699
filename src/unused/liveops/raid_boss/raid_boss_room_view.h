#pragma once

#include <string>

#include "ui/view.h"

namespace Orvale {

// The room of the older raid. It has never shown anything.
class RaidBossRoomView : public View {
    DESCRIBED(View)
public:
    void PreRender() override {}
    void Hide() override {}
    void ShowRaidBossInfo() {}
    void OnStartClick() {}
    void SetPicScene(const std::string& /*name*/) {}
    void ShowMe() {}
    void HideMe() {}
};

}  // namespace Orvale
