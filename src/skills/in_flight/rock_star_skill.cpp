// A sheet of music flies from the muzzle, faster and faster, and bursts at whom it meets: red ones burn,
// yellow ones stun, purple ones frighten. Five at once also make the gun faster and stronger while they fly.

#include <algorithm>
#include <map>

#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_buff.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBED_ENUM(SheetColor, int, Red = 0, Yellow = 1, Purple = 2)

class RockStarSheet : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFar = 60;                   // metres
        constexpr float kLasts = 10, kGrows = 0.4f;  // seconds
        constexpr float kGains = 0.8f;               // times as fast again each second
        Object().SetLocalScale({});                  // or it would cover the screen
        Tween::Scale(Object(), Vec3::One(), kGrows);
        const auto wall = Physics::Raycast(Position(), Object().Forward(), kFar, DDefine::WallLayerMask);
        const Vec3 end = Position() + Object().Forward() * (wall ? wall->distance : kFar);
        co_await Fly(end, {.speed = speed, .gains = kGains, .touchRadius = touches, .maxSeconds = kLasts});
        Explode();
    }

    void Explode() {
        constexpr float kNear = 2.7f, kReach = 3;  // metres
        const bool isNear = Distance(Position().Flat(), launch->Gun().Position().Flat()) < kNear;
        Effect::Play(explosionFx, Position())->SetSize(isNear ? 0.4f : 1);  // or it would hide the street
        for (const auto& enemy : Targets::InDisc(Position(), kReach)) {
            Hit(*enemy);
            if (!enemy->isDead()) Touch(*enemy);
        }
    }

    void Touch(ZombieBase& enemy) const {
        constexpr float kLasts = 4;           // seconds
        constexpr double kFirstFlame = 0.05;  // of its damage
        if (color == SheetColor::Red)
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = kLasts,
                                 .strength = std::max(1.0, launch->damage * kFirstFlame)});
        else if (color == SheetColor::Yellow ||
                 !launch->Hold(enemy, {.kind = Hold::Fear, .seconds = kLasts, .look = "Shocked"}))
            launch->Hold(enemy, {.kind = Hold::Stun, .seconds = kLasts});  // also who can't flee
    }

    SheetColor color = SheetColor::Red;
    float speed = 8, touches = 0.5f;
    TemplateRef explosionFx;
};
DESCRIBE(RockStarSheet, color, speed, touches, explosionFx)

struct RockStarSkillSet {
    DESCRIBED_RECORD()
    int sheets = 1;
    bool buffsGun = false;
};
DESCRIBE(RockStarSkillSet, sheets, buffsGun)

class RockStarSkill : public GrowingSkillFamily<DamageType::RockStar, RockStarSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kApart = 20;  // degrees
        launch->damage *= manager.GetDmgRate(DamageType());
        const Vec3 muzzle = launch->Gun().OBFire().Position();
        const Rotation aim = Rotation::Look(Targets::AimPoint(*hit.zombie) - muzzle);
        const int side = currentSkillSet.sheets / 2;
        std::erase_if(sheets, [](const auto& sheet) { return !sheet || !sheet->IsOut(); });
        std::map<int, int> colours;
        for (int i = -side; i <= side; ++i) {
            const int colour = Random::Range(0, static_cast<int>(sheetPrefabs.size()));
            ++colours[colour];
            const Rotation turn = Rotation::AngleAxis(kApart * static_cast<float>(i), Vec3::Up()) * aim;
            sheets.push_back(launch->Spawn<RockStarSheet>(sheetPrefabs[colour], {muzzle, turn}));
        }
        if (currentSkillSet.buffsGun) BuffGun(colours);
    }

    void BuffGun(std::map<int, int>& colours) {
        constexpr double kEach = 0.2;  // as much again for each sheet
        const auto rate = [&](SheetColor colour) { return 1 + kEach * colours[Index(colour)]; };
        buff->Begin(launch->Gun(), "RockStar",
                    {.pace = 1 / rate(SheetColor::Yellow),
                     .criticals = rate(SheetColor::Purple),
                     .damage = rate(SheetColor::Red)});
        playing.Stop();
        playing = StartRoutine(PlayForGun());
    }
    Routine<> PlayForGun() {
        co_await Until([this] {
            return std::ranges::none_of(sheets, [](const auto& sheet) { return sheet && sheet->IsOut(); });
        });
        buff->End();
    }
    void OnDisable() override { buff->End(); }

    std::vector<TemplateRef> sheetPrefabs;  // by their colours
    std::vector<Ref<RockStarSheet>> sheets;
    Ref<SkillBuff> buff;
    RoutineHandle playing;
};
DESCRIBE(RockStarSkill, _skillSets, sheetPrefabs, buff)

}  // namespace Orvale
