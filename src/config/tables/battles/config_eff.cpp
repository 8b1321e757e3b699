#include "config/tables/battles/config_eff.h"

namespace Orvale {

DESCRIBE(EffConfig, id, type, path, des, num)
CONFIG_TABLE(ConfigEff)

void ConfigEff::OnDataLoaded() { RebuildIndexField("id"); }

std::string ConfigEff::GetPathByName(EffectID id) const {
    const EffConfig* effect = FindRecordByIndex("id", static_cast<std::uint16_t>(id));
    return effect ? effect->path : "";
}

}  // namespace Orvale
