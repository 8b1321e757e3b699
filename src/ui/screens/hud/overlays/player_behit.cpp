#include "ui/screens/hud/overlays/player_behit.h"

#include <algorithm>

#include "engine/core/time.h"
#include "game/game_hub.h"

namespace Orvale {

using engine::CanvasParticles, engine::Random, engine::Vec2;

DESCRIBE(PlayerBehit, transBottom, transLeft, transRight, transTop, transCenter, effects, ParSize, rot1, rot2,
         rot3, rot4, CreateBehitEffect)

namespace {

// How a mark is shown. CreateBehitEffect compares these values with < and >, so their order must stay.
enum class Stroke {
    // On the side of the attack, and turned like the movement of the hand.
    LeftDown,
    LeftUp,
    RightDown,
    RightUp,
    Placed,     // on the side of the attack, and not turned
    Huge,       // as Placed, but larger
    WhereItIs,  // the mark stays at the place that the template gives
    Splash,     // several drops at the edges of the screen
    Unseen      // no mark shows
};

struct HurtLook {
    AnimAttackType kind;
    std::string_view look;  // the name of a child of `effects`
    Stroke stroke = Stroke::Placed;
};

HurtLook LookOf(AnimAttackType kind) {
    using enum AnimAttackType;
    static constexpr HurtLook kLooks[] = {
        {LeftHandDown, "Claw", Stroke::LeftDown},
        {LeftHandUp, "Claw", Stroke::LeftUp},
        {RightHandDown, "Claw", Stroke::RightDown},
        {RightHandUp, "Claw", Stroke::RightUp},
        {LeftBoneDown, "Bone", Stroke::LeftDown},
        {LeftBoneUp, "Bone", Stroke::LeftUp},
        {RightBoneDown, "Bone", Stroke::RightDown},
        {RightBoneUp, "Bone", Stroke::RightUp},
        {L_Knife, "Knife", Stroke::LeftDown},
        {R_Knife, "Knife", Stroke::RightUp},
        {None, "Blow"},
        {RightHandStick, "Blow"},
        {ThrowStone, "Blow"},
        {RushAttack, "Blow", Stroke::Huge},
        {Bite, "Bite"},
        {DogBite, "DogBite"},
        {Piranhas, "FishBite"},
        {Crocodile, "CrocodileBite"},
        {SharkBite, "SharkBite"},
        {Deer, "Antlers"},
        {Gun, "Bullet"},
        {Drill, "Drill"},
        {WaitressClaw, "Nails"},
        {NurseTentacle, "Tentacle"},
        {Lighting, "Lightning", Stroke::WhereItIs},
        {BatonElectric, "Baton", Stroke::WhereItIs},
        {TaserGun, "Taser", Stroke::WhereItIs},
        {ZombieBlood, "Blood", Stroke::Splash},
        {ZombieBlood_Green, "GreenBlood", Stroke::Splash},
    };
    // Attacks without a mark still take the duration of the claws.
    const auto* found = std::ranges::find(kLooks, kind, &HurtLook::kind);
    return found != std::end(kLooks) ? *found : HurtLook{kind, "Claw", Stroke::Unseen};
}

// Both values are in pixels, for a screen with 1080 lines.
constexpr float kScatter = 200;   // how far a mark can be beside the place for its side
constexpr float kHugeSize = 500;  // the size of a mark with Stroke::Huge
constexpr float kSecondsBetweenSplashes = 0.5f;

}  // namespace

// Moves a mark out of the middle of the screen, where it would hide the attacker. Marks only lie outside of
// the oval through the places for the four sides.
Vec2 PlayerBehit::AtTheEdge(Vec2 place) const {
    const Vec2 edge{transRight->LocalPosition().x, transTop->LocalPosition().y};
    const float outwards = Vec2{place.x / edge.x, place.y / edge.y}.Length();
    return outwards < 1 ? place / std::max(outwards, 0.01f) : place;
}

// The point of the screen's edge in this direction from the middle. Drops of blood begin there, so that a
// part of each is cut off.
Vec2 PlayerBehit::OnTheRim(Vec2 direction) const {
    const Vec2 half = Get<engine::Box>()->Size() / 2;
    return direction / std::max({std::abs(direction.x) / half.x, std::abs(direction.y) / half.y, 1e-6f});
}

Vec2 PlayerBehit::PlaceFor(ePlayerBehit direction, AnimAttackType kind) const {
    const std::array sides{transBottom, transLeft, transRight, transTop, transCenter};  // as in ePlayerBehit
    const auto side = static_cast<std::size_t>(direction);
    const Vec2 place = side < sides.size() ? sides[side]->LocalPosition().XY() : Vec2{};
    if (kind == AnimAttackType::Drill) return place;  // a drill always leaves its mark at the same place
    // Two random movements are added, so that marks rarely cover each other.
    const auto jitter = [] { return static_cast<float>(Random::Range(-50, 50)); };
    const Vec2 scatter = Random::InsideUnitCircle() * kScatter;
    return AtTheEdge(place + scatter + Vec2{jitter(), jitter()});
}

void PlayerBehit::CreateBehitEffect(ePlayerBehit direction, AnimAttackType kind) {
    const auto [_, look, stroke] = LookOf(kind);
    // In a squad raid all attacks leave the marks of claws.
    const bool isSquadRaid = GameHub::instance()->missiontype() == MissionType::RaidBoss;
    CanvasParticles& effect = *effects->Find<CanvasParticles>(isSquadRaid ? "Claw" : look);
    duration = effect.life;
    if (stroke == Stroke::Unseen) return;
    if (stroke == Stroke::Splash) {
        if (engine::Time::Now() < nextSplash[kind]) return;
        nextSplash[kind] = engine::Time::Now() + kSecondsBetweenSplashes;
    }
    if (stroke <= Stroke::RightUp)
        effect.angle = std::array{rot1, rot2, rot3, rot4}[static_cast<int>(stroke)];
    if (stroke <= Stroke::Huge) {
        effect.origin = PlaceFor(direction, kind);
        effect.scale = stroke == Stroke::Huge ? kHugeSize / effect.size : ParSize;
    }
    if (stroke != Stroke::Splash) return effect.Play();
    constexpr int kDrops = 4;
    for (int i = 0; i < kDrops; ++i) {
        effect.origin = OnTheRim(Random::InsideUnitCircle());
        effect.Emit(1);
    }
}

void PlayerBehit::CreateCustomFx(CanvasParticles& effect) {
    const auto copy = engine::SceneObject::Clone(effect.Object(), effects.Get())->Get<CanvasParticles>();
    copy->SetActive(true);
    copy->Play();
}

void PlayerBehit::StopAll() {
    for (const auto& effect : effects->GetAllBelow<CanvasParticles>(/*withInactive=*/true)) effect->Clear();
}

}  // namespace Orvale
