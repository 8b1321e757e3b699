#include "battle/level/teleport_blocker.h"

#include <algorithm>
#include <span>

#include "battle/props/portal.h"
#include "core/event_manager.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"

namespace Orvale {

DESCRIBE(TeleportBlocker, listPortal, ActivePortal)

bool TeleportBlocker::IsProtectedZb(const ZombieBase& zombie) {
    return instance() && std::ranges::any_of(instance()->activePortal,
                                             [&](const auto& portal) { return portal->IsProtected(zombie); });
}

void TeleportBlocker::Init(const std::vector<std::string>& fields) {
    if (listPortal.empty()) return engine::log::Error("CONFIG PORTAL FOR THIS MAP");
    const auto wanted = std::span(fields).subspan(std::min(BEGIN_PORTAL_INDEX, fields.size()));
    activePortal.clear();
    for (int number = 0; const auto& portal : listPortal) {
        const auto isThis = [number = number++](const std::string& field) {
            return engine::ParseInt(field) == number;
        };
        const bool isOn = wanted.empty() || std::ranges::any_of(wanted, isThis);
        portal->Object().SetActive(isOn);
        if (isOn) activePortal.emplace_back(portal)->Init();
    }
}

void TeleportBlocker::ActivePortal() {
    for (const auto& portal : activePortal) portal->ActivePortal();
}

void TeleportBlocker::OnEnable() { DSystem::Events().AddEventHandler<&TeleportBlocker::OnBattleEnd>(this); }
void TeleportBlocker::OnDisable() {
    DSystem::Events().RemoveEventHandler<&TeleportBlocker::OnBattleEnd>(this);
}

void TeleportBlocker::OnBattleEnd(const OnBattleEndEvent&) {
    for (const auto& portal : activePortal) portal->Reset();
}

}  // namespace Orvale
