#include "engine/host/application.h"

#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>

#include <cstdlib>
#include <cstring>

namespace engine {

std::string Application::SystemLanguage() {
    if (*pretendedLanguage) return **pretendedLanguage;
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        const std::size_t languageSize = std::strcspn(value, ".@");  // leaves ".UTF-8" and "@euro" out
        return std::string(value, languageSize);
    }
    return {};
}

bool Application::IsNetworkReachable() {
    if (*pretendedReachability) return **pretendedReachability;
    ifaddrs* connections = nullptr;
    const bool hasFailed = getifaddrs(&connections) != 0;
    if (hasFailed) return false;
    bool isReachable = false;
    for (const ifaddrs* connection = connections; connection; connection = connection->ifa_next) {
        const bool isUp = connection->ifa_flags & IFF_RUNNING;
        const bool leadsToOtherMachines = !(connection->ifa_flags & IFF_LOOPBACK);
        if (isUp && leadsToOtherMachines) isReachable = true;
    }
    freeifaddrs(connections);
    return isReachable;
}

std::int64_t Application::FreeMemory() { return static_cast<std::int64_t>(mallinfo2().fordblks); }

}  // namespace engine
