/*
 * Checks each card by its effect in a real battle. A table gives every card a function that turns
 * its effect into one number, where higher is better, and that number is compared between battles
 * with and without the card, and with and without its awakening. Each measurement builds its own
 * arena, because the cards live in a controller that all code shares. Separate tests cover what a
 * single number can't show: rests between uses, icons, enemies that are used again, and memory
 * over many battles.
 */
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/camera.h"
#include "engine/scene/spawn_pool.h"
#include "guns/card_equipment_behavior.h"
#include "meta/cards/battle/striking_cards.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/hud/card_system_ingame.h"
#include "skills/frame/holds.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "zombies/zombie_tally.h"

namespace Orvale {
namespace {

using Bolt = ElectricShot;
using enum CardStat;
using Cards = CardSystemController;
using Enemy = engine::Ref<ZombieBase>;

constexpr int kLastAwakening = 30;
constexpr double kTough = 1e6;

// Replaces the whole collection, so cards from an earlier call are gone. Each stat needs a row in
// the card table, as the result of the lookup is used unchecked.
void OwnCards(const std::vector<CardStat>& stats) {
    CardCollection cards;
    for (const CardStat stat : stats)
        cards[ConfigManager::instance()->ConfigCard()->GetCardByStat(stat)->ID] = {.Level = kLastAwakening};
    Cards::Instance()->SetDicActiveCard(cards);
    Cards::Instance()->IsCheat = true;
}

// Reads the card table, so a game must have been started before this is called.
std::vector<CardStat> AllStats() {
    std::vector<CardStat> stats;
    for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard())
        stats.push_back(card->CardStat);
    return stats;
}

// A battle in which every card that the player has acts whenever it can.
class CardArena : public test::Arena {
public:
    // Without awakenings the records are emptied, while the level stays at 30. So the two kinds of
    // battle differ in the awakening alone and not in the card's level.
    CardArena(const std::vector<CardStat>& stats, bool areAwakened, const char* gun = "AK47")
        : Arena({1}, gun, [&] {
              OwnCards(stats);
              if (!areAwakened) ConfigManager::instance()->ConfigCardAwaken()->DicCardIDRecords.clear();
          }) {
        // A known health to measure against: ShieldUp expects exactly 1000 after a blow, and the
        // blows of 5000 are sure to exceed it.
        Player().SetMaxHP(1000);
        Player().SetCurHP(1000);
    }

    // He stays where he is.
    Enemy Tough(float ahead = 10, float aside = 0) {
        const Enemy enemy = Enter(1, ahead, aside);
        // Total, head and body all get the same million, so that no part gives out early and Taken
        // can subtract from a fixed number.
        enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = kTough);
        enemy->Get<engine::NavigationAgent>()->SetStopped(true);
        return enemy;
    }
    // Holds just for enemies from Tough, as it counts from their million.
    static double Taken(const Enemy& enemy) { return kTough - enemy->CurTotalHP(); }

    // With one bullet left, a count above 1 shows that the new clip is in. Returns the arena, so
    // that a measurement can go on in the same expression.
    CardArena& Reload() {
        Player().bulletController->SetBullets(1);
        Gun().DoReload();
        RunUntil([] { return Bullets() > 1; }, "the reload", 10);
        return *this;
    }
    // Goes straight to the player's BeHit and names the attacker, since cards such as
    // ReflectZombie and ShieldUp act on him.
    static void Strike(const Enemy& attacker, double damage) {
        Player().BeHit(damage, attacker->GetZombieType(), attacker.Get(), true);
    }
    static void HeadShot(const Enemy& enemy) { ZombieTally::HeadShot(Player(), *enemy); }

    // Reloads, and tells what an enemy takes of it in so many seconds.
    double TakenAfterReload(float seconds) {
        // He enters before the reload, so that a card that looks for a target when the clip comes
        // finds one.
        const Enemy enemy = Tough();
        Reload().Run(seconds);
        return Taken(enemy);
    }
    double Dodges(int blows) {
        const Enemy enemy = Tough();
        int dodged = 0;
        for (int i = 0; i < blows; ++i) {
            const double before = Player().curHP();
            Strike(enemy, 1);
            // Adds 1 for a blow that cost no health. Healing that makes up for the blow counts as
            // well, hence the comparison with >=.
            dodged += Player().curHP() >= before;
        }
        return dodged;
    }
    // Counts the bolts below the first live card, or 0 when no card is live. ElectricShot must
    // give exactly 2 with the second enemy 2 aside; its awakened case puts him 7 aside.
    double Stunned(float secondAside) {
        const Enemy first = Tough();
        Tough(10, secondAside);
        HeadShot(first);
        Run(1);
        const auto& live = Cards::Instance()->plain.live;
        return live.empty() ? 0 : static_cast<double>(live.front()->Object().GetAllBelow<Bolt>().size());
    }
    double CriticalDamage() {
        Reload();
        // With every shot critical, the sum depends on how strong a critical hit is and not on how
        // often one happens.
        Gun().fatalPercent = 100;
        return ShotDamage();
    }
    // Adds up 500 rolls of the damage without firing, so luck evens out and no bullets are spent.
    // The type is set anew each time because GetDamage can change it.
    static double ShotDamage() {
        double sum = 0;
        for (int i = 0; i < 500; ++i) {
            DamageType type = DamageType::Normal;
            sum += Gun().GetDamage(type);
        }
        return sum;
    }
};

using Measure = double (*)(CardArena&);

// Both measures are plain function pointers, so the lambdas in the table can't capture anything. A
// null awakened means that the awakening isn't measured, and the cards in with are owned in each
// of the compared battles, so they don't cause the difference.
struct CardCase {
    CardStat stat;
    Measure plain;                    // is higher with the card than without
    Measure awakened = plain;         // and higher with its awakening than without
    std::vector<CardStat> with = {};  // other cards that it needs
    const char* gun = "AK47";
};

// For cards that pay outside the fight: asks what the card makes of 100. The arena isn't used, but
// it must exist, as it is what sets up the collection. The awakening of GoldInQuest has its own
// value, which is added here.
template <CardStat stat>
double Pays(CardArena&) {
    return Cards::ActiveCard(stat, 100) + (stat == GoldInQuest ? Cards::ActiveCardAwaken(stat) : 0);
}
double GunDamage(CardArena& game) { return game.Reload().Gun().damage; }
double Loaded(CardArena& game) { return game.Reload().Bullets(); }
double ShotsAfterReload(CardArena& game) { return game.Reload().ShotDamage(); }

double SkyStrike(CardArena& game) {
    const Enemy enemy = game.Tough();
    // Reports a head shot without firing one, so the damage that follows comes from the card and
    // not from a bullet.
    game.HeadShot(enemy);
    game.Run(0.7f);
    return game.Taken(enemy);
}

double FirstBullets(CardArena& game) {
    const Enemy enemy = game.Tough();
    for (int shot = 0; shot < 2; ++shot) {
        // Asked before each of the two hits, and the answer travels with the hit, as a real shot
        // would do it. Two hits of damage 1 are the base that a powered bullet has to beat.
        const bool isPowered = game.Player().cardEquipment->BeginPowerFirstBullet();
        enemy->BeHit({.player = game.Player(),
                      .damage = 1,
                      .beHitPart = ZombiePart::BodyUpper,
                      .gunDmg = true,
                      .powerFirstBullet = isPowered});
        game.Run(0.1f);
    }
    return game.Taken(enemy);
}

double Reflected(CardArena& game) {
    const Enemy enemy = game.Tough();
    // A blow of 1 is enough to set the card off. The second that follows lets the answer reach the
    // attacker.
    game.Strike(enemy, 1);
    game.Run(1);
    return game.Taken(enemy);
}

double Blast(CardArena& game) {
    const Enemy near = game.Tough(10, 1.5f);
    // The victim is an ordinary enemy whom this hit is far more than enough to kill. What counts
    // is the harm to the neighbour, 1.5 to his side, who wasn't hit himself.
    game.Hit(*game.Enter(1, 10), ZombiePart::BodyUpper, kTough);
    game.Run(1.5f);
    return game.Taken(near);
}

double Rockets(CardArena& game) {
    const Enemy enemy = game.Tough();
    game.Hit(*enemy, ZombiePart::BodyUpper, 1);
    game.Run(1.5f);
    return game.Taken(enemy);
}

// Each row holds the stat, the measure, the awakened measure, the other cards and the gun.
// FireRate is negated because a smaller value is the better one: going from 0.10 to 0.08 gives
// -0.10 and -0.08, which is higher.
const CardCase kCases[] = {
    {FireRate, [](CardArena& game) { return -1.0 * game.Reload().Gun().fireRate; }},
    {Power, GunDamage},
    {ClipSize, Loaded},
    {CritRate, [](CardArena& game) -> double { return game.Reload().Gun().fatalPercent; }},
    {CashInMainMission, Pays<CashInMainMission>},
    {CashInTower, Pays<CashInTower>},
    {CashInBoss, Pays<CashInBoss>},
    {GoldInQuest, Pays<GoldInQuest>},
    {Dodged, [](CardArena& game) { return game.Dodges(30); }},
    {GravityField, [](CardArena& game) { return game.TakenAfterReload(2); }},
    {BodyShield, [](CardArena& game) { return game.Reload().Player().CurShield(); },
     [](CardArena& game) {
         // The awakened shield hurts whoever strikes it, so the reload that raises it comes before
         // the blow.
         const Enemy enemy = game.Tough(4);
         game.Reload().Strike(enemy, 50);
         return game.Taken(enemy);
     }},
    {ShieldUp,
     [](CardArena& game) -> double {
         // Gives 1 when both hold: the attacker is stunned and the blow of 5 has cost no health.
         const Enemy enemy = game.Tough(4);
         game.Strike(enemy, 5);
         return Holds::Has(*enemy, Hold::Stun) && game.Player().curHP() == 1000;
     },
     [](CardArena& game) {
         game.Strike(game.Tough(4), 200);
         return game.Player().CurShield();
     }},
    {HealHP,
     [](CardArena& game) {
         // Starts at half health, so that there is room to heal. The blow is there to be dodged,
         // which is why the row also owns Dodged.
         game.Player().SetCurHP(500);
         game.Dodges(1);
         return game.Player().curHP();
     },
     [](CardArena& game) {
         // No blow here: the awakened card must heal by the passing of time alone.
         game.Player().SetCurHP(500);
         game.Run(4.5f);
         return game.Player().curHP();
     },
     {Dodged}},
    {DoubleClipSize, Loaded},
    {DoubleDamageInClipSize, ShotsAfterReload},
    {PushNearByZombieAway,
     [](CardArena& game) -> double {
         // An ordinary enemy who can walk, not one from Tough. The distance shows whether he was
         // thrown back, and the null below says that no awakening is measured.
         const Enemy enemy = game.Enter(1, 4);
         game.Reload().Run(0.5f);
         return engine::Distance(enemy->Position(), game.Player().Position());
     },
     nullptr},
    {StrikeRandomZombie, SkyStrike},
    {PowerFirstBullet, FirstBullets},
    {ReflectZombie, Reflected},
    {ExplosiveHead, Blast},
    {ElectricShot, [](CardArena& game) { return game.Stunned(2) == 2 ? 1.0 : 0; },
     [](CardArena& game) { return game.Stunned(7); }},
    {DoubleCritChangeInClipSize, ShotsAfterReload, ShotsAfterReload, {CritRate}},
    {FireWall, [](CardArena& game) { return game.TakenAfterReload(4); }},
    {IncreaseDamageGun1, GunDamage},
    {IncreaseDamageGun2, GunDamage, GunDamage, {}, "M249"},
    {IncreaseDamageGun3, Pays<IncreaseDamageGun3>,
     [](CardArena&) { return Cards::ActiveCardAwaken(IncreaseDamageGun3); }},  // its guns are special ones
    {IncreaseDamageGun4, GunDamage, GunDamage, {}, "Blaster"},
    {AddCritDamageInClipSize, [](CardArena& game) { return game.CriticalDamage(); }},
    {Revival,
     [](CardArena& game) {
         // Five times the player's health, so whatever health is left comes from the card.
         game.Strike(game.Tough(), 5000);
         return game.Player().curHP();
     },
     [](CardArena& game) -> double {
         const Enemy enemy = game.Tough();
         game.Strike(enemy, 5000);
         return Holds::Has(*enemy, Hold::Stun);
     }},
    {UltraRocket, Rockets},
    {IceBullet,
     [](CardArena& game) {
         const Enemy enemy = game.Tough();
         game.Reload().Hit(*enemy, ZombiePart::BodyUpper, 1);
         game.Run(0.2f);
         // The ice must have come and gone again: frozen after 0.2 seconds, free 4 seconds later.
         // If either fails the result is 0, however much damage was done.
         const bool wasFrozen = enemy->beingFrozen;
         game.Run(4);
         return wasFrozen && !enemy->beingFrozen ? game.Taken(enemy) : 0;
     },
     [](CardArena& game) { return game.TakenAfterReload(4); }},
};

class EveryCard : public testing::TestWithParam<CardCase> {
protected:
    // A new arena for each number. It is gone before the next one is built, so health, clips and
    // live cards start afresh.
    static double Measured(Measure measure, bool isOwned, bool isAwakened) {
        std::vector<CardStat> stats = GetParam().with;
        if (isOwned) stats.push_back(GetParam().stat);
        CardArena game(stats, isAwakened, GetParam().gun);
        return measure(game);
    }
};

TEST_P(EveryCard, ActsAndDoesMoreOnceAwakened) {
    // Up to four battles for a card. When both measures are the same function, as for Power, the
    // first result serves again; for Revival they differ, so the battle without awakening is
    // played once more with the awakened measure.
    const CardCase& card = GetParam();
    const double plain = Measured(card.plain, true, false);
    EXPECT_GT(plain, Measured(card.plain, false, false));
    if (!card.awakened) return;
    EXPECT_GT(Measured(card.awakened, true, true),
              card.awakened == card.plain ? plain : Measured(card.awakened, true, false));
}

INSTANTIATE_TEST_SUITE_P(All, EveryCard, testing::ValuesIn(kCases),
                         [](const auto& info) { return std::string(engine::ToText(info.param.stat)); });

// Compares the counts, so a new row in the card table fails here until it gets a case above. The
// game is created first because it brings the table.
TEST(CardsInBattle, EveryCardThatShipsHasACase) {
    engine::test::Game game;
    EXPECT_EQ(AllStats().size(), std::size(kCases));
}

// Half a second after the deadly blow the revival is under way: time runs at less than half speed
// and the picture is grey. Taking the card away at that moment must undo both within a frame.
TEST(CardsInBattle, ARevivalThatIsCutShortLeavesTimeAndColourAsTheyWere) {
    CardArena game({Revival}, false);
    game.Strike(game.Tough(), 5000);
    game.Run(0.5f);
    EXPECT_LT(engine::Time::Scale(), 0.5f);
    EXPECT_GT(game.Player().mainCamera->Grey(), 0);

    Cards::Instance()->DespawnAll();
    game.Frame();
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(game.Player().mainCamera->Grey(), 0);
}

TEST(CardsInBattle, NoneFeedsAPlayerWhomHealthKills) {
    CardArena game({HealHP, Revival, Dodged}, false);
    // In this mission more health is a danger, so neither a dodge nor a revival may add any.
    Gameplay::instance()->specialMissionType = SpecialMissionType::OVER_NURTURED;
    game.Player().SetCurHP(60);
    game.Dodges(20);
    EXPECT_LE(game.Player().curHP(), 60);
    // Stops as soon as one blow gets through. The limit of 20 keeps a player who dodges everything
    // from looping for ever, and the check below then fails.
    for (int blow = 0; blow < 20 && game.Player().curHP() > 1; ++blow) game.Strike(game.Tough(), 5000);
    EXPECT_EQ(game.Player().curHP(), 1);
    EXPECT_FALSE(game.Player().isDead());
}

TEST(CardsInBattle, AChanceCardRestsAfterItHasActed) {
    CardArena game({PushNearByZombieAway}, false);
    const auto acts = [&] {
        // Asking makes the card act, so each call that succeeds begins a new rest. The refused one
        // at 4.5 seconds must not, or the call a second later would be refused too.
        return static_cast<bool>(Cards::ActiveCard(PushNearByZombieAway, &game.Player(), nullptr));
    };
    EXPECT_TRUE(acts());
    game.Run(4.5f);
    EXPECT_FALSE(acts());
    game.Run(1);
    EXPECT_TRUE(acts());
}

TEST(CardsInBattle, OnlyARocketThatStartsBringsItsSalvo) {
    CardArena game({UltraRocket}, true);
    const Enemy enemy = game.Tough();
    // The plain card is locked while its awakened part is not. The salvo must not come by itself,
    // so the enemy stays unhurt.
    Cards::Instance()->plain.lockTime[UltraRocket] = 5;
    ZombieTally::UltraRocket(game.Player(), *enemy);
    game.Run(3);
    EXPECT_EQ(game.Taken(enemy), 0);
}

TEST(CardsInBattle, AClipsCardStaysAsAnIconAndGoesAwayWithItsGun) {
    CardArena game({DoubleDamageInClipSize}, true);
    const auto isShown = [] { return CardSystemIngame::Instance()->IsShown(DoubleDamageInClipSize); };
    // Two clips in a row, as the icon must also survive the change from one to the next.
    game.Reload().Run(3);
    game.Reload().Run(5);
    EXPECT_TRUE(isShown());
    // Putting the gun away hides the icon and taking it up again brings it back, still there 5
    // seconds later.
    game.Player().cardEquipment->CacheAndHideCardSystemIngame();
    EXPECT_FALSE(isShown());
    game.Player().cardEquipment->InitCardSystemIngame(false);
    game.Run(5);
    EXPECT_TRUE(isShown());

    // From here on the card no longer acts, so the next clip comes without it and the icon has to
    // go.
    Cards::Instance()->CheatPercent = -1;
    game.Reload().Run(1);
    EXPECT_FALSE(isShown());
}

// The arena has no enemies, so the wall has no place to stand.
TEST(CardsInBattle, ACardThatFindsNobodyLeavesNoIcon) {
    CardArena game({FireWall}, false);
    game.Reload().Run(5);
    EXPECT_FALSE(CardSystemIngame::Instance()->IsShown(FireWall));
}

TEST(CardsInBattle, WhatFliesAtAnEnemyWhoIsUsedAgainLeavesHisNextLifeAlone) {
    CardArena game({IceBullet, ReflectZombie}, true);
    const Enemy enemy = game.Enter(1, 10);
    game.Reload();
    // The card has been started but its life hasn't begun: it is still on its way when the enemy
    // leaves.
    EXPECT_FALSE(Cards::ActiveCard(ReflectZombie, &game.Player(), nullptr)->CurTimeLive > 0);
    enemy->DoDespawn();
    game.EnterAgain(*enemy, 1, 16);  // too far to strike, which would be reflected
    // Makes sure that he lives again, as the comparison below would also hold for two zeros.
    ASSERT_GT(enemy->CurTotalHP(), 0);
    game.Run(4);
    EXPECT_EQ(enemy->CurTotalHP(), enemy->totalHP);
}

// Else a card would show that it has awakened while another roll decides what it does.
TEST(CardsInBattle, AClipAwakensEachCardOnce) {
    for (const char* gun : {"AK47", "Magnum"}) {
        CardArena game(AllStats(), true, gun);
        game.Run(3);
        game.Reload();
        std::map<CardStat, int> awakened;
        for (const auto& live : Cards::Instance()->awakened.live) ++awakened[live->MyCardStat];
        // Keeps the loop below from passing with nothing to look at.
        EXPECT_TRUE(awakened.contains(IceBullet));
        for (const auto& [stat, count] : awakened) EXPECT_EQ(count, 1) << engine::ToText(stat) << " " << gun;
    }
}

// One set-up plays all battles, so whatever a battle fails to give back adds up. The cards act
// with a chance of 60 here, which mixes their effects differently each time.
TEST(CardsInBattle, ManyBattlesWithAllCardsLeaveNothingBehind) {
    test::GunBattle game("mission11");
    game.Equip(1, "AK47");
    OwnCards(AllStats());
    Cards::Instance()->CheatPercent = 60;
    // At least 4, because the memory is first measured after the battle with index 3.
    const int battles = test::kIsSanitized ? 4 : 10;
    std::int64_t warm = 0;
    for (int battle = 0; battle < battles; ++battle) {
        game.Begin(11);
        CheatManager::instance()->SetBotFights(true);
        for (int turn = 0; turn < 3; ++turn) {
            game.Run(5);
            if (!DSystem::instance()->IsGameEnd()) game.Play("tap BtnChangeGun");
        }
        // Names no zombie as the attacker, and is strong enough to beat any health or shield.
        const auto kill = [&] { game.Player().BeHit(1e9, ZombieModel::None); };
        // Three endings take turns: battle 0 kills the player at once, 1 is run with the kill, 2
        // is run to its end. In the first kind a card may revive him; then the battle isn't over
        // and he gives up instead.
        if (battle % 3 == 0) {
            kill();
            game.Run(0.5f);
        }
        if (battle % 3 != 0 || DSystem::instance()->IsGameEnd()) {
            battle % 3 == 1 ? test::RunBattle(game, kill) : test::RunBattle(game);
            test::LeaveResult(game);
        } else {
            test::GiveUp(game);
        }
        game.Run(1);
        EXPECT_TRUE(Cards::Instance()->plain.live.empty() && Cards::Instance()->awakened.live.empty());
        EXPECT_TRUE(engine::SpawnPool::Named("CardSystem").Spawned().empty());
        EXPECT_EQ(engine::Time::Scale(), 1);
        game.ForgetFlushes();
        // The first four battles warm things up and have seen each turn once. With ten battles six
        // remain, and 6 times 400 KB is 2.4 million bytes, just below the limit.
        if (battle == 3) warm = test::BytesInUse();
    }
    // The game's pools still fill up during these battles, some 400 KB at a time.
    EXPECT_LT(test::BytesInUse() - warm, 2'500'000);
}

}  // namespace
}  // namespace Orvale
