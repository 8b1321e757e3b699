#pragma once

#include <string_view>

namespace engine {

// From now on a crash says what it was and names the operations that were running, before the process ends.
void ReportCrashes();

// What it says besides, from now on.
void SetCrashNotes(std::string_view text);

}  // namespace engine
