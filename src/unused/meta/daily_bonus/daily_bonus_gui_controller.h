#pragma once

#include "engine/data/date_time.h"
#include "ui/gui_controller.h"

namespace Orvale {

class DailyBonusGui;

// Opens the calendar of gifts from the older host, once the map is free. The game opens it as a popup
// instead. The clock and the watch for a new day are DailyBonusManager's.
class DailyBonusGuiController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;
    void Reset(Params params) override;

    const engine::Ref<DailyBonusGui>& GetDailyBonusGui() const { return dailyBonusGui; }
    static int& DayGetRealTime();
    static bool& IsConnectingSV();
    static engine::DateTime& RealDateTime();
    static int& TimeCheckServerTime();

    engine::Ref<DailyBonusGui> dailyBonusGui;

private:
    engine::Routine<> ShowOnIdleMap();
    bool CheckPanel() const;  // warns when there is none

    bool IsInit = false;
};

}  // namespace Orvale
