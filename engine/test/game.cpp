#include "engine/test/game.h"

#include <algorithm>
#include <cstdlib>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/script.h"
#include "engine/net/web_request.h"
#include "engine/text/text.h"

namespace engine::test {

namespace {
// Some files that tests read contain times of day, which must mean the same on every machine.
[[maybe_unused]] const int inUtc = setenv("TZ", "UTC", /*overwrite=*/true);
}  // namespace

Game::Game(std::uint64_t seed) : seed(seed) {
    // If the result of the filter is true, the log leaves out the line.
    log::SetFilter([this](log::Level level, std::string_view text) {
        if (level != log::Level::Error) return false;
        const auto match = std::ranges::find_if(
            expected, [&](const std::string& part) { return text.find(part) != text.npos; });
        if (match == expected.end())
            ADD_FAILURE() << "unexpected error: " << text;
        else
            expected.erase(match);
        return true;
    });
    UserFiles::SetFolder(playerData.Path());
    FrameLoop::Start(seed);
    WallClock::Set(WallClock::UtcNow());  // from here on only Frame moves the clock
}

Game::~Game() {
    FrameLoop::End();
    SettingsStore::Close();
    UserFiles::SetFolder("");
    for (const std::string& part : expected) ADD_FAILURE() << "expected an error with: " << part;
    log::SetFilter(nullptr);
}

void Game::BeginNextRun() {
    const DateTime now = WallClock::UtcNow();
    FrameLoop::Start(seed);
    WallClock::Set(now);
}

void Game::Frame() {
    constexpr float kStep = 1 / 60.0f;   // seconds in the game
    constexpr float kLongestAnswer = 2;  // real seconds that a frame waits for a server
    WebRequests::WaitForAnswers(kLongestAnswer);
    WallClock::Advance(TimeSpan::FromSeconds(kStep));
    FrameLoop::Step(kStep);
}

void Game::Run(float seconds) {
    constexpr double kRounding = 1e-4;  // seconds, so that rounding errors don't add a frame
    const double end = Time::ExactUnscaledNow() + seconds - kRounding;
    while (Time::ExactUnscaledNow() < end) Frame();
}

Ref<SceneObject> Game::Spawn(std::string_view templatePath) {
    const TemplateRef original = Template::Named(templatePath);
    if (!original) throw Error("there is no template " + std::string(templatePath));
    return original->Clone();
}

Ref<SceneObject> Game::FromJson(std::string_view json, std::string name) {
    const Ref<SceneObject> inert = SceneObject::CreateInert(std::move(name));
    ReadTree(*inert, Value::ParseJson(json), inert->Name());
    return SceneObject::Clone(*inert);
}

int Game::CountActive(std::string_view templatePath) const {
    int count = 0;
    const auto visit = [&](const auto& self, const SceneObject& object) -> void {
        if (!object.IsActive()) return;
        if (object.Original() && EqualsIgnoringCase(object.Original()->Path(), templatePath)) ++count;
        for (const SceneObject* child : object.Children()) self(self, *child);
    };
    for (const Ref<Scene>& scene : Scenes::Loaded())
        for (const SceneObject* root : scene->Roots()) visit(visit, *root);
    return count;
}

void Game::Play(std::string_view commands) {
    bool hasEnded = false;
    // The result can be ignored: a command that fails logs an error, which fails the test.
    Script(commands, "script").Play([&](bool) { hasEnded = true; });
    while (!hasEnded) Frame();
}

void Game::ExpectError(std::string part) { expected.push_back(std::move(part)); }

}  // namespace engine::test
