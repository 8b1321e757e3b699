#pragma once

#include <optional>

#include "skills/frame/base_skill.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

// One moment in the life of a thing that a skill has left on the field: it waits, strikes whom it reaches,
// holds them, and wears them down for a while.
struct Stroke {
    // Whom it wears down: those that it has struck, wherever they go; those who are there at the time; or all
    // who touch it meanwhile. The last ones it strikes as they touch it.
    DESCRIBED_NESTED_ENUM(Prey, int, Struck = 0, Inside = 1, Touched = 2)
    DESCRIBED_NESTED_ENUM(Look, int, None = 0, Burning = 1, Chilled = 2, Frozen = 3, Ashen = 4,
                          Dragonfire = 5, Hellfire = 6, Riven = 7, RoseFrost = 8, Snowed = 9, Starstruck = 10,
                          Thorned = 11)
    DESCRIBED_RECORD()

    float hitDelay = 0;  // seconds, from the end of the stroke before
    float range = 0;     // metres, at any height; 0: it reaches the same enemies as the stroke before
    std::optional<float> damageMultiplier;  // 0: they only flinch; none: there is no blow
    bool isSparing = false;                 // of a crowd it shows every third number

    float stunTime = 0, freezeTime = 0, tossTime = 0, fearTime = 0;
    float slowTime = 0, slowMultiplier = 0;  // whoever is inside is slow without a time
    bool takesTurns = false;  // it wears down the first, the third and so on, and freezes the others

    Prey prey = Prey::Struck;
    float burnTime = 0, hitDuration = 0.5f;  // seconds in all, and from one tick to the next
    float damageBurnMultiplier = 0;          // a second
    int showsEach = 2;                       // so many ticks it shows their number
    bool flinches = false;                   // who is worn down
    Look look = Look::None;                  // of whoever is held or worn down

    engine::TemplateRef blast, tickBlast;
    std::optional<ShakeCameraData> shake, tickShake;
};

// A thing, and all that it does where it lies.
struct ThrownThing {
    DESCRIBED_RECORD()
    engine::TemplateRef item;  // with a ThrownItem
    float sizeMul = 1;
    float moveSpeed = 0;  // metres a second, of one that goes after its enemy
    std::vector<Stroke> strokes;
    float endTime = 0;  // seconds that it stays after the last one
};

// What a skill throws at one tier: things by their numbers, each so many seconds before the next.
struct ThrownTier {
    struct Throw {
        DESCRIBED_RECORD()
        int thing = 0;
        float pause = 0;
    };
    DESCRIBED_RECORD()
    std::vector<Throw> throws;
};

// Works through the strokes of its record. One that does more, or moves, has a class of its own.
class ThrownItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ThrownThing& record, const ZombieHandle& enemy);

    // At an enemy's feet, or some metres before the player when there is none.
    static void Lay(SkillLaunch& launch, const ThrownThing& thing, const ZombieHandle& enemy);
    static void LayAt(SkillLaunch& launch, const ThrownThing& thing, engine::Vec3 place,
                      const ZombieHandle& enemy = {});

    // Where he stands: on the ground, or on the water in which he swims. It is looked up once a frame for all
    // that fall on him.
    static engine::Vec3 GroundOrWaterBelow(ZombieBase& enemy);
    static engine::Vec3 GroundOrWaterAt(engine::Vec3 point);

protected:
    engine::Routine<> Live() override;
    virtual engine::Routine<> Arrive();                           // until it is where it strikes
    virtual Targets::Zombies Reached() const;                     // by the present stroke
    virtual Orvale::Hold WhileInside() const;                     // how slow somebody is there
    virtual void Tick(ZombieBase& enemy, const HitOptions& how);  // of who is worn down
    virtual void StrikeDone(ZombieBase& enemy);                   // who has lived through a blow

    const Stroke& CurrentStroke() const { return thing.strokes[static_cast<std::size_t>(stroke)]; }
    bool IsWearingDown() const { return wornSince > 0; }
    bool IsSpent() const { return stroke == std::ssize(thing.strokes); }
    void Follow();  // for a frame, along the ground

    ThrownThing thing;
    ZombieHandle target;
    int stroke = 0;       // of its record
    float wornSince = 0;  // game time; 0: nobody is worn down

private:
    void Strike();
    void Strike(ZombieBase& enemy, std::size_t number);
    engine::Routine<> WearDown();
    void Touch();

    // Of its template
    engine::Ref<engine::SceneObject> body, fire;  // shown until a blow ends it, and while it wears down

    std::vector<ZombieHandle> struck, worn;
    Contacts touched;
};

}  // namespace Orvale
