#include "engine/render/display.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <map>
#include <memory>
#include <thread>

#include "engine/core/contain.h"
#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/data/wall_clock.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/drawable.h"
#include "engine/render/elsewhere.h"
#include "engine/render/foreground.h"
#include "engine/render/frame_pace.h"
#include "engine/render/frame_times.h"
#include "engine/render/gl.h"
#include "engine/render/renderer.h"
#include "engine/render/sky.h"
#include "engine/render/stays_whole.h"
#include "engine/render/still_solids.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

// All that is needed to draw. A game without a window has a hidden one when it takes screenshots.
struct Studio {
    Studio(std::unique_ptr<Window> opened, bool isShown) : window(std::move(opened)), isShown(isShown) {}

    std::unique_ptr<Window> window;
    bool isShown;  // false for a hidden window
    Renderer renderer;
    FrameTimes times;
    FramePace pace;
    double shownAt = 0;  // SteadySeconds when the last frame was shown
    Painter flat;        // for pictures and texts that stand in the world
    Painter ui;

    // The scenery of a stage that shows a whole place, such as the street of a mission.
    struct StageStreet {
        StillSolids solids;
        bool isWanted = true;  // whether a camera has shown the stage in this frame
    };
    std::map<std::uint64_t, StageStreet> streets;  // by the number of the stage
};

// See Display::Capture.
struct WantedFrame {
    Ref<Camera> camera;
    Ref<RenderTexture> picture;
    std::function<void()> onDone;
};

PerRun<std::vector<WantedFrame>> wantedFrames;
PerRun<std::unique_ptr<Studio>> studio;
PerRun<DisplaySettings> settings;
void (*paintUi)(Painter& painter) = nullptr;
void (*prepareUi)() = nullptr;

// Draws what one camera sees, with the studio `used`. The drawables are asked twice. Prepare adds lamps and
// still solids to the shot, and the renderer draws this scenery. Then Draw adds everything else.
void DrawShot(Studio& used, const Camera& camera) {
    CameraShot shot = camera.MakeShot();
    if (!shot.target) {
        Rect& area = shot.view.screen;
        const float scale = settings->pictureScale;
        area = {area.x * scale, area.y * scale, area.width * scale, area.height * scale};
    }
    // A stage with a sky shows a whole street, whose light takes long to compute and is kept. All other
    // stages show only a few things.
    const bool hasStreet = shot.stage && shot.clear == CameraClear::Sky;
    StillSolids fewThings;
    if (hasStreet) {
        Studio::StageStreet& street = used.streets[shot.stage];
        street.isWanted = true;
        shot.still = &street.solids;
    } else {
        shot.still = shot.stage ? &fewThings : &StillSolids::Current();
    }
    shot.flat = &used.flat;
    used.flat.BeginInWorld();
    std::vector<Drawable*> drawables = Drawable::All();
    // TakeFromAbove is false if an effect hides the drawable.
    std::erase_if(drawables, [&](Drawable* drawable) {
        return drawable->Stage() != shot.stage || !drawable->TakeFromAbove();
    });
    const Ref<Elsewhere> elsewhere = camera.Get<Elsewhere>();
    const bool looksFromElsewhere = elsewhere && elsewhere->seat;
    // A camera that looks from elsewhere doesn't show the player's gun (elsewhere.h).
    if (looksFromElsewhere)
        std::erase_if(drawables,
                      [](const Drawable* drawable) { return drawable->Object().GetAbove<Foreground>(); });
    // Contain logs an error of one drawable, and the others are still drawn.
    for (Drawable* drawable : drawables) Contain(drawable, [&] { drawable->Prepare(shot); });
    std::ranges::sort(shot.flashes, {},
                      [&](const PointLight& flash) { return Distance(flash.position, shot.view.eye); });
    // In a window, the light of a street may take several frames. Until then the stage shows nothing.
    if (hasStreet && !shot.still->Update(shot.air, used.isShown)) return;
    used.renderer.DrawStill(shot);

    // Effects and flat things cover whatever was drawn before them. So the farthest come first.
    std::erase_if(drawables, [&](const Drawable* drawable) { return !drawable->IsSeenBy(shot); });
    const auto distance = [&](const Drawable* drawable) {
        return (drawable->Position() - shot.view.eye).SquaredLength();
    };
    std::ranges::sort(drawables, [&](const Drawable* a, const Drawable* b) {
        return a->Order() != b->Order() ? a->Order() < b->Order() : distance(a) > distance(b);
    });
    if (shot.clear == CameraClear::Sky) AddHeavens(shot);  // moon, stars and clouds
    WholeEffects::Current().Begin();
    for (Drawable* drawable : drawables) {
        // Finds out whether the drawable's effects are kept apart from the others (stays_whole.h).
        WholeEffects::Current().GoOnWith(drawable->Object());
        Contain(drawable, [&] { drawable->Draw(shot); });
    }
    used.renderer.DrawRest(shot);
}

void DrawFrame(Studio& used) {
    const Vec2 screen = Screen::Size();
    if (prepareUi) Contain(nullptr, prepareUi);  // null: the code belongs to no component
    used.renderer.Begin(screen, settings);
    for (const WantedFrame& wanted : *wantedFrames) {
        if (!wanted.camera) continue;
        const Ref<RenderTexture> usualTarget = wanted.camera->Target();
        wanted.camera->SetTarget(wanted.picture);
        DrawShot(used, *wanted.camera);
        wanted.camera->SetTarget(usualTarget);
    }
    for (const Ref<Camera>& camera : Camera::AllActive()) DrawShot(used, *camera);
    std::erase_if(used.streets, [](const auto& entry) { return !entry.second.isWanted; });
    for (auto& [stage, street] : used.streets) street.isWanted = false;
    used.ui.Begin(screen);
    if (paintUi) Contain(nullptr, [&] { paintUi(used.ui); });
    const Ref<Camera> main = Camera::Main();
    used.renderer.Finish(used.ui, Environment::Current().vignette, main ? main->Grey() : 0,
                         main ? main->RadialBlur() : Vec2{});
}

int UsualRefreshes() { return Display::RefreshesPerFrame(Display::RefreshRate(), settings->frameRate); }

// For how many refreshes of the screen the next frame is shown. 0 if frames don't wait for the screen.
int RefreshesNow() {
    if (!settings->waitsForScreen) return 0;
    return Display::IsOpen() ? (*studio)->pace.Refreshes(UsualRefreshes()) : UsualRefreshes();
}

void ShowFrame(Studio& used) {
    // Measure takes a plain function, which can't capture `used`.
    used.times.Measure([] { DrawFrame(**studio); });
    const int refreshes = RefreshesNow(), rate = Display::RefreshRate();
    if (used.pace.WaitsForCard()) gl::Finish();
    const double drawnAt = SteadySeconds();
    used.window->Present(used.pace.Interval(refreshes));
    const double shownAt = SteadySeconds();
    const double sinceLast = shownAt - used.shownAt, waited = shownAt - drawnAt;  // seconds
    used.shownAt = shownAt;
    // Seconds times the refresh rate are refreshes.
    if (refreshes) used.pace.Note(sinceLast * rate, waited * rate, UsualRefreshes());
}

const FrameJob showFrame(FramePart::Draw, [] {
    if (Display::IsOpen()) ShowFrame(**studio);
    for (const WantedFrame& wanted : std::exchange(*wantedFrames, {})) Contain(nullptr, wanted.onDone);
});

// Pictures and sounds are loaded and freed all the time, and to get memory from the system for them takes
// longer than to draw them. So the process keeps the memory that it has freed. It also reserves `kRoom` at
// the start, which a thread gets from the system while the game loads.
void ReserveMemory() {
    constexpr int kMegabyte = 1 << 20;
    constexpr int kRoom = 256 * kMegabyte, kStep = 2 * kMegabyte;
    mallopt(M_MMAP_THRESHOLD, 32 * kMegabyte);  // smaller blocks come from the heap, which is kept
    mallopt(M_TRIM_THRESHOLD, 4 * kRoom);       // a free end of the heap is only returned from this size on
    // The next allocation makes the heap grow by `kRoom`. "volatile" keeps the compiler from removing it.
    mallopt(M_TOP_PAD, kRoom);
    void* const volatile first = std::malloc(kMegabyte);
    std::free(first);
    mallopt(M_TOP_PAD, kMegabyte);
    char* const room = static_cast<char*>(sbrk(0)) - kRoom;  // sbrk(0) is the end of the heap
    madvise(room, kRoom, MADV_HUGEPAGE);
    std::thread([room] {
        for (int done = 0; done < kRoom; done += kStep) madvise(room + done, kStep, MADV_POPULATE_WRITE);
    }).detach();
}

}  // namespace

void Display::Open(const std::string& title, Vec2 size, bool isFullScreen) {
    ReserveMemory();
    studio->reset();
    const auto sort = isFullScreen ? Window::Sort::FullScreen : Window::Sort::Framed;
    auto window = std::make_unique<Window>(title, ToInt(size.x), ToInt(size.y), sort);
    *studio = std::make_unique<Studio>(std::move(window), /*isShown=*/true);
    Screen::SetSize((*studio)->window->Size());
}

bool Display::IsOpen() { return studio.Exists() && *studio && (*studio)->isShown; }

std::vector<WindowEvent> Display::TakeEvents() {
    if (!studio.Exists() || !*studio) return {};
    Window& window = *(*studio)->window;
    std::vector<WindowEvent> events = window.TakeEvents();
    Screen::SetSize(window.Size());
    return events;
}

void Display::WaitForEvent(double seconds) { Window::WaitForEvent(seconds); }

bool Display::CatchMouse(bool isCaught) {
    // The mouse is caught while the player aims with it. Then more frames are shown (frame_pace.h).
    (*studio)->pace.SetHurry(isCaught && settings->hurriesToAim && !Window::MachineIsOnBattery());
    return (*studio)->window->CatchMouse(isCaught);
}

bool Display::SwitchFullScreen() { return (*studio)->window->SwitchFullScreen(); }

DisplaySettings& Display::Settings() { return *settings; }

int Display::RefreshRate() { return studio.Exists() && *studio ? (*studio)->window->RefreshRate() : 60; }

float Display::DotsPerInch() { return IsOpen() ? (*studio)->window->DotsPerInch() : 0; }

int Display::RefreshesPerFrame(int refreshRate, int frameRate) {
    constexpr float kTolerance = 0.05f;  // so that 59 and 119 Hz count as 60 and 120 Hz
    if (frameRate <= 0) return 1;
    return std::max(1, ToInt(static_cast<float>(refreshRate) / static_cast<float>(frameRate) + kTolerance));
}

double Display::ShortestFrame() {
    // Normally the screen keeps the pace. This time is a little shorter than the screen's, and only counts
    // where the driver doesn't wait for the screen.
    constexpr double kPartOfRefresh = 0.97;
    constexpr int kHighestRate = 240;  // frames a second
    if (const int refreshes = RefreshesNow()) return kPartOfRefresh * refreshes / RefreshRate();
    return 1.0 / (settings->frameRate > 0 ? settings->frameRate : kHighestRate);
}

Pixels Display::TakeScreenshot() {
    const Vec2 size = Screen::Size();
    const bool fits = *studio && ((*studio)->isShown || (*studio)->window->Size() == size);
    if (!fits) {
        studio->reset();
        auto window = std::make_unique<Window>("", ToInt(size.x), ToInt(size.y), Window::Sort::Hidden);
        *studio = std::make_unique<Studio>(std::move(window), /*isShown=*/false);
    }
    Studio& used = **studio;
    // In a window, the light of a stage's street may take several frames (see DrawShot). A screenshot needs
    // this light at once, so the window counts as hidden here.
    const bool wasShown = used.isShown;
    used.isShown = false;
    DrawFrame(used);
    used.isShown = wasShown;
    return used.renderer.Read();
}

void Display::Capture(const Ref<Camera>& camera, const Ref<RenderTexture>& picture,
                      std::function<void()> onDone) {
    wantedFrames->push_back({camera, picture, std::move(onDone)});
}

void Display::SetUiPreparation(void (*prepare)()) { prepareUi = prepare; }
void Display::SetUi(void (*paint)(Painter& painter)) { paintUi = paint; }

}  // namespace engine
