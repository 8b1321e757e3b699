#pragma once

#include <cxxabi.h>
#include <dlfcn.h>
#include <elf.h>
#include <execinfo.h>
#include <link.h>
#include <pthread.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <ctime>
#include <map>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/frame_loop.h"
#include "engine/math/numbers.h"
#include "engine/render/gl.h"

namespace Orvale::bench {

// Times each frame of the game, whoever drives it. A second thread looks every other millisecond what a long
// one is doing: it sends the game's thread a signal, whose handler notes the calls that it came through.
class FrameWatch {
public:
    static constexpr double kLong = 33;  // ms

    struct Frame {
        // On a machine with nothing else to do: the processor time of the game's own thread, and an eighth of
        // what the threads of a software rasteriser take.
        double quietMs = 0;
        std::string doing;  // in a long one
    };

    // From the thread of the game.
    static void Begin() {
        void* load[1];
        backtrace(load, 1);  // brings its library, which a signal's handler can't
        struct sigaction action {};
        action.sa_handler = [](int) { NoteCalls(); };
        action.sa_flags = SA_RESTART;
        sigaction(SIGPROF, &action, nullptr);
        static std::jthread watchdog([game = pthread_self()](const std::stop_token& end) {
            while (!end.stop_requested()) {
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
                if (isRunning && ElapsedMs() > kLong / 4) pthread_kill(game, SIGPROF);
            }
        });
        EndFrame();
        isRunning = true;
    }

    static std::vector<Frame> Take() { return std::exchange(frames, {}); }  // those since the last look

    static void EndFrame() {
        if (engine::gl::Context()) engine::gl::Finish();  // else a later frame pays for this one's picture
        const double all = ProcessorMs(CLOCK_PROCESS_CPUTIME_ID), own = ProcessorMs(CLOCK_THREAD_CPUTIME_ID);
        const double ownTime = own - ownBefore, others = all - allBefore - ownTime;
        const bool wasRunning = isRunning.exchange(false);  // what follows is not the game's
        if (wasRunning) {
            const double quiet = ownTime + others / 8;
            frames.push_back({quiet, quiet > kLong ? Doing(others / 8 / quiet) : ""});
        }
        samples = 0;
        isRunning = wasRunning;
        allBefore = ProcessorMs(CLOCK_PROCESS_CPUTIME_ID);
        ownBefore = ProcessorMs(CLOCK_THREAD_CPUTIME_ID);
        frameBegan = std::chrono::steady_clock::now();
    }

private:
    static constexpr int kMost = 256;
    struct Sample {
        void* calls[64];
        int count;
    };

    static double ProcessorMs(clockid_t clock) {
        timespec time;
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
    }
    static double ElapsedMs() {
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - frameBegan.load())
            .count();
    }

    static void NoteCalls() {
        if (samples == kMost) return;
        Sample& sample = noted[samples];
        sample.count = backtrace(sample.calls, std::size(sample.calls));
        samples = samples + 1;
    }

    // In the game or the engine; none for what lies between two exported functions.
    static std::string NameOf(void* call) {
        Dl_info info;
        const ElfW(Sym)* symbol = nullptr;
        if (!dladdr1(call, &info, reinterpret_cast<void**>(const_cast<ElfW(Sym)**>(&symbol)), RTLD_DL_SYMENT))
            return "";
        if (std::string_view(info.dli_fname).ends_with("_dri.so")) return "graphics driver";
        if (!symbol || !info.dli_sname ||
            static_cast<char*>(call) > static_cast<char*>(info.dli_saddr) + symbol->st_size)
            return "";
        int failed = 0;
        char* whole = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &failed);
        std::string name = failed ? "" : whole;
        std::free(whole);
        name = name.substr(0, name.find('('));
        for (const std::string_view space : {"engine::", "Orvale::"})
            if (name.starts_with(space)) return name.substr(space.size());
        return "";
    }

    // The innermost calls of ours, with the share of time that each had.
    static std::string Doing(double byOthers) {
        std::map<std::string, int> times;
        for (int i = 0; i < samples; ++i) {
            std::string inner, last;
            for (int call = 0, found = 0; call < noted[i].count && found < 2; ++call) {
                const std::string name = NameOf(noted[i].calls[call]);
                if (name.empty() || name == last) continue;
                inner = found++ ? name + " > " + inner : name;
                last = name;
            }
            ++times[inner];
        }
        std::vector<std::pair<std::string, int>> most(times.begin(), times.end());
        std::ranges::sort(most, std::greater(), &std::pair<std::string, int>::second);
        std::string text;
        if (byOthers > 0.5) text = "other threads " + std::to_string(engine::ToInt(100 * byOthers)) + " %  ";
        for (const auto& [calls, count] : most)
            if (5 * count >= samples) text += calls + " " + std::to_string(100 * count / samples) + " %  ";
        return text;
    }

    static inline std::vector<Frame> frames;
    static inline std::atomic<bool> isRunning;
    static inline std::atomic<std::chrono::steady_clock::time_point> frameBegan;
    static inline double allBefore = 0, ownBefore = 0;
    static inline Sample noted[kMost];
    static inline volatile int samples = 0;
};

// Comes after the engine's own: a frame lasts from one picture in the window to the next.
inline const engine::FrameJob endFrame(engine::FramePart::Draw, [] { FrameWatch::EndFrame(); });

}  // namespace Orvale::bench
