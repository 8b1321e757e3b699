// What lies over a battle: numbers, badges, hurts and pointers.
#include <gtest/gtest.h>

#include <map>

#include "core/util/markup.h"
#include "engine/ui/widgets.h"
#include "terms/e_popup.h"
#include "tests/support/arena.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "ui/screens/hud/overlays/popup_of_damage.h"
#include "ui/screens/hud/overlays/rada.h"
#include "ui/screens/hud/overlays/shot_popup.h"
#include "ui/screens/hud/overlays/show_damage.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "ui/screens/hud/overlays/show_token_drop.h"
#include "unused/ui/screens/hud/popup_timers.h"
#include "unused/ui/screens/hud/shot_popup_bonus.h"
#include "unused/ui/screens/hud/text_3d.h"

namespace Orvale::test {
namespace {

GuiManager& Host() { return *GuiManager::instance(); }

// Sums the living particles of the emitters below the overlay, active or not in the eyes of the
// player. The tests take zero to mean that nothing is on show, even while the emitters themselves
// still exist.
int ParticlesBelow(const engine::Component& overlay) {
    int count = 0;
    for (const auto& effect : overlay.Object().GetAllBelow<engine::CanvasParticles>())
        count += effect->LivingCount();
    return count;
}

TEST(DamageNumbers, TakeTextAndStyleFromTheirKind) {
    using enum DamageType;
    Arena game;
    const auto enemy = game.Stand(5);
    // Each row puts 100 in. Headshot makes 150 of it, healing puts a plus before it and wins over
    // the kind in the choice of style, and a Critical that is neither toxic nor the main hit falls
    // back to the Normal style.
    const struct {
        DamageType type;
        bool isToxic, heals, isMain;
        const char* text;
        DamageType style;
    } hits[] = {{Normal, false, false, true, "100", Normal}, {Headshot, false, false, true, "150", Headshot},
                {Normal, false, true, true, "+100", Heal},   {Critical, true, false, true, "100", Skill},
                {Zeus, false, false, true, "100", Skill},    {Critical, false, false, false, "100", Normal}};
    for (const auto& hit : hits) {
        Host().showDamageController->ShowDamage(100, hit.type, {}, hit.isToxic, hit.heals, enemy.Get(),
                                                hit.isMain);
        const auto numbers = engine::FindAll<ShowDamage>();
        // Exactly one number may be found, so the second that runs at the end of each round is
        // needed: it lets this number end before the next row shows its own.
        ASSERT_EQ(numbers.size(), 1u);
        EXPECT_EQ(numbers[0]->Find<engine::Label>("tmpText")->Text(), DUtil::MapText(hit.text, hit.style));
        game.Run(1);
    }
    // The size depends on the hit measured against the gun's damage. With a gun of 100, a hit of
    // 450 is drawn at 1.5 and one of 1000 at 2, while one of 90, weaker than the gun, stays at the
    // 0.8 handed in.
    game.Gun().damage = 100;
    for (const auto& [amount, size] : {std::pair(450, 1.5f), {90, 0.8f}, {1000, 2}})
        EXPECT_EQ(Host().showDamageController->GetSkillScale(amount, 0.8f, Skill, true), size);
}

TEST(DamageNumbers, GlideToAMovingTarget) {
    Arena game;
    Host().showDamageController->ShowDamage(1, DamageType::Normal, {}, false, false, game.Stand(5).Get(),
                                            true);
    const auto number = engine::FindFirst<ShowDamage>();
    const auto target = engine::SceneObject::Create("Target");
    // The target stands 300 to the right of the number. After a quarter of a second the number
    // must have gone about half of that, 150, and at 0.55 seconds in all it must have ended.
    target->SetPosition(number->Position() + engine::Vec3{300, 0, 0});
    number->Init("1", 1, DamageType::Normal, 1, nullptr, 0, target.Get());
    game.Run(0.25f);
    EXPECT_NEAR(Distance(number->Position(), target->Position()), 150, 25);
    game.Run(0.3f);
    EXPECT_FALSE(number->IsActive());
}

TEST(Badges, ThatComeAgainAndAgainAreSeldomShownAndGoWithTheHud) {
    Arena game;
    const ShotPopup& badges = *Host().shotPopupController->shotPopup;
    // Asks for the badge again in every frame and counts the frames in which some particle lives.
    // At 60 frames a second, 48 such frames give 0.8 seconds.
    const auto shownOf = [&](float seconds) {  // how long of it
        int frames = 0;
        for (int frame = 0; frame < engine::ToInt(60 * seconds); ++frame) {
            game.Hud().ShotPopupByDamageType(DamageType::Cybernetik, ePopup::None);
            game.Hud().ShotPopupByDamageType(DamageType::Critical, ePopup::None);  // has none
            game.Frame();
            frames += ParticlesBelow(badges) > 0;
        }
        return static_cast<float>(frames) / 60;
    };
    // The badge shows for about 0.8 seconds and is then held back, though it is asked for all the
    // time. It comes again about six seconds after the first: of the stretch from 5.9 to 6.3
    // seconds it fills the last 0.3.
    EXPECT_NEAR(shownOf(5.9f), 0.8f, 0.1f);
    EXPECT_NEAR(shownOf(0.4f), 0.3f, 0.1f);
    game.Hud().VisibleAll(false);
    // Seven seconds are longer than the pause between two badges, so a zero here is due to the
    // hidden HUD and not to the pause. By the same count the pause is over when the HUD returns,
    // and the badge must come at once.
    EXPECT_EQ(shownOf(7), 0);
    game.Hud().VisibleAll(true);
    EXPECT_GT(shownOf(0.5f), 0.4f);
}

TEST(Badges, AllHaveAName) {
    Arena game;
    ShotPopup& badges = *Host().shotPopupController->shotPopup;
    for (int type = 0; type < 160; ++type) badges.CreateShotEffect2(PopupOfDamage(DamageType{type}));
    for (const auto& badge : badges.Object().GetAllBelow<engine::CanvasParticles>())
        EXPECT_FALSE(badge->text.starts_with("E:")) << badge->text;
    // No frame runs between the clearing and the count, so the particles must be gone as soon as
    // the call returns.
    badges.ClearParticles();
    EXPECT_EQ(ParticlesBelow(badges), 0);
}

TEST(Badges, StandBelowEachOtherAndTheOldestMakesRoom) {
    Arena game;
    ShotPopup& badges = *Host().shotPopupController->shotPopup;
    // Maps the height of each living badge to its text, lowest first. Emitters at the same height
    // have their texts joined, so the size of the map is the number of lines and not of emitters.
    const auto lines = [&] {
        std::map<float, std::string> shown;  // from below
        for (const auto& badge : badges.Object().GetAllBelow<engine::CanvasParticles>())
            if (badge->LivingCount() > 0) shown[badge->origin.y] += badge->text;
        return shown;
    };
    const auto show = [&](ePopup kind) {
        badges.CreateShotEffect2(kind);
        game.Frame();
        return lines();
    };
    show(ePopup::Burning);
    show(ePopup::Zeus);
    const auto three = show(ePopup::Howl);
    ASSERT_EQ(three.size(), 3u);
    // Burning is still on show, so asking for it again must change neither the lines nor their
    // order.
    EXPECT_EQ(show(ePopup::Burning), three);
    // A fourth kind doesn't add a line. The middle line must have a new text while the lowest
    // keeps its own; the checks for three lines come first because the second entry is read
    // without a further test.
    const auto withAnother = show(ePopup::Beer);
    ASSERT_EQ(withAnother.size(), 3u);
    EXPECT_NE(std::next(withAnother.begin())->second, std::next(three.begin())->second);
    EXPECT_EQ(withAnother.begin()->second, three.begin()->second);
}

TEST(Badges, CountASkillsSecondsDown) {
    Arena game;
    ShotPopup& badges = *Host().shotPopupController->shotPopup;
    const auto seconds = badges.Find<engine::Label>("cooldown/txtCooldown");
    badges.CreateEffectTimer(5);
    // After 1.5 of 5 seconds there are 3.5 left, and the label says 4: a second that has begun is
    // not cut off to 3.
    game.Run(1.5f);
    EXPECT_EQ(seconds->Text(), "4");
    badges.EndEffectTimer();
    game.Frame();
    EXPECT_FALSE(seconds->IsActive());
}

TEST(Hurts, EveryBlowButTheUnseenLeavesOne) {
    using enum AnimAttackType;
    Arena game;
    PlayerBehit& hurts = *Host().playerBehitController->playerBehit;
    for (int kind = 0; kind <= 34; ++kind) {
        // Without this the particles of the blow before would still be counted, and a blow that
        // shows nothing would seem to show something.
        hurts.StopAll();
        hurts.CreateBehitEffect(ePlayerBehit{kind % 6}, AnimAttackType{kind});
        const bool isUnseen =
            kind == 34 || (AnimAttackType{kind} >= Knife1 && AnimAttackType{kind} <= Throw_Poison);
        EXPECT_EQ(ParticlesBelow(hurts) == 0, isUnseen) << kind;
        // Blows that leave no particles must have a duration too, so this holds for all 35 kinds.
        EXPECT_GT(hurts.GetBehitDuration(), 0) << kind;
    }
    // The particles were stopped before the last kind of the loop, which shows none, so the count
    // starts from zero. No frame has run since, and the splash is refused because it came only
    // just before.
    hurts.CreateBehitEffect(ePlayerBehit::Center, ZombieBlood);
    EXPECT_EQ(ParticlesBelow(hurts), 0) << "a splash doesn't start again at once";
}

TEST(Hurts, SplashesGoByThemselves) {
    Arena game;
    MainUIEvent& hud = game.Hud();
    // Counts the emitters themselves and not their particles, since a splash that is over must
    // also take its object away.
    const auto effects = [&] { return hud.Object().GetAllBelow<engine::CanvasParticles>().size(); };
    const std::size_t before = effects();
    for (const auto splash :
         {&MainUIEvent::BehitVenom, &MainUIEvent::BehitSpitter, &MainUIEvent::BehitScientist,
          &MainUIEvent::BehitWorm, &MainUIEvent::BehitParasite, &MainUIEvent::BehitGecko})
        (hud.*splash)(5);
    hud.BehitToad();
    hud.BehitHazmatInferno(nullptr);
    // Six splashes of five seconds each and the two calls that take no time add one emitter
    // apiece, which makes eight. Half a second after the five are over, all of them must have
    // gone.
    EXPECT_EQ(effects(), before + 8);
    game.Run(5.5f);
    EXPECT_EQ(effects(), before);
}

TEST(Pointers, ShowTheWayToAnEnemyOffTheScreenWhileHeLives) {
    Arena game;
    const auto enemy = game.Stand(0, 4);
    game.Run(0.5f);
    const auto blip = Host().radaController->rada->CreateRadaEffect(enemy->Object());
    const auto image = blip->Find<engine::Image>("image");
    game.Run(0.5f);
    EXPECT_EQ(image->Colour().a, 1);
    // The blip is the fixed middle and its image is pushed towards the enemy, here more than 100
    // to the right.
    EXPECT_GT(image->Position().x, blip->Position().x + 100);
    game.AimAt(enemy->bodyPart->Position());
    game.Run(0.5f);
    // With the enemy in view only the image turns clear. The blip as a whole ends with his death,
    // for which the hit is given twice his full health.
    EXPECT_EQ(image->Colour().a, 0);
    game.Hit(*enemy, ZombiePart::Head, enemy->CurTotalHP() * 2);
    game.Run(0.5f);
    EXPECT_FALSE(blip->IsActive());
}

TEST(TokenDrops, RiseAndGo) {
    Arena game;
    Host().ShowTokenDrop(3, nullptr, game.Stand(5)->Position());
    game.Run(0.1f);
    const auto drop = engine::FindFirst<ShowTokenDrop>();
    // The height is taken after a tenth of a second, when the drop exists, and has to be greater
    // 0.3 seconds later.
    const float height = drop->Position().y;
    game.Run(0.3f);
    EXPECT_GT(drop->Position().y, height);
    game.Run(3);
    EXPECT_FALSE(drop->IsActive());
}

TEST(OlderPopups, FadeAndEnd) {
    Arena game;
    const auto popups = game.Spawn("Prefab/UI/Unused/OlderPopups");
    game.Frame();
    const auto gift = popups->GetBelow<AutoDestroy>();
    const auto bonus = popups->GetBelow<ShotPopupBonus>();
    const auto text = popups->GetBelow<Text3D>();
    gift->Enable({});
    bonus->SetAmount(5, 0);
    text->Init("Text", game.Player().Position() + game.Player().Object().Forward() * 5,
               engine::Colour::White(), 9);
    game.Run(0.5f);
    // Half a second brings both the gift's alpha and its scale to a half, so the two run evenly
    // over one second.
    EXPECT_NEAR(gift->Get<engine::Label>()->Colour().a, 0.5f, 0.05f);
    EXPECT_NEAR(gift->Object().LocalScale().x, 0.5f, 0.05f);
    EXPECT_TRUE(bonus);
    game.Run(1);
    // The handle turns false once its object is destroyed. The text, by contrast, is still there
    // to be asked after its fade and has only become clear.
    EXPECT_FALSE(bonus);
    EXPECT_EQ(text->Find<engine::Label>("label")->Colour().a, 0);
}

}  // namespace
}  // namespace Orvale::test
