#include "core/c_debug.h"

#include "engine/core/log.h"
#include "game/d_system.h"

namespace Orvale {

void CDebug::Warning(std::string_view message) {
    const auto& system = DSystem::instance();
    if (system && system->isUseCheat) engine::log::Warning(message);
}

}  // namespace Orvale
