// A spirit chief flies from enemy to enemy, the nearest first, and strikes and stuns each once. Then he comes
// home and heals the player. From the first trigger on, another one follows every two seconds.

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
    float sizeMul = 1, damageMultiplier = 10;
    int hitAmount = 20;
    float moveSpeed = 20;
    bool isStun = true;
    float timeStun = 2;
    bool isAddArmor = true;  // he heals, and others follow by themselves
};
DESCRIBE(SummonChiefSkillSet, sizeMul, damageMultiplier, hitAmount, moveSpeed, isStun, timeStun, isAddArmor)

class SummonChiefItem : public SkillItemWith<SummonChiefSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kReach = 0.5f, kVanishes = 0.5f;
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
        Tween::Scale(Object(), {}, kVanishes);
        co_await Seconds(kVanishes);
    }

    // At the muzzle he is small, or he would cover the screen.
    void FlyAt(Vec3 goal, float most = 1) {
        constexpr float kGrows = 0.35f;
        size = std::min({size + Time::Delta() / kGrows, most, 1.0f});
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
        constexpr float kThere = 0.1f, kHeals = 0.05f, kNear = 7;
        const GunController& gun = launch->Gun();
        const auto left = [&] { return Distance(Position(), gun.OBFire().Position()); };
        const float shrinks = std::min(left(), kNear);
        while (gun.IsActive() && left() > kThere) {
            FlyAt(gun.OBFire().Position(), left() / shrinks);
            co_await NextFrame();
        }
        PlayerController& player = *launch->player;
        if (gun.IsActive() && player.IsMain() && player.curHP() < player.maxHP())
            player.PlusHeath(player.maxHP() * kHeals);
    }

    float size = 0;
    TemplateRef impactEfx;
};
DESCRIBE(SummonChiefItem, impactEfx)

class SummonChiefSkill : public SkillFamily<DamageType::SummonChief, SummonChiefSkillSet> {
    DESCRIBED(BaseSkill)
    // Those who follow by themselves keep the damage of the first, so a further trigger changes nothing.
    bool MayStart(const ZombieBehitEvent& hit) const override {
        const auto live = hit.player->skillMng->Live(DamageType());
        return !live || !live->GoesOn();
    }
    bool GoesOn() const override { return currentSkillSet.isAddArmor; }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        Summon();
        if (currentSkillSet.isAddArmor) StartRoutine(KeepSummoning());
    }

    Routine<> KeepSummoning() {
        constexpr float kBetween = 2.2f;
        for (;;) {
            co_await Seconds(kBetween);
            co_await Until([this] { return !Targets::Visible(*player).empty(); });
            ShowPopupDamage();
            Summon();
        }
    }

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
