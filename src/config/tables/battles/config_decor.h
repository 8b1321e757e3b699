#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DecorRecord {
    DESCRIBED_RECORD()
    int decorID = 0;
    std::string decorName;
    int mapID = 0;
    std::string mapName;
    float posX = 0, posY = 0, posZ = 0;
};

// Festive things that events put into battle scenes. No file comes with it.
class ConfigDecor : public VAzaveziru::GConfigDataTable<DecorRecord> {
public:
    DecorRecord* GetIDDecor(int decorID) const;
    std::vector<DecorRecord*> GetDecorByMapID(int mapID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
