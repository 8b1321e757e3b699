// The player's blasts, abilities and strikes.
#include <gmock/gmock.h>

#include "config/tables/guns/config_skill_sp_ab.h"
#include "engine/render/environment.h"
#include "engine/scene/scene.h"
#include "guns/rockets/rocket_launcher_bullet_piece.h"
#include "skills/abilities/flame_damage.h"
#include "skills/abilities/grenades_controller.h"
#include "skills/abilities/sp_ab.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"

namespace {

using namespace Orvale;
using engine::Vec3;

// Each test gets its own arena with one enemy 6 and another 18 from the player, so a blast at the
// near one can be seen to spare the far one. `game` has to stay the first member, for the others
// are made from it.
class Blasts : public testing::Test {
protected:
    static double Loss(const test::Arena::Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }
    // Of the one object of this kind that has been set out.
    template <class T>
    static T& TheOnly() {
        // A reference needs an object behind it, so none or several end the test by an exception;
        // gtest's ASSERT works only in functions that return nothing.
        const auto all = engine::FindAll<T>();
        if (all.size() != 1) throw engine::Error("there is not just one");
        return *all.front();
    }

    test::Arena game;
    PlayerController& player = game.Player();
    const test::Arena::Enemy near = game.Stand(6), far = game.Stand(18);
};

TEST_F(Blasts, EachHurtsWhomItReachesAndNobodyElse) {
    player.gun->wildLotusExplodeDamageRate = player.gun->decimatorDamageRate = 1;
    const Vec3 at = near->Position() + Vec3::Up();
    const std::pair<const char*, std::function<void()>> blasts[] = {
        {"grenade", [&] { player.UseGrenades(at); }},
        {"small grenade", [&] { player.UseMiniGrenades(at, false, false); }},
        {"barrel", [&] { player.UseFireEnvirSpAb(at); }},
        {"rocket", [&] { player.UseRocketLauncherExplosion(at, 500, false, false); }},
        {"piece of a rocket", [&] { player.UseRocketLauncherExplosionMini(at, 500, false, false); }},
        {"saw", [&] { player.UseChainSawExplosionMini(at, 500, false); }},
        {"lotus", [&] { player.UseWildLotusExplosion(at, 1.5f); }},
        {"decimator", [&] { player.UseDecimatorExplosion(*near); }},
        {"trap", [&] { player.UseTrapperExplosion(near.Get(), at, 500); }},
        {"firework", [&] { player.UseFireworkExplosion(500, at); }},
        {"drone", [&] { player.UseDroneExplosion(at, 500, DamageType::Normal); }},
        {"bomb", [&] { player.UseFireSpAbForBombExplosion(at, 500); }},
        {"sunshine", [&] { player.UseSpAbForSunShine(at, 500, 1); }},
        {"lightning", [&] { player.UseLightning(at, 3, 500, true, false); }},
        {"virus", [&] { player.UseSpAbForVirusExplosion(at, 500); }},
        {"chain by hand", [&] { player.UseLightningSpAb(); }}};
    for (const auto& [name, blast] : blasts) {
        SCOPED_TRACE(name);
        // `at` was measured once, one above his first place, so he is put back there before each
        // blast, wherever the last one may have pushed him.
        game.Hold(*near, at - Vec3::Up());
        blast();
        game.Run(0.2f);
        EXPECT_GT(Loss(near), 0);
        EXPECT_EQ(Loss(far), 0);
        game.Run(5);  // until he has stopped burning
    }
}

TEST_F(Blasts, TheSpecialFireKillsHoweverTough) {
    player.UseFireSpecial(near->Position());
    game.Run(0.2f);
    EXPECT_TRUE(near->isDead());
}

TEST_F(Blasts, IceFreezesAndThaws) {
    player.UseNovaSpAb(near->Position());
    game.Run(0.2f);
    EXPECT_TRUE(near->beingFrozen);
    EXPECT_FALSE(far->beingFrozen);
    game.RunUntil([&] { return !near->beingFrozen; }, "the thaw", 6);
}

TEST_F(Blasts, AnAbilityUsedByHandIsReadyAgainInTheNextFrame) {
    game.AimAt(near->bodyPart->Position());
    player.UseFireSpAb();
    EXPECT_FALSE(player.IsFireSpAbReady());
    game.Run(0.1f);
    EXPECT_TRUE(player.IsFireSpAbReady());
    EXPECT_EQ(Loss(near), 0);  // its bullet flies
    game.Run(2);
    EXPECT_GT(Loss(near), 0);
}

TEST_F(Blasts, ARocketHandsItsDamageOnToItsPieces) {
    player.UseRocketLauncherExplosion(near->Position(), 500, false, false);
    // No frame has run yet, so the explosion itself must set the pieces out. The one looked at
    // carries 100, a fifth of the rocket's 500.
    const auto pieces = engine::FindAll<RocketLauncherBulletPiece>();
    ASSERT_EQ(pieces.size(), 2u);
    EXPECT_EQ(pieces[0]->Shot().damage, 100);

    player.UseHellFire(near->Position(), 2, 70);
    EXPECT_TRUE(engine::FindFirst<FlameDamage>());
    test::GiveUp(game);  // while it burns
}

TEST_F(Blasts, TheSunStrikesWhomThePlayerLooksAt) {
    game.AimAt(far->headPart->Position() + Vec3::Up());
    // The gun's last target is put at the player himself and the near enemy is moved 4 to the
    // right, so the strike finds the far one only by following the view.
    player.gun->lastTargetPoint = player.Position() + Vec3::Up();
    game.Hold(*near, near->Position() + player.Object().Right() * 4);
    player.UseSunShine(500, 1);
    game.Run(0.2f);
    EXPECT_GT(Loss(far), 0);
    EXPECT_EQ(Loss(near), 0);
}

TEST_F(Blasts, FogComesOnlyWhereThereIsNone) {
    // Fog that was there already would keep the 0.2 from being set, so it is cleared first. The
    // 0.5 then finds fog and changes nothing.
    player.UnsetFogEffect();
    player.SetFogEffect(0.2f);
    player.SetFogEffect(0.5f);
    EXPECT_TRUE(engine::Environment::Changeable().hasFog);
    EXPECT_EQ(engine::Environment::Changeable().fogDensity, 0.2f);
}

TEST_F(Blasts, OnlyAHologramThrowsGrenades) {
    player.OnThrowingGrenades();
    EXPECT_TRUE(engine::FindAll<GrenadesController>().empty());
    // The player stands in as his own hologram for one throw. The flag is taken back at once, so
    // the arena is torn down with an ordinary player.
    player.isHologram = true, player.hologramOwner = player;
    player.OnThrowingGrenades();
    player.isHologram = false;
    EXPECT_EQ(engine::FindAll<GrenadesController>().size(), 1u);
}

TEST_F(Blasts, AGrenadesFuseRestsInThePause) {
    game.AimAtTheSky();
    player.DoGrenadeExplode(player.Object());
    // A Ref turns empty when the grenade is destroyed, where a plain reference would dangle. It
    // must outlast 3 seconds under the pause menu, and has 5 to burst once the menu is closed.
    const engine::Ref grenade = TheOnly<GrenadesController>();
    game.Hud().IGMBtnOnClick();
    game.Play("wait 3 seconds");
    EXPECT_TRUE(grenade);
    game.Play("call PauseGameUI.OnButtonResumeClick");
    game.RunUntil([&] { return !grenade; }, "its burst", 5);
}

}  // namespace
