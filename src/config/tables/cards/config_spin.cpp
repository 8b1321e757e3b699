#include "config/tables/cards/config_spin.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ConfigSpinRecord, id, name, killtrak, btnsprite, textcolor, textcolordis, extend)
CONFIG_TABLE(ConfigSpin)

void ConfigSpinRecord::ParseData() {
    for (const std::string& setting : engine::Split(extend, "|")) {
        const std::vector<std::string> parts = engine::Split(setting, ":");
        if (parts.size() < 2 || parts[0] != "mission") continue;
        const auto mission = engine::ParseInt(parts[1]);
        if (!mission) throw engine::Error("\"" + parts[1] + "\" is not a mission");
        unlockmission = *mission;
    }
}

ConfigSpinRecord* ConfigSpin::GetConfigById(int id) const {
    return FindFirst([&](const auto& spin) { return spin.id == id; });
}

}  // namespace Orvale
