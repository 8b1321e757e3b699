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

// Where a thing is put, and how it stands.
struct Stand {
    Stand(engine::Vec3 start = {}, engine::Rotation turn = {}, engine::Vec3 scale = engine::Vec3::One())
        : start(start), turn(turn), scale(scale) {}
    engine::Vec3 start;
    engine::Rotation turn;
    engine::Vec3 scale;
};

// What one skill may do to each enemy in all.
struct DamageCap {
    double most = 0;
    std::map<ZombieHandle, double> dealt;
};

// How a skill strikes. What is not said is as most skills have it.
struct HitOptions {
    std::optional<engine::Vec3> from;  // where it comes from: a body that it kills is thrown away from there
    float push = 10000;                // so hard; 0: it falls by itself
    bool ofGunNow = false;  // with the gun's damage of this moment, not with that of the skill's hit
    bool rounds = false;    // to the nearest whole damage, halves to the even one; else it is cut
    bool flinches = true;
    bool shows = true;   // its number
    bool kills = false;  // whatever he had left
    ZombiePart part = ZombiePart::BodyUpper;
    std::optional<DamageType> kind;  // when it is another one than the skill's
    DamageCap* cap = nullptr;
    const SpecialBullet* ammunition = nullptr;  // whose debuff it leaves
};

// A skill at work: whose it is, what set it off, and what it does to enemies. All that it sends out shares
// it. Its hits never count as the gun's, so they set off nothing.
struct SkillLaunch : std::enable_shared_from_this<SkillLaunch> {
    engine::Ref<PlayerController> player;
    DamageType kind = DamageType::Normal;
    double damage = 0;    // of the hit that set it off, by now the latest one, times the skin's rate
    GunSkills skin;       // the numbers of the gun that has set it off, also when it is no longer in hand
    ZombieHandle target;  // who was hit
    engine::Vec3 hitPoint;
    engine::Vec3 place;               // where an older skill begins, as its row of the launch table says
    Claims claims;                    // of its companions
    std::vector<ZombieHandle> group;  // whom one thing is for, when it is for several
    float size = 1;                   // as large as they need it
    std::function<void(engine::Vec3)> onLanding;  // of a projectile
    std::function<void(ZombieBase&)> onStruck;    // of a thrown thing: who has lived through its blow

    GunController& Gun() const;

    // False when he does not take it.
    bool Hit(ZombieBase& enemy, float factor = 1, const HitOptions& how = {}) const;
    void Hit(const Targets::Zombies& enemies, float factor = 1, const HitOptions& how = {}) const;

    // Holds him for a time, whatever becomes of what has struck him, or of the double who has sent it. Things
    // hold by themselves: SkillItem.
    bool Hold(ZombieBase& enemy, const Orvale::Hold& how) const;

    // Puts a thing into the battle: a copy of the template, told `Init(arguments…)`. Absent without a
    // template.
    template <class Item, class... Arguments>
    engine::Ref<Item> Spawn(const engine::TemplateRef& original, const Stand& stand,
                            const Arguments&... arguments) {
        const engine::Ref<Item> item = Take(original, stand).template As<Item>();
        if (!item) return nullptr;
        item->Init(arguments...);
        Start(*item);
        return item;
    }

    // A mark above an enemy. It ends once: with his death, after its time, or by EndMarks; then it tells
    // where he is, and who he was if he lives. Absent when he is dead or has one already.
    using MarkEnds = std::function<void(engine::Vec3 place, ZombieBase* enemy)>;
    engine::Ref<SkillMark> Mark(ZombieBase& enemy, const engine::TemplateRef& original, MarkEnds then = {},
                                float seconds = 0);  // 0: until something ends it
    // A further one beside those that he carries.
    engine::Ref<SkillMark> AddMark(ZombieBase& enemy, const engine::TemplateRef& original, MarkEnds then = {},
                                   float seconds = 0);
    void Renew(SkillItem& item);  // a held thing is launched

    engine::Ref<SkillMark> MarkOn(const ZombieBase& enemy) const;
    void EndMarks();      // all now, or soon after each other
    void TakeMarksOff();  // without an end

private:
    engine::Ref<SkillItem> Take(const engine::TemplateRef& original, const Stand& stand);
    static void Start(SkillItem& item);

    std::vector<engine::Ref<SkillMark>> marks;
};

}  // namespace Orvale
