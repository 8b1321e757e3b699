#include "battle/film/fall_film.h"

#include <algorithm>
#include <array>

#include "battle/camera_slow_motion.h"
#include "battle/film/film_title.h"
#include "battle/film/likeness.h"
#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/free_middle.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/events/fight_goes_on.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/zombie_special_new.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

DESCRIBE(FallFilm, isShown)

namespace {

constexpr float kFlightBack = 0.4f;  // seconds
constexpr float kAfterBoss = 0.8f;   // seconds between a boss's death and his film; his fall begins meanwhile
constexpr int kBossDefeatedText = 61004;
// The bodies of these enemies vanish in the air, so there is no fall to show.
constexpr ZombieModel kGoneInTheAir[] = {ZombieModel::Bat, ZombieModel::Raven, ZombieModel::Desmodus};

// Metres from the body to the eye: away towards the player, to one side of this line, and up. The film looks
// at a point above the body. So the body lies in the lower part of the picture, below the victory banner.
constexpr float kAway = 4.5f, kAside = 0.6f, kUp = 1.8f;
constexpr float kLooksAbove = 1.3f, kLooksAboveBoss = 2.1f;  // metres
constexpr float kBossSize = 1.7f;  // the film looks at a boss from this many times the distance
// From this result of HiddenFrom on, the body counts as hidden, even if a part of it is still seen.
constexpr int kAllHidden = 4;

}  // namespace

engine::Ref<FallFilm> FallFilm::Current() {
    const auto flight = ViewFlight::Current();
    return flight ? flight->Get<FallFilm>() : nullptr;
}

bool FallFilm::IsRunning() {
    const auto film = Current();
    return film && film->isShown;
}

// ---- Who has fallen

void FallFilm::Note(ZombieBase& dead) {
    if (isBoss) return;  // the film of a fallen boss is not replaced by that of a later death
    kind = dead.zombieConfig;
    body = dead;
    died = Time::Now();
    // If a kill-cam shows the last death, its camera glides back to the player's view at the end. By then
    // this film must have taken the view to the body. So the film begins when the kill-cam's bullet hits.
    if (CameraSlowMotion::IsRunning())
        CameraSlowMotion::instance()->HitCommand.Add([film = engine::Ref(this)] {
            const Gameplay& battle = *Gameplay::instance();
            if (film && CameraSlowMotion::IsRunning() && battle.currentZombieDestroyed >= battle.totalZombie)
                film->Begin(/*flight=*/0);
        });
}

void FallFilm::ForgetBoss() {
    isBoss = false;
    bossFilmIn = engine::kInfinity;
    RemoveLikeness();
}

const ZombieRecord* FallFilm::Fallen() const {
    // The boss of a daily raid can't be killed, and the armoured car of a hijack (FarmMode) explodes.
    const MissionType type = GameHub::instance()->missiontype();
    return type == MissionType::RaidBoss_QZ2 || type == MissionType::FarmMode ? nullptr : kind;
}

void FallFilm::KeepBody(ZombieBase& going) {
    constexpr float kFall = 0.3f;  // seconds
    if (body != &going || likeness) return;
    // If a body is removed so soon after the death, the enemy has burst, for example. He has not fallen yet,
    // so his copy would stand upright.
    const bool isGoneAtOnce = !isBoss && Time::Now() - died < kFall;
    if (isGoneAtOnce) {
        body = nullptr;
        return Stop(kFlightBack);
    }
    if (!isBoss && !isShown) return;  // only a boss's film can begin after his body has gone
    place = BodyPlace();
    likeness = MakeLikeness(going.Object());
    // Opens round the middle of the screen, so that the copy hides no enemy at whom the player still aims.
    likeness->Add<engine::GivesWay>();
}

void FallFilm::RemoveLikeness() {
    if (likeness) std::exchange(likeness, nullptr)->Destroy();
}

// ---- The film

void FallFilm::BossFalls(ZombieBase& boss, bool isWinComing) {
    this->isWinComing = isWinComing;
    kind = boss.zombieConfig;
    body = boss;
    isBoss = true;
    if (Gameplay::instance()->IsLastWave()) bossFilmIn = kAfterBoss;
}

bool FallFilm::IsBossFilmDue() const {
    return bossFilmIn <= 0 && ((isShown && isWinComing) || !BossFrame::IsEscortLeft());
}

// Begins the film of a boss when it is due. If an enemy enters after the boss's fall, the player has to shoot
// him before the battle can end, so he gets his view back.
void FallFilm::OnFrame() {
    if (!Gameplay::IsInstanceValid()) return;  // during the load, the player exists before Gameplay
    const Gameplay& battle = *Gameplay::instance();
    if (battle.showwingame || battle.Showlosegame || GameHub::instance()->player->isDead()) return;
    bossFilmIn -= Time::Delta();
    const bool isDue = IsBossFilmDue();
    if (isDue && !isShown) Begin();
    if (isDue || !isBoss) return;
    Stop(kFlightBack);
    if (std::exchange(isFallTold, false)) DSystem::Events().HandleEvent(FightGoesOnEvent{});
}

void FallFilm::Begin(float flight) {
    if (!Fallen()) return;
    // The event waits for the end of a kill-cam. Then the battle is won, and Begin is called again.
    if (!CameraSlowMotion::IsRunning() && !isFallTold) {
        isFallTold = true;
        DSystem::Events().HandleEvent(LastFallEvent{});
    }
    if (isShown || !IsSeen()) return;
    // When the body has gone, KeepBody has noted the place of its copy.
    if (!likeness) place = BodyPlace();
    // With `+ 1`, a side for which HiddenFrom counts exactly kAllHidden can be chosen, too, because a boss's
    // film needs some side. If all sides are even worse, `toEye` stays as it was.
    const bool isVisible = ChooseSide(kAllHidden + 1);
    if (!isVisible && !isBoss) return;  // a boss gets his film in any case, with his message
    isShown = true;
    ViewFlight::Current()->GoTo(
        [this] {
            if (!likeness && body && !body->isDespawned) Follow();
            const Vec3 above = Vec3::Up() * (isBoss ? kLooksAboveBoss : kLooksAbove);
            return ViewFlight::Seat{place + toEye, Rotation::Look(above - toEye), ViewFlight::kFieldOfView};
        },
        flight);
    if (isBoss) FilmTitle::Show(DUtil::GetString(kBossDefeatedText), FilmTitle::At::Head);
}

// Follows the body while it moves. The last blow can throw the body behind something. When the body has come
// to rest there, the film looks from another side.
void FallFilm::Follow() {
    // With a higher kQuickness the film follows more closely. The body counts as at rest when `place` is at
    // most kRests metres behind it. kThinLine is the thickness for HiddenFrom, in metres.
    constexpr float kQuickness = 6, kRests = 0.1f, kThinLine = 0.05f;
    const Vec3 now = BodyPlace();
    place = Lerp(place, now, kQuickness * Time::UnscaledDelta());
    if (Distance(place, now) > kRests) return;
    const int hidden = HiddenFrom(toEye, kThinLine);
    if (hidden > 0) ChooseSide(hidden);
}

void FallFilm::Stop(float flight) {
    if (!std::exchange(isShown, false)) return;
    FilmTitle::Hide();
    ViewFlight::Current()->GoBack(flight);
}

void FallFilm::End() {
    Stop(0);
    if (isBoss && body && !body->isDespawned) {
        BossFrame::SetVisible(*body, false);
        body->ActiveShadow(false);
    }
    RemoveLikeness();
}

// Whether there is a body to show. There is none if the enemy has burst, dissolved or been swallowed, if he
// lies in a hole or in the water, or if he was one of those who vanish in the air.
bool FallFilm::IsSeen() const {
    constexpr float kDeep = -0.6f;  // metres; lower bodies lie in the water
    constexpr float kSmall = 0.5f;  // times the enemy's usual size; smaller ones are being swallowed
    return likeness || (body && !body->isDespawned && !body->isDissolve && !body->isFallDownHole &&
                        !body->traits->bursts && !body.As<BurstingZombie>() &&
                        !IsOneOf(body->ZOMBIE_TYPE(), kGoneInTheAir) && body->Position().y > kDeep &&
                        body->Object().LocalScale().y > kSmall * body->zombieConfig->scale.y);
}

// The point on the ground below the body. If a blow throws the body high, the point goes up and down with it.
Vec3 FallFilm::BodyPlace() const {
    constexpr float kHigh = 1.5f;  // metres
    const Vec3 middle = body->bodyPart ? body->bodyPart->Position() : body->Position();
    // The search begins half a metre above the middle of the body, and goes down 20 metres.
    const auto ground =
        engine::Physics::Raycast(middle + Vec3::Up() * 0.5f, -Vec3::Up(), 20, DDefine::WallLayerMask);
    const float floor = ground ? ground->point.y : body->Position().y;
    return {middle.x, isBoss ? floor : std::max(floor, middle.y - kHigh), middle.z};
}

// Counts what speaks against looking at the body from `place + seat`: each of four points of the body that
// something hides, a wall between the seat and the player, and a seat inside of something. A thing hides a
// point if it comes nearer to the line of sight than `thickness` metres.
int FallFilm::HiddenFrom(Vec3 seat, float thickness) const {
    // ~kCastLayers is the layer of the trees. They stop no bullet, but they hide the body.
    constexpr engine::LayerMask kHides = DDefine::WallLayerMask | ~engine::Physics::kCastLayers |
                                         engine::LayerMask::Of(DLayer::StaticObject, DLayer::DynamicObject);
    const float size = isBoss ? kBossSize : 1;
    const Vec3 player = GameHub::instance()->player->Position();
    const Vec3 eye = place + seat;
    const Vec3 eyeToPlayer = player - eye;
    const Vec3 towardsPlayer = (player - place).Flat().Normalized();
    const Vec3 across = Cross(Vec3::Up(), towardsPlayer);
    int count =
        engine::Physics::Raycast(eye, eyeToPlayer, eyeToPlayer.Length(), DDefine::WallLayerMask).has_value() +
        !engine::Physics::OverlapSphere(eye, 2 * thickness, kHides).empty();
    // These points lie at both sides, at the end towards the player and at the top of the body, in metres.
    for (const Vec3 part : {across * 0.7f, -across * 0.7f, towardsPlayer * 0.7f, Vec3::Up() * 0.6f}) {
        const Vec3 point = place + (part + Vec3::Up() * 0.3f) * size;
        const Vec3 pointToEye = eye - point;
        count += engine::Physics::SphereCast(point, thickness, pointToEye, pointToEye.Length(), kHides)
                     .has_value();
    }
    return count;
}

// Tries the player's side of the body first, and then sides that are turned more and more. A body that has
// rolled below a hut, for example, can be seen from no side.
bool FallFilm::ChooseSide(int fewest) {
    constexpr float kThickness = 0.25f;  // metres
    const float size = isBoss ? kBossSize : 1;
    const Vec3 towardsPlayer = (GameHub::instance()->player->Position() - place).Flat().Normalized();
    const Vec3 across = Cross(Vec3::Up(), towardsPlayer);
    for (const float turn : {0.0f, 35.0f, -35.0f, 70.0f, -70.0f, 110.0f, -110.0f, 150.0f, 180.0f})
        for (const float side : {1.0f, -1.0f}) {
            const Vec3 seat =
                Rotation::Euler(0, turn, 0) * (towardsPlayer * kAway + across * (kAside * side)) * size +
                Vec3::Up() * (kUp * size);
            const int count = HiddenFrom(seat, kThickness);
            if (count >= fewest) continue;
            fewest = count;
            toEye = seat;
        }
    return fewest < kAllHidden;
}

}  // namespace Orvale
