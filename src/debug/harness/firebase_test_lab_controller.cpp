#include "debug/harness/firebase_test_lab_controller.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "core/build_info.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/host/launch_address.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "loading/transition_manager.h"

namespace Orvale {

DESCRIBE(FirebaseTestLabController)

namespace {

engine::PerRun<bool> isTestLoop;

// Replaces codes such as "%3D" by their characters. Anything else stays as it is.
std::string Unescaped(std::string_view text) {
    constexpr int kDigits = 2, kHexadecimal = 16;
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char* const digits = text.data() + i + 1;
        unsigned code = 0;
        const bool isCode =
            text[i] == '%' && i + kDigits < text.size() &&
            std::from_chars(digits, digits + kDigits, code, kHexadecimal).ptr == digits + kDigits;
        plain += isCode ? static_cast<char>(code) : text[i];
        if (isCode) i += kDigits;
    }
    return plain;
}

}  // namespace

bool FirebaseTestLabController::IsRunning() { return *isTestLoop; }

std::optional<int> FirebaseTestLabController::ScenarioOf(std::string_view address) {
    const std::size_t query = address.find('?');
    if (!engine::ToLower(address).starts_with("firebase-game-loop:") || query == address.npos) return {};
    std::optional<int> scenario;
    // The parameters stand between '?' and '#': "name=value&name=value".
    for (const auto& part : engine::Split(address.substr(query + 1, address.find('#') - query - 1), "&")) {
        const std::size_t endOfName = std::min(part.find('='), part.size());
        if (engine::ToLower(Unescaped(part.substr(0, endOfName))) == "scenario")
            scenario = engine::ParseInt(Unescaped(part.substr(std::min(endOfName + 1, part.size()))));
    }
    return scenario;
}

void FirebaseTestLabController::Init() {
    if (std::exchange(isInit, true)) return;
    // The address can come before the game starts, or while it runs.
    engine::LaunchAddress::Opened->Add(this, &FirebaseTestLabController::OnDeepLinkActivated);
    if (!engine::LaunchAddress::atStart->empty()) OnDeepLinkActivated(*engine::LaunchAddress::atStart);
}

void FirebaseTestLabController::OnDeepLinkActivated(const std::string& address) {
    const std::optional<int> scenario = ScenarioOf(address);
    if (!scenario)
        return engine::log::Info("--> testlab: Deep link received (not a firebase game loop): " + address);
    StartGameLoop(*scenario);
}

void FirebaseTestLabController::StartGameLoop(int scenario) {
    if (!BuildInfo::AllowsCheats()) return;
    *isTestLoop = true;
    engine::log::Info(engine::Format("--> testlab: Starting game loop with scenario: {0}", scenario));
}

// Presses "Play" on the first screen, every few seconds until that screen has gone.
void FirebaseTestLabController::OnFrame() {
    constexpr float kSecondsBetweenClicks = 3;
    const auto& game = GameHub::instance();
    if (!IsRunning() || !game || game->gameCurState != GameState::GAME_STATE_CHECK_REQUIREMENT) return;
    secondsToPlay -= engine::Time::Delta();
    if (secondsToPlay >= 0) return;
    secondsToPlay = kSecondsBetweenClicks;
    TransitionManager::instance()->OnBtnPlayClick();
}

void FirebaseTestLabController::FinishCurrentLoop() {
    engine::log::Info("--> testlab: Finishing current game loop scenario...");
}

}  // namespace Orvale
