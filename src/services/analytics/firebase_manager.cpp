#include "services/analytics/firebase_manager.h"

#include <cstdlib>

#include "core/build_info.h"
#include "engine/services/analytics.h"

namespace Orvale {

void FirebaseManager::Init() {
    isReady = true;
    const char* const file = std::getenv("ORVALE_EVENTS");
    if (file && BuildInfo::AllowsCheats()) engine::Analytics::Current().journal = file;
}

}  // namespace Orvale
