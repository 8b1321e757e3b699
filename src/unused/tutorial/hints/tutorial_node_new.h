#pragma once

#include "tutorial/hints/tutorial_node.h"

namespace Orvale {

// A step of the main sequence in a battle. By its id it waits for a wave or for the moment to throw a
// grenade, or counts how often the aim comes to rest on an enemy. InitNode must have been called.
class TutorialNodeNew : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void ShowMe() override;
    void EndShow() override;
    void OnDrag(engine::Vec2 delta) override;
    void OnDragEnd() override;

    bool HideAfterTutor = false;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    bool PassCondition();  // or it begins to wait for that
    bool HasFrame() const { return idControl < 37 || idControl > 39; }
    engine::Routine<> CheckConditionWave(int wave);
    engine::Routine<> CheckConditionGrenade();
    engine::Routine<> CheckAimZombie(float seconds);
    bool IsMomentForGrenade() const;
    void CountRest();

    bool isPassCondition = false;
    engine::RoutineHandle condition;
    float waitTime = 0;  // since the frame's last pulse
    float waitTimeGrenadeTut = 0;
    bool checkforcus = false;  // the aim has come onto an enemy, and counts from timecheckforcus on
    float timecheckforcus = 0;
};

}  // namespace Orvale
