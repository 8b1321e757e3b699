#pragma once

#include <string>
#include <string_view>

#include "engine/core/log.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Shows the log on the screen, the newest line first. It exists only while cheats are on, and collects lines
// even while it is hidden.
class BoxLogs : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool isShowLogBoard() const { return board->IsActiveSelf(); }
    void Show(bool show);
    void Toggle() { Show(!isShowLogBoard()); }

    void HandleLog(engine::log::Level level, std::string_view message);  // ignores warnings
    // Adds lines to this window, but not to the log.
    void ManualPushLog(std::string_view text);
    static void SaveLogs(std::string_view text, std::string_view file);  // writes to the player's folder
    static constexpr auto kFile = "Log.txt";
    void Save() { SaveLogs(strConsoleLogs, kFile); }

    std::string strConsoleLogs;  // all lines, the newest first

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> board;
    engine::Ref<engine::Button> logSwitch;
    engine::Ref<engine::Label> lines;
    int listener = 0;      // the listener's number in the log; 0 for none
    bool hasNews = false;  // whether there are lines that `lines` doesn't show yet
};

}  // namespace Orvale
