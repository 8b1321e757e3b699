#pragma once

#include "engine/render/effect.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

// Stands somewhere, may catch who comes near, and bursts after a while. Many strikes and traps are one with
// other numbers, which stand in the template or, where the gun or the skill's record has them, in Prepare.
class Burst : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // Whom the burst reaches.
    DESCRIBED_NESTED_ENUM(Form, int, Ball = 0, Disc = 1, Column = 2, Caught = 3, Field = 4)

protected:
    virtual void Prepare() {}
    virtual engine::Routine<> Appear();                                  // before it catches anybody
    virtual void Catch(ZombieBase& enemy) { Hold(enemy, whileCaught); }  // each once
    virtual void Strike(ZombieBase& enemy) { Hit(enemy, factor, blow); }
    virtual void StrikeDone(ZombieBase& /*enemy*/) {}  // who has lived through it
    virtual engine::Routine<> Remain();                // after the burst

    engine::Routine<> Live() override;
    virtual engine::Vec3 CatchesAround() const { return Position(); }
    void CatchWhoIsNear();
    void BurstNow();
    Targets::Zombies Reached();

    // Of its template
    float appears = 0;     // seconds
    float delay = 2;       // from then on until it bursts
    float catchReach = 0;  // metres; 0: it catches nobody
    bool catchesOnce = false;
    Form form = Form::Disc;
    float reach = 3, height = 3;
    float factor = 1;
    float after = 1.5f;                     // seconds that it stays
    engine::Ref<engine::SceneObject> body;  // shown until it bursts
    engine::TemplateRef blast;
    float blastSize = 1;
    ShakeCameraData shake;

    HitOptions blow;
    Orvale::Hold whileCaught;
    std::vector<ZombieHandle> caught;

private:
    Contacts near;
};

// One with a record of its skill.
template <class SkillSet>
class BurstWith : public Burst {
public:
    void Init(const SkillSet& record) { set = record; }

protected:
    SkillSet set;
};

}  // namespace Orvale
