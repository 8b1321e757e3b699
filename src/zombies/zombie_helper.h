#pragma once

#include <string>
#include <utility>
#include "engine/math/vector.h"
#include "terms/appearance_type.h"
#include "terms/equipment_type.h"

namespace Orvale {

class ZombieBase;

// What each way to enter the battle means for a classic walker.
struct ZombieHelper {
    struct AppearInfo {
        engine::Vec3 boxSize;
        AnimAppearType appearType;
        bool updateCollider;  // its box follows the clip
    };
    static AppearInfo GetZombieAppearInfo(AppearanceType appType);

    // A classic walker's clips may carry his body away from his root.
    static engine::Vec3 FeetOf(ZombieBase& zombie);

    // The template of a row of ConfigEquipment; no path for one that has none.
    static std::pair<std::string, EquipmentType> GetEquipmentSourcePath(int equipId);

    struct ShadowInfo {
        engine::Vec3 position;
        bool show;
    };
    static ShadowInfo GetShadowInfo(AppearanceType appType) {
        return {{0, 0.05f, 0}, !GetZombieAppearInfo(appType).updateCollider};
    }
};

}  // namespace Orvale
