#pragma once

#include <string>
#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

class Portal;
class ZombieBase;
struct OnBattleEndEvent;

// The portals of a battle whose `gift` reads "teleport:NAME", or "teleport:NAME:0:2" for some of them. It is
// the top of the template "Teleport_NAME" in the bundle "Teleport".
class TeleportBlocker : public ManualSingletonMono<TeleportBlocker> {
    DESCRIBED(engine::Component)
public:
    static constexpr std::size_t BEGIN_PORTAL_INDEX = 2;

    static bool IsProtectedZb(const ZombieBase& zombie);  // inside a portal, where nothing hits him
    void Init(const std::vector<std::string>& fields);
    void ActivePortal();

    std::vector<engine::Ref<Portal>> listPortal, activePortal;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnBattleEnd(const OnBattleEndEvent&);
};

}  // namespace Orvale
