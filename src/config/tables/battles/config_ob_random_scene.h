#pragma once

#include "config/config_data_table.h"
#include "engine/core/random.h"

namespace Orvale {

// A scene with which the game can open. This table has no file and is not used.
struct OBRandomSceneConfig {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";  // lines that begin with this text are skipped

    int tt = 0;  // the row's number
    std::string name;
};

class ConfigOBRandomScene : public VAzaveziru::GConfigDataTable<OBRandomSceneConfig> {
public:
    std::string GetRandomName();  // empty if the table has no rows

private:
    void OnDataLoaded() override;

    engine::RandomSource random{engine::Random::Bits()};  // gives the random numbers for GetRandomName only
};

}  // namespace Orvale
