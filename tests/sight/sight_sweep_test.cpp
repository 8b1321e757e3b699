// The head that a player aims at stays in sight, whatever a fight puts between them. Prints a table, the
// worst first; with ORVALE_SIGHT_PICTURES=FOLDER also what hid it.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <iostream>
#include <map>
#include <optional>

#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/drawable.h"
#include "engine/render/free_middle.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/render/stays_whole.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "guns/fired/fired_item.h"
#include "skills/companions/hologram_skill.h"
#include "skills/frame/skill_item.h"
#include "tests/support/arena.h"
#include "tests/support/todays_part.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"

namespace {

using namespace Orvale;
using engine::Camera, engine::Pixels, engine::Time, engine::Vec2, engine::Vec3;

constexpr Vec2 kScreen{640, 360};
constexpr int kPlain = 1, kSpider = 106;                   // rows of the enemy table
constexpr float kFar = 12, kAtHisFeet = 3, kApart = 0.8f;  // metres

// What may come between: something on the glass, or what a gun or its skin's skill does.
struct Cover {
    std::string kind, gun = "AK47";
    int skin = 0;
    std::string Name() const { return engine::Format("{0}_{1}_{2}", kind, gun, skin); }
};
void PrintTo(const Cover& cover, std::ostream* out) { *out << cover.Name(); }

// What is meant to be there, by its name or its gun, with the share of the looks that it may hide.
const std::map<std::string, float> kMeant = {
    // What they fire bursts where he stands
    {"RocketLauncher", 0.7f},
    {"MGL", 0.5f},
    {"SoundBreaker", 0.4f},
    {"Pinwheel", 0.3f},
    {"Bee", 0.25f},
    // They kick before the eye
    {"Sights_XM1014_0", 0.6f},
    {"Sights_M3S90_0", 0.45f},
    {"Sights_M1911_0", 0.45f},
    {"Sights_McMilanCS5_0", 0.45f},
    {"Sights_MP5_0", 0.3f},
    // What a skill does to him
    {"Skill_P90_11", 0.4f},     // he floats behind others
    {"Skill_P90_60", 0.2f},     // a reaper at his throat
    {"Skill_AK47_40", 0.3f},    // monkey kings whirl around him
    {"Skill_MP5_42", 0.3f},     // flames
    {"Skill_XM1014_85", 0.4f},  // flames; from 1 to 37 % with other seeds
    {"Near_P90_11", 0.8f},      // he is turned upside down
    {"Near_P90_82", 0.25f},     // bats whirl around him
    {"Near_MP5_42", 0.3f},      // flames
};

std::vector<std::vector<std::string>> Rows(const std::string& table) {
    std::vector<std::vector<std::string>> rows;
    const std::string text = engine::ReadFile("assets/Config/AllItem/" + table + ".txt").value_or("");
    for (const std::string& line : engine::Split(text, "\n", engine::EmptyParts::Drop))
        if (auto cells = engine::Split(line, "\t"); engine::ParseInt(cells[1])) rows.push_back(cells);
    return rows;
}

std::vector<Cover> AllCovers() {
    std::vector<Cover> covers{
        {"Slime"}, {"Blows"}, {"Web"}, {"Ring"}, {"NearKill", "XM1014"}, {"Double", "M1911", 22}};
    for (const auto& row : Rows("ConfigWeaponSkin"))
        if (row[1] == "0")
            for (const char* kind : {"Hip", "Sights", "Reload"})
                if (kind != std::string("Reload") || row[0] != "BrokenThor")  // its beam only rests
                    covers.push_back({kind, row[0]});
    for (const auto& row : Rows("ConfigWeaponSkinExtend"))
        for (const char* kind : {"Skill", "Near"}) covers.push_back({kind, row[0], std::stoi(row[1])});
    return covers;
}

// How much a pixel differs, up to 255.
int Change(const Pixels& one, const Pixels& other, std::size_t pixel) {
    int most = 0;
    for (const int shift : {0, 8, 16})
        most = std::max(most, std::abs(static_cast<int>(one.data[pixel] >> shift & 255) -
                                       static_cast<int>(other.data[pixel] >> shift & 255)));
    return most;
}

Vec2 PlaceOf(std::size_t pixel) {
    const auto width = static_cast<std::size_t>(kScreen.x);
    return {static_cast<float>(pixel % width), kScreen.y - static_cast<float>(pixel / width)};
}

// The head of an enemy who stands still. It counts as seen if hiding him changes half of its pixels that
// change with a free view, and half as much: so no colour that a skill gives him matters. A near one is made
// out by less.
class WatchedHead {
public:
    WatchedHead(test::Arena& game, float ahead, float aside = 0)
        : enemy(game.Stand(ahead, aside)),
          body(enemy->Object().GetAllBelow<engine::Solids>()),
          enough(ahead == kFar ? 0.5f : 0.2f) {
        test::Arena::AimAt(Place());
        game.Frame();
        const std::vector<int> changes = Changes();
        int sum = 0, changed = 0;
        for (const int change : changes)
            if (change > 3) sum += change, ++changed;
        usual = static_cast<float>(sum) / static_cast<float>(std::max(changed, 1));
        whole = Share(changes);
    }

    bool IsThere() const { return enemy && !enemy->isDead() && enemy->Object().IsActive(); }
    Vec3 Place() const { return enemy->GetPart(ZombiePart::Head)->fastCollider->GetWorldCenter(); }
    bool IsSeen() const { return Share(Changes()) > whole / 2; }
    float Whole() const { return whole; }

private:
    // How much each pixel changes when he is hidden.
    std::vector<int> Changes() const {
        Camera::Main()->SetGrey(0);  // slow motion takes the colours away
        const Pixels with = engine::Display::TakeScreenshot();
        for (const auto& solids : body) solids->SetEnabled(false);
        const Pixels without = engine::Display::TakeScreenshot();
        for (const auto& solids : body) solids->SetEnabled(true);

        constexpr float kRadius = 0.15f;  // metres
        const Camera& camera = *Camera::Main();
        const Vec3 centre = camera.ToScreen(Place());
        const float radius = camera.ToScreen(Place() + Vec3::Up() * kRadius).y - centre.y;
        std::vector<int> changes;
        for (std::size_t i = 0; i < with.data.size(); ++i)
            if ((PlaceOf(i) - centre.XY()).Length() <= radius) changes.push_back(Change(with, without, i));
        return changes;
    }
    float Share(const std::vector<int>& changes) const {
        const auto seen = std::ranges::count_if(
            changes, [&](int change) { return static_cast<float>(change) >= enough * usual; });
        return static_cast<float>(seen) / static_cast<float>(std::max<std::size_t>(changes.size(), 1));
    }

    test::Arena::Enemy enemy;
    std::vector<engine::Ref<engine::Solids>> body;
    float enough, usual = 0, whole = 0;
};

class SightBattle : public test::Arena {
public:
    explicit SightBattle(const Cover& cover)
        : Arena({kPlain, kSpider}, cover.gun,
                [&] {
                    FastPlay::SetIsCheatSkill(true);
                    ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
                    Equip(0, cover.gun, cover.skin);
                    Equip(1, cover.gun == "AK47" ? "Blaster" : "AK47");
                }),
          kind(cover.kind) {
        engine::Screen::SetSize(kScreen);
        CheatManager::instance()->SetIsImmortal(true);
        DSystem::instance()->userData->isEnableXRay = false;  // no film instead of his own view
        if (kind == "Sights") Hud().ADSBtnOnClick(), Run(0.6f);
    }

    void Begin() {
        start = Time::Now();
        const bool isSkill = kind == "Skill" || kind == "Near";
        if (kind == "Hip" || kind == "Sights" || isSkill) PullTrigger(true);
        if (kind == "Reload") FireOneBullet(), Hud().ReloadBtnOnClick();
        if (kind == "Web") Enter(kSpider, 9, 3);
        if (kind == "Ring") ring = engine::Template::Named("Prefab/Battle/OpenMark")->Clone(Vec3());
        if (kind == "Double") {
            constexpr float kAside = 19;  // degrees: he comes to stand left of the aim, and so between them
            AimAt(Player().Position() +
                  engine::Rotation::Euler(0, kAside, 0) * Player().Object().Forward().Flat());
            for (const auto& hologram : engine::FindAll<HologramSkill>()) hologram->Activate();
        }
        if (kind == "Near") {
            for (const float aside : {-2 * kApart, kApart, 2 * kApart}) Stand(kAtHisFeet, aside);
            for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                row.emplace_back(enemy, enemy->Position());
        }
        if (kind != "Skill") return;
        for (const float aside : {-2.2f, -1.1f, 1.1f, 2.2f}) {  // whom it may fling about
            const Enemy other = Enter(kPlain, aside > 0 ? 11.0f : 9.0f, aside);
            other->SetOriginalSpeed(0);
            other->SetMoveSpeed(0);
        }
    }

    // No skill throws them about before each other.
    void KeepRow() const {
        for (const auto& [enemy, place] : row) enemy->SetPosition(place);
    }

    // Called often; false when it is over.
    bool GoOn() {
        const float time = Time::Now() - start;
        const auto isDue = [&](float every, int most) {
            return done < most && time >= every * done && ++done;
        };
        if (kind == "Slime" && isDue(3, 2)) Hud().BehitVenom(5), Hud().BehitSpitter(5), Hud().BehitGecko(5);
        if (kind == "Blows" && isDue(0.3f, 34))
            GuiManager::instance()->playerBehitController->playerBehit->CreateBehitEffect(
                ePlayerBehit{done % 5}, AnimAttackType{done - 1});
        if (kind == "NearKill" && isDue(1, 3)) Hit(*Enter(kPlain, 3), ZombiePart::Head, 1e9);
        if (ring) {  // what a boss throws flies at him, again and again
            const engine::SceneObject& eye = Camera::Main()->Object();
            ring->SetPosition(eye.Position() + eye.Forward() * (10 - 9 * std::fmod(time, 1.5f) / 1.5f));
        }
        if (kind == "Reload") return Gun().handStatus != TwoHandStatus::Idle;
        if (kind != "Skill" && kind != "Near")
            return time < (kind == "Hip" || kind == "Sights" || kind == "NearKill" ? 3 : 11);
        if (time > 1.2f) PullTrigger(false);
        const auto isOut = [](const auto& item) { return item->IsOut(); };
        return time < 4 || (time < 10 && std::ranges::any_of(engine::FindAll<SkillItem>(), isOut));
    }

private:
    std::string kind;
    std::vector<std::pair<Enemy, Vec3>> row;
    engine::Ref<engine::SceneObject> ring;
    float start = 0;
    int done = 0;
};

class Sight : public testing::TestWithParam<Cover> {
protected:
    static void TearDownTestSuite() {
        for (const auto& [share, line] : table) std::cout << line << "\n";
        table.clear();
    }
    static inline std::multimap<float, std::string, std::greater<>> table;
};

TEST_P(Sight, TheAimedHeadIsSeenWhateverComesBetween) {
    constexpr int kFrames = 8;  // from one look to the next
    SightBattle game(GetParam());
    const bool isNear = GetParam().kind == "Near";
    const WatchedHead aimed(game, isNear ? kAtHisFeet : kFar);
    std::optional<WatchedHead> beside;
    if (isNear) beside.emplace(game, kAtHisFeet, -kApart);  // the gun is on the other side
    const WatchedHead& head = beside ? *beside : aimed;
    const Vec3 ahead = aimed.Place();                                    // who stands there may be flung away
    ASSERT_GT(head.Whole(), GetParam().kind == "Sights" ? 0.2f : 0.4f);  // the sights themselves hide a part
    const std::string name = GetParam().Name();
    const char* const folder = std::getenv("ORVALE_SIGHT_PICTURES");

    int looks = 0, hidden = 0, gone = 0, longest = 0;
    game.Begin();
    while (game.GoOn()) {
        for (int frame = 0; frame < kFrames && head.IsThere(); ++frame) {
            game.KeepRow();
            game.AimAt(isNear ? ahead : aimed.Place());
            game.Frame();
        }
        if (!head.IsThere()) break;
        ++looks;
        const bool isSeen = head.IsSeen();
        hidden += !isSeen;
        longest = std::max(longest, gone = isSeen ? 0 : gone + 1);
        if (folder && !isSeen)
            engine::Display::SaveScreenshot(engine::Format("{0}/{1}-{2}.png", folder, name, looks));
    }
    const float share = static_cast<float>(hidden) / static_cast<float>(std::max(looks, 1)),
                seconds = static_cast<float>(longest * kFrames) / 60;
    table.emplace(share, engine::Format("HIDDEN {0} % of {1} looks, {2:0.0} s: {3}",
                                        static_cast<int>(100 * share), looks, seconds, name));
    const auto own = kMeant.find(name), meant = own == kMeant.end() ? kMeant.find(GetParam().gun) : own;
    constexpr int kSpare = 4;  // looks: any change elsewhere may draw other clouds
    const bool isMeant = meant != kMeant.end();
    EXPECT_LE(static_cast<float>(hidden - kSpare),
              (isMeant ? meant->second : 0.1f) * static_cast<float>(looks));
    if (!isMeant) EXPECT_LE(static_cast<float>((longest - kSpare) * kFrames) / 60, 0.54f);
}

INSTANTIATE_TEST_SUITE_P(All, Sight, testing::ValuesIn(test::TodaysPart(AllCovers())),
                         [](const auto& info) { return info.param.Name(); });

// ---- The opposite: what a gun shoots at him is seen, also where all else gives way.

bool IsOfShot(const engine::Drawable& drawable) {
    return drawable.Object().GetAbove<engine::StaysWhole>() || drawable.Object().GetAbove<FiredItem>();
}

// Pixels near the crosshair that show something of these.
int ShownOf(bool (*isOne)(const engine::Drawable&)) {
    std::vector<std::pair<engine::Drawable*, float>> parts;
    for (engine::Drawable* drawable : engine::Drawable::All())
        if (isOne(*drawable)) parts.emplace_back(drawable, drawable->keyedColour.a);
    if (parts.empty()) return 0;
    const Pixels with = engine::Display::TakeScreenshot();
    for (const auto& [drawable, alpha] : parts) drawable->keyedColour.a = 0;
    const Pixels without = engine::Display::TakeScreenshot();
    for (const auto& [drawable, alpha] : parts) drawable->keyedColour.a = alpha;

    constexpr int kPlain = 25;  // a change that is noticed
    int shown = 0;
    for (std::size_t i = 0; i < with.data.size(); ++i)
        shown += (PlaceOf(i) - kScreen / 2).Length() < engine::FreeMiddle::kReach * kScreen.y &&
                 Change(with, without, i) > kPlain;
    return shown;
}

class ShotInSight : public testing::TestWithParam<const char*> {};

TEST_P(ShotInSight, IsSeenOnItsWayToTheAimedHead) {
    SightBattle game({"Hip", GetParam()});
    const WatchedHead head(game, kFar);
    int most = 0, looks = 0, seen = 0;
    game.Begin();
    for (int look = 0; look < 80; ++look) {
        for (int frame = 0; frame < 3; ++frame) game.AimAt(head.Place()), game.Frame();
        const int shown = ShownOf(IsOfShot);
        most = std::max(most, shown);
        ++looks, seen += shown > 20;
    }
    std::cout << "SHOWN up to " << most << " pixels, in " << 100 * seen / looks
              << " % of looks: " << GetParam() << "\n";
    EXPECT_GT(most, 60);
}

INSTANTIATE_TEST_SUITE_P(Special, ShotInSight,
                         testing::Values("AC12", "Laser", "FlameThrower", "SoundBreaker", "RocketLauncher",
                                         "MultiRayLaser", "ChainSaw", "BrokenThor", "SmokingHorizon",
                                         "Blaster", "Bee", "Pinwheel", "StaticBow"),
                         [](const auto& info) { return std::string(info.param); });

// ---- So is what tells him where to shoot, and what comes.

bool IsSign(const engine::Drawable& drawable) {
    const auto whole = drawable.Object().GetAbove<engine::StaysWhole>();
    const auto particles = dynamic_cast<const engine::ParticleSystem*>(&drawable);
    return whole && whole->isSign && particles && particles->LivingCount() > 0;
}

class SignInSight : public testing::TestWithParam<int> {};

TEST_P(SignInSight, StaysWhereHeLooks) {
    constexpr int kLooks = 6, kFrames = 12;  // from one look to the next
    constexpr float kNear = 4;               // metres: what was thrown is about to arrive
    test::GunBattle game{"mission11"};
    game.StartBattle(GetParam());
    engine::Screen::SetSize(kScreen);
    CheatManager::instance()->SetIsImmortal(true);

    engine::Ref<engine::Drawable> sign;
    int looks = 0, seen = 0, aimed = 0;
    const auto canBeSeen = [&](const engine::Drawable* one) {
        return one->Object().Scale().x > 0 && IsSign(*one) &&
               Distance(one->Position(), game.Player().Position()) > kNear;
    };
    game.RunUntil(
        [&] {
            // Nobody stands before a boss.
            for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                if (DSystem::instance()->boss() && !enemy->IsBoss() && !enemy->isDead())
                    enemy->DeadImmediately();
            if (!sign || !sign->IsActive() || !canBeSeen(sign.Get())) {
                const auto& all = engine::Drawable::All();
                const auto found = std::ranges::find_if(all, canBeSeen);
                sign = found == all.end() ? nullptr : *found;
                aimed = 0;
            }
            if (!sign) return false;
            game.AimAt(sign->Position());
            if (++aimed % kFrames != 0) return false;
            ++looks, seen += ShownOf(IsSign) > 40;
            return looks == kLooks;
        },
        "signs", 120);
    EXPECT_GE(seen, kLooks - 1);
}

// Open parts, those that break, the Surgeon's charge, and eyes.
INSTANTIATE_TEST_SUITE_P(OfMission, SignInSight, testing::Values(25, 35, 45, 55, 58, 70, 80),
                         [](const auto& info) { return std::to_string(info.param); });

}  // namespace
