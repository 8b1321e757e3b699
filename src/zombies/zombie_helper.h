#pragma once

#include <string>
#include <utility>
#include "engine/math/vector.h"
#include "terms/appearance_type.h"
#include "terms/equipment_type.h"

namespace Orvale {

class ZombieBase;

// Tables for the classic enemies (src/zombies/classic): how each entrance looks, and where their gear is
// found.
struct ZombieHelper {
    struct AppearInfo {
        engine::Vec3 boxSize;       // metres; shots are tested against this box first
        AnimAppearType appearType;  // the clip
        bool updateCollider;        // whether the box follows the body while the clip moves it
    };
    static AppearInfo GetZombieAppearInfo(AppearanceType appType);

    // Where the feet are. A clip may carry the body of a classic walker away from his object's position.
    static engine::Vec3 FeetOf(ZombieBase& zombie);

    // The path of the template for a row of ConfigEquipment, or an empty path if there is none.
    static std::pair<std::string, EquipmentType> GetEquipmentSourcePath(int equipId);

    struct ShadowInfo {
        engine::Vec3 position;  // below the enemy
        bool show;              // whether the shadow shows at once; not if the clip carries the body away
    };
    static ShadowInfo GetShadowInfo(AppearanceType appType) {
        return {{0, 0.05f, 0}, !GetZombieAppearInfo(appType).updateCollider};
    }
};

}  // namespace Orvale
