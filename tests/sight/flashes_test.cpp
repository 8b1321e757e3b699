// Nothing on the screen flashes more often than eyes can bear (tests/support/flash_watch.h). ORVALE_FLASHES
// names other scenes than the usual ones, as "Boss:321:4:M249 Fight:40:P90 Tour:events"; with
// ORVALE_FLASHES_PICTURES=FOLDER also the worst second of each is kept.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <map>

#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/animation/animator.h"
#include "engine/core/frame_loop.h"
#include "engine/data/files.h"
#include "engine/input/screen.h"
#include "engine/render/figure.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "skills/beside_the_player/explosive_touch_skill.h"
#include "tests/modes/modes_game.h"
#include "tests/support/arena.h"
#include "tests/support/flash_watch.h"
#include "zombies/ob_throw_by_zombie.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena, test::FlashWatch;
using Words = std::vector<std::string>;

// Null means nobody is watching. The draw job below runs with every frame and passes the picture
// on only while this is set, so the scenes need not call the watch themselves. It owns nothing:
// the watch belongs to the test that made it.
FlashWatch* watching = nullptr;
const engine::FrameJob watchJob(engine::FramePart::Draw, [] {
    if (watching) watching->Look();
});

// Looks at every frame for as long as it lives.
struct Watching {
    // The small screen is set and one frame is stepped before the pointer, so the change of size
    // itself is never looked at. With the pointer set first, that frame would count too.
    explicit Watching(FlashWatch& watch) {
        engine::Screen::SetSize({480, 270});
        engine::FrameLoop::Step(1 / 60.0f);
        watching = &watch;
    }
    // In each scene this object is declared after the game and so goes before it. Frames drawn
    // while the game is taken down are therefore not measured, and no later frame reaches a watch
    // that is gone.
    ~Watching() { watching = nullptr; }
};

std::string Word(const Words& words, std::size_t i, const char* usual) {
    return i < words.size() ? words[i] : usual;
}
// A missing word gives the usual number. A word that does not begin with a number makes std::stoi
// throw, which fails the test.
int Number(const Words& words, std::size_t i, int usual) {
    return i < words.size() ? std::stoi(words[i]) : usual;
}
Vec3 Middle(const ZombieBase& enemy) { return enemy.bodyPart->fastCollider->GetWorldCenter(); }

// Look: an enemy before the eye shows all looks that beat quickly, one after another. Or Look:NAME.
void PlayLook(const Words& words, FlashWatch& watch) {
    Arena game;
    const auto enemy = game.Stand(1.5f);
    game.AimAt(Middle(*enemy));
    const Watching look(watch);
    const auto figure = enemy->Get<engine::Figure>();
    for (const auto& file : std::filesystem::directory_iterator("assets/Looks")) {
        const std::string name = file.path().stem();
        const auto asset = engine::Assets::Load<engine::FigureLook>("Looks/" + name);
        // A named look is played whatever its beats are, while without a name those at or below
        // kMost are left out. So Look:NAME also shows the slow ones, and for 2 seconds instead of
        // 0.4.
        if (words.size() > 1 ? name != words[1] : asset->beats <= FlashWatch::kMost) continue;
        figure->Begin(name);
        game.Run(words.size() > 1 ? 2 : 0.4f);
        figure->End(name);
    }
}

// Boss:ROW:METRES:GUN:SKIN: one who stands before the player is shot at.
void PlayBoss(const Words& words, FlashWatch& watch) {
    const int row = Number(words, 1, 344);
    const std::string gun = Word(words, 3, "AK47");
    Arena game({row}, gun, [&] { Arena::Equip(0, gun, Number(words, 4, 0)); });
    CheatManager::instance()->SetIsImmortal(true);
    // The spot lies METRES ahead along the player's default turn, not where he looks now. The
    // stand height is taken off because the player's position is that of his eyes, and the boss
    // has to stand on the ground.
    const Vec3 place =
        game.Player().Position() +
        engine::Rotation::Euler(0, game.Player().PlayerRotationDefaltY, 0) *
            Vec3{0, -PlayerController::PlayerStandHeight, static_cast<float>(Number(words, 2, 4))};
    const auto boss = game.Enter(row, 12);
    game.RunUntil([&] { return !boss->isImmune(); }, "the fight", 30);
    game.Run(5);  // his entrance is over
    game.MakeTough(*boss);
    // With the animator off and the place set anew in each frame below, he neither plays his
    // movements nor walks off, so the distance asked for holds throughout.
    if (const auto animator = boss->Object().GetBelow<engine::Animator>()) animator->SetEnabled(false);
    const Watching look(watch);
    game.PullTrigger(true);
    // The trigger stays pulled for 90 frames, a second and a half. He is put back before the aim
    // is taken, since the aim is read from where his body is.
    for (int frame = 0; frame < 90; ++frame) {
        boss->SetPosition(place);
        game.AimAt(Middle(*boss));
        game.Frame();
    }
}

// Skill:GUN:SKIN:METRES:SECONDS: a crowd is shot at, and the skin's skill comes as often as it can.
void PlaySkill(const Words& words, FlashWatch& watch) {
    const std::string gun = Word(words, 1, "AK47");
    Arena game({1}, gun, [&] {
        FastPlay::SetIsCheatSkill(true);
        Arena::Equip(0, gun, Number(words, 2, 0));
    });
    CheatManager::instance()->SetIsImmortal(true);
    DSystem::instance()->userData->isEnableXRay = false;  // no film instead of his own view
    constexpr int kShoots = 150;                          // frames
    const auto metres = static_cast<float>(Number(words, 3, 6));
    const auto target = game.Stand(metres);
    // Each pair is added to METRES and set aside from the target, so nobody stands in the straight
    // line to him. With the usual 6 they stand at 7, 8, 9, 10, 5 and 7 metres.
    for (const auto& [ahead, aside] :
         {std::pair{1.0f, -4.0f}, {2.0f, 4.0f}, {3.0f, -3.0f}, {4.0f, 3.0f}, {-1.0f, -1.1f}, {1.0f, 1.1f}})
        game.Stand(metres + ahead, aside);
    const Watching look(watch);
    game.PullTrigger(true);
    // SECONDS can only lengthen the scene, since it lasts at least kShoots frames. With 2 the 120
    // frames asked for become 150; with 4 there are 240, and the last 90 go by with the trigger
    // released.
    for (int frame = 0; frame < 60 * Number(words, 4, 0) || frame < kShoots; ++frame) {
        if (frame == kShoots) game.PullTrigger(false);
        // The aim is left alone once the target is dead or while ExplosiveTouchSkill is active,
        // but the frames go on and are still watched.
        if (!target->isDead() && !ExplosiveTouchSkill::IsActiveSkill(game.Player()))
            game.AimAt(Middle(*target));
        game.Frame();
    }
}

// Car:GUN
void PlayCar(const Words& words, FlashWatch& watch) {
    test::ModesGame game(R"({"GunLevel": 5})");
    test::GunBattle::Equip(0, Word(words, 1, "AK47"));
    game.OpenFarm();
    game.Play("tap btnStart");
    game.Start("OnButtonForceStart");
    // The watch starts only after the taps and the forced start, so the screens on the way there
    // do not count.
    const Watching look(watch);
    CheatManager::instance()->SetBotFights(true);
    game.Run(2);
}

// Fight:MISSION:GUN:SKIN:SECONDS
void PlayFight(const Words& words, FlashWatch& watch) {
    test::GunBattle game("mission11", R"({"GunLevel": 30})");
    // The gun is equipped before the battle starts, and the watch begins after the start, so
    // loading is not measured.
    test::GunBattle::Equip(0, Word(words, 2, "AK47"), Number(words, 3, 0));
    game.StartBattle(Number(words, 1, 11));
    CheatManager::instance()->SetIsImmortal(true);
    const Watching look(watch);
    CheatManager::instance()->SetBotFights(true);
    game.Run(static_cast<float>(Number(words, 4, 30)));
}

// Wait:MISSION:SECONDS:METRES: he only looks at the boss, who throws and strikes, or also shoots down what is
// thrown when it is so near.
void PlayWait(const Words& words, FlashWatch& watch) {
    test::GunBattle game("mission11");
    game.StartBattle(Number(words, 1, 50));
    CheatManager::instance()->SetIsImmortal(true);
    // Asked anew at each use, because there is no boss at first and he may be gone later. Hence
    // the test for null before he is aimed at.
    const auto boss = [] { return DSystem::instance()->boss(); };
    game.RunUntil([&] { return boss() && !boss()->isImmune(); }, "the boss", 90);
    const Watching look(watch);
    for (int frame = 0; frame < 60 * Number(words, 2, 30); ++frame) {
        if (boss()) game.AimAt(Middle(*boss()));
        // Without METRES the limit is 0, and no distance is below that, so nothing thrown is shot
        // down. Wait:80:20 therefore only looks, while a fourth word such as 5 strikes all that
        // comes nearer than 5 metres.
        for (const auto& thrown : OBThrowByZombie::List(OBThrowByZombie::CurActivated()))
            if (const Vec3 place = thrown->obThrow->Position();
                Distance(place, game.Player().Position()) < static_cast<float>(Number(words, 3, 0)))
                thrown->Behit(place, 1e9, DamageType::Normal, nullptr, false);
        game.Frame();
    }
}

// Hurt:BLOWS: he has little health, and takes so many blows a second.
void PlayHurt(const Words& words, FlashWatch& watch) {
    Arena game;
    const auto enemy = game.Stand(2);
    game.AimAt(Middle(*enemy));
    const Watching look(watch);
    for (int blow = 0; blow < 12; ++blow) {
        // Health is put back to a fifth before each blow, so the blows do not add up and he stays
        // at the same low level for all twelve.
        game.Player().SetCurHP(game.Player().maxHP() * 0.2);
        game.Player().BeHit(1, enemy->ZOMBIE_TYPE(), enemy.Get());
        // BLOWS divides here and has to be above zero. The usual 5 leaves 0.2 seconds between
        // blows, 2.4 seconds in all.
        game.Run(1.0f / static_cast<float>(Number(words, 1, 5)));
    }
}

// Reach:ROW:COUNT: so many come up to the player, each half a second after the last.
void PlayReach(const Words& words, FlashWatch& watch) {
    const int row = Number(words, 1, 210);
    Arena game({row});
    CheatManager::instance()->SetIsImmortal(true);
    // They start 2 metres behind one another and take turns at the left, the middle and the right.
    // Four of them stand at 5, 7, 9 and 11 metres, aside by -1, 0, 1 and -1.
    for (int i = 0; i < Number(words, 2, 4); ++i)
        game.Enter(row, 5 + 2 * static_cast<float>(i), static_cast<float>(i % 3 - 1));
    const Watching look(watch);
    game.Run(8);
}

// Tour:NAME
void PlayTour(const Words& words, FlashWatch& watch) {
    // A tour has no usual name: at() throws when NAME is missing, so words[1] further down is sure
    // to exist.
    test::RealGame game(test::RealGame::ProfileOfTour(words.at(1)));
    const Watching look(watch);
    game.PlayTour(words[1]);
}

// The first word of a scene picks its function here. An unknown word makes at() throw in the test,
// so a new kind needs its entry in this table.
const std::map<std::string, void (*)(const Words&, FlashWatch&)> kKinds{
    {"Look", PlayLook},   {"Boss", PlayBoss}, {"Skill", PlaySkill}, {"Car", PlayCar},
    {"Fight", PlayFight}, {"Wait", PlayWait}, {"Hurt", PlayHurt},   {"Reach", PlayReach}, {"Tour", PlayTour}};

// The variable replaces the usual scenes and does not add to them. Spaces part the scenes, colons
// the words within one.
Words Scenes() {
    const char* const named = std::getenv("ORVALE_FLASHES");
    return engine::Split(
        named ? named
              : "Look Hurt Boss:344:4:AK47 Wait:80:20 Car:AK47 Skill:M249:78 Skill:Magnum:40 Skill:Laser",
        " ");
}

class Flashes : public testing::TestWithParam<std::string> {};

TEST_P(Flashes, AreThreeASecondAtMost) {
    FlashWatch watch;
    const Words words = engine::Split(GetParam(), ":");
    // The scene has returned, and its Watching with it, before the results are read below.
    kKinds.at(words[0])(words, watch);
    std::cout << GetParam() << ": " << watch.Worst() << std::endl;
    EXPECT_LE(watch.Most(), FlashWatch::kMost);
    if (const char* const folder = std::getenv("ORVALE_FLASHES_PICTURES"))
        watch.SaveWorst(engine::Format("{0}/{1}", folder, engine::Replace(GetParam(), ":", "_")));
}

// GoogleTest takes only letters, digits and underscores in these names, and each only once.
// Boss:344:4:AK47 becomes Boss_344_4_AK47, and a scene named twice would be refused.
INSTANTIATE_TEST_SUITE_P(, Flashes, testing::ValuesIn(Scenes()),
                         [](const auto& info) { return engine::Replace(info.param, ":", "_"); });

// All but one button is dimmed, where he buys level after level: that must not come and go with each.
TEST(FirstShopping, FlashesWithNoUpgrade) {
    const std::string tour = engine::Replace(*engine::ReadFile("tours/tutorial.txt"), "\nshot ", "\n# ");
    test::RealGame game("new");
    // Everything before the first upgrade is played without a watch, so only the eight upgrades
    // below are measured.
    game.Play(tour.substr(0, tour.find("tap Upgrade")));
    FlashWatch watch;
    const Watching look(watch);
    for (int level = 2; level < 10; ++level) game.Play("tap Upgrade\nwait 0.6 seconds");
    EXPECT_LT(watch.Most(), 1) << watch.Worst();
}

// ---- The measure itself

TEST(FlashWatch, CountsWhatFlashesAndNotWhatMoves) {
    // Red sits in the lowest byte: kRed ends in E0 and kBlue in 20, while their middle byte is the
    // same.
    constexpr std::uint32_t kBlack = 0, kGrey = 0x606060, kDim = 0x707070, kWhite = 0xFFFFFF, kRed = 0x2020E0,
                            kBlue = 0xE02020;
    struct Case {
        const char* name;
        std::uint32_t one, other;
        int width;  // of 96
        bool moves;
        float flashes;
    };
    for (const Case& each : {Case{"all of it", kBlack, kWhite, 96, false, 5},
                             {"a part", kBlack, kWhite, 10, false, 5},
                             {"too small a part", kBlack, kWhite, 3, false, 0},
                             {"too little", kGrey, kDim, 96, false, 0},
                             {"red", kBlue, kRed, 96, false, 5},
                             {"a bar that goes to and fro", kBlack, kWhite, 6, true, 0}}) {
        FlashWatch watch;
        for (int frame = 0; frame < 60; ++frame) {
            // Six frames off, then six on: one flash takes 12 frames, so the 60 frames of a second
            // hold the five that the cases expect.
            const bool isOn = frame / 6 % 2;
            engine::Pixels picture{96, 54, std::vector<std::uint32_t>(96 * 54, each.one)};
            // The moving bar is drawn in both halves, at columns 0 to 5 and then 6 to 11. Each
            // spot changes as often as in a flash, but the amount of white stays the same, and
            // that has to count as nothing.
            const int begin = each.moves && isOn ? 6 : 0;
            for (int y = 0; y < 54; ++y)
                for (int x = begin; x < begin + each.width && (isOn || each.moves); ++x)
                    picture.data[static_cast<std::size_t>(y * 96 + x)] = each.other;
            watch.Add(picture, frame / 60.0);
        }
        EXPECT_NEAR(watch.Most(), each.flashes, 0.5f) << each.name;
    }
}

}  // namespace
