#pragma once

#include "config/config_data_table.h"
#include "engine/core/random.h"

namespace Orvale {

struct OBRandomSceneConfig {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int tt = 0;
    std::string name;
};

// Scenes to open the game with, one of them at random. No file comes with it.
class ConfigOBRandomScene : public VAzaveziru::GConfigDataTable<OBRandomSceneConfig> {
public:
    std::string GetRandomName();  // empty without any

private:
    void OnDataLoaded() override;

    engine::RandomSource random{engine::Random::Bits()};
};

}  // namespace Orvale
