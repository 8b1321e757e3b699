#pragma once

#include <map>
#include <vector>

#include "engine/scene/component.h"
#include "guns/gun_anim_idx.h"

namespace engine {
class Visual;
}

namespace Orvale {

class GunController;

DESCRIBED_ENUM(HandEquipPos, int, LEFT_ARM = 0, LEFT_HAND = 1, RIGHT_ARM = 2, RIGHT_HAND = 3,
               LEFT_UPPER_ARM = 4, RIGHT_UPPER_ARM = 5)

// A component of the hands. It passes the events of their clips on to the gun, and puts gloves on. With
// OverideAnimation, code can fix the place of a part of the arms, whatever the clips do with that part.
class HandAnimEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // ---- Events of the clips
    // The first function starts no clip: after the seconds in `y`, the clip GunAnimIdx{x} counts as ended.
    void StartHandAnimationEvt(engine::Vec2 clipAndSeconds);
    void EndHandAnimationEvt(GunAnimIdx animIdx);
    // Lets the player fire again. Events always send a value, which means nothing here.
    void EnableShoting(engine::Value);

    void LoadHandSkin(int handID);  // an id of the gloves' table; does nothing for an unknown id

    void OverideAnimation(HandEquipPos part, engine::Vec3 position) { overrideAnimDic[part] = position; }
    void OverideAnimationRotation(HandEquipPos part, engine::Vec3 euler) {
        overrideAnimRotationDic[part] = euler;
    }
    void StopOverrideAnimation(HandEquipPos part) {
        overrideAnimDic.erase(part);
        overrideAnimRotationDic.erase(part);
    }
    void StopAllOverrideAnimation() {
        overrideAnimDic.clear();
        overrideAnimRotationDic.clear();
    }

private:
    void OnLateFrame() override;
    void PoseArmsForPair();  // moves two guns closer together while the player aims

    engine::Ref<GunController> gun;
    std::vector<engine::Ref<engine::Visual>> meshes;  // the meshes that take the material of the gloves
    std::vector<engine::Ref<engine::SceneObject>> equipPos;  // the parts of the arms, by HandEquipPos

    // The metres by which the right gun of a pair moves while the player aims. Sideways, the left gun moves
    // the other way.
    engine::Vec3 pairAtSights;
    // The local positions, and the local angles in degrees, that replace those of the clips.
    std::map<HandEquipPos, engine::Vec3> overrideAnimDic, overrideAnimRotationDic;
};

}  // namespace Orvale
