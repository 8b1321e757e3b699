#include "config/tables/guns/config_skin_collection.h"

namespace Orvale {

DESCRIBE(ConfigSkinCollectionRecord, ID, Bonus, NameLocalize, Skin1, Skin2, Skin3, Skin4, Skin5, Skin6, Skin7,
         Skin8)
CONFIG_TABLE(ConfigSkinCollection)

void ConfigSkinCollectionRecord::ParseData() {
    SkinRequired = {Skin1, Skin2, Skin3, Skin4, Skin5, Skin6, Skin7, Skin8};
    std::erase(SkinRequired, "");
}

void ConfigSkinCollection::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

}  // namespace Orvale
