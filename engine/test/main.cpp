#include <gtest/gtest.h>

#include "engine/host/crash_report.h"

// The graphics driver leaks a little memory when it ends. The leak checker ignores that by the name of the
// driver's library, which it only knows while the library is loaded. So dlclose unloads nothing in tests.
extern "C" int dlclose(void*) { return 0; }
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\n"; }

int main(int count, char** arguments) {
    engine::ReportCrashes();
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
