#include <gtest/gtest.h>

#include "engine/host/crash_report.h"

// The graphics driver leaks a little at its end. To be told apart from leaks of ours it must still be loaded
// when they are looked for, so nothing is unloaded here.
extern "C" int dlclose(void*) { return 0; }
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\n"; }

int main(int count, char** arguments) {
    engine::ReportCrashes();
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
