// Every row of the enemy table, through the real director. A row that a mission uses comes as it does there.
#include <algorithm>
#include <set>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "core/is_one_of.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/visual.h"
#include "engine/text/format.h"
#include "terms/equipment_type_new.h"
#include "tests/support/todays_part.h"
#include "tests/zombies/row_battle.h"
#include "tests/zombies/unused_kinds.h"
#include "zombies/classic/zombie_classic.h"

namespace {

using namespace Orvale;
using engine::Time;

std::vector<int> RowsOfTheTable() {
    std::vector<int> rows;
    for (const auto& [row, kind] : test::KindsByRow()) rows.push_back(row);
    return rows;
}

class Sweep : public test::RowBattle {
protected:
    void Kill(ZombieBase& enemy) {
        std::size_t shot = 0;
        KillBy([&] { return enemy.listParts[shot++ % enemy.listParts.size()]; }, enemy);
    }

    // By shots that seek their target, as soon as they can reach it.
    void KillFrozen(ZombieBase& enemy) {
        const auto part = [&] {
            enemy.IsOutOfReach() ? enemy.UnfreezeZombie("ice") : enemy.FreezeZombie("ice", nullptr);
            return enemy.GetRandomHitPart(0);
        };
        KillBy(part, enemy);
    }

    template <class Choose>
    void KillBy(const Choose& choosePart, ZombieBase& enemy) {
        float diedAt = Time::Now();
        const auto isGone = [&] {
            if (enemy.isDespawned) return true;
            if (!enemy.isDead()) diedAt = Time::Now();
            const auto part = enemy.isDead() ? nullptr : choosePart();
            if (!part || !part->fastCollider->isActive) return false;
            part->BeHit(game.Player(), part->fastCollider->GetWorldCenter(),
                        part->Position() - game.Player().Position());
            EXPECT_FALSE(enemy.isDespawned) << "whoever has hit him still asks for him";
            return false;
        };
        game.RunUntil(isGone, "its death");
        burstsAtOnce = Time::Now() - diedAt < 0.1f;
    }

    void LiveTwice();

    bool burstsAtOnce = false;
};

void Sweep::LiveTwice() {
    std::set<Enemy> used;
    std::optional<engine::Vec3> firstRoot;
    for (bool isSecondLife = false; !isSecondLife;) {
        const Enemy enemy = WaitForNext();
        isSecondLife = !used.insert(enemy).second;
        EXPECT_EQ(enemy->CurTotalHP(), enemy->totalHP);
        EXPECT_EQ(enemy->misspart, ZombiePart::None);
        if (enemy.As<ZombieClassic>()) {  // their ragdolls are made for one fall
            const engine::Vec3 root = enemy->bipTransform->LocalPosition();
            EXPECT_LT(Distance(root, firstRoot.value_or(root)), 0.1f)
                << "it lies as it fell in its last life";
            firstRoot = root;
        }
        const int gone = Gameplay::instance()->currentZombieDestroyed;  // some die of their own attack
        if (isSecondLife || used.size() == 1) WaitUntilHurt(*enemy);

        isSecondLife ? KillFrozen(*enemy) : Kill(*enemy);
        EXPECT_EQ(Gameplay::instance()->currentZombieDestroyed, gone + 1);
        EXPECT_EQ(std::ranges::count(ZombiePoolManager::Instance()->ZombiesActive(), enemy), 0);
        EXPECT_GT(Distance(enemy->Position(), game.Player().Position()), 500);
    }
}

class ZombieSweep : public Sweep, public testing::WithParamInterface<int> {};

TEST_P(ZombieSweep, EntersHurtsDiesAndLivesAgain) {
    Begin(GetParam());
    LiveTwice();
    if (burstsAtOnce)
        EXPECT_EQ(ConfigManager::instance()->configZombie()->GetZombieRecord(swept)->canTriggerXrayPart,
                  "FALSE")
            << "its kill-cam shows an empty street";
}

// No check: it takes the pictures from which tools/make_kinds_sheet.sh makes docs/kinds.png.
TEST_P(ZombieSweep, DISABLED_SitsForItsPictures) {
    constexpr int kManor = 5;  // nothing stands on its drive
    auto& battle =
        *ConfigManager::instance()->configBattle()->GetConfigByID(kMission, true, MissionType::Normal);
    battle.idPosition = kManor;
    battle.strSetWeather = "0";
    Begin(GetParam());
    const Enemy enemy = WaitForNext();
    const auto isNear = [&] {
        return Distance(enemy->Position().Flat(), game.Player().Position().Flat()) < 14;
    };
    game.Run(enemy->Equipped(EquipmentTypeNew::L_Slab) ? 0.8f : 2.5f);  // that is soon thrown away
    for (int step = 0; step < 40 && (!isNear() || enemy->IsOutOfReach()); ++step) game.Run(0.1f);

    engine::Screen::SetSize({1280, 720});
    engine::Display::SetUi([](engine::Painter&) {});
    for (const auto& visual : game.Player().Object().GetAllBelow<engine::Visual>()) visual->SetEnabled(false);
    const engine::Rotation ahead = engine::Rotation::Euler(0, game.Player().PlayerRotationDefaltY, 0);
    const engine::Vec3 feet =
        game.Player().Position() - engine::Vec3::Up() * PlayerController::PlayerStandHeight;
    using enum ZombieModel;
    const bool isAloft = IsOneOf(enemy->ZOMBIE_TYPE(), {Bat, Raven, MadGenius, Desmodus, CrawlCeiling});
    for (const int metres : {20, 4}) {
        enemy->SetPosition(feet + ahead * engine::Vec3{0, isAloft ? 2.0f : 0, static_cast<float>(metres)});
        enemy->SetTurn(ahead * engine::Rotation::Euler(0, 155, 0));
        const engine::Vec3 body = enemy->bodyPart->Position(), lifted = body + engine::Vec3::Up() * 0.1f;
        game.Player().mainCamera->Object().LookAt(isAloft ? body : Lerp(enemy->Position(), lifted, 0.85f));
        engine::Display::SaveScreenshot(engine::Format("build/look/kinds/{0}-{1}.png", swept, metres));
    }
}

INSTANTIATE_TEST_SUITE_P(Rows, ZombieSweep, testing::ValuesIn(test::TodaysPart(RowsOfTheTable())),
                         testing::PrintToStringParamName());

// The classic kinds that no mission brings.
class UnusedSweep : public Sweep, public testing::WithParamInterface<const char*> {};

TEST_P(UnusedSweep, EntersHurtsDiesAndLivesAgain) {
    Begin(test::RowOfUnusedKind(GetParam()));
    LiveTwice();
}

INSTANTIATE_TEST_SUITE_P(Templates, UnusedSweep,
                         testing::Values("Walk", "Beggar", "Female", "Normal", "Worker", "Policeman",
                                         "Hazmat", "HazmatBurn", "Spitter", "Athlete", "Dog", "Scientist",
                                         "Toad"),
                         [](const auto& kind) { return std::string(kind.param); });

}  // namespace
