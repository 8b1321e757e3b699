#pragma once

#include <string>
#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

class ZombieBase;

// Portals that swallow enemies and let them out elsewhere. No battle has any yet.
class TeleportBlocker : public ManualSingletonMono<TeleportBlocker> {
    DESCRIBED(engine::Component)
public:
    static bool IsProtectedZb(const ZombieBase&) { return false; }  // inside a portal

    void Init(std::vector<std::string> parts) { config = std::move(parts); }
    void ActivePortal() { Object().SetActive(true); }

private:
    std::vector<std::string> config;
};

}  // namespace Orvale
