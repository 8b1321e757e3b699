#include "debug/overlays/box_logs.h"

#include "debug/cheats/cheats_only.h"
#include "engine/data/user_files.h"

namespace Orvale {

DESCRIBE(BoxLogs, board, logSwitch, lines, isShowLogBoard, Toggle, Save)

namespace {
// The end of the log that is kept, and the part of it that shows, in bytes.
constexpr std::size_t kLogBytesKept = 200'000, kLogBytesShown = 8'000;
}  // namespace

void BoxLogs::OnCreate() {
    if (!AreCheatsOn()) return Object().Destroy();
    listener = engine::log::AddListener(
        [this](engine::log::Level level, std::string_view message) { HandleLog(level, message); });
}

void BoxLogs::OnDestroy() {
    if (listener) engine::log::RemoveListener(listener);
}

void BoxLogs::OnFrame() {
    if (!isShowLogBoard() || !hasNews) return;
    hasNews = false;
    lines->SetText(strConsoleLogs.substr(0, kLogBytesShown));
}

void BoxLogs::Show(bool show) {
    board->SetActive(show);
    logSwitch->SetText(show ? "Disable logs " : "Enable logs ");
}

void BoxLogs::HandleLog(engine::log::Level level, std::string_view message) {
    if (level != engine::log::Level::Warning) ManualPushLog("--> " + std::string(message));
}

void BoxLogs::ManualPushLog(std::string_view text) {
    strConsoleLogs.insert(0, std::string(text) + "\n");
    if (strConsoleLogs.size() > kLogBytesKept) strConsoleLogs.resize(kLogBytesKept);
    hasNews = true;
}

void BoxLogs::SaveLogs(std::string_view text, std::string_view file) { engine::UserFiles::Write(file, text); }

}  // namespace Orvale
