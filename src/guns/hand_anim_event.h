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

// On the hands: passes the events of their clips on to the gun, puts gloves on, and lets code hold a part of
// them against the clips.
class HandAnimEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartHandAnimationEvt(engine::Vec2 clipAndSeconds);
    void EndHandAnimationEvt(GunAnimIdx animIdx);
    void EnableShoting(engine::Value);

    void LoadHandSkin(int handID);

    void OverideAnimation(HandEquipPos part, engine::Vec3 position) { overrideAnimDic[part] = position; }
    void OverideAnimationRotation(HandEquipPos part, engine::Vec3 euler) {
        overrideAnimRotationDic[part] = euler;
    }
    void StopOverrideAnimation(HandEquipPos part) {
        overrideAnimDic.erase(part), overrideAnimRotationDic.erase(part);
    }
    void StopAllOverrideAnimation() { overrideAnimDic.clear(), overrideAnimRotationDic.clear(); }

private:
    void OnLateFrame() override;
    void PoseArmsForPair();

    engine::Ref<GunController> gun;
    std::vector<engine::Ref<engine::Visual>> meshes;         // that gloves give their material
    std::vector<engine::Ref<engine::SceneObject>> equipPos;  // by HandEquipPos

    engine::Vec3 pairAtSights;  // how far the right one of two guns moves; the left one mirrors it
    std::map<HandEquipPos, engine::Vec3> overrideAnimDic, overrideAnimRotationDic;
};

}  // namespace Orvale
