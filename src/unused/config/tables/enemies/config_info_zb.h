#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// A text about a kind of enemy with or without a hat and a shield.
struct InfoZBConfig {
    DESCRIBED_RECORD()
    std::uint8_t TypeZombie = 0;
    std::uint8_t HaveHat = 0;
    std::uint8_t HaveShield = 0;
    std::int16_t IdString = 0;
    std::string des;

    std::string keyFind;  // the first three one after another: "1201"

    void ParseData();
};

class ConfigInfoZB : public VAzaveziru::GConfigDataTable<InfoZBConfig> {
public:
    InfoZBConfig* GetConfigByKeyFind(std::string_view keyFind) const {
        return FindFirst([&](const auto& info) { return info.keyFind == keyFind; });
    }

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
