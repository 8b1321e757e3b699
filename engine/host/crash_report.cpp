#include "engine/host/crash_report.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <initializer_list>

namespace engine {

namespace {

constexpr int kDeepestCall = 40;
constexpr unsigned kSecondsToReport = 3;

// A crash may come while they are written: one of the two is always whole.
struct CrashNotes {
    char text[16'384];
    std::size_t length;
};
CrashNotes crashNotes[2];
std::atomic<int> currentNotes = 0;

void PrintCall(void* address) {
    Dl_info found{};
    if (!dladdr(address, &found)) return;
    const char* name = found.dli_sname ? abi::__cxa_demangle(found.dli_sname, nullptr, nullptr, nullptr) : "";
    dprintf(STDERR_FILENO, "    %.150s  %s+%#tx\n", name ? name : found.dli_sname, basename(found.dli_fname),
            static_cast<char*>(address) - static_cast<char*>(found.dli_fbase));
}

// Finding the names takes memory, which may be what is broken: the alarm ends a report that hangs.
[[maybe_unused]] void OnCrash(int signal) {
    alarm(kSecondsToReport);
    const CrashNotes& notes = crashNotes[currentNotes];
    [[maybe_unused]] const auto written = write(STDERR_FILENO, notes.text, notes.length);
    dprintf(STDERR_FILENO, "The game has crashed (%s) in\n", strsignal(signal));
    void* calls[kDeepestCall];
    const int count = backtrace(calls, kDeepestCall);
    for (int i = 2; i < count; ++i) PrintCall(calls[i]);  // without this and the system's part
    raise(signal);
}

}  // namespace

void SetCrashNotes(std::string_view text) {
    const int next = 1 - currentNotes;
    CrashNotes& notes = crashNotes[next];
    notes.length = std::min(text.size(), sizeof notes.text);
    std::copy_n(text.data(), notes.length, notes.text);
    currentNotes = next;
}

void ReportCrashes() {
#ifndef __SANITIZE_ADDRESS__    // which tells more
    static char room[1 << 17];  // for a stack that has run over
    const stack_t stack{.ss_sp = room, .ss_size = sizeof room};
    sigaltstack(&stack, nullptr);
    struct sigaction action {};
    action.sa_handler = OnCrash;
    action.sa_flags = SA_ONSTACK | SA_RESETHAND;
    for (const int signal : {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT}) sigaction(signal, &action, nullptr);
#endif
}

}  // namespace engine
