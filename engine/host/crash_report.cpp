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

constexpr int kDeepestCall = 40;          // how many nested calls a report lists at most
constexpr unsigned kSecondsToReport = 3;  // then the process ends, even if the report is not complete

struct CrashNotes {
    char text[16'384];
    std::size_t length;
};
// SetCrashNotes writes into the notes that are not current. So the current ones are complete at any moment at
// which a crash may come.
CrashNotes crashNotes[2];
std::atomic<int> currentNotes = 0;  // 0 or 1

constexpr int kCrashSignals[] = {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT};

// Writes to standard error, and needs neither new memory nor a lock for it.
void PrintPlainly(std::string_view text) {
    [[maybe_unused]] const auto written = write(STDERR_FILENO, text.data(), text.size());
}

// Prints " libgame.so+0x1234", the file and the place in it. For code that is in no file it
// prints only the address.
void PrintPlace(void* address) {
    dl_find_object found{};
    const bool isKnown = _dl_find_object(address, &found) == 0;
    const std::uintptr_t fileBegins = isKnown ? found.dlfo_link_map->l_addr : 0;
    const std::uintptr_t place = reinterpret_cast<std::uintptr_t>(address) - fileBegins;
    PrintPlainly(" ");
    if (isKnown) {
        const std::string_view file = found.dlfo_link_map->l_name;  // empty for the program itself
        PrintPlainly(file.empty() ? program_invocation_short_name : file.substr(file.rfind('/') + 1));
        PrintPlainly("+");
    }
    constexpr int kHexadecimal = 16;
    char digits[16];
    const char* end = std::to_chars(digits, std::end(digits), place, kHexadecimal).ptr;
    PrintPlainly("0x");
    PrintPlainly({digits, end});
}

// Prints a line with the function's name. Code without a name gets an empty one.
void PrintCall(void* address) {
    Dl_info found{};
    if (!dladdr(address, &found)) return;
    const char* name = found.dli_sname ? abi::__cxa_demangle(found.dli_sname, nullptr, nullptr, nullptr) : "";
    if (!name) name = found.dli_sname;  // the name of a C function can't be demangled
    dprintf(STDERR_FILENO, "    %.150s  %s+%#tx\n", name, basename(found.dli_fname),
            static_cast<char*>(address) - static_cast<char*>(found.dli_fbase));
}

// After a crash, the memory may be damaged, and the code that has crashed may hold a lock. So the report
// begins with what needs neither new memory nor locks. The functions' names come last, because finding them
// needs both. If that hangs, the alarm ends the process.
[[maybe_unused]] void OnCrash(int signal) {  // unused with the address sanitizer; see ReportCrashes
    alarm(kSecondsToReport);
    // A crash in this function ends the process at once.
    for (const int other : kCrashSignals) std::signal(other, SIG_DFL);
    PrintPlainly("The game has crashed (SIG");
    PrintPlainly(sigabbrev_np(signal));
    PrintPlainly(") at");
    void* calls[kDeepestCall];
    const int count = backtrace(calls, kDeepestCall);
    constexpr int kOurs = 2;  // the first calls are this function and the system's call of it
    for (int i = kOurs; i < count; ++i) PrintPlace(calls[i]);
    PrintPlainly("\n");
    const CrashNotes& notes = crashNotes[currentNotes];
    PrintPlainly({notes.text, notes.length});
    PrintPlainly("It was in\n");
    for (int i = kOurs; i < count; ++i) PrintCall(calls[i]);
    raise(signal);  // ends the process, because the signal has its default effect again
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
#ifndef __SANITIZE_ADDRESS__  // the address sanitizer has a better report of its own
    // OnCrash needs a stack of its own, because a stack overflow may have caused the crash.
    static char room[1 << 17];
    const stack_t stack{.ss_sp = room, .ss_size = sizeof room};
    sigaltstack(&stack, nullptr);
    struct sigaction action {};
    action.sa_handler = OnCrash;
    action.sa_flags = SA_ONSTACK;
    for (const int signal : kCrashSignals) sigaction(signal, &action, nullptr);
    // The first call of `backtrace` loads a library, and that needs memory. So it comes now,
    // and not in OnCrash.
    void* call;
    backtrace(&call, 1);
#endif
}

}  // namespace engine
