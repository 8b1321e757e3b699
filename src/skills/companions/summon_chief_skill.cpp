// The spirit of a chief flies from enemy to enemy, the nearest first, and hits and stuns each of them once.
// Then he comes back and heals the player. After the first spirit, another one follows about every two
// seconds until the battle ends.

#include <algorithm>

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/companions/zombie_chief_item.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SummonChiefSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float damageMultiplier = 10;  // times the damage of the gun's hit that has set off the skill
    int hitAmount = 20;           // enemies whom a spirit hits at most
    float moveSpeed = 20;         // metres a second
    bool isStun = true;           // whether a hit also stuns
    float timeStun = 2;           // seconds
    // Adds no armour, in spite of the name. With true, the spirit heals the player, and others follow by
    // themselves.
    bool isAddArmor = true;
};
DESCRIBE(SummonChiefSkillSet, sizeMul, damageMultiplier, hitAmount, moveSpeed, isStun, timeStun, isAddArmor)

// A spirit.
class SummonChiefItem : public SkillItemWith<SummonChiefSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kReach = 0.5f;     // metres
        constexpr float kVanishes = 0.5f;  // seconds
        size = 0;
        Claims struck;
        int strikes = 0;
        while (strikes < set.hitAmount) {
            const ZombieHandle next = struck.NextFree(Targets::All(), Position());
            if (!next) break;
            while (next.IsAlive() && Distance(Position(), Targets::AimPoint(*next)) > kReach) {
                FlyAt(Targets::AimPoint(*next));
                co_await NextFrame();
            }
            if (!next.IsAlive()) continue;
            Strike(*next);
            ++strikes;
        }
        if (set.isAddArmor && !launch->player->isHologram) co_await ComeHome();
        Tween::Scale(Object(), /*scale=*/{}, kVanishes);
        co_await Seconds(kVanishes);
    }

    // Moves the spirit for a frame. He grows to his full size, but not beyond `largest`. Near the player's
    // gun he has to be small, or he would cover the screen.
    void FlyAt(Vec3 goal, float largest = 1) {
        constexpr float kGrows = 0.35f;  // seconds
        size = std::min({size + Time::Delta() / kGrows, largest, 1.0f});
        Object().SetLocalScale(Vec3::One() * (set.sizeMul * size));
        Object().LookAt(goal);
        SetPosition(MoveTowards(Position(), goal, set.moveSpeed * Time::Delta()));
    }

    void Strike(ZombieBase& enemy) const {
        if (set.isStun) launch->Hold(enemy, {.kind = Hold::Stun, .seconds = set.timeStun});
        Effect::Play(impactEfx, Position(), Turn());
        Hit(enemy, set.damageMultiplier);
    }

    Routine<> ComeHome() {
        constexpr float kThere = 0.1f;   // metres
        constexpr float kShrinks = 7;    // metres: the last part of the way, on which the spirit gets smaller
        constexpr float kHeals = 0.05f;  // the part of the player's full health that he gets back
        const GunController& gun = launch->Gun();
        const auto distanceLeft = [&] { return Distance(Position(), gun.OBFire().Position()); };
        const float shrinksFrom = std::min(distanceLeft(), kShrinks);
        while (gun.IsActive() && distanceLeft() > kThere) {  // a dead player's gun is switched off
            FlyAt(gun.OBFire().Position(), distanceLeft() / shrinksFrom);
            co_await NextFrame();
        }
        PlayerController& player = *launch->player;
        if (gun.IsActive() && player.IsMain() && player.curHP() < player.maxHP())
            player.PlusHeath(player.maxHP() * kHeals);
    }

    float size = 0;  // 0 at first, and 1 at the full size
    TemplateRef impactEfx;
};
DESCRIBE(SummonChiefItem, impactEfx)

class SummonChiefSkill : public SkillFamily<DamageType::SummonChief, SummonChiefSkillSet> {
    DESCRIBED(BaseSkill)
    // When spirits follow by themselves, a further hit doesn't set off the skill. So all spirits have the
    // damage of the first hit.
    bool MayStart(const ZombieBehitEvent& hit) const override {
        const auto live = hit.player->skillMng->Live(DamageType());
        return !live || !live->GoesOn();
    }
    // Whether spirits follow until the battle ends, without further hits.
    bool GoesOn() const override { return currentSkillSet.isAddArmor; }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        Summon();
        if (currentSkillSet.isAddArmor) StartRoutine(KeepSummoning());
    }

    Routine<> KeepSummoning() {
        constexpr float kBetween = 2.2f;  // seconds
        for (;;) {
            co_await Seconds(kBetween);
            co_await Until([this] { return !Targets::Visible(*player).empty(); });
            ShowPopupDamage();  // shows the skill's name
            Summon();
        }
    }

    // If a chief stands beside the player, the spirit leaves from the chief's hand when he strikes. At
    // present no template has such a chief, so the spirit comes out of the gun.
    void Summon() {
        const auto release = [this](Vec3 from) {
            launch->Spawn<SummonChiefItem>(_skillItem, from, currentSkillSet);
        };
        if (const auto chief = ZombieChiefItem::Of(*player)) return chief->Attack(release);
        release(launch->Gun().OBFire().Position());
    }

    TemplateRef _skillItem;
};
DESCRIBE(SummonChiefSkill, _skillSets, _skillItem)

}  // namespace Orvale
