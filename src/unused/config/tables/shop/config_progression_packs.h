#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigProgressionPacksRecord {
    DESCRIBED_RECORD()
    std::string id;
    float price = 0;
    std::string fakePrice;
    std::uint8_t purchaseId = 0;
    std::string bonus;
    std::string packType;
};

// Packs that grow with the player. No file comes with them.
class ConfigProgressionPacks : public VAzaveziru::GConfigDataTable<ConfigProgressionPacksRecord> {};

}  // namespace Orvale
