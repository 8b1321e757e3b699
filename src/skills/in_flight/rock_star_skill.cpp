// Sheets of music fly from the muzzle, faster and faster, and burst at the first enemy whom they touch. Red
// sheets burn, yellow sheets stun and purple sheets frighten. The third skill set (see GrowingSkillFamily)
// sends five at once. These also make the gun better: red sheets give more damage, yellow sheets faster
// shots, and purple sheets more critical hits.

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
        constexpr float kFarthest = 60;              // metres
        constexpr float kLasts = 10, kGrows = 0.4f;  // seconds
        constexpr float kGains = 0.8f;               // the sheet's acceleration, see Flight::gains
        Object().SetLocalScale({});  // the sheet starts before the player's eyes and would cover the screen
        Tween::Scale(Object(), Vec3::One(), kGrows);
        const auto wall = Physics::Raycast(Position(), Object().Forward(), kFarthest, DDefine::WallLayerMask);
        const Vec3 end = Position() + Object().Forward() * (wall ? wall->distance : kFarthest);
        co_await Fly(end, {.speed = speed, .gains = kGains, .touchRadius = touches, .maxSeconds = kLasts});
        Explode();
    }

    void Explode() {
        constexpr float kNearGun = 2.7f, kReach = 3;  // metres
        constexpr float kSizeNearGun = 0.4f;          // a large explosion there would hide the street
        const bool isNearGun = Distance(Position().Flat(), launch->Gun().Position().Flat()) < kNearGun;
        Effect::Play(explosionFx, Position())->SetSize(isNearGun ? kSizeNearGun : 1);
        for (const auto& enemy : Targets::InDisc(Position(), kReach)) {
            Hit(*enemy);
            if (!enemy->isDead()) Touch(*enemy);
        }
    }

    // Burns, stuns or frightens an enemy. Whoever can't flee is stunned instead of frightened.
    void Touch(ZombieBase& enemy) const {
        constexpr float kLasts = 4;  // seconds
        // The damage of the fire's first tick, as a part of the skill's damage.
        constexpr double kFirstFlame = 0.05;
        if (color == SheetColor::Red) {
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = kLasts,
                                 .strength = std::max(1.0, launch->damage * kFirstFlame)});
            return;
        }
        const bool flees = color == SheetColor::Purple &&
                           launch->Hold(enemy, {.kind = Hold::Fear, .seconds = kLasts, .look = "Shocked"});
        if (!flees) launch->Hold(enemy, {.kind = Hold::Stun, .seconds = kLasts});
    }

    SheetColor color = SheetColor::Red;
    float speed = 8;       // metres a second, at first
    float touches = 0.5f;  // metres; the radius in which the sheet meets enemies
    TemplateRef explosionFx;
};
DESCRIBE(RockStarSheet, color, speed, touches, explosionFx)

struct RockStarSkillSet {
    DESCRIBED_RECORD()
    int sheets = 1;         // an odd number: one flies straight ahead, and the others to its left and right
    bool buffsGun = false;  // whether the sheets make the gun better
};
DESCRIBE(RockStarSkillSet, sheets, buffsGun)

// Which skill set is played depends on how many skins with this skill the player has (see
// GrowingSkillFamily).
class RockStarSkill : public GrowingSkillFamily<DamageType::RockStar, RockStarSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kApart = 20;                         // degrees between two sheets
        launch->damage *= manager.GetDmgRate(DamageType());  // the factor of the gun's skin
        const Vec3 muzzle = launch->Gun().OBFire().Position();
        const Rotation aim = Rotation::Look(Targets::AimPoint(*hit.zombie) - muzzle);
        const int side = currentSkillSet.sheets / 2;
        std::erase_if(sheets, [](const auto& sheet) { return !sheet || !sheet->IsOut(); });
        std::map<int, int> countOfColour;
        for (int i = -side; i <= side; ++i) {
            const int colour = Random::Range(0, static_cast<int>(sheetPrefabs.size()));
            ++countOfColour[colour];
            const Rotation turn = Rotation::AngleAxis(kApart * static_cast<float>(i), Vec3::Up()) * aim;
            sheets.push_back(launch->Spawn<RockStarSheet>(sheetPrefabs[colour], {muzzle, turn}));
        }
        if (currentSkillSet.buffsGun) BuffGun(countOfColour);
    }

    // Each sheet of a colour improves the gun by a fifth. The gun is better for 3 seconds, then as usual for
    // 5, and so on until all sheets have burst (see SkillBuff::Numbers).
    void BuffGun(std::map<int, int>& countOfColour) {
        constexpr double kEachSheet = 0.2;
        const auto rate = [&](SheetColor colour) { return 1 + kEachSheet * countOfColour[Index(colour)]; };
        buff->Begin(launch->Gun(), "RockStar",
                    {.pace = 1 / rate(SheetColor::Yellow),  // a factor of the time between two shots
                     .criticals = rate(SheetColor::Purple),
                     .damage = rate(SheetColor::Red)});
        playing.Stop();
        playing = StartRoutine(EndBuffAfterSheets());
    }
    Routine<> EndBuffAfterSheets() {
        co_await Until([this] {
            return std::ranges::none_of(sheets, [](const auto& sheet) { return sheet && sheet->IsOut(); });
        });
        buff->End();
    }
    void OnDisable() override { buff->End(); }

    std::vector<TemplateRef> sheetPrefabs;  // in the order of SheetColor
    std::vector<Ref<RockStarSheet>> sheets;
    Ref<SkillBuff> buff;
    RoutineHandle playing;
};
DESCRIBE(RockStarSkill, _skillSets, sheetPrefabs, buff)

}  // namespace Orvale
