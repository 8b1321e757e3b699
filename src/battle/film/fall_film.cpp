#include "battle/film/fall_film.h"

#include <algorithm>
#include <array>

#include "battle/camera_slow_motion.h"
#include "battle/film/film_title.h"
#include "battle/film/likeness.h"
#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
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

constexpr float kBack = 0.4f;       // seconds
constexpr float kAfterBoss = 0.8f;  // he has begun to fall
constexpr int kBossDefeatedText = 61004;
constexpr ZombieModel kGoneInTheAir[] = {ZombieModel::Bat, ZombieModel::Raven, ZombieModel::Desmodus};

// Where the eye stands, seen from the body: near the line on which the player saw him, and so that the banner
// lies above him.
constexpr float kAway = 4.5f, kAside = 0.6f, kUp = 1.8f, kLooksAbove = 1.3f;
constexpr int kAllHidden = 4;
constexpr float kBossSize = 1.7f, kLooksAboveBoss = 2.1f;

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
    if (isBoss) return;
    kind = dead.zombieConfig;
    body = dead;
    died = Time::Now();
    // It glides back into the player's view, which stands beside the victim by then.
    if (CameraSlowMotion::IsRunning())
        CameraSlowMotion::instance()->HitCommand.Add([film = engine::Ref(this)] {
            const Gameplay& battle = *Gameplay::instance();
            if (film && CameraSlowMotion::IsRunning() && battle.currentZombieDestroyed >= battle.totalZombie)
                film->Begin(0);
        });
}

void FallFilm::ForgetBoss() {
    isBoss = false;
    bossFilmIn = engine::kInfinity;
    RemoveLikeness();
}

const ZombieRecord* FallFilm::Fallen() const {
    const MissionType type = GameHub::instance()->missiontype();  // nobody kills a raid's boss, nor a car
    return type == MissionType::RaidBoss_QZ2 || type == MissionType::FarmMode ? nullptr : kind;
}

void FallFilm::KeepBody(ZombieBase& going) {
    constexpr float kFalls = 0.3f;
    if (body != &going || likeness) return;
    if (!isBoss &&
        Time::Now() - died < kFalls) {  // he has burst, or the like: his likeness would stand there
        body = nullptr;
        return Stop(kBack);
    }
    if (!isBoss && !isShown) return;
    place = BodyPlace();
    likeness = MakeLikeness(going.Object());
    likeness->Add<engine::GivesWay>();  // to whom it would hide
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

// Who comes after the boss's fall must be shot, or the battle has no end: the player gets his view back.
void FallFilm::OnFrame() {
    if (!Gameplay::IsInstanceValid()) return;  // the player comes first
    const Gameplay& battle = *Gameplay::instance();
    if (battle.showwingame || battle.Showlosegame || GameHub::instance()->player->isDead()) return;
    bossFilmIn -= Time::Delta();
    const bool isDue = bossFilmIn <= 0 && ((isShown && isWinComing) || !BossFrame::IsEscortLeft());
    if (isDue && !isShown) Begin();
    if (isDue || !isBoss) return;
    Stop(kBack);
    if (std::exchange(isTold, false)) DSystem::Events().HandleEvent(FightGoesOnEvent{});
}

void FallFilm::Begin(float flight) {
    if (!Fallen()) return;
    if (!CameraSlowMotion::IsRunning() && !std::exchange(isTold, true))
        DSystem::Events().HandleEvent(LastFallEvent{});
    if (isShown || !IsSeen()) return;
    place = BodyPlace();
    if (!ChooseSide(kAllHidden + 1) && !isBoss) return;
    isShown = true;
    ViewFlight::Current()->GoTo(
        [this] {
            if (!likeness && body && !body->isDespawned) Follow();
            const Vec3 above = Vec3::Up() * (isBoss ? kLooksAboveBoss : kLooksAbove);
            return ViewFlight::Seat{place + aside, Rotation::Look(above - aside), ViewFlight::kFieldOfView};
        },
        flight);
    if (isBoss) FilmTitle::Show(DUtil::GetString(kBossDefeatedText), FilmTitle::At::Head);
}

// A blow can throw him behind something: as he comes to rest, the film cuts to another side.
void FallFilm::Follow() {
    const Vec3 rest = BodyPlace();
    place = Lerp(place, rest, 6 * Time::UnscaledDelta());
    if (Distance(place, rest) > 0.1f) return;
    if (const int hidden = HiddenFrom(aside, 0.05f)) ChooseSide(hidden);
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

// Not in a hole, nor in the water, nor burst, nor swallowed, nor one of whom nothing comes down.
bool FallFilm::IsSeen() const {
    constexpr float kDeep = -0.6f, kSmall = 0.5f;
    return likeness || (body && !body->isDespawned && !body->isDissolve && !body->isFallDownHole &&
                        !body->traits->bursts && !body.As<BurstingZombie>() &&
                        !IsOneOf(body->ZOMBIE_TYPE(), kGoneInTheAir) && body->Position().y > kDeep &&
                        body->Object().LocalScale().y > kSmall * body->zombieConfig->scale.y);
}

// On the ground below him. Whom a blow throws high, the view follows up and down.
Vec3 FallFilm::BodyPlace() const {
    constexpr float kHigh = 1.5f;
    const Vec3 middle = body->bodyPart ? body->bodyPart->Position() : body->Position();
    const auto ground =
        engine::Physics::Raycast(middle + Vec3::Up() * 0.5f, -Vec3::Up(), 20, DDefine::WallLayerMask);
    const float floor = ground ? ground->point.y : body->Position().y;
    return {middle.x, isBoss ? floor : std::max(floor, middle.y - kHigh), middle.z};
}

// How much of him something hides from there, or nearly. Nobody looks out of a house.
int FallFilm::HiddenFrom(Vec3 seat, float nearly) const {
    constexpr engine::LayerMask kHides = DDefine::WallLayerMask |
                                         ~engine::Physics::kCastLayers |  // trees and torches stop no bullet
                                         engine::LayerMask::Of(DLayer::StaticObject, DLayer::DynamicObject);
    const float size = isBoss ? kBossSize : 1;
    const Vec3 player = GameHub::instance()->player->Position(), eye = place + seat, back = player - eye,
               way = (player - place).Flat().Normalized(), across = Cross(Vec3::Up(), way);
    int count = engine::Physics::Raycast(eye, back, back.Length(), DDefine::WallLayerMask).has_value() +
                !engine::Physics::OverlapSphere(eye, 2 * nearly, kHides).empty();
    for (const Vec3 part : {across * 0.7f, -across * 0.7f, way * 0.7f, Vec3::Up() * 0.6f}) {
        const Vec3 from = place + (part + Vec3::Up() * 0.3f) * size, look = eye - from;
        count += engine::Physics::SphereCast(from, nearly, look, look.Length(), kHides).has_value();
    }
    return count;
}

// On the player's side of him, unless something stands between. All of him counts. Who rolled below a hut is
// seen from nowhere.
bool FallFilm::ChooseSide(int fewest) {
    const float size = isBoss ? kBossSize : 1;
    const Vec3 way = (GameHub::instance()->player->Position() - place).Flat().Normalized(),
               across = Cross(Vec3::Up(), way);
    for (const float turn : {0.0f, 35.0f, -35.0f, 70.0f, -70.0f, 110.0f, -110.0f, 150.0f, 180.0f})
        for (const float side : {1.0f, -1.0f}) {
            const Vec3 seat = Rotation::Euler(0, turn, 0) * (way * kAway + across * (kAside * side)) * size +
                              Vec3::Up() * (kUp * size);
            const int count = HiddenFrom(seat, 0.25f);
            if (count < std::exchange(fewest, std::min(fewest, count))) aside = seat;
        }
    return fewest < kAllHidden;
}

}  // namespace Orvale
