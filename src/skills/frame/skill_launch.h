#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "engine/scene/template.h"
#include "guns/gun_skills.h"
#include "skills/frame/holds.h"
#include "skills/frame/targets.h"
#include "terms/damage_type.h"

namespace Orvale {

class GunController;
class SkillItem;
struct SpecialBullet;
class SkillMark;

// Where a thing appears, in which direction it looks, and how many times its usual size it has. Functions
// that need a SpawnPlace also take a Vec3 alone.
struct SpawnPlace {
    SpawnPlace(engine::Vec3 start = {}, engine::Rotation turn = {}, engine::Vec3 scale = engine::Vec3::One())
        : start(start), turn(turn), scale(scale) {}
    engine::Vec3 start;
    engine::Rotation turn;
    engine::Vec3 scale;
};

// Limits the damage that a skill does to each enemy in several hits.
struct DamageCap {
    double most = 0;  // when an enemy has taken this much, further hits do nothing to him
    std::map<ZombieHandle, double> dealt;  // the damage that each enemy has taken so far
};

// How a skill hits an enemy. The default values suit most skills.
struct HitOptions {
    // Where the hit comes from: a dead body is thrown away from there. Without a value, this is the thing
    // that hits, or the player if the skill hits without a thing.
    std::optional<engine::Vec3> from;
    float push = 10000;  // the force that throws a dead body; with 0 it just falls
    // Uses the present damage of the gun instead of the damage of the hit that set off the skill.
    bool withGunDamage = false;
    bool rounds = false;   // rounds the damage to the nearest whole number; otherwise fractions are cut off
    bool flinches = true;  // whether the enemy flinches
    bool shows = true;     // whether the damage number appears
    bool kills = false;    // kills the enemy, however much health he has
    ZombiePart part = ZombiePart::BodyUpper;    // the part of the body that counts as hit
    std::optional<DamageType> kind;             // without a value, the skill's own kind
    DamageCap* cap = nullptr;                   // null sets no limit
    const SpecialBullet* ammunition = nullptr;  // special ammunition, whose effect the enemy gets
};

// Whether the damage number of a blow appears. If a blow strikes more than ten enemies at once, only every
// third number does, because nobody could read them all. `index` is the enemy's place among them.
inline bool ShowsNumber(std::size_t index, std::size_t crowd) { return crowd < 11 || index % 3 == 0; }

// What a skill and all its things share: the player, the hit that set off the skill, and the functions that
// hit and hold enemies. Hits through this struct don't count as hits of the gun, so they never set off
// another skill.
struct SkillLaunch : std::enable_shared_from_this<SkillLaunch> {
    engine::Ref<PlayerController> player;
    DamageType kind = DamageType::Normal;  // which skill this is, and so the kind of its damage
    // The damage of the latest hit that set off the skill. For the older skills (those of LaunchedSkills),
    // this is multiplied by the skin's factor.
    double damage = 0;
    GunSkills gunSkills;  // a copy of the gun's numbers at the launch, because the player may change his gun
    ZombieHandle target;  // the enemy who was hit, or whom an older skill has chosen
    engine::Vec3 hitPoint;

    // ---- Only some skills use these
    engine::Vec3 place;                           // where an older skill strikes, or its thing goes
    Claims claims;                                // which enemies the skill's companions have already chosen
    std::vector<ZombieHandle> group;              // the enemies whom one hand of HellBeckon catches
    float size = 1;                               // a factor for the size of the skill's things
    std::function<void(engine::Vec3)> onLanding;  // called with the place where a projectile lands
    std::function<void(ZombieBase&)> onStruck;  // called for each enemy who survives the blow of a ThrownItem

    GunController& Gun() const;

    // The result is false if the enemy is dead or has taken the damage of `cap` already. Only a hit that
    // doesn't make him flinch also gives false if he is immune.
    bool Hit(ZombieBase& enemy, float factor = 1, const HitOptions& how = {}) const;
    void Hit(const Targets::Zombies& enemies, float factor = 1, const HitOptions& how = {}) const;

    // Holds an enemy for a time. This hold outlasts the thing that has struck him, and the player's double.
    // If the hold should end with the thing, use SkillItem::Hold.
    bool Hold(ZombieBase& enemy, const Orvale::Hold& how) const;

    // Makes a thing from a template and puts it into the battle. Its Init gets `arguments`. The result is
    // absent if there is no template.
    template <class Item, class... Arguments>
    engine::Ref<Item> Spawn(const engine::TemplateRef& original, const SpawnPlace& place,
                            const Arguments&... arguments) {
        const engine::Ref<Item> item = Take(original, place).template As<Item>();
        if (!item) return nullptr;
        item->Init(arguments...);
        Start(*item);
        return item;
    }

    // Puts a mark above an enemy. The mark bursts after `seconds` (0 sets no time), at the enemy's death, or
    // by EndMarks. When the mark bursts, `then` is called with the place of the enemy, and with the enemy, or
    // null if he has died. The result is absent if the enemy is dead, or if he already has a mark of this
    // launch.
    using MarkEnds = std::function<void(engine::Vec3 place, ZombieBase* enemy)>;
    engine::Ref<SkillMark> Mark(ZombieBase& enemy, const engine::TemplateRef& original, MarkEnds then = {},
                                float seconds = 0);
    // Does the same as Mark, but an enemy can get several marks.
    engine::Ref<SkillMark> AddMark(ZombieBase& enemy, const engine::TemplateRef& original, MarkEnds then = {},
                                   float seconds = 0);
    void SetOff(SkillItem& item);  // sets off a thing that the player holds: see SkillItem::Launched

    engine::Ref<SkillMark> MarkOn(const ZombieBase& enemy) const;  // absent without a mark of this launch
    void EndMarks();                                               // lets all marks burst in the next frames
    void TakeMarksOff();  // removes all marks without letting them burst

private:
    engine::Ref<SkillItem> Take(const engine::TemplateRef& original, const SpawnPlace& place);
    static void Start(SkillItem& item);  // begins the life of a thing after its Init

    std::vector<engine::Ref<SkillMark>> marks;
};

}  // namespace Orvale
