#pragma once

#include <string>
#include <vector>

#include "engine/navigation/navigation_link.h"
#include "zombies/behaviours/zombie_normal_new_jump.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// The base class of the climbers: spider, gecko and beetle. They crawl over floors, walls and ceilings. Their
// route comes from the mission's column `strAction`, as a list of points "x,y,z|x,y,z". Where the navigation
// mesh has a link between two surfaces, they jump from one to the other.
class SurfaceWalker : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    // OnNavmesh means that the enemy crawls or stands on a surface. Hanging is for the spider on its thread.
    // The spider never has the state `Attack`, because it attacks in the other states.
    enum class MyState { None, OnNavmesh, Jump, Hanging, Attack };

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    virtual void SetMyState(MyState state);

    void SetAction(const std::string& strAction) override;
    Vec3 GetDestination() override;
    void UpdateDestination() override;
    void UpdateIsTargetReached() override;
    void SetAgentEnable(bool value) override;
    // Climbers never make way for each other, because a narrow post has no room for it.
    void SetAgentQuality(engine::Avoidance) override {}
    void UpdateRotation() override {}  // StandOnSurface turns the body
    void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY) override;
    bool CanThrowUp() override { return false; }  // no skill throws a climber into the air

    // Jumps while a clip plays. `seconds` is the length of the clip, and `moments` are the parts of the clip
    // at which the enemy takes off and lands. Between these moments the clip plays so fast that the flight
    // takes as long as a fall over the same distance. A larger `gravity` (metres per second squared) makes
    // the flight shorter.
    void JumpTo(Vec3 place, const engine::Rotation& turn, engine::Vec2 moments, float seconds, float gravity);
    const engine::SceneObject& LandingOfLink() const;  // the end of the link on which the jump lands
    void JumpEnd();                                    // the enemy has landed, and crawls on

    MyState myState = MyState::None;
    engine::Ref<ZombieNormalNewJump> jump;
    std::vector<Vec3> Destinations;  // the points of the route that are still ahead

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    // These two functions are called in each frame while the enemy lives. LateUpdateMyState comes after the
    // clips have moved the bones.
    virtual void UpdateMyState();
    virtual void LateUpdateMyState();

    void EndRouteAtPlayer();  // adds the ground below the player to the route
    void ResetCache();        // lets StandOnSurface begin with the present rotation of the body

private:
    engine::NavigationFilter Surfaces() const;
    void UpdateNavMeshLink();
    void StandOnSurface();

    engine::Ref<engine::NavigationLink> navMeshLink;  // the link of the last jump

    // ---- For StandOnSurface
    Vec3 _cacheAxis;                  // points away from the surface
    Vec3 _currentVelocity;            // the direction to which the body is turning
    engine::Rotation _currentRotate;  // how the body was turned last
    float _currentSpeedToRotate = 0;  // not a speed: how much of the turn is done, from 0 to 1
};

}  // namespace Orvale
