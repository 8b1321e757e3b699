/*
 * Follows the gear of enemies from the moment they enter until it breaks, falls and is whole again
 * in a later life. The tests reach an item through GearOf(), damage it directly or by a shot, and
 * then look at the item, at the wearer's pose from PoseOf() and at the player's health, which
 * shows that the wearer still fights. The last test takes Protector by itself, with Wearer
 * standing in for its owner.
 */
#include <gtest/gtest.h>

#include "battle/props/obstacle_base.h"
#include "config/tables/enemies/config_zombie.h"
#include "effects/particle_effects.h"
#include "engine/core/frame_loop.h"
#include "engine/render/particle_system.h"
#include "terms/equipment_type_new.h"
#include "tests/support/arena.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/protector.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale::test {
namespace {

using engine::Ref;
using enum EquipmentTypeNew;

constexpr int kWorker = 4, kSecretary = 5, kChef = 8, kPolice = 9, kSoldier = 11;

// The enemy must have a zombieEquipmentNew, as it is used without a check.
Ref<EquipmentNew> GearOf(ZombieBase& enemy, EquipmentTypeNew type) {
    return enemy.zombieEquipmentNew->GetEquipmentNew(type);
}
EquipmentState PoseOf(ZombieBase& enemy) { return enemy.Object().Get<ZombieNormalNew>()->equipmentState; }

TEST(Gear, EachKindCarriesThatOfItsRow) {
    Arena game({kWorker, kSecretary, kChef, kPolice, kSoldier});
    for (const auto& [row, type] : {std::pair{kWorker, Hat_01},
                                    {kSecretary, R_Suitcase},
                                    {kChef, L_Knife},
                                    {kChef, R_Knife},
                                    {kPolice, L_Shield},
                                    {kSoldier, Helmet},
                                    {kSoldier, BulletproofVest}})
        EXPECT_TRUE(game.Enter(row, 20)->Equipped(type)) << row;
}

TEST(Gear, AShieldTakesTheBulletsUntilItFalls) {
    Arena game({kPolice});
    const auto enemy = game.Enter(kPolice, 12);
    game.Run(1);
    const Ref<EquipmentNew> shield = GearOf(*enemy, L_Shield);
    // With this much health one shot can't break the shield, so its loss is seen while the
    // wearer's health has to stay full. The hit further down takes exactly what is left.
    shield->CurHP = shield->MaxHP = 1e9;
    game.AimAt(enemy->bodyPart->Position());
    game.Shoot();
    EXPECT_LT(shield->CurHP, shield->MaxHP);
    EXPECT_EQ(enemy->CurTotalHP(), enemy->TotalHP());

    shield->BeHit(shield->CurHP, false);
    game.Run(1.5f);
    EXPECT_FALSE(enemy->Equipped(L_Shield));
    EXPECT_EQ(PoseOf(*enemy), EquipmentState::None);
    EXPECT_LT(shield->Object().Position().y - enemy->Object().Position().y, 0.7f);
    game.RunUntil([&] { return shield->CurState == EquipmentNew::MyState::Despawn; }, "the shield to go", 10);
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "his blow", 20);
}

TEST(Gear, AGunnerHitsAlsoOnASlowMachine) {
    constexpr int kGunner = 183;
    for (const float frames : {12.0f, 15.0f}) {
        Arena game({kGunner});
        game.Enter(kGunner, 8);
        // Steps the loop by hand with long frames, about 240 of them at 12 a second and 300 at 15,
        // and stops as soon as the player has lost any health.
        for (float time = 0; time < 20 && game.Player().CurrentHpRate() == 1; time += 1 / frames)
            engine::FrameLoop::Step(1 / frames);
        EXPECT_LT(game.Player().CurrentHpRate(), 1) << frames << " frames a second";
    }
}

TEST(Gear, ABulletShowsWhereItStrikesAndLeavesNoHoleInTheAir) {
    Arena game({kPolice, kSoldier});
    for (const auto& [row, type] : {std::pair{kPolice, L_Shield}, {kSoldier, Helmet}}) {
        const Ref<EquipmentNew> gear = GearOf(*game.Enter(row, 20), type);
        const engine::Vec3 point = gear->Position();
        gear->Behit(game.Player(), {}, {&gear->Object(), point, 20, -engine::Vec3::Forward()}, 0, false);
        int particles = 0;
        for (const auto& system :
             ParticleEffects::instance()->Object().GetAllBelow<engine::ParticleSystem>(true)) {
            // Other effects may be alive elsewhere, so only systems within a centimetre of the
            // struck point count, and only while they have particles.
            if (Distance(system->Position(), point) > 0.01f || system->LivingCount() == 0) continue;
            particles += system->LivingCount();
            EXPECT_NE(system->Object().Name(), "bulletHole");
        }
        EXPECT_GT(particles, 0) << row;
    }
}

TEST(Gear, AChefFightsOnWithTheKnifeThatIsLeft) {
    Arena game({kChef});
    const auto enemy = game.Enter(kChef, 8);
    game.Run(0.5f);
    const EquipmentState withBoth = PoseOf(*enemy);
    GearOf(*enemy, L_Knife)->BeHit(1e9, false);
    game.Run(2);
    // The pose has to change, but not to None, which is what the policeman has once his shield is
    // gone.
    EXPECT_NE(PoseOf(*enemy), withBoth);
    EXPECT_NE(PoseOf(*enemy), EquipmentState::None);
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "his blow", 20);
}

TEST(Gear, AChefsSecondKnifeDoesNotReachFarBehindTheDoorThatTheFirstHasBroken) {
    Arena game({kChef});
    const auto enemy = game.Enter(kChef, 16);
    const auto& door = *engine::Template::Named("Prefab/Props/KickedDoor")
                            ->Clone(enemy->Position() + 2 * enemy->Object().Forward())
                            ->GetBelow<ObstacleBase>();
    game.RunUntil([&] { return !door.IsStanding(); }, "the way through the door", 20);
    game.Run(1);
    // A second after the door has fallen the player must still be unhurt. The wait that follows
    // shows that the chef does get through and strike.
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "his blow", 20);
}

TEST(Gear, IsWholeAgainInTheWearersNextLife) {
    Arena game({kWorker});
    const auto enemy = game.Enter(kWorker, 10);
    for (int life = 0; life < 6; ++life) {
        const Ref<EquipmentNew> hat = GearOf(*enemy, Hat_01);
        ASSERT_TRUE(hat && hat->IsLive());
        EXPECT_EQ(hat->CurHP, hat->MaxHP);
        EXPECT_LT(Distance(hat->Object().Position(), enemy->headPart->Position()), 0.5f);
        // In lives 0, 2 and 4 he dies with the hat broken, in the others with it whole. Either way
        // the next life has to begin with full health on it, close to his head.
        if (life % 2 == 0) hat->BeHit(1e9, false);
        game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
        game.WaitUntilGone(*enemy);
        game.EnterAgain(*enemy, kWorker, 10);
    }
}

TEST(Gear, IsThatOfTheNewRowWhenTheWearerLeftAlive) {
    constexpr int kHelmet = 6;
    Arena game({kSoldier});
    const auto enemy = game.Enter(kSoldier, 10);
    // Takes the helmet out of the row while he still wears one. He then leaves without dying, so
    // the old helmet must not come along into his next life, while the vest, still listed, must be
    // there.
    std::erase(ConfigManager::instance()->configZombie()->GetZombieRecord(kSoldier)->EquipmentIDs, kHelmet);
    enemy->ZombieDisappear();
    game.WaitUntilGone(*enemy);
    game.EnterAgain(*enemy, kSoldier);
    EXPECT_TRUE(enemy->Equipped(BulletproofVest));
    EXPECT_FALSE(enemy->Equipped(Helmet));
}

// Lends Protector the state manager of a real enemy. The pointer stays owned by that enemy, which
// the reference here keeps at hand.
struct Wearer final : IProtectable {
    explicit Wearer(Ref<ZombieBase> enemy) : enemy(enemy) {}
    ZombieStateManager* GetStateManager() const override { return enemy->stateManager.get(); }
    Ref<ZombieBase> enemy;
};

TEST(Protector, SwallowsTheHitThatBreaksItAndGrowsAgain) {
    Arena game;
    Wearer wearer(game.Enter(1));
    Protector armour(wearer, 100, 2, true);
    EXPECT_EQ(armour.Take(60, ZombiePart::BodyUpper, false), 0);
    // After the first hit 40 of the 100 are left. This one breaks the armour, and the surplus of
    // 460 is swallowed too. Only the next hit, of 7, comes through, and in full.
    EXPECT_EQ(armour.Take(500, ZombiePart::BodyUpper, false), 0);
    EXPECT_FALSE(armour.IsProtected());
    EXPECT_EQ(armour.Take(7, ZombiePart::BodyUpper, false), 7);
    // Thirty steps make 3 seconds, by which time the armour is back at its full 100.
    for (int step = 0; step < 30; ++step) armour.Update(0.1f);
    EXPECT_TRUE(armour.IsProtected());
    EXPECT_EQ(armour.GetCurHP(), 100);
}

}  // namespace
}  // namespace Orvale::test
