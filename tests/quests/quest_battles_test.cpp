/*
 * Daily quests are put to the test by real play: a scripted player fires at zombies, and the tests
 * read the counters, the statuses and the money that result. The aim follows the quest list,
 * because the part to hit is chosen from the quests still open each time the player acts, so one
 * finished goal moves the fire to the next. The tests share state through the game's singletons,
 * so each builds its game or arena before it touches quest or user data, and sets its quest list
 * before the action that should count.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/fast_collider.h"
#include "config/tables/progress/config_daily_quest.h"
#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/quest_type.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "tests/support/outbreak.h"
#include "tests/support/quests.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale::test {
namespace {

// Gives the id and counter of each unfinished quest, such as "7 at 3; ", so that a failed
// comparison with "" prints which goals got stuck and how far they came.
std::string OpenQuests() {
    std::string open;
    for (const DailyQuestData& quest : DSystem::instance()->dailyQuestManager->GetIncompleteQuest())
        open += engine::Format("{0} at {1}; ", quest.questId, quest.curCounter);
    return open;
}

// The bot doesn't choose its part. This player fires at one of the nearest enemy, and at the body once it is
// off.
void FireAtNearest(ZombiePart wanted) {
    if (DSystem::instance()->IsGameEnd()) return;
    // This is a copy, so dropping the dead from it leaves the pool's own list alone.
    auto enemies = ZombiePoolManager::Instance()->ZombiesActive();
    std::erase_if(enemies, [](const auto& enemy) { return enemy->isDead(); });
    const auto distance = [](const auto& enemy) {
        return (enemy->Position() - GunBattle::Player().Position()).Length();
    };
    const auto nearest = std::ranges::min_element(enemies, {}, distance);
    // With no living enemy min_element gives end(), so that test must come before the dereference.
    // An enemy at exactly 12 is already out of reach.
    const bool hasTarget = nearest != enemies.end() && distance(*nearest) < 12;
    if (hasTarget) {
        ZombieBase& enemy = **nearest;
        const auto part = enemy.GetPart(wanted);
        GunBattle::AimAt(part && !enemy.IsLostPart(wanted) ? part->fastCollider->GetWorldCenter()
                                                           : enemy.bodyPart->Position());
    }
    // Called with false too, so the trigger follows whether there is a target at this moment.
    GunBattle::PullTrigger(hasTarget);
}

// False means either that the quest is finished or that the list never had one of this type.
bool IsQuestOpen(DailyQuestType type) {
    return IsOneOf(type, DSystem::instance()->dailyQuestManager->GetIncompleteQuest(),
                   &DailyQuestData::questType);
}

// The order sets the priority: with a leg and a headshot quest both open, the answer is the leg
// until that quest is done. With none of the three open it is the upper body.
ZombiePart PartStillWanted() {
    if (IsQuestOpen(DailyQuestType::KillZombieLeg)) return ZombiePart::LeftLegBelow;
    if (IsQuestOpen(DailyQuestType::KillZombieArm)) return ZombiePart::LeftArmUpper;
    return IsQuestOpen(DailyQuestType::Headshot) ? ZombiePart::Head : ZombiePart::BodyUpper;
}

TEST(QuestBattles, FinishTheFirstListAndItPaysWhatItPromises) {
    GunBattle game("mission11");
    GunBattle::Equip(0, "XM1014");  // one of the two guns that everybody has
    DSystem& system = *DSystem::instance();
    DailyQuestManager& quests = *system.dailyQuestManager;
    BeginFirstQuestList();
    ASSERT_EQ(DailyQuestManager::SelectedDailyQuest(), 0);

    // A sanitized build plays a single battle, which is enough for the PlayMission goal but not
    // for the rest, so the test returns after checking that one.
    const int mostBattles = kIsSanitized ? 1 : 25;
    for (int battle = 0; battle < mostBattles && quests.CountFinishedQuest() < 8; ++battle) {
        game.Begin(5);
        RunBattle(game, [] { FireAtNearest(PartStillWanted()); });
        LeaveResult(game);
    }
    ASSERT_FALSE(IsQuestOpen(DailyQuestType::PlayMission));
    if (kIsSanitized) return;
    ASSERT_EQ(OpenQuests(), "");

    // Read after the last battle and before the first claim, so that money earned in battle is
    // part of the starting sum and only the claims can make the difference.
    std::int64_t cash = system.gameMoney(),
                 gold = system.payMoney() + DailyQuestManager::GOLD_FINISH_ALL_QUEST();
    // Each quest is claimed by the button that doubles: a reward of 100 adds 200. The gold for
    // finishing them all is added above just once.
    for (const DailyQuestData& quest : system.userData->dailyQuestData())
        cash += 2 * quest.rewardMoney, gold += 2 * quest.rewardGold;
    game.Play("tap QuestIcon\nwait 2 seconds");
    for (int quest = 0; quest < 8; ++quest) game.Play("tap btnClaimX2\nwait 2 seconds");
    game.Play("tap btnClaimAll\nwait 1 seconds");
    EXPECT_EQ(system.gameMoney(), cash);
    EXPECT_EQ(system.payMoney(), gold);
}

TEST(QuestBattles, AStreakIsOverWithALossHereOrInTheEventAndWithTheGame) {
    OutbreakGame game;
    // Two wins leave the first quest at 2 of 3 and complete the second, so one list shows both
    // what a broken streak takes away and what it must not touch.
    const auto winTwo = [] {
        DSystem::instance()->userData->dailyQuestDataMain = {
            {.questType = DailyQuestType::ContinuousWin, .counterObjective = 3, .rewardMoney = 1},
            {.questType = DailyQuestType::ContinuousWin, .counterObjective = 2, .rewardMoney = 1}};
        DSystem::instance()->consWin = 2;
        DailyQuests().Counter(DailyQuestType::ContinuousWin, 2);
        EXPECT_EQ(DSystem::instance()->userData->dailyQuestDataMain[0].curCounter, 2);
    };
    // The damage is far above any health the player could have, so one hit ends the battle.
    const auto lose = [&] {
        game.Run(8);
        DSystem::instance()->player->BeHit(1e9, ZombieModel::Homeless);
        LeaveResult(game);
    };
    // Leaves the event again at the end, so that the next case starts from home.
    const auto loseInEvent = [&] {
        game.Enter();
        game.StartNextBattle();
        lose();
        game.Leave();
    };
    const auto loseAtHome = [&] {
        game.StartBattle(11);
        lose();
    };
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"a start", [&] { game.RestartAndArrive(); }},
        {"a loss in the event", loseInEvent},
        {"a loss at home", loseAtHome}};
    for (const auto& [name, end] : ends) {
        winTwo();
        end();
        // Fetched after the end of the streak, so that it refers to the user data as it stands
        // after a restart.
        const auto& quests = DSystem::instance()->userData->dailyQuestDataMain;
        EXPECT_EQ(quests[0].curCounter, 0) << name;
        EXPECT_EQ(quests[1].status, DailyQuestStatus::DONE) << name;
    }
}

// Which guns take a whole limb off, and how often that counts. He goes on shooting at it afterwards.
TEST(QuestBattles, CountEachLimbOnceWhateverTakesItOff) {
    using enum DailyQuestType;
    for (const char* gun : {"AK47", "XM1014", "Blaster", "MGL"})
        for (const auto& [type, part] : {std::pair(KillZombieArm, ZombiePart::LeftArmUpper),
                                         {KillZombieLeg, ZombiePart::LeftLegUpper}}) {
            Arena game({1}, gun);
            // A goal of 100 stays open throughout, so a limb counted twice would show as 2 and not
            // be hidden by a finished quest.
            QuestsOfToday() = {{.questType = type, .counterObjective = 100, .rewardMoney = 1}};
            const auto enemy = game.Stand(6);
            const ZombieBase::Limb limb = *enemy->LimbOf(part);
            // One point of health is left, so that five shots are enough for every gun in the
            // list.
            limb.SetHp(1);
            enemy->SetupPartHP();
            const auto shoot = [&] {
                game.AimAt(enemy->GetPart(part)->fastCollider->GetWorldCenter());
                game.Shoot();
            };
            for (int shots = 0; shots < 5 && !enemy->IsLostPart(part); ++shots) shoot();
            EXPECT_TRUE(enemy->IsLostPart(part)) << gun;
            // Two more shots at the place of the lost limb must add nothing, and the enemy must
            // live through them, so the count of 1 comes from the limb and not from a kill.
            for (int more = 0; more < 2; ++more) shoot();
            EXPECT_FALSE(enemy->isDead());
            EXPECT_EQ(QuestsOfToday()[0].curCounter, 1) << gun << " " << engine::ToText(type);
        }
}

TEST(QuestBattles, EveryTypeInTheTablesIsCountedBySomethingThatThePlayerDoes) {
    if (kIsSanitized) GTEST_SKIP() << "it takes several battles";
    GunBattle game("mission11");
    GunBattle::Equip(0, "AK47");
    QuestsOfToday().clear();
    for (const ConfigDailyQuest* table : ConfigManager::instance()->configDailyQuest())
        for (const DailyQuestRecord* row : *table) {
            const auto type = static_cast<DailyQuestType>(row->questType);
            // Tables repeat types. A quest added by an earlier row is open and makes the later
            // rows of its type drop out, so the list holds one quest per type.
            if (IsQuestOpen(type)) continue;
            QuestsOfToday().push_back({.questType = type,
                                       .descriptionId = row->descId,
                                       .counterObjective = row->counter,  // a restart drops goals of no table
                                       .curCounter = row->counter - 1,
                                       .rewardMoney = 1,
                                       .questId = row->questId});
        }

    // The goals that no ordinary battle counts come first: a raid boss mission, a free spin and a
    // bought box. The restarts bring the game back to the map, where the next script begins.
    RaidBossManager_QZ2::instance()->Init();
    EXPECT_TRUE(RaidBossManager_QZ2::instance()->StartRaidBossMission());
    game.Play("tap TimingGiftIcon\nwait 1 seconds\ntap btnFreeSpin\nwait 10 seconds");
    game.Restart();
    game.GoToMap();
    game.Play("tap PaymentIcon\ntap boxes 1/btnBuy_Secondary\ntap btn_OpenBox\nwait 10 seconds");
    game.Restart();
    game.GoToMap();
    // The battles finish what is left, and the loop stops early once nothing is open.
    for (int battle = 0; battle < 15 && OpenQuests() != ""; ++battle) {
        game.Begin(5);
        RunBattle(game, [] { FireAtNearest(PartStillWanted()); });
        LeaveResult(game);
    }
    EXPECT_EQ(OpenQuests(), "");
}

}  // namespace
}  // namespace Orvale::test
