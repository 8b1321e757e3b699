#pragma once

#include <string>
#include <string_view>

#include "engine/core/log.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The log on the screen, the newest line first. It listens from the moment that cheats are on.
class BoxLogs : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool isShowLogBoard() const { return board->IsActiveSelf(); }
    void Show(bool show);
    void Toggle() { Show(!isShowLogBoard()); }

    void HandleLog(engine::log::Level level, std::string_view message);  // leaves out warnings
    void ManualPushLog(std::string_view text);
    static void SaveLogs(std::string_view text, std::string_view file);  // among the player's files
    static constexpr auto kFile = "Log.txt";
    void Save() { SaveLogs(strConsoleLogs, kFile); }

    std::string strConsoleLogs;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> board;
    engine::Ref<engine::Button> logSwitch;
    engine::Ref<engine::Label> lines;
    int listener = 0;
    bool hasNews = false;
};

}  // namespace Orvale
