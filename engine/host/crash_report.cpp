#include "engine/host/crash_report.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <link.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <string_view>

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

constexpr int kCrashSignals[] = {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT};

void PrintPlainly(std::string_view text) {
    [[maybe_unused]] const auto written = write(STDERR_FILENO, text.data(), text.size());
}

// " libgame.so+0x1234", or the address itself where there is no such file.
void PrintPlace(void* address) {
    dl_find_object found{};
    const bool isKnown = _dl_find_object(address, &found) == 0;
    const auto place =
        reinterpret_cast<std::uintptr_t>(address) - (isKnown ? found.dlfo_link_map->l_addr : 0);
    PrintPlainly(" ");
    if (isKnown) {
        const std::string_view file = found.dlfo_link_map->l_name;
        PrintPlainly(file.empty() ? program_invocation_short_name : file.substr(file.rfind('/') + 1));
        PrintPlainly("+");
    }
    char digits[16];
    PrintPlainly("0x");
    PrintPlainly({digits, std::to_chars(digits, std::end(digits), place, 16).ptr});
}

void PrintCall(void* address) {
    Dl_info found{};
    if (!dladdr(address, &found)) return;
    const char* name = found.dli_sname ? abi::__cxa_demangle(found.dli_sname, nullptr, nullptr, nullptr) : "";
    dprintf(STDERR_FILENO, "    %.150s  %s+%#tx\n", name ? name : found.dli_sname, basename(found.dli_fname),
            static_cast<char*>(address) - static_cast<char*>(found.dli_fbase));
}

// It begins with what takes neither memory nor a lock, as these may be broken, or held by whoever has
// crashed. Finding the names takes both: the alarm ends a report that hangs.
[[maybe_unused]] void OnCrash(int signal) {
    alarm(kSecondsToReport);
    for (const int other : kCrashSignals) std::signal(other, SIG_DFL);  // no report on the report
    PrintPlainly("The game has crashed (SIG");
    PrintPlainly(sigabbrev_np(signal));
    PrintPlainly(") at");
    void* calls[kDeepestCall];
    const int count = backtrace(calls, kDeepestCall);
    constexpr int kOurs = 2;  // this and the system's part
    for (int i = kOurs; i < count; ++i) PrintPlace(calls[i]);
    PrintPlainly("\n");
    const CrashNotes& notes = crashNotes[currentNotes];
    PrintPlainly({notes.text, notes.length});
    PrintPlainly("It was in\n");
    for (int i = kOurs; i < count; ++i) PrintCall(calls[i]);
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
    action.sa_flags = SA_ONSTACK;
    for (const int signal : kCrashSignals) sigaction(signal, &action, nullptr);
    void* call;
    backtrace(&call, 1);  // the first one loads a library
#endif
}

}  // namespace engine
