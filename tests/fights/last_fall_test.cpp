// The film after the last kill, for each kind and whatever has killed him: he lies there until the result,
// or, where nothing is left of him, the view stays with the player.
#include <cmath>

#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/input/screen.h"
#include "engine/physics/physics.h"
#include "engine/render/display.h"
#include "game/helpers/d_define.h"
#include "skills/frame/holds.h"
#include "terms/d_layer.h"
#include "terms/skill_type.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/battles.h"
#include "tests/support/todays_part.h"
#include "tests/zombies/row_battle.h"
#include "ui/screens/result/control_result.h"
#include "zombies/bosses/boss_frame.h"

namespace Orvale::test {
namespace {

using engine::Time, engine::Vec3;

PlayerController& Player() { return GunBattle::Player(); }

template <Hold::Kind kind>
void Holding(ZombieBase& enemy) {
    Holds::Begin(enemy, {.kind = kind, .seconds = 10, .strength = 0.1, .to = enemy.Position()}, Player());
}
void LiftHigh(ZombieBase& enemy) {
    Holding<Hold::Lift>(enemy);
    if (Holds::Has(enemy, Hold::Lift)) Holds::Raise(enemy, 2);
}
template <AnimSkill skill, Skill_Type type>
void Strike(ZombieBase& enemy) {
    enemy.BeHitSkill({.player = Player(),
                      .skill = skill,
                      .damage = enemy.TotalHP() * 10,
                      .pointHit = enemy.Position(),
                      .dir = enemy.Position() - Player().Position(),
                      .skillType = type});
}

// What else than a gun's shot kills him, or holds him while one does.
struct Way {
    const char* name;
    void (*begin)(ZombieBase&);
};
constexpr Way kWays[] = {
    {"Stunned", Holding<Hold::Stun>},
    {"Frozen", Holding<Hold::Freeze>},
    {"Slow", Holding<Hold::Slow>},
    {"Lifted", LiftHigh},
    {"Tossed", Holding<Hold::Toss>},
    {"Trapped", [](ZombieBase& enemy) { enemy.LockZombieInDuration(10, nullptr, true, nullptr); }},
    {"Fire",
     [](ZombieBase& enemy) { enemy.SetZombieOnFire(Player(), enemy.TotalHP(), ZombiePart::BodyUpper); }},
    {"Poison", [](ZombieBase& enemy) { enemy.CrystalToxicEffect(Player(), enemy.TotalHP(), 10, 0); }},
    {"Ice", Strike<AnimSkill::Ice, Skill_Type::Ice>},
    {"Lightning", Strike<AnimSkill::Lightning, Skill_Type::Lightning>},
    {"Bomb", Strike<AnimSkill::None, Skill_Type::Bomb>},
};

struct Fall {
    int row;
    std::string by;  // a gun, or a way
};
void PrintTo(const Fall& fall, std::ostream* out) { *out << fall.row << " by " << fall.by; }

std::vector<Fall> Falls() {
    constexpr int kWorm = 112;  // comes up behind the cars here
    std::vector<std::string> killers = ShippedGuns();
    for (const Way& way : kWays) killers.push_back(way.name);
    std::vector<Fall> falls;
    for (const int row : RowsOfKinds())
        if (row != kWorm)
            for (const std::string& by : killers) falls.push_back({row, by});
    return falls;
}

// How he is there: by his head and his lowest part over the ground below, in metres.
struct Pose {
    float at = Time::Now();
    Vec3 middle;
    float head = 0, lowest = engine::kInfinity;

    static Pose Of(ZombieBase& enemy) {
        Pose pose{.middle = enemy.bodyPart ? enemy.bodyPart->Position() : enemy.Position()};
        constexpr auto kCarries =
            DDefine::WallLayerMask | engine::LayerMask::Of(DLayer::StaticObject, DLayer::DynamicObject);
        const auto ground =
            engine::Physics::Raycast(pose.middle + Vec3::Up() * 0.3f, -Vec3::Up(), 20, kCarries);
        const float floor = ground ? ground->point.y : 0;
        pose.head = enemy.HeadPosition().y - floor;
        for (const auto& part : enemy.listParts)
            if (part) pose.lowest = std::min(pose.lowest, part->Position().y - floor);
        return pose;
    }
};

// ORVALE_FALL_PICTURES=FOLDER keeps a picture of each film's last moment.
void KeepPicture(const std::string& name) {
    const char* const folder = std::getenv("ORVALE_FALL_PICTURES");
    if (!folder || !*folder) return;
    engine::Screen::SetSize({640, 360});
    engine::Display::SaveScreenshot(engine::Format("{0}/{1}.png", folder, name));
}
constexpr float kFilm = 2.2f;  // real seconds, up to that picture

class LastFall : public RowBattle, public testing::WithParamInterface<Fall> {
protected:
    void KillOnlyOne() {
        const std::string& by = GetParam().by;
        const Way* const way = std::ranges::find(kWays, by, &Way::name);
        const bool isShot = way == std::end(kWays);
        Begin(GetParam().row, isShot ? by : "AK47");
        enemy = WaitForNext();
        Gameplay& battle = *Gameplay::instance();
        battle.StopAllSpawnZombieCoroutine();
        battle.totalZombie = battle.currentZombieDestroyed + 1;
        float begun = 0;
        std::vector<Enemy> all;  // some burst and are gone at once
        const auto isDead = [&] {
            Player().SetCurHP(Player().maxHP());
            const auto isGone = [](const Enemy& one) { return one->isDeadAlready || one->isDespawned; };
            for (const Enemy& one : ZombiePoolManager::Instance()->ZombiesActive())
                if (!IsOneOf(one, all)) all.push_back(one);
            const auto gone = std::ranges::find_if(all, isGone);
            if (gone != all.end()) enemy = *gone;  // the shot may have gone past him that it was aimed at
            if (isGone(enemy)) return true;
            alive = Pose::Of(*enemy);
            if (Time::Now() < enemy->timeappear + 3 || enemy->IsOutOfReach()) return false;
            if (!isShot && begun == 0) way->begin(*enemy), begun = Time::Now();
            if (!isShot && Time::Now() < begun + 0.7f) return false;
            if (enemy->CurTotalHP() > 1) enemy->SetCurTotalHP(1);
            if (const auto part = enemy->GetRandomHitPart(0))
                game.AimAt(part->fastCollider->GetWorldCenter());
            game.PullTrigger(std::fmod(Time::Now(), 3) < 2.5f);
            return false;
        };
        game.RunUntil(isDead, "his death", 150);
        game.PullTrigger(false);
    }
    // Without those who came with him: here the battle ends before they have fallen.
    static void KeepPictureOfDead(const std::string& name) {
        for (const Enemy& other : ZombiePoolManager::Instance()->ZombiesActive())
            if (!other->isDeadAlready) BossFrame::SetVisible(*other, false);
        KeepPicture(name);
    }

    Enemy enemy;
    Pose alive;
};

TEST_P(LastFall, LeavesNobodyStanding) {
    constexpr float kStill = 0.2f, kWhile = 0.5f;  // metres, and seconds of the film's slow time
    constexpr float kSits = 0.8f;                  // how high he may hold his head who leans on a car
    KillOnlyOne();
    const std::string name = enemy->zombieConfig->name;
    const float died = Time::UnscaledNow();
    bool isShown = false, isKept = false;
    std::vector<Pose> poses;
    const auto isOver = [&] {
        if (const auto hud = MainUIEvent::Current(); !hud || !hud->Object().IsActive()) return true;
        isShown = FallFilm::IsRunning();
        if (!enemy->isDespawned && !enemy->isDissolve) poses.push_back(Pose::Of(*enemy));
        if (Time::UnscaledNow() > died + kFilm && !std::exchange(isKept, true))
            KeepPictureOfDead(name + "-" + GetParam().by);
        return false;
    };
    game.RunUntil(isOver, "the result", 30);
    const Pose last = poses.empty() ? Pose() : poses.back();
    const auto before =
        std::ranges::find_if(poses, [&](const Pose& pose) { return pose.at > last.at - kWhile; });
    const bool isStill = before != poses.begin() && Distance(last.middle, before->middle) < kStill;
    const bool hangs = isStill && last.lowest > 0.6f;  // less on the back of a hedgehog
    const bool stands = isStill && last.head > kSits && last.head > 0.5f * alive.head;
    const bool isSunk = last.lowest < -0.5f;
    if (std::getenv("ORVALE_FALL_PICTURES"))
        std::cout << engine::Format("FILM\t{0}\t{1}\t{2}\t{3:F2}\t{4:F2}\t{5:F2}\n", name, GetParam().by,
                                    !isShown  ? "stays"
                                    : hangs   ? "hangs"
                                    : stands  ? "stands"
                                    : isSunk  ? "sunk"
                                    : isStill ? "lies"
                                              : "moves",
                                    alive.head, last.head, last.lowest);
    EXPECT_FALSE(isShown && (hangs || stands || isSunk))
        << name << ": head " << last.head << " of " << alive.head << ", lowest " << last.lowest;
}

INSTANTIATE_TEST_SUITE_P(Kinds, LastFall, testing::ValuesIn(TodaysPart(Falls())));

class BossFall : public testing::TestWithParam<int> {};

TEST_P(BossFall, LaysHimOnTheGround) {
    constexpr float kFight = 15;  // seconds
    GunBattle game{"mission11"};
    game.PlayAsPerson("AK47");
    CheatManager::instance()->SetIsImmortal(true);
    game.StartBattle(GetParam());
    engine::Ref<ZombieBase> boss;
    float alive = 0, fallen = engine::kInfinity;  // how high his head is
    const auto watch = [&] {
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
            if (enemy->IsBoss()) boss = enemy;
        if (!boss || boss->isDespawned) return DSystem::instance()->isGameEnded;
        (boss->isDeadAlready ? fallen : alive) = Pose::Of(*boss).head;
        if (Time::Now() > boss->timeappear + kFight) boss->SetCurTotalHP(std::min(boss->CurTotalHP(), 1.0));
        return DSystem::instance()->isGameEnded;
    };
    FightWithBot(game, watch);
    game.RunUntil(watch, "the banner", 20);
    EXPECT_LT(fallen, 0.25f * alive);
}

INSTANTIATE_TEST_SUITE_P(Missions, BossFall,
                         testing::Values(15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 78, 80));

// No check: how missions end, won by an average player with one gun after the other, for who wants to look.
class MissionEnd : public testing::TestWithParam<int> {};

TEST_P(MissionEnd, DISABLED_SitsForItsPictures) {
    const std::vector<std::string> guns = ShippedGuns();
    GunBattle game{"mission11"};
    game.PlayAsPerson(guns[static_cast<std::size_t>(GetParam()) % guns.size()]);
    CheatManager::instance()->SetIsImmortal(true);
    game.StartBattle(GetParam());
    FightWithBot(game);
    const std::string name = engine::Format("{0:D2}", GetParam());
    game.RunUntil([] { return DSystem::instance()->isGameEnded; }, "the banner", 20);
    game.Run(1);
    KeepPicture(name + "-film");
    game.RunUntil([] { return ControlResult::Instance && ControlResult::Instance->groupExit->IsActive(); },
                  "the result", 20);
    KeepPicture(name + "-result");  // the figure begins to fall once it is drawn
    game.Run(2);
    KeepPicture(name + "-result");
}

INSTANTIATE_TEST_SUITE_P(Missions, MissionEnd, testing::Range(3, 83));

}  // namespace
}  // namespace Orvale::test
