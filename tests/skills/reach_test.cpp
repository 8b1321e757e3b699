// Whom a blast hurts, or a thing on the street holds, stands in what is seen of it. A look from high above
// the street tells.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/drawable.h"
#include "engine/render/effect.h"
#include "engine/render/free_middle.h"
#include "skills/frame/base_skill.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using engine::Camera, engine::Vec2, engine::Vec3, test::GunLook;

// The field of view follows from both: half of 32 over 40 is 0.4, whose arc tangent doubled is
// about 43.6 degrees. At the height of the middle one of the 256 pixels is then 0.125 metres wide.
constexpr float kWide = 32, kHigh = 40;  // metres of the picture, and of the eye above the street
constexpr int kPixels = 256;

// An enemy, and others around him on the street.
class BlastBattle : public test::Arena {
public:
    // Others stand around him in rings, so far apart.
    explicit BlastBattle(const GunLook& look, float apart = 1.25f)
        : Arena({1}, look.gun, [&] {
              FastPlay::SetIsCheatSkill(true);
              ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
              Equip(0, look.gun, look.skin);
          }) {
        engine::Screen::SetSize({kPixels, kPixels});
        target = Put(0, 0);
        // Eight rings of four make 32 others: 1.25 metres apart they reach 10 metres from him, 0.6
        // apart 4.8.
        for (int ring = 1; ring <= 8; ++ring)
            for (const float degrees : {35.0f, -35.0f, 145.0f, -145.0f})  // beside the way of the shots
                Put(apart * static_cast<float>(ring), degrees);
        Frame();
        // The answer is dropped: the call only brings the noted health up to date, so that nothing
        // lost before the trigger counts as a blast.
        Hurt();
    }

    // The places of those whom the first blow at a crowd has hurt.
    std::vector<Vec3> WaitForBlast() {
        // So many must lose health between two questions. Fewer, hit by a stray shot, are
        // forgotten, as Hurt notes their new health whenever it is asked.
        constexpr std::size_t kCrowd = 5;
        std::vector<Vec3> hurt;
        PullTrigger(true);
        const auto isBlast = [&] {
            AimAt(target->bodyPart->Position());
            return (hurt = Hurt()).size() >= kCrowd;
        };
        RunUntil(isBlast, "the blast", 15);
        PullTrigger(false);
        return hurt;
    }

    // Metres from each place to the nearest that shows something of the blast in the next half second.
    std::vector<float> OffTheBlast(const std::vector<Vec3>& places) {
        // If nothing of the blast is seen in any look, the 32 metres stay and exceed what the test
        // allows.
        std::vector<float> nearest(places.size(), kWide);
        // Nine looks with 0.06 seconds between them span 0.48 seconds. The nearest of all looks is
        // kept, so a place needs something near it only once.
        for (int look = 0; look < 9; ++look) {
            const std::vector<Vec2> shown = Shown(target->Position(), IsOfBlast);
            for (std::size_t i = 0; i < places.size(); ++i)
                for (const Vec2& place : shown)
                    nearest[i] = std::min(nearest[i], (place - OnPicture(places[i])).Length());
            Run(0.06f);
        }
        return nearest;
    }

    // Of the thing that lies there: how far it is drawn, the farthest whom it catches, and the nearest whom
    // not.
    struct Zone {
        float drawn = 0, caught = 0, free = kWide;
    };
    Zone WaitForZone() {
        constexpr float kAppears = 0.7f;
        engine::Ref<SkillItem> thing;
        PullTrigger(true);
        const auto isThere = [&] {
            AimAt(target->bodyPart->Position());
            for (const auto& item : engine::FindAll<SkillItem>())
                if (item->IsOut()) thing = item;
            return thing != nullptr;
        };
        RunUntil(isThere, "the thing", 15);
        PullTrigger(false);
        // Where each stood before the wait, in the order of all, so that one index serves both.
        std::vector<Vec3> places;  // some are dragged away
        for (const auto& [enemy, health] : all) places.push_back(enemy->Position());
        Run(kAppears);

        Zone zone;
        for (std::size_t i = 0; i < all.size(); ++i) {
            const float away = (places[i] - thing->Position()).Flat().Length();
            const auto isHeld = [&](Hold::Kind kind) { return Holds::Has(*all[i].first, kind); };
            // One of the three is enough. The farthest caught and the nearest free are kept apart,
            // so the two may overlap: somebody free at 2 metres and somebody caught at 3 both
            // count.
            if (std::ranges::any_of(std::array{Hold::Stun, Hold::Slow, Hold::Burn}, isHeld))
                zone.caught = std::max(zone.caught, away);
            else
                zone.free = std::min(zone.free, away);
        }
        const auto isOfThing = [&](const engine::SceneObject& object) {
            return object.GetAbove<SkillItem>() == thing;
        };
        std::vector<float> shown;
        for (const Vec2 place : Shown(thing->Position(), isOfThing)) shown.push_back(place.Length());
        std::ranges::sort(shown);
        // The distances are sorted, so this drops about the farthest 3 of 100: of 200 pixels the
        // one at index 194 is taken. The index stays below the size, even with a single pixel.
        if (!shown.empty()) zone.drawn = shown[shown.size() * 97 / 100];  // sparks fly farther
        return zone;
    }

private:
    Enemy Put(float away, float degrees) {
        constexpr float kAhead = 13;
        const Enemy enemy = Stand(10);
        // Away 1.25 and 35 degrees give 0.72 metres aside and 1.02 onward, so he ends up 14.02
        // metres ahead of the player.
        const Vec3 aside = engine::Rotation::Euler(0, degrees, 0) * Vec3{0, 0, away};
        // Switched off before he is moved, so that it does not steer him away from his place.
        enemy->Get<engine::NavigationAgent>()->SetEnabled(false);
        enemy->SetPosition(Player().Position() +
                           Ahead() * (aside + Vec3{0, -PlayerController::PlayerStandHeight, kAhead}));
        all.emplace_back(enemy, enemy->CurTotalHP());
        return enemy;
    }
    // Only the turn about the vertical. Placing, measuring and the eye above share it, so up in
    // the picture is ahead of the player.
    static engine::Rotation Ahead() { return engine::Rotation::Euler(0, Player().PlayerRotationDefaltY, 0); }

    // Since it was asked last. The target is left out: he is shot at.
    std::vector<Vec3> Hurt() {
        std::vector<Vec3> places;
        // The old health is swapped for the present one before the target is sorted out, so his is
        // kept up to date as well. Whoever has gained health is noted but not returned.
        for (auto& [enemy, health] : all)
            if (std::exchange(health, enemy->CurTotalHP()) > enemy->CurTotalHP() && enemy != target)
                places.push_back(enemy->Position());
        return places;
    }

    // In metres from the target, as seen from above.
    Vec2 OnPicture(Vec3 place) const {
        // Turning the difference back makes x the way to the side and z the way ahead; the height
        // falls out.
        const Vec3 way = Ahead().Inverse() * (place - target->Position());
        return {way.x, way.z};
    }

    static bool IsOfBlast(const engine::SceneObject& object) {
        if (object.GetAbove<ZombieBase>()) return false;
        for (const engine::SceneObject* above = &object; above; above = above->Parent())
            if (above->Name().find("Blood") != std::string::npos) return false;
        return object.GetAbove<SkillItem>() || object.GetAbove<BaseSkill>() ||
               object.GetAbove<engine::Effect>();
    }

    // In metres from the middle, as seen from high above it.
    template <class Condition>
    static std::vector<Vec2> Shown(Vec3 middle, const Condition& isOne) {
        // What is asked for is hidden for the second picture alone, the player's own parts for
        // both. Each keeps its alpha here, to be given back.
        std::vector<std::pair<engine::Drawable*, float>> parts, hands;
        for (engine::Drawable* drawable : engine::Drawable::All())
            if (isOne(drawable->Object())) {
                parts.emplace_back(drawable, drawable->keyedColour.a);
                drawable->keyedLight = 0;  // its light falls farther
            } else if (drawable->Object().GetAbove<PlayerController>()) {
                hands.emplace_back(drawable, std::exchange(drawable->keyedColour.a, 0.0f));
            }
        Camera& camera = *Camera::Main();
        engine::SceneObject& eye = camera.Object();
        // The main camera is borrowed: its place, turn and field are noted here and given back
        // before the pixels are compared, as the battle goes on with it.
        const Vec3 place = eye.Position();
        const engine::Rotation turn = eye.Turn();
        const float field = camera.FieldOfView();
        eye.SetPosition(middle + Vec3::Up() * kHigh);
        eye.SetTurn(engine::Rotation::Euler(90, Player().PlayerRotationDefaltY, 0));
        camera.SetFieldOfView(2 * std::atan(kWide / 2 / kHigh) * engine::kDegreesPerRadian);
        engine::FreeMiddle::Current() = {};

        // No frame runs between the two pictures, so a pixel differs only where the parts were
        // seen.
        const engine::Pixels with = engine::Display::TakeScreenshot();
        for (const auto& [drawable, alpha] : parts) drawable->keyedColour.a = 0;
        const engine::Pixels without = engine::Display::TakeScreenshot();
        for (const auto& [drawable, alpha] : parts) drawable->keyedColour.a = alpha, drawable->keyedLight = 1;
        for (const auto& [drawable, alpha] : hands) drawable->keyedColour.a = alpha;
        eye.SetPosition(place);
        eye.SetTurn(turn);
        camera.SetFieldOfView(field);

        constexpr int kPlain = 20;  // a change that is noticed
        std::vector<Vec2> shown;
        for (int i = 0; i < kPixels * kPixels; ++i)
            for (const int shift : {0, 8, 16})
                if (std::abs(static_cast<int>(with.data[i] >> shift & 255) -
                             static_cast<int>(without.data[i] >> shift & 255)) > kPlain) {
                    // Pixel 25736 is column 136 in row 100: 8 to the right and 28 up from the
                    // middle, hence 1 metre aside and 3.5 ahead.
                    shown.push_back(Vec2{static_cast<float>(i % kPixels - kPixels / 2),
                                         static_cast<float>(kPixels / 2 - i / kPixels)} *
                                    (kWide / kPixels));
                    break;
                }
        return shown;
    }

    Enemy target;
    std::vector<std::pair<Enemy, double>> all;
};

class Blasts : public testing::TestWithParam<GunLook> {};

TEST_P(Blasts, AreSeenAsFarAsTheyHurt) {
    constexpr float kNear = 1.75f;
    BlastBattle game(GetParam());
    const std::vector<Vec3> hurt = game.WaitForBlast();
    EXPECT_LT(std::ranges::max(game.OffTheBlast(hurt)), kNear) << "metres";
}

INSTANTIATE_TEST_SUITE_P(Great, Blasts,
                         testing::Values(GunLook{"Blaster", 11}, GunLook{"Blaster", 13},
                                         GunLook{"Blaster", 20}, GunLook{"AK47", 11}, GunLook{"AK47", 22},
                                         GunLook{"XM1014", 20}, GunLook{"XM1014", 22}, GunLook{"M1911", 20},
                                         GunLook{"M1911", 21}, GunLook{"M249", 20}, GunLook{"Laser", 20},
                                         GunLook{"MGL", 21}, GunLook{"MGL", 40}, GunLook{"Magnum", 21}),
                         [](const auto& info) { return info.param.Name(); });

class Zones : public testing::TestWithParam<GunLook> {};

TEST_P(Zones, AreDrawnAsFarAsTheyCatch) {
    constexpr float kNear = 0.7f;  // half of somebody's width, and of the way to the next
    const auto [drawn, caught, free] = BlastBattle(GetParam(), 0.6f).WaitForZone();
    // Without this a thing that catches nobody would pass the next line, as 0 minus 0.7 is below
    // zero.
    EXPECT_GT(caught, 0);
    EXPECT_GT(drawn, caught - kNear);
    // Somebody caught at 3 metres asks for more than 2.3 drawn; somebody free at 3.6 allows less
    // than 3.95.
    EXPECT_LT(drawn, free + kNear / 2);
}

INSTANTIATE_TEST_SUITE_P(Lying, Zones,
                         testing::Values(GunLook{"M3S90", 21}, GunLook{"MP5", 21}, GunLook{"Laser", 21},
                                         GunLook{"Blaster", 21}, GunLook{"Magnum", 42},
                                         GunLook{"XM1014", 41}),
                         [](const auto& info) { return info.param.Name(); });

}  // namespace
