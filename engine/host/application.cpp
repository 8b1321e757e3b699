#include "engine/host/application.h"

#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>

#include <cstdlib>
#include <cstring>

namespace engine {

std::string Application::SystemLanguage() {
    if (*pretendedLanguage) return **pretendedLanguage;
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value)
            return std::string(value, std::strcspn(value, ".@"));
    return {};
}

bool Application::IsNetworkReachable() {
    if (*pretendedReachability) return **pretendedReachability;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all)) return false;
    bool isUp = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next)
        isUp |= (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    freeifaddrs(all);
    return isUp;
}

std::int64_t Application::FreeMemory() { return static_cast<std::int64_t>(mallinfo2().fordblks); }

}  // namespace engine
