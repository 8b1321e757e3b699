// A bomber flies over, too high to be seen. Its shadow crosses the street, and then pairs of bombs explode
// one after another on a marked floor around the enemy who was hit. LaunchedSkills::LaunchBombs sends both,
// the floor and the shadow.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

using namespace engine;

// The marked floor, with all bombs. Its front points towards the player.
class BombFloor : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float EXPLODE_TIME = 1.2f;        // seconds from the start to the first `delayPerRow`
    static constexpr float delayPerRow = 0.4f;         // seconds before each row
    static constexpr float RANDOM_EXPLODE_ROW = 0.1f;  // seconds by which a bomb may come late
    static constexpr float kAside = 1;                 // metres from the middle to the bombs on each side
    // Where the rows are, in metres in front of the floor's centre. The row nearest to the player explodes
    // first. The wide gap before the last row is intended.
    static constexpr std::array<float, 4> kRows{5.625f, 3.375f, 1.125f, -5.625f};

    Routine<> Live() override {
        Floor->SetActive(true);
        co_await Seconds(EXPLODE_TIME);
        for (std::size_t row = 0; row < kRows.size(); ++row) {
            co_await Seconds(delayPerRow);
            if (row > 0) Floor->SetActive(false);  // from the second row on, the mark is gone
            for (const float side : {-kAside, kAside})
                StartRoutine(Drop(Object().ToWorld({side, 0, kRows.at(row)})));
        }
        co_await Seconds(delayPerRow);
    }

    Routine<> Drop(Vec3 place) const {
        co_await Seconds(Random::Range(0.0f, RANDOM_EXPLODE_ROW));
        launch->player->CameraGrenadesExplose();  // shakes the camera
        Effect::Play(fxBombExp, place);
        launch->player->UseFireSpAbForBombExplosion(place, launch->damage);  // hurts everybody nearby
    }

    Ref<SceneObject> Floor;  // the mark on the ground
    TemplateRef fxBombExp;
};
DESCRIBE(BombFloor, Floor, fxBombExp)

// The shadow glides along the street: it comes from behind the player, crosses the floor and goes on.
class BombShadow : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float MAX_TIME_APPEAR = 5;  // seconds
    Routine<> Live() override {
        constexpr float kOverStreet = 0.06f;  // metres, so that the street doesn't hide the shadow
        const Vec3 floor = launch->place;
        const Vec3 direction = (floor - Position()).Flat().Normalized();
        SetTurn(Rotation::Look(direction));
        SetPosition(Position().Flat() + Vec3::Up() * (floor.y + kOverStreet));
        for (float age = 0; age < MAX_TIME_APPEAR; age += Time::Delta()) {
            SetPosition(Position() + direction * (moveSpeed * Time::Delta()));
            co_await NextFrame();
        }
    }
    float moveSpeed = 15;  // metres a second
};
DESCRIBE(BombShadow, moveSpeed)

}  // namespace Orvale
