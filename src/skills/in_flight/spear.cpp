// Two spears rise to the left and right in front of the player, lean back and are thrown at the enemy who was
// hit. From below each spear a wave then runs along the ground. The two waves cross at the enemy, and strike
// all who stand on their lines.

#include <set>

#include "core/is_one_of.h"
#include "core/util/geometry.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/camera.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

class Spear : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int kLeft = 0, kRight = 1;
    struct Side {
        Ref<SceneObject> spear, impact;  // `impact` is the wave that runs along the ground
        Vec3 start, end;                 // the ends of the line on which the spear flies
        float inwards;                   // where the other spear is: 1 on the right, -1 on the left
    };

    Routine<> Live() override {
        // When each movement of the spears begins, and how long it takes, in seconds.
        constexpr float kRiseBegins = 0.1f, kRise = 0.2f;
        constexpr float kLeanBegins = 1, kLean = 1.25f;
        constexpr float kThrowBegins = 2.5f, kThrow = 0.2f;
        target = launch->target;
        place = target->Position();
        PlaceSpears();
        co_await Seconds(kRiseBegins);
        for (const Side& side : sides) Tween::Move(*side.spear, side.start, kRise).Ease(Ease::OutQuad);
        co_await Seconds(kLeanBegins - kRiseBegins);
        // A spear with -90 degrees stands upright.
        const Rotation leaningBack = Rotation::Euler(-90 - step2Angle, 0, 0);
        for (const Side& side : sides) Tween::TurnLocal(*side.spear, leaningBack, kLean).Ease(Ease::OutQuint);
        co_await Seconds(kThrowBegins - kLeanBegins);
        for (const Side& side : sides) {
            side.spear->SetTurn(Rotation::Look(place - side.start));
            Tween::Move(*side.spear, place, kThrow).Ease(Ease::InQuint);
        }
        co_await Seconds(kThrow);
        for (const Side& side : sides) side.spear->SetActive(false);
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
        launch->player->CameraGrenadesExplose();  // shakes the camera
        const RoutineHandle leftWave = StartRoutine(RunAlongGround(kLeft));
        co_await RunAlongGround(kRight);
        co_await leftWave;
    }

    void PlaceSpears() {
        constexpr float kBeyondTarget = 1.2f;                 // times the distance to the target
        constexpr float kShortestLine = 5, kHeightOfEnd = 2;  // metres
        const PlayerController& player = *launch->player;
        // The spears of the player's double are twice as large, and start a metre higher.
        const float size = player.isHologram ? 2 : 1;
        const auto [leftPlace, rightPlace] = DUtil::TwoPosAppearInfrontPlayer(
            player.Position() + Vec3::Up() * (size - 1), player.mainCamera->Object().Forward(), appearLen,
            appearAngle, appearHeight);
        // Queen and Desmodus are treated like enemies who hang from a ceiling.
        const bool hangsHigh = target->traits->hangsHigh ||
                               IsOneOf(target->GetZombieType(), {ZombieModel::Queen, ZombieModel::Desmodus});
        SetTurn(Rotation::Look((place - player.Position()).Flat()));
        sides = {{.spear = lSpear, .impact = lImpact, .start = leftPlace, .inwards = 1},
                 {.spear = rSpear, .impact = rImpact, .start = rightPlace, .inwards = -1}};
        for (Side& side : sides) {
            const Vec3 way = place - side.start;
            side.end = side.start + way.Normalized() * std::max(way.Length() * kBeyondTarget, kShortestLine);
            // The ground for the wave is looked for below the line. An enemy who hangs has the ceiling above
            // him, so there the line passes under him.
            side.end.y = place.y + (hangsHigh ? -kHeightOfEnd : kHeightOfEnd);
            side.impact->SetActive(false);
            side.spear->SetActive(true);
            side.spear->SetLocalScale(Vec3::One() * size);
            side.spear->SetPosition(side.start - Vec3::Up() * moveUpSpearOffset);
            side.spear->SetLocalTurn(Rotation::Euler(-90, 0, 0));
        }
    }

    // `number` is kLeft or kRight. The wave begins a little behind this spear, and runs to the end of the
    // other spear's line.
    Routine<> RunAlongGround(int number) {
        constexpr float kBehind = 2;  // metres
        const Side side = sides[number];
        const Vec3 end = sides[number == kLeft ? kRight : kLeft].end;
        const Vec3 way = (side.end - side.start).Normalized();
        const Vec3 inwards = Cross(Vec3::Up(), way.Flat()).Normalized() * side.inwards;
        const Vec3 start = side.start - way * kBehind + inwards * widthGroundFx;
        // The path lies on the ground below this line; without ground it is empty.
        const DUtil::Points path = DUtil::GetImpactPoints(start, end, DDefine::WallLayerMask);
        if (path.empty()) co_return;
        side.impact->SetPosition(path[0]);
        side.impact->SetActive(true);
        const float secondsPerPoint = moveImpactDur / static_cast<float>(path.size());
        for (const Vec3 point : path) {
            const Vec3 onwards = point - side.impact->Position();
            if (onwards.Length() > 0) side.impact->SetTurn(Rotation::Look(onwards));
            Tween::Move(*side.impact, point, secondsPerPoint);
            co_await Seconds(secondsPerPoint);
        }
        Strike(side, path.back());
    }

    // Strikes everybody once who stands on the spear's line, on the wave's line, or between the spear and the
    // target.
    void Strike(const Side& side, Vec3 endOfWave) const {
        std::set<ZombieHandle> struck;
        if (target.IsAlive()) struck.insert(target);
        for (const Vec3 to : {side.end, endOfWave, place})
            for (const auto& enemy : Targets::OnLine(side.start, to, castRadius)) struck.insert(enemy);
        for (const ZombieHandle& enemy : struck) Hit(*enemy);
    }

    void OnEnd() override {
        for (const Side& side : sides) side.impact->SetActive(false);
    }

    float appearLen = 4, appearHeight = 0.4f;  // metres from the player to the spears' places
    float appearAngle = 30;                    // degrees from the player's view to each spear
    float moveUpSpearOffset = 0.5f;            // metres that the spears rise
    float step2Angle = 45;                     // degrees that the spears lean back
    float moveImpactDur = 0.5f;                // seconds that a wave runs
    float castRadius = 1;                      // metres to each side of a line in which enemies are struck
    float widthGroundFx = 1;  // metres from a spear towards the middle, where its wave begins
    Ref<SceneObject> lSpear, rSpear, lImpact, rImpact;  // the spears and the waves, left and right
    std::vector<Side> sides;
    ZombieHandle target;
    Vec3 place;  // where the target stood at the start
};
DESCRIBE(Spear, appearLen, appearAngle, appearHeight, step2Angle, moveImpactDur, moveUpSpearOffset,
         castRadius, widthGroundFx, lSpear, rSpear, lImpact, rImpact)

}  // namespace Orvale
