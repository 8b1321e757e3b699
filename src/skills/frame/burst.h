#pragma once

#include "engine/render/effect.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

// A thing that stands somewhere and bursts after a while. Before that, it can catch the enemies who come
// near. Many strikes and traps of skills derive from this class. Their numbers are in their templates.
// Numbers that depend on the gun or on the skill's record are set in Prepare.
class Burst : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // Which enemies the burst strikes. Ball, Disc and Column mean all enemies in this shape around the thing;
    // a disc reaches them at any height. Caught means only the enemies that the thing has caught. Field means
    // all enemies of the battle.
    DESCRIBED_NESTED_ENUM(Form, int, Ball = 0, Disc = 1, Column = 2, Caught = 3, Field = 4)

protected:
    // ---- Live calls these in this order
    virtual void Prepare() {}
    virtual engine::Routine<> Appear();  // waits for `appears` seconds
    // Called once for each enemy who comes near before the burst.
    virtual void Catch(ZombieBase& enemy) { Hold(enemy, whileCaught); }
    // Called for each enemy whom the burst reaches. StrikeDone follows if he is still alive.
    virtual void Strike(ZombieBase& enemy) { Hit(enemy, factor, blow); }
    virtual void StrikeDone(ZombieBase& /*enemy*/) {}
    virtual engine::Routine<> Remain();  // waits for `after` seconds

    engine::Routine<> Live() override;
    virtual engine::Vec3 CatchesAround() const { return Position(); }  // the centre of `catchReach`
    void CatchWhoIsNear();
    void BurstNow();
    Targets::Zombies Reached();  // the enemies whom the burst reaches

    // ---- Set in the template
    float appears = 0;         // seconds before the thing catches anybody
    float delay = 2;           // seconds from the end of `appears` to the burst
    float catchReach = 0;      // metres within which the thing catches enemies; 0 catches nobody
    bool catchesOnce = false;  // whether only those are caught who are near when `appears` is over
    Form form = Form::Disc;
    float reach = 3, height = 3;            // metres of the burst; only a column has a height
    float factor = 1;                       // a multiple of the skill's damage
    float after = 1.5f;                     // seconds that the thing stays after the burst
    engine::Ref<engine::SceneObject> body;  // shown until the burst
    engine::TemplateRef blast;              // the effect of the burst; each template needs one
    float blastSize = 1;                    // a factor for the size of `blast`
    ShakeCameraData shake;                  // how the burst shakes the camera

    HitOptions blow;                   // how Strike hits
    Orvale::Hold whileCaught;          // how Catch holds an enemy until the burst
    std::vector<ZombieHandle> caught;  // the enemies whom the thing has caught so far

private:
    Contacts near;  // knows who has been near already
};

// A Burst that also gets the set of numbers that its skill plays (see SkillFamily).
template <class SkillSet>
class BurstWith : public Burst {
public:
    void Init(const SkillSet& record) { set = record; }

protected:
    SkillSet set;
};

}  // namespace Orvale
