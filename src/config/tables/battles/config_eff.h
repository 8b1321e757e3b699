#pragma once

#include "config/config_data_table.h"
#include "terms/effect_id.h"

namespace Orvale {

// A visual effect or a sound.
struct EffConfig {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;  // an EffectID
    std::string type;      // "eff" for a visual effect, "sound" for a sound
    std::string path;      // the template of the effect, or the file of the sound
    std::string des;       // a note for developers
    std::uint8_t num = 0;  // how many copies of a visual effect are created in advance
};

class ConfigEff : public VAzaveziru::GConfigDataTable<EffConfig> {
public:
    // Despite its name, this function finds the path by the effect's id. The path is empty if the table has
    // no such effect.
    std::string GetPathByName(EffectID id) const;
    const std::vector<EffConfig*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
