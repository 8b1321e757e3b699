#pragma once

#include <string>
#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

class Portal;
class ZombieBase;
struct OnBattleEndEvent;

// The portals of a battle; the component blocks nothing. A battle has portals if the field `gift` of its row
// in ConfigBattle is "teleport:NAME". With "teleport:NAME:0:2" it only has the portals 0 and 2 of
// `listPortal`. This component is on the top object of the template "Teleport_NAME" in the bundle "Teleport".
class TeleportBlocker : public ManualSingletonMono<TeleportBlocker> {
    DESCRIBED(engine::Component)
public:
    // The first field of `gift` that is a portal's number.
    static constexpr std::size_t BEGIN_PORTAL_INDEX = 2;

    static bool IsProtectedZb(const ZombieBase& zombie);  // enemies inside a portal can't be hit
    void Init(const std::vector<std::string>& fields);    // the parts of `gift` between the colons
    void ActivePortal();                                  // starts the portals that Init has chosen

    std::vector<engine::Ref<Portal>> listPortal, activePortal;  // all portals, and those that Init has chosen

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnBattleEnd(const OnBattleEndEvent&);
};

}  // namespace Orvale
