#pragma once

namespace engine {

// From now on a crash says what it was and names the operations that were running, before the process ends.
void ReportCrashes();

}  // namespace engine
