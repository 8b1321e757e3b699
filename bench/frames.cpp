// How evenly the frames of the shown game come: the middle one, the 99th of 100, the longest, and what that
// did. After a load none should last over 33 ms, in a load none over 100. Times are those of a quiet machine.
//
// `bench_frames missions`, `crowd` or `screens` measures these alone. With options it is the game itself, as
// `./play` starts it, and lists its long frames in the end: `bench_frames --script tours/store.txt`.
#include <cstdio>

#include "bench/frame_watch.h"
#include "bench/game_run.h"
#include "debug/look/screen_samples.h"
#include "engine/host/host.h"
#include "engine/text/format.h"

using namespace Orvale;
using bench::FrameWatch;

namespace {

constexpr engine::Vec2 kWindow{1280, 720};

void Print(const std::string& name) {
    std::vector<FrameWatch::Frame> frames = FrameWatch::Take();
    std::ranges::sort(frames, {}, &FrameWatch::Frame::quietMs);
    const FrameWatch::Frame& longest = frames.back();
    std::printf("%-40s %6.1f %6.1f %6.1f  %s\n", name.c_str(), frames[frames.size() / 2].quietMs,
                frames[frames.size() * 99 / 100].quietMs, longest.quietMs, longest.doing.c_str());
    std::fflush(stdout);
}

int PlayAsHost(int count, char** arguments) {
    const int result = engine::WindowHost("Orvale").Run(count, arguments);
    int number = 0;
    for (const FrameWatch::Frame& frame : FrameWatch::Take())
        if (++number; frame.quietMs > FrameWatch::kLong)
            std::printf("frame %5d: %6.1f ms  %s\n", number, frame.quietMs, frame.doing.c_str());
    return result;
}

void Fight(bench::GameRun& game, float seconds) {
    CheatManager::instance()->SetIsImmortal(true);
    CheatManager::instance()->SetBotFights(true);
    game.Run(seconds);
}

void PlayMissions() {
    bench::GameRun game("mission11", "{}", kWindow);
    game.Run(2);
    Print("start, and the map");
    constexpr int kBoss = 25;
    for (const int mission : {11, 12, 13, 14, 32, kBoss}) {  // the five places
        game.LoadBattle(mission);
        const std::string name =
            engine::Format("{0}, mission {1}", engine::ToText(DSystem::instance()->curSceneID), mission);
        Print("load of " + name);
        Fight(game, mission == kBoss ? 10 : 6);
        Print(name);
        game.LoadMap();
        Print("load of the map");
        game.Run(1);
        Print("map");
    }
}

void PlayCrowd() {
    bench::GameRun game("mission11", "{}", kWindow);
    game.Run(1);
    game.EquipSkills("YokaiStrength:100:1:1|Devotion:100:1:3|ZeroGravity:100:1:5|fireworkdamage:0.1:1");
    game.LoadCrowd(11, 60);
    game.Run(3);
    FrameWatch::Take();
    for (int part = 0; part < 12; ++part) {
        bench::GameRun::KeepAlive();
        Fight(game, 0.5f);
    }
    Print("60 enemies under four skills");
}

// Each on its own, for as long as it takes to fly in.
void OpenScreens() {
    engine::FrameLoop::Start(1);
    engine::Display::Open("Benchmark", kWindow);
    Look::LoadTextsOf("EN");
    for (const std::string& path : Look::DrawnScreens()) {
        const auto screen = Look::ShowSample(path, Look::SamplesOf(path).front());
        for (int frame = 0; frame < 10; ++frame) engine::FrameLoop::Step(bench::GameRun::kFrame);
        Print(path);
        screen->DestroyNow();
    }
    engine::FrameLoop::End();
}

}  // namespace

int main(int count, char** arguments) {
    FrameWatch::Begin();
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    if (wanted.starts_with("--")) return PlayAsHost(count, arguments);
    std::printf("%-40s %6s %6s %6s  %s\n", "ms", "middle", "99th", "longest", "which did");
    for (const auto& [name, play] :
         {std::pair{"missions", &PlayMissions}, {"crowd", &PlayCrowd}, {"screens", &OpenScreens}})
        if (wanted.empty() || wanted == name) play();
}
