#include "battle/portals/teleport_blocker.h"

#include <algorithm>
#include <cstdint>

#include "battle/portals/portal.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/events/battle_events.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(TeleportBlocker, listPortal, ActivePortal)  // the function ActivePortal, not the list activePortal

bool TeleportBlocker::IsProtectedZb(const ZombieBase& zombie) {
    return instance() && std::ranges::any_of(instance()->activePortal,
                                             [&](const auto& portal) { return portal->IsProtected(zombie); });
}

void TeleportBlocker::Init(const std::vector<std::string>& fields) {
    const bool wantsAll = fields.size() <= BEGIN_PORTAL_INDEX;
    // The message is for whoever builds the map: its template lists no portals.
    if (wantsAll && listPortal.empty()) return engine::log::Error("CONFIG PORTAL FOR THIS MAP");
    std::vector<std::int64_t> wanted;
    for (std::size_t i = BEGIN_PORTAL_INDEX; i < fields.size(); ++i)
        if (const auto number = engine::ParseInt(fields[i]))
            wanted.push_back(*number);
        else
            engine::log::Error(engine::Format("\"{0}\" is not the number of a portal", fields[i]));

    activePortal.clear();
    for (int number = 0; const auto& portal : listPortal) {
        const bool isOn = IsOneOf(number, wanted) || wantsAll;
        ++number;
        portal->Object().SetActive(isOn);
        if (isOn) activePortal.emplace_back(portal)->Init();
    }
}

void TeleportBlocker::ActivePortal() {
    for (const auto& portal : activePortal) portal->ActivePortal();
}

void TeleportBlocker::OnEnable() { GameHub::Events().AddEventHandler<&TeleportBlocker::OnBattleEnd>(this); }
void TeleportBlocker::OnDisable() {
    GameHub::Events().RemoveEventHandler<&TeleportBlocker::OnBattleEnd>(this);
}

void TeleportBlocker::OnBattleEnd(const OnBattleEndEvent&) {
    for (const auto& portal : activePortal) portal->Reset();
}

}  // namespace Orvale
