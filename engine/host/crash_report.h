#pragma once

#include <string_view>

namespace engine {

// From now on a crash writes a report to standard error before the process ends. It names the kind of crash
// and the functions that were running.
void ReportCrashes();

// Adds this text to the report of a later crash, in place of the text set before.
void SetCrashNotes(std::string_view text);

}  // namespace engine
