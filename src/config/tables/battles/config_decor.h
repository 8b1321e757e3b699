#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A festive decoration that an event puts into the scene of a battle. This table has no file, and no event
// fills it yet.
struct DecorRecord {
    DESCRIBED_RECORD()
    int decorID = 0;
    std::string decorName;  // "Tree" means the template "DataEvents/Tree"
    int mapID = 0;          // the scene
    std::string mapName;
    float posX = 0, posY = 0, posZ = 0;
};

class ConfigDecor : public VAzaveziru::GConfigDataTable<DecorRecord> {
public:
    DecorRecord* GetIDDecor(int decorID) const;  // returns the row with this id, despite the name
    std::vector<DecorRecord*> GetDecorByMapID(int mapID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
