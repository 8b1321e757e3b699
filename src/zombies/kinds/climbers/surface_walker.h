#pragma once

#include <string>
#include <vector>

#include "engine/navigation/navigation_link.h"
#include "zombies/behaviours/zombie_normal_new_jump.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// Crawls over floors, walls and ceilings along the route of its action text, "x,y,z|x,y,z", and jumps where a
// link joins two of them.
class SurfaceWalker : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    enum class MyState { None, OnNavmesh, Jump, Hanging, Attack };

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    virtual void SetMyState(MyState state);

    void SetAction(const std::string& strAction) override;
    Vec3 GetDestination() override;
    void UpdateDestination() override;
    void UpdateIsTargetReached() override;
    void SetAgentEnable(bool value) override;
    void SetAgentQuality(engine::Avoidance) override {}  // on a post there is no room to make way
    void UpdateRotation() override {}
    void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY) override;
    bool CanThrowUp() override { return false; }

    // The clip of `seconds` is in the air between two of its moments, and is stretched to a fall under
    // `gravity`.
    void JumpTo(Vec3 place, const engine::Rotation& turn, engine::Vec2 moments, float seconds, float gravity);
    const engine::SceneObject& LandingOfLink() const;
    void JumpEnd();

    MyState myState = MyState::None;
    engine::Ref<ZombieNormalNewJump> jump;
    std::vector<Vec3> Destinations;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    virtual void UpdateMyState();  // these two only while it lives
    virtual void LateUpdateMyState();

    void EndRouteAtPlayer();
    void ResetCache();

private:
    engine::NavigationFilter Surfaces() const;
    void UpdateNavMeshLink();
    void StandOnSurface();

    engine::Ref<engine::NavigationLink> navMeshLink;  // the last one jumped
    Vec3 _cacheAxis, _currentVelocity;  // the surface's up, and the heading that it is turning to
    engine::Rotation _currentRotate;
    float _currentSpeedToRotate = 0;
};

}  // namespace Orvale
