#include "engine/host/host.h"

#include <csignal>
#include <cstdio>

#include "engine/core/error.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/host/application.h"
#include "engine/host/crash_report.h"
#include "engine/host/profile.h"
#include "engine/host/script.h"
#include "engine/scene/scene.h"

namespace engine {

namespace {

constexpr float kRunWithoutScript = 10;  // seconds

std::sig_atomic_t volatile wasStopped = 0;

Script ReadScript(const std::string& file) {
    const auto text = ReadFile(file);
    if (!text) throw Error("there is no script " + file);
    return Script(*text, file);
}

// An empty name means the first scene in the list "Scenes/BuildOrder". If there is no such asset, the scene
// "Demo" is loaded.
void LoadFirstScene(const std::string& name) {
    constexpr int kFirst = 0;
    if (!name.empty())
        Scenes::Load(name);
    else if (Resources::Text("Scenes/BuildOrder"))
        Scenes::Load(kFirst);
    else
        Scenes::Load("Demo");
}

}  // namespace

Host::Host() = default;
Host::~Host() = default;

bool Host::WasStopped() { return wasStopped; }

int Host::Run(int count, const char* const* arguments) {
    HostOptions options;
    try {
        options = HostOptions::Parse(count, arguments);
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), HostOptions::Help());
        return 1;
    }
    if (options.wantsHelp) {
        std::fputs(HostOptions::Help(), stdout);
        return 0;
    }

    ReportCrashes();
    wasStopped = 0;
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        const auto handlerBefore = std::signal(signal, [](int number) {
            wasStopped = 1;
            std::signal(number, SIG_DFL);  // if the game hangs, a second signal ends the process at once
        });
        const bool wasIgnored = handlerBefore == SIG_IGN;  // as for a process that `nohup` has started
        if (wasIgnored) std::signal(signal, SIG_IGN);
    }
    const int errorsBefore = log::ErrorCount();
    try {
        Play(options);
    } catch (const std::exception& error) {
        log::Error(error.what());
    }
    FrameLoop::End();
    SettingsStore::Close();
    return log::ErrorCount() > errorsBefore ? 1 : 0;
}

void Host::Play(const HostOptions& options) {
    std::optional<Script> script;
    if (!options.script.empty()) script = ReadScript(options.script);  // raises an error for a mistake in it
    // The name of the save with which the script starts (profile.h).
    const std::optional<std::string> profile = script ? script->Profile() : std::nullopt;
    ChooseFolder(options, profile.has_value());
    FrameLoop::Start(options.seed.value_or(UsualSeed()));
    Open(options);
    SettingsStore::Open();
    if (profile) ApplyProfile(*profile);

    playsScript = script.has_value();
    if (script)
        script->Play([this](bool succeeded) {
            playsScript = false;
            // A window stays open after its script, unless the script has failed.
            if (!succeeded || EndsByItself()) FrameLoop::Quit();
        });
    LoadFirstScene(options.scene);
    while (!FrameLoop::WantsToQuit() && !wasStopped) {
        const float seconds = PrepareFrame();
        if (seconds > 0) FrameLoop::Step(seconds);
        const bool isOver = !script && EndsByItself() && Time::UnscaledNow() >= kRunWithoutScript;
        if (isOver) break;
    }
    Application::Ending->Raise();
}

// Chooses the folder for the player's files. A profile replaces the player's save, so a run with a
// profile uses a temporary folder, or a given one that has no save yet. A run without a screen uses
// a temporary folder, too.
void Host::ChooseFolder(const HostOptions& options, bool hasProfile) {
    if (!options.data.empty()) {
        UserFiles::SetFolder(options.data);
        if (hasProfile && UserFiles::Read("settings.db"))
            throw Error("the script starts from a profile, but " + options.data + " already has a save");
    } else if (hasProfile || EndsByItself()) {
        freshFolder = std::make_unique<TemporaryFolder>();
        UserFiles::SetFolder(freshFolder->Path());
    }
    UserFiles::MakeFolder();  // if this raises an error, no window has opened yet
}

}  // namespace engine
