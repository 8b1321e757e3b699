#pragma once

#include <optional>

#include "skills/frame/base_skill.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

// A skill leaves things on the field, for example a rune or a burning card. Each thing has a list of strokes,
// and works through them one after another. In a stroke, the thing
// 1. waits for `hitDelay` seconds,
// 2. strikes all enemies in reach at once, and stuns, freezes, slows or tosses them,
// 3. wears enemies down: for `burnTime` seconds they take damage in ticks.
struct Stroke {
    // Which enemies step 3 wears down:
    // Struck: the enemies that step 2 has struck, even if they leave the reach.
    // Inside: the enemies that are in reach at each tick. Step 2 strikes nobody.
    // Touched: each enemy that comes into reach during step 3, even if he leaves it again. When he comes into
    // reach, he also takes the damage of step 2.
    DESCRIBED_NESTED_ENUM(Prey, int, Struck = 0, Inside = 1, Touched = 2)
    // The looks of docs/effects.md that a stroke can lay over an enemy.
    DESCRIBED_NESTED_ENUM(Look, int, None = 0, Burning = 1, Chilled = 2, Frozen = 3, Ashen = 4,
                          Dragonfire = 5, Hellfire = 6, Riven = 7, RoseFrost = 8, Snowed = 9, Starstruck = 10,
                          Thorned = 11)
    DESCRIBED_RECORD()

    float hitDelay = 0;  // seconds before step 2
    float range = 0;     // metres, at any height; 0: the stroke reaches the same enemies as the one before
    // The damage of step 2, in times the damage of the hit that set off the skill. With 0, enemies only
    // flinch. Without a value they don't even flinch.
    std::optional<float> damageMultiplier;
    bool isSparing = false;  // among 11 or more enemies, only every third shows his damage number

    // For how many seconds step 2 holds enemies; 0: not at all.
    float stunTime = 0, freezeTime = 0, tossTime = 0;
    float fearTime = 0;  // only the devil of DevilIncarnationItem frightens; other things ignore this
    float slowTime = 0;  // seconds for which step 2 slows enemies
    // The part of his speed that a slowed enemy keeps. With Prey::Inside, enemies are slow for as long as
    // they are in reach, whatever `slowTime` says.
    float slowMultiplier = 0;
    // If this is true, the first, third, fifth enemy and so on are only worn down, and the others are only
    // held, for example frozen.
    bool takesTurns = false;

    Prey prey = Prey::Struck;
    float burnTime = 0;              // seconds; 0: there is no step 3
    float hitDuration = 0.5f;        // seconds from one tick to the next
    float damageBurnMultiplier = 0;  // damage a second, in the unit of `damageMultiplier`
    int showsEach = 2;               // 2: every second tick shows its damage number
    bool flinches = false;           // whether enemies flinch at each tick
    Look look = Look::None;          // how everybody looks who is held or worn down

    engine::TemplateRef blast, tickBlast;             // the effects of step 2 and of each tick
    std::optional<ShakeCameraData> shake, tickShake;  // how step 2 and each tick shake the camera
};

// A kind of thing, and all that it does where it lies.
struct ThrownThing {
    DESCRIBED_RECORD()
    engine::TemplateRef item;  // a template with a ThrownItem
    float sizeMul = 1;
    float moveSpeed = 0;  // metres a second, for things that fall on their enemy or follow him
    std::vector<Stroke> strokes;
    float endTime = 0;  // seconds that the thing stays after its last stroke
};

// What a skill throws, one thing after another. A skill has three such lists, from weak to strong, in
// `_skillSets`. Most skills always play the third one (see SkillFamily::Tier).
struct ThrownTier {
    struct Throw {
        DESCRIBED_RECORD()
        int thing = 0;    // an index in the skill's list of things
        float pause = 0;  // seconds until the next throw
    };
    DESCRIBED_RECORD()
    std::vector<Throw> throws;
};

// A thing that works through the strokes of its record. Things that also move, or strike in their own way,
// derive from this class.
class ThrownItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ThrownThing& record, const ZombieHandle& enemy);

    // Lays a thing at an enemy's feet. If `enemy` is empty, the thing lies some metres in front of the
    // player.
    static void Lay(SkillLaunch& launch, const ThrownThing& thing, const ZombieHandle& enemy);
    // Lays a thing anywhere. `enemy` only matters for things that follow an enemy or fall on him.
    static void LayAt(SkillLaunch& launch, const ThrownThing& thing, engine::Vec3 place,
                      const ZombieHandle& enemy = {});

    // Where the enemy stands: on the ground, or on the surface of the water in which he swims. Several things
    // may fall on one enemy, so the place is looked up only once in a frame.
    static engine::Vec3 GroundOrWaterBelow(ZombieBase& enemy);
    static engine::Vec3 GroundOrWaterAt(engine::Vec3 point);  // the same for any place, looked up each time

protected:
    engine::Routine<> Live() override;
    virtual engine::Routine<> Arrive();        // waits until the thing is at the place where it strikes
    virtual Targets::Zombies Reached() const;  // the enemies in reach of the current stroke
    virtual Orvale::Hold WhileInside() const;  // what slows the enemies in reach, for Prey::Inside
    virtual void Tick(ZombieBase& enemy, const HitOptions& how);  // hits an enemy who is worn down
    virtual void StrikeDone(ZombieBase& enemy);                   // called for each enemy who survives a blow

    const Stroke& CurrentStroke() const { return thing.strokes[static_cast<std::size_t>(stroke)]; }
    bool IsWearingDown() const { return wornSince > 0; }                  // step 3 of a stroke is running
    bool IsSpent() const { return stroke == std::ssize(thing.strokes); }  // all strokes are done
    void Follow();  // moves towards the enemy, along the ground; call this in each frame

    ThrownThing thing;
    ZombieHandle target;  // the enemy at whom the thing was laid; empty if there was nobody
    int stroke = 0;       // index of the current stroke
    float wornSince = 0;  // the game time at which step 3 of a stroke began; 0 in the other steps

private:
    void Strike();                                       // step 2 of a stroke, for all enemies in reach
    void Strike(ZombieBase& enemy, std::size_t number);  // the same for one of them
    engine::Routine<> WearDown();                        // step 3 of a stroke
    void UpdatePrey();                                   // finds the enemies whom step 3 wears down now

    // Objects of the template
    engine::Ref<engine::SceneObject> body;  // shown until the first stroke that has a `damageMultiplier`
    engine::Ref<engine::SceneObject> fire;  // shown while the thing wears enemies down

    std::vector<ZombieHandle> struck;  // the enemies whom the latest step 2 has reached
    std::vector<ZombieHandle> worn;    // who is being worn down
    Contacts touched;                  // who has come into reach since step 3 began
};

}  // namespace Orvale
