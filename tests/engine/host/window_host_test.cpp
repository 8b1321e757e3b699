// A window that nobody sees. The tests do to it what the system would.
#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <functional>

#include "engine/core/frame_loop.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/wall_clock.h"
#include "engine/host/host.h"
#include "engine/input/input.h"
#include "engine/render/display.h"
#include "engine/render/window.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/ui/model_view.h"
#include "engine/ui/texts.h"

namespace {

using engine::Input;

std::function<void(int frame)> eachFrame;
int pausesTold = 0;

class WindowProbe : public engine::Component {
    DESCRIBED(Component)
    void OnFrame() override { eachFrame(++frame); }
    void OnPause(bool isPaused) override { pausesTold += isPaused; }
    int frame = 0;
};
DESCRIBE(WindowProbe)

class Windows : public testing::Test {
protected:
    Windows() {
        setenv("SDL_VIDEODRIVER", "offscreen", false);
        std::filesystem::create_directory(folder.Path() + "/Scenes");
        std::filesystem::create_directory_symlink(std::filesystem::absolute("assets/Shaders"),
                                                  folder.Path() + "/Shaders");
        engine::WriteFile(folder.Path() + "/Scenes/Demo.json", R"({"children": [{"WindowProbe": {}}]})");
        engine::WriteFile(folder.Path() + "/script", "wait 1 frames");
        engine::Resources::SetRoot(folder.Path());
    }
    ~Windows() override { engine::Resources::SetRoot(std::filesystem::absolute("assets")); }

    void Play(std::function<void(int frame)> what, std::vector<const char*> options = {}) {
        eachFrame = std::move(what);
        const std::string data = folder.Path() + "/data";
        options.insert(options.begin(), {"game", "--size", "320x180", "--data", data.c_str()});
        EXPECT_EQ(engine::WindowHost("Test").Run(static_cast<int>(options.size()), options.data()), 0);
    }

    static bool IsFull() { return SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN; }
    static void Press(SDL_Keycode key, SDL_Keymod with = KMOD_NONE) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        event.key.keysym.mod = with;
        SDL_PushEvent(&event);
    }

    const engine::TemporaryFolder folder;
};

}  // namespace

TEST_F(Windows, FillTheScreenUntilTheKeyIsPressedAgain) {
    const std::string script = folder.Path() + "/script";
    struct Start {
        bool isFull;
        SDL_Keycode key;
        SDL_Keymod with;
        std::vector<const char*> options;
    };
    const Start starts[] = {{false, SDLK_F11, KMOD_NONE, {}},
                            {true, SDLK_UNKNOWN, KMOD_NONE, {}},
                            {false, SDLK_UNKNOWN, KMOD_NONE, {"--script", script.c_str()}},
                            {true, SDLK_RETURN, KMOD_LALT, {}},
                            {false, SDLK_RETURN, KMOD_NONE, {}},
                            {false, SDLK_UNKNOWN, KMOD_NONE, {}}};
    for (const Start& start : starts) {
        SCOPED_TRACE(&start - starts);
        const bool switches = start.key == SDLK_F11 || start.with;
        Play(
            [&](int frame) {
                if (frame == 1) {
                    EXPECT_EQ(IsFull(), start.isFull);
                    if (start.key) Press(start.key, start.with);
                } else {
                    EXPECT_EQ(IsFull(), start.isFull != switches);
                    EXPECT_FALSE(Input::KeyPressed("F11"));
                    EXPECT_EQ(Input::KeyPressed("Return"), start.key == SDLK_RETURN && !switches);
                    engine::FrameLoop::Quit();
                }
            },
            start.options);
    }
}

TEST_F(Windows, LetGoOfWhatIsDraggedWhenAnotherComesInFront) {
    SDL_Event press{}, away{}, move{};
    press.type = SDL_MOUSEBUTTONDOWN;
    press.button.button = SDL_BUTTON_LEFT;
    away.type = SDL_WINDOWEVENT;
    away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    move.type = SDL_MOUSEMOTION;
    move.motion.x = 50;
    Play([&](int frame) {
        if (frame == 1) SDL_PushEvent(&press);
        if (frame == 2) {
            EXPECT_EQ(Input::Touches().size(), 1u);
            SDL_PushEvent(&away);
        }
        if (frame == 3) SDL_PushEvent(&move);
        if (frame < 5) return;
        EXPECT_TRUE(Input::Touches().empty());
        engine::FrameLoop::Quit();
    });
}

TEST_F(Windows, LetTextsSpeakToFingerOrMouse) {
    SDL_Event finger{}, button{};
    finger.type = SDL_FINGERDOWN;
    button.type = SDL_MOUSEBUTTONDOWN;
    button.button.button = SDL_BUTTON_LEFT;
    Play([&](int frame) {
        EXPECT_EQ(engine::Texts::AreForFinger(), frame == 2);
        if (frame == 1) SDL_PushEvent(&finger);
        if (frame == 2) SDL_PushEvent(&button);
        if (frame == 3) engine::FrameLoop::Quit();
    });
}

TEST_F(Windows, TellOfAPauseWhenTheMachineHasSlept) {
    using engine::WallClock;
    const struct {
        double seconds;
        int pauses;
    } leaps[] = {{0, 0}, {20, 0}, {8 * 3600, 1}, {0, 1}, {20, 1}, {20, 2}, {-3600, 3}, {0, 3}};
    pausesTold = 0;
    Play([&](int frame) {
        if (frame > 1) EXPECT_EQ(pausesTold, leaps[frame - 2].pauses) << frame;
        if (frame > static_cast<int>(std::size(leaps))) return engine::FrameLoop::Quit();
        WallClock::Set(WallClock::UtcNow() + engine::TimeSpan::FromSeconds(leaps[frame - 1].seconds));
    });
}

// A driver may keep what cameras have drawn only where a sleep erases it.
TEST_F(Windows, DrawAnewWhatEachSleepHasErased) {
    using namespace engine;
    std::filesystem::create_directory(folder.Path() + "/Models");
    WriteFile(folder.Path() + "/Models/Box.json", R"({"parts": [{"box": [1, 1, 1], "colour": "#FF0000"}]})");
    WriteFile(folder.Path() + "/Scenes/Demo.json", R"({"children": [{"WindowProbe": {}},
        {"Canvas": {}, "children": [{"name": "Photo", "size": 600, "ModelView": {"model": "Models/Box"}}]}]})");
    Resources::SetRoot(folder.Path());  // it knows the files that were there
    int erased = 0;
    Play([&](int frame) {
        if (frame % 3) return;
        gl::BindFramebuffer(GL_FRAMEBUFFER,
                            FindObject("Photo")->Get<ModelView>()->ShownPicture()->Framebuffer());
        std::uint32_t pixel = 0;
        gl::ReadPixels(100, 100, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
        EXPECT_LT(pixel >> 8 & 255, pixel & 255) << "it is green after sleep " << erased;
        if (erased++ == 2) return FrameLoop::Quit();
        gl::ClearColor(0, 1, 0, 1);
        gl::Clear(GL_COLOR_BUFFER_BIT);
        WallClock::Set(WallClock::UtcNow() + TimeSpan::FromSeconds(5));
    });
}

TEST_F(Windows, BehindOthersDrawSeldomUntilTheyAreUsed) {
    SDL_Event away{}, key{};
    away.type = SDL_WINDOWEVENT;
    away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_a;
    float begun = 0, last = 0;
    int unseen = 0, quick = 0;  // the second in a row, as a busy machine may stop at any time
    bool isUsed = false;
    Play([&](int frame) {
        const float now = engine::Time::RealNow();
        quick = now - std::exchange(last, now) < 0.05f ? quick + 1 : 0;
        if (frame == 1) {
            begun = now;
            SDL_PushEvent(&away);
        }
        const float passed = now - begun;
        if (passed > 1.2f && passed < 1.8f) ++unseen;
        if (passed >= 1.8f && !std::exchange(isUsed, true)) {
            SDL_PushEvent(&key);
            quick = 0;
        }
        if ((isUsed && quick == 5) || passed > 20) engine::FrameLoop::Quit();
    });
    EXPECT_LT(unseen, 12);
    EXPECT_EQ(quick, 5);
}

TEST_F(Windows, ShowMoreFramesWhileTheMouseIsCaught) {
    using engine::Display;
    Play([](int) {
        const bool isPluggedIn = !engine::Window::MachineIsOnBattery();
        for (const bool hurries : {true, false}) {
            Display::Settings() = {.frameRate = 30, .hurriesToAim = hurries};
            for (const bool isCaught : {true, false}) {
                Display::CatchMouse(isCaught);  // this window has none to catch, but it is asked
                EXPECT_NEAR(Display::ShortestFrame() * Display::RefreshRate(),
                            hurries && isCaught && isPluggedIn ? 1 : 2, 0.1);
            }
        }
        engine::FrameLoop::Quit();
    });
}

TEST(WindowSizes, SuitTheScreenAndFitOnIt) {
    const struct {
        engine::Vec2 room, size;
    } cases[] = {{{800, 600}, {800, 450}},    {{1024, 600}, {995, 560}},    {{1366, 728}, {1223, 688}},
                 {{1920, 1053}, {1280, 720}}, {{3840, 2133}, {2480, 1395}}, {{3440, 1413}, {1627, 915}},
                 {{1080, 1920}, {1080, 607}}};
    for (const auto& [room, size] : cases)
        EXPECT_LT(engine::Distance(engine::Window::SizeFor(room), size), 2) << room.x << "x" << room.y;
}

TEST(Keys, AreWhereTheyArePrintedAndWithoutLatinLettersInTheirUsualPlaces) {
    constexpr SDL_Keycode kCyrillicN = 0x442, kGreekM = 0x3BC, kGermanO = 0xF6;
    const struct {
        SDL_Keycode printed;
        SDL_Scancode place;
        bool isLatin;
        const char* name;
    } cases[] = {{SDLK_m, SDL_SCANCODE_SEMICOLON, true, "M"},
                 {SDLK_COMMA, SDL_SCANCODE_M, true, ","},
                 {kGermanO, SDL_SCANCODE_SEMICOLON, true, "ö"},
                 {kCyrillicN, SDL_SCANCODE_N, false, "N"},
                 {kGreekM, SDL_SCANCODE_M, false, "M"},
                 {SDLK_SEMICOLON, SDL_SCANCODE_Q, false, "Q"},  // a Greek one
                 {SDLK_F11, SDL_SCANCODE_F11, false, "F11"},
                 {SDLK_ESCAPE, SDL_SCANCODE_CAPSLOCK, false, "Escape"},
                 {SDLK_AC_BACK, SDL_SCANCODE_AC_BACK, true, "Escape"}};
    for (const auto& [printed, place, isLatin, name] : cases)
        EXPECT_EQ(engine::KeyName({.scancode = place, .sym = printed}, isLatin), name);
}
