#include <gtest/gtest.h>

#include "engine/host/crash_report.h"

// The graphics driver leaks a little memory when it ends. The leak checker is told to ignore the driver's
// library by its name, but knows this name only while the library is loaded. So dlclose unloads nothing here.
extern "C" int dlclose(void*) { return 0; }
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\n"; }

int main(int count, char** arguments) {
    engine::ReportCrashes();
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
