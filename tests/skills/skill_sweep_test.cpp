// Every skin with a skill is taken into real battles: docs/skills.md.
#include <gtest/gtest.h>

#include <iostream>
#include <set>

#include "battle/gameplay.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "effects/grayscale_effect_android.h"
#include "effects/sound_manager.h"
#include "engine/audio/mixer.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/render/drawable.h"
#include "engine/render/light.h"
#include "engine/scene/spawn_pool.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/time_scale_manager.h"
#include "guns/gun_buffs.h"
#include "player/firing_data.h"
#include "skills/companions/hologram_skill.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/burns.h"
#include "skills/frame/holds.h"
#include "skills/frame/skill_item.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "tests/support/todays_part.h"

namespace {

using namespace Orvale;
using engine::Time;

// One row of the shipped table, as the parameter of the sweep. Its name must be unique, since the
// tests are called by it.
struct SkillSkin {
    std::string gun;
    int index = 0;
    std::string skill;
    std::string Name() const { return gun + "_" + std::to_string(index) + "_" + skill; }
};
void PrintTo(const SkillSkin& skin, std::ostream* out) { *out << skin.Name(); }

std::vector<SkillSkin> ShippedSkins() {
    std::vector<SkillSkin> skins;
    const std::string table =
        engine::ReadFile("assets/Config/AllItem/ConfigWeaponSkinExtend.txt").value_or("");
    // Rows without a number in the second cell, such as a headline, are skipped. Of a third cell
    // like frostnova:100:2:5:7 only frostnova is kept; without a colon the whole cell is.
    for (const std::string& line : engine::Split(table, "\n", engine::EmptyParts::Drop))
        if (const auto cells = engine::Split(line, "\t"); engine::ParseInt(cells[1]))
            skins.push_back({cells[0], std::stoi(cells[1]), cells[2].substr(0, cells[2].find(':'))});
    return skins;
}

// Some skills go on until the battle ends.
bool GoesOn(const SkillSkin& skin) {
    // The tests end the battle for these before they expect an empty street, since waiting alone
    // would not do.
    return std::set<std::string>{"SummonChief", "RoyalRoar",   "Prisma",   "Dreadway",
                                 "Nightshade",  "SoccerFever", "SUGRework"}
        .contains(skin.skill);
}

// A crowd that stays where it is and never dies, and a gun that fires at it.
class SkillArena : public test::Arena {
public:
    // Lost counts down from this, so each enemy has to begin with exactly so much. A blow of twice
    // as much is what kills one on purpose.
    static constexpr double kTough = 1e7;

    SkillArena(const std::string& gun, int skin, bool isSure, float ahead = 9,
               const std::vector<int>& rows = {1}, bool hasDouble = false)
        : Arena(rows, gun, [&] {
              FastPlay::SetIsCheatSkill(isSure);
              ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
              Equip(0, gun, skin);
              // The second gun has to differ from the first, hence Blaster beside AK47. With a
              // double it is M1911 with skin 22, so the first gun may then not be M1911.
              Equip(1, hasDouble ? "M1911" : gun == "AK47" ? "Blaster" : "AK47", hasDouble ? 22 : 0);
          }) {
        Gather(ahead);
        for (const auto& hologram : engine::FindAll<HologramSkill>()) hologram->Activate();
    }

    // Puts twelve new enemies in place and makes them the crowd. Those from before are dropped
    // from the list but stay on the street, so a caller that wants them gone has to remove them
    // first.
    void Gather(float ahead = 9) {
        Player().SetMaxHP(1e6);
        Player().SetCurHP(1e6);
        crowd.clear();
        // A reference, so the wave of the battle itself is rewritten; there must be at least one
        // wave.
        auto& wave = Gameplay::instance()->gamePlayWaves.front().zombieList;  // where skills look for more
        wave.clear();
        for (int i = 0; i < 12; ++i) {
            // Three rows of four. With 9 ahead, number 5 is in row 1 and column 1: 10.3 metres
            // ahead and 0.7 to the side, near the middle of them all, and so the one that is aimed
            // at.
            const Enemy enemy =
                Enter(1, ahead + 1.3f * static_cast<float>(i / 4), 1.4f * static_cast<float>(i % 4) - 2.1f);
            // Both speeds are 0: if a skill gives back the first one after slowing him, he still
            // stays.
            enemy->SetOriginalSpeed(0);
            enemy->SetMoveSpeed(0);
            // Head, body and limbs get the same as the whole, or a single part would give out long
            // before the enemy does.
            enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = kTough);
            for (const ZombieBase::Limb& limb : enemy->Limbs()) limb.SetHp(kTough);
            enemy->SetupPartHP();
            crowd.push_back(enemy);
            wave.push_back(std::make_shared<ZombieSpawned>(
                ZombieSpawned{.zombieTrans = enemy->Object(), .zombieBase = enemy}));
            Gameplay::instance()->AddAttackingPlayerZombie(Player().id, enemy);  // so that drones find them
        }
        AimAt(crowd[5]->bodyPart->Position());
        Frame();
    }

    static auto ThingsOut() {
        return std::ranges::count_if(engine::FindAll<SkillItem>(),
                                     [](const auto& item) { return item->IsOut(); });
    }
    // Each crowd goes just after the skill has sent out one more thing, if it does so in time.
    void StandStillWithoutThem() {
        // Up to 40 frames are waited for each of twelve crowds. More things must be out than
        // before; if none comes, the crowd goes all the same.
        for (int crowds = 0; crowds < 12; ++crowds) {
            PullTrigger(true);
            const auto before = ThingsOut();
            for (int frames = 0; frames < 40 && ThingsOut() <= before; ++frames) Frame();
            PullTrigger(false);
            // They die first and are taken away a frame later, so things that are after them meet
            // both: an enemy who is dead and one who is gone.
            for (const Enemy& enemy : crowd) enemy->BeHit({.player = Player(), .isForcedDead = true});
            Frame();
            for (const Enemy& enemy : crowd) enemy->DoDespawn();
            // Frames in which no time passes, five times over: a skill that divides by the time
            // step or stumbles when time starts again would show it here.
            for (int pauses = 0; pauses < 5; ++pauses) {
                TimeScaleManager::SetTimeScale(0);
                Frame();
                Frame();
                TimeScaleManager::ResumeTimeScale();
                Frame();
            }
            Gather();
        }
    }

    // The health of the present crowd only; after Gather it begins at 0 again.
    double Lost() const {
        double sum = 0;
        for (const Enemy& enemy : crowd) sum += kTough - enemy->CurTotalHP();
        return sum;
    }
    double LostInFire(float seconds) {
        engine::Random::Seed(1);  // whatever came before, each gun and skin has the same luck
        const double before = Lost();
        PullTrigger(true);
        const float end = Time::Now() + seconds;
        // Aimed again each time it is asked, as recoil or a skill may turn the view; the fire ends
        // by the clock of the game.
        const auto aimAndAsk = [&] {
            AimAt(crowd[5]->bodyPart->Position());
            return Time::Now() >= end;
        };
        RunUntil(aimAndAsk, "the fire", 3 * seconds);
        PullTrigger(false);
        return Lost() - before;
    }

    // What a skill must leave as it was.
    std::string WhatIsLeft() const {
        const std::set<std::string> staysAllBattle = {"EF_WindWall", "EF_Exterminatus", "EF_ExterminatusPre",
                                                      "Spider", "EF_Ghost_Flash"};
        // Each leftover adds a word, so no words mean that all is as before, and a failed test
        // names what is still there.
        std::string left;
        for (const auto& item : engine::FindAll<SkillItem>())
            if (item->IsOut() && !staysAllBattle.contains(item->Name())) left += item->Name() + " ";
        const bool isOver = DSystem::instance()->IsGameEnd();  // the result stops them all
        // After the end of the battle Poisoned is allowed to stay, but not before.
        for (const auto& effect : engine::SpawnPool::Named("Effects").Spawned())
            if (!isOver || effect->Name() != "Poisoned") left += effect->Name() + " ";
        if (Holds::Count() > 0) left += "holds ";
        if (Burns::Count() > 0) left += "fires ";
        if (Time::Scale() != 1) left += "slow time ";
        if (Player().firingData->isFireBtnPressed) left += "a pressed button ";
        for (const auto& grey : engine::FindAll<GrayscaleEffectAndroid>())
            if (grey->IsEnabled()) left += "a grey picture ";
        constexpr double kChance = 0.89;  // revolvers never fire twice alike
        // Below 1 means less time between shots. Only what falls under 0.89 counts as a buff that
        // stayed.
        if (GunBuffs::Interval(Gun()) < kChance) left += "a hurried gun ";
        for (const Enemy& enemy : crowd) {
            if (enemy->isDead()) continue;
            if (enemy->beingFrozen) left += "held ";
            if (enemy->beingSlow && !isOver) left += "slow ";
            if (enemy->isAffectZeroGravity) left += "floating ";
            if (enemy->bonusBehitDamageRate != 0) left += "exposed ";
            if (enemy->Position().y > 0.5f) left += "in the air ";
        }
        return left;
    }
    void ExpectAllIsAsBefore(const char* after) {
        // Waiting stops as soon as nothing is left; the 65 seconds pass only when something is.
        const float end = Time::Now() + 65;  // bottles that meet nobody fly for a minute
        while (!WhatIsLeft().empty() && Time::Now() < end) Frame();
        EXPECT_EQ(WhatIsLeft(), "") << "after " << after;
    }

    std::vector<Enemy> crowd;
};

class SkillSweep : public testing::TestWithParam<SkillSkin> {};

TEST_P(SkillSweep, HurtsEndsAndComesAgain) {
    const SkillSkin& skin = GetParam();
    // Those that need somebody who falls or howls, pay, scatter the crowd, or do less than the gun's luck.
    const std::set<std::string> othersSee = {
        "virusdamage", "decimatordamage", "commerationbuff", "howlreduce", "crystal", "fruit", "heatwave"};
    const float ahead = skin.skill == "SpaceControl" ? 4 : 9;
    // This arena is gone at the end of the statement, before the next is built: both use the same
    // instances of the game's managers, and must not overlap.
    const double plain = SkillArena(skin.gun, 0, false, ahead).LostInFire(12);
    SkillArena game(skin.gun, skin.index, true, ahead);
    const double worn = game.LostInFire(12);
    // If the bare gun takes 1000, the skin has to take more than 1020 in the same 12 seconds. Both
    // fires start from the same seed.
    if (!othersSee.contains(skin.skill)) EXPECT_GT(worn, 1.02 * plain);
    // Set for those that go on, and left off for the others, which have to end by themselves.
    DSystem::instance()->endBattle = GoesOn(skin);
    game.ExpectAllIsAsBefore("the fire");
}

TEST_P(SkillSweep, LeavesNothingWhateverCutsItShort) {
    const SkillSkin& skin = GetParam();
    SkillArena game(skin.gun, skin.index, true);
    PlayerController& player = game.Player();
    // The end of the battle has to be the last, since the others need a battle that still runs.
    // The functions hold game and player by reference and are used up within this test.
    const std::vector<std::pair<const char*, std::function<void()>>> ends = {
        {"a change of guns", [&] { game.Hud().BtnChangeGunOnClick(); }},
        {"the crowd's death",
         [&] {
             for (const auto& enemy : game.crowd) game.Hit(*enemy, ZombiePart::Head, 2 * SkillArena::kTough);
         }},
        {"the player's death and revival",
         [&] {
             player.PlayerDead();
             game.Run(0.5f);
             player.Revive(false);
         }},
        {"the battle's end", [] { DSystem::instance()->endBattle = true; }}};
    for (const auto& [how, end] : ends) {
        // Each end meets a fresh crowd, and a player with full health again.
        game.Gather();
        game.PullTrigger(true);
        game.Run(1.5f);
        game.PullTrigger(false);
        end();
        // Skills that go on are asked about only after the last end; the other three may rightly
        // leave them running.
        if (!GoesOn(skin) || DSystem::instance()->IsGameEnd()) game.ExpectAllIsAsBefore(how);
    }
}

// Also silent, while the player has switched sounds off.
TEST_P(SkillSweep, StandsStillWhenWhomItIsAfterHasGone) {
    const SkillSkin& skin = GetParam();
    SkillArena game(skin.gun, skin.index, true);
    DSystem::instance()->userData->SetIsEnableSoundBG(false);
    DSystem::instance()->userData->SetIsEnableSoundEffect(false);
    SoundManager::instance()->SetEnableSoundBG();
    game.Run(0.5f);
    // The recording begins half a second after the settings changed, so that what was still
    // sounding has time to end first.
    engine::Mixer::Current().OpenMemory();
    game.StandStillWithoutThem();  // an error in the log fails it
    DSystem::instance()->endBattle = true;
    game.Run(1);
    // The loudest moment of the whole record has to be as good as silent.
    EXPECT_LT(std::ranges::max(engine::Mixer::Current().TakeRecord()), 0.0001f);
}

// He sets it off, not the player.
TEST_P(SkillSweep, GoesWithTheDouble) {
    const SkillSkin& skin = GetParam();
    if (skin.gun == "M1911") return;  // that is his own
    SkillArena game(skin.gun, skin.index, true, 9, {1}, true);
    // The player's trigger is not touched here, so what comes can only be the double's doing.
    game.Run(7);
    // Ends his time; what he has set off must then go without him.
    engine::FindAll<HologramSkill>().at(0)->Reset();
    game.ExpectAllIsAsBefore("his time");
}

// No check: it prints by how much a skill raises its gun's damage against a crowd that never dies.
TEST_P(SkillSweep, DISABLED_TellsWhatItAdds) {
    const SkillSkin& skin = GetParam();
    // The skill comes by its usual chance here, and over 60 seconds chance evens out somewhat.
    const double plain = SkillArena(skin.gun, 0, false).LostInFire(60);
    const double worn = SkillArena(skin.gun, skin.index, false).LostInFire(60);
    // The cast cuts the fraction off: a ratio of 1.255 prints 25.
    std::cout << engine::Format("ADDS {0} {1} %\n", skin.Name(), static_cast<int>(100 * (worn / plain - 1)));
}

// Who hangs from a ceiling, flies, stands on a roof or can't be held: it strikes them or stays away.
TEST_P(SkillSweep, LeavesNobodyInTheAirWhomeverItIsSetOffAt) {
    const SkillSkin& skin = GetParam();
    constexpr int kUpright = 1, kBat = 142, kCrawler = 222, kConvoy = 450;
    SkillArena game(skin.gun, skin.index, true, 9, {kUpright, kBat, kCrawler, kConvoy});
    const auto fireAt = [&](ZombieBase& enemy) {
        game.AimAt((enemy.bodyPart ? enemy.bodyPart : enemy.headPart)->Position());
        game.PullTrigger(true);
        game.Run(1);
        game.PullTrigger(false);
    };
    const test::Arena::Enemy onRoof = game.Stand(11, 4);
    onRoof->SetPosition(onRoof->Position() + engine::Vec3::Up() * 3);
    fireAt(*onRoof);
    for (const int row : {kBat, kCrawler, kConvoy}) fireAt(*game.Enter(row, 8, -3));
    DSystem::instance()->endBattle = GoesOn(skin);
    game.ExpectAllIsAsBefore("all kinds of enemies");
}

// When each shows what it is, in seconds.
const std::map<std::string, std::array<float, 4>> kMoments = {
    {"YokaiStrength", {0.3f, 0.7f, 1.1f, 1.3f}},
    {"ZeroGravity", {0.8f, 2.2f, 3.7f, 4.6f}},
    {"Devotion", {0.4f, 1.5f, 3, 4.6f}},
    {"SpaceControl", {0.5f, 7, 7.8f, 9}},
    {"boatdmg", {0.4f, 1, 1.8f, 2.7f}},
    {"phoenix", {0.3f, 2, 5, 8.3f}},
    {"beerdmg", {0.3f, 0.55f, 0.9f, 3}},
    {"boucingBubble", {0.3f, 0.75f, 1.1f, 1.7f}},
    {"voidcall", {0.3f, 0.8f, 1.3f, 2}},
    {"whirlingsaw", {0.7f, 1, 1.2f, 2.7f}},
    {"spear", {0.5f, 2, 2.75f, 3.1f}},
    {"shuriken", {0.35f, 0.8f, 1.9f, 3}},
    {"Exterminatus", {0.2f, 0.4f, 1.5f, 4.05f}},
    {"ExterminatusPremium", {0.2f, 0.4f, 1.5f, 3.9f}},
    {"windWall", {0.4f, 1, 3, 5.3f}},
    {"holo", {0.4f, 1, 2, 6}},
    {"AncestorSpirit", {0.8f, 1.7f, 3, 6}},
    {"DustDevil", {0.5f, 1.2f, 1.8f, 5}},
    {"BioArachnid", {0.5f, 1.2f, 2, 3.5f}},
    {"HolySanctuary", {0.8f, 2.3f, 3.2f, 5}},
    {"BlackPearlEcho", {0.8f, 2, 3.5f, 5}},
    {"betty", {1, 2.9f, 3.15f, 3.5f}},
    {"royal", {0.9f, 1.4f, 2, 2.7f}},
    {"heartdrop", {1.2f, 2, 2.2f, 2.6f}},
    {"shadow", {0.8f, 1.6f, 2.4f, 4.6f}},
    {"snowman", {0.9f, 1.05f, 1.2f, 1.7f}},
    {"lunisolar", {1.3f, 1.45f, 1.6f, 2.2f}},
    {"octopus", {0.6f, 1.8f, 2.75f, 3}},
    {"rose", {0.5f, 1.8f, 3.1f, 3.5f}},
    {"chainlink", {0.5f, 2, 4.1f, 4.4f}},
    {"incendiary", {0.4f, 1.2f, 2.4f, 3.3f}},
    {"trick", {1, 3, 4.9f, 5.2f}},
    {"hellbeckons", {0.5f, 1.5f, 4, 4.7f}},
    {"ApolloDescent", {0.4f, 0.8f, 1.15f, 2}},
    {"GravitonSurge", {0.3f, 0.9f, 1.05f, 1.3f}},
    {"ArcaneDetonation", {0.25f, 0.45f, 0.6f, 0.9f}},
    {"ArcticGlacier", {0.3f, 0.8f, 1, 1.3f}},
    {"naval", {0.4f, 0.7f, 1, 1.4f}},
    {"tornado", {0.5f, 1.5f, 3, 4.5f}},
    {"FinalJudgement", {0.3f, 0.7f, 0.95f, 1.2f}},
    {"AtomicStrike", {0.3f, 0.55f, 0.8f, 1.6f}},
    {"BurningLove", {0.5f, 1.2f, 2.2f, 4}},
    {"Entropic", {0.6f, 3, 9.6f, 10.6f}},
    {"Phosgene", {0.7f, 2.4f, 3.6f, 9.4f}},
    {"CosmicRay", {0.4f, 1.4f, 6, 8.8f}},
    {"Cupid", {3, 11.1f, 12, 13.4f}},
    {"Porcelain", {1.2f, 2, 4.5f, 7.6f}},
    {"CyberCube", {3, 8.1f, 10, 13.9f}},
    {"InfernosWrath", {1.5f, 4.1f, 9.2f, 14}},
    {"Prometheus", {0.7f, 1.4f, 3.4f, 5.5f}},
    {"PumpkinSmash", {0.45f, 2, 4.4f, 7}},
    {"Selene", {1, 6.3f, 7.8f, 9.8f}},
    {"SpookyClown", {1, 2.7f, 4, 5.7f}},
    {"WarHowl", {0.5f, 2.3f, 7.3f, 13.9f}},
    {"Telekinesis", {0.8f, 1.5f, 3, 4.5f}},
    {"AncientCurses", {0.6f, 1.4f, 2.2f, 3.5f}},
    {"TempestWrath", {0.6f, 1.7f, 3.3f, 6.1f}},
    {"Thunderstruck", {0.4f, 1, 2, 3}},
    {"SweetEmbrace", {0.2f, 0.5f, 1.2f, 2.2f}},
    {"MeteorRain", {1.4f, 1.9f, 2.6f, 3.6f}},
    {"RockStar", {0.3f, 0.6f, 0.9f, 1.2f}},
    {"PlasmaFlare", {0.6f, 1.1f, 2.6f, 3.3f}},
    {"ExplosiveTouch", {0.6f, 1.2f, 1.9f, 2.5f}},
    {"SwordMaster", {0.5f, 1, 2, 4}},
    {"prism", {0.4f, 1.4f, 3, 7}},
    {"brutalbeast", {0.3f, 0.8f, 1.4f, 1.9f}},
    {"deathtimer", {0.3f, 1, 2, 4}},
    {"zeusdamage", {0.2f, 0.5f, 1, 2}},
    {"hadesdamage", {0.2f, 0.4f, 1, 2}},
    {"ghostdmg", {0.3f, 0.7f, 1.3f, 2.5f}},
    {"whirlpool", {0.5f, 2, 5.4f, 6}},
    {"bomb", {0.6f, 1.75f, 2.15f, 2.95f}},
    {"lava", {0.3f, 1, 2.5f, 4}},
    {"Bus", {0.7f, 1.8f, 2.15f, 2.6f}},
    {"spartan", {0.3f, 0.6f, 0.9f, 1.4f}},
    {"ascended", {0.15f, 0.3f, 0.7f, 1.2f}},
    {"pumpkindmg", {0.5f, 3.5f, 4.15f, 5.2f}},
    {"deerdamage", {0.4f, 0.8f, 1.2f, 1.7f}},
    {"arrow", {0.4f, 0.8f, 1.2f, 2.6f}},
    {"crystal", {1.2f, 1.8f, 2.4f, 3}},
    {"fruit", {3.9f, 4.3f, 4.7f, 5.3f}},
    {"MonkeyKing", {1, 3.5f, 6.2f, 9}},
    {"ScorchedEarth", {0.7f, 2.5f, 4.7f, 5.1f}},
    {"RoyalRoar", {0.5f, 1.5f, 4, 16.4f}},
    {"SummonChief", {0.4f, 0.8f, 1.3f, 3}},
    {"SerpentsGaze", {0.8f, 1.6f, 2.3f, 4.6f}},
    {"Necromancer", {0.5f, 2.5f, 4.6f, 5}},
    {"PotOfGold", {0.9f, 1.5f, 3.5f, 5.3f}},
    {"PlagueChain", {0.5f, 2, 2.85f, 3.4f}},
    {"Megalodon", {0.4f, 2, 5.4f, 6.6f}},
    {"MechinaryCrash", {1.5f, 2.8f, 4, 6}},
    {"Slasher", {0.3f, 1, 2.5f, 4.3f}},
    {"NewYearResolution", {0.3f, 1.1f, 1.9f, 2.7f}},
    {"PulseCannon", {0.3f, 1, 2.5f, 4}},
    {"Prisma", {0.6f, 3, 10.3f, 10.8f}},
    {"FallingStar", {1.2f, 2.2f, 2.7f, 5}},
    {"Battlefury", {0.4f, 2.5f, 6.7f, 7}},
    {"BeerRushRework", {1, 2.4f, 2.6f, 3.6f}},
    {"Butcher", {0.5f, 2, 3.45f, 5}},
    {"ChaosDemonRework", {1.2f, 2, 3, 4.5f}},
    {"ChaosRealms", {0.5f, 3.5f, 6.5f, 9}},
    {"DevilIncarnation", {0.3f, 0.6f, 2.4f, 3.5f}},
    {"DragoonLore", {0.8f, 1.8f, 4, 7.5f}},
    {"Dreadway", {0.8f, 2, 4, 5.3f}},
    {"FrostNova", {0.8f, 1.3f, 3, 4.3f}},
    {"Muertos", {0.6f, 2, 5, 10.2f}},
    {"NewDawn", {0.75f, 4.75f, 6.45f, 10.45f}},
    {"Nightshade", {0.5f, 1, 2, 3}},
    {"PoisonIvy", {0.4f, 1.2f, 3, 3.4f}},
    {"PokerRework", {1, 2, 4.5f, 6.1f}},
    {"RisingPhoenixRework", {0.2f, 2.3f, 3, 4}},
    {"Sandstorm", {0.5f, 4, 8, 10.1f}},
    {"Snowflake", {1, 1.65f, 4, 7}},
    {"SoccerFever", {0.3f, 1.2f, 2, 3}},
    {"SUGRework", {0.6f, 1.5f, 3, 6}}};

// No check: it takes the pictures from which tools/make_skills_sheet.sh makes docs/skills.png.
TEST_P(SkillSweep, DISABLED_SitsForItsPictures) {
    const SkillSkin& skin = GetParam();
    const auto own = kMoments.find(skin.skill);
    const std::map<std::string, float> nearer = {{"windWall", 6}, {"prism", 10}};
    const std::set<std::string> needsDead = {"virusdamage", "decimatordamage"};
    const bool isSure = skin.skill != "prism";  // it comes in any case
    SkillArena game(skin.gun, skin.index, isSure, nearer.contains(skin.skill) ? nearer.at(skin.skill) : 13);
    engine::Screen::SetSize({1280, 720});
    if (skin.skill == "shadow") game.Run(5);  // it never comes sooner
    game.PullTrigger(true);
    float time = 0;
    for (int moment = 0; moment < 4; ++moment) {
        // The moments count from the trigger, and only the difference is run: 0.3, 0.7 and 1.1
        // become runs of 0.3, 0.4 and 0.4. A skill without an entry is taken at 0.25, 0.7, 1.15
        // and 1.6.
        const float next =
            own == kMoments.end() ? 0.25f + 0.45f * static_cast<float>(moment) : own->second[moment];
        game.Run(next - std::exchange(time, next));
        engine::Display::SaveScreenshot(engine::Format("build/look/skills/{0}-{1}.png", skin.Name(), moment));
        // With moments of its own the skill is set off and then left alone, so later shots do not
        // start it anew in the pictures; one without them is fired on.
        if (moment == 0 && own != kMoments.end()) game.PullTrigger(false);
        // One enemy dies after each of the first two pictures, so the later ones show what comes
        // of it.
        if (moment < 2 && needsDead.contains(skin.skill))
            game.Hit(*game.crowd[static_cast<std::size_t>(moment)], ZombiePart::Head, 2 * SkillArena::kTough);
    }
}

// The pixels that show something of a skill.
std::vector<bool> ShownOfSkills() {
    std::vector<std::pair<engine::Drawable*, float>> parts;
    // Lights are left alone: without them the street around would change colour, and count as
    // covered.
    for (engine::Drawable* drawable : engine::Drawable::All())
        if (!dynamic_cast<engine::Light*>(drawable) &&
            (drawable->Object().GetAbove<SkillItem>() || drawable->Object().GetAbove<BaseSkill>()))
            parts.emplace_back(drawable, drawable->keyedColour.a);
    const engine::Pixels with = engine::Display::TakeScreenshot();
    for (const auto& [drawable, alpha] : parts) drawable->keyedColour.a = 0;
    // With no parts both pictures would be the same, so the second is saved and nothing is marked.
    const engine::Pixels without = parts.empty() ? with : engine::Display::TakeScreenshot();
    for (const auto& [drawable, alpha] : parts) drawable->keyedColour.a = alpha;

    constexpr int kPlain = 25;  // a change that is noticed
    // Shifts 0, 8 and 16 pick one colour of the packed pixel. The casts to int come before the
    // subtraction, so that a darker colour gives a negative difference and does not wrap round.
    const auto change = [&](std::size_t pixel, int shift) {
        return std::abs(static_cast<int>(with.data[pixel] >> shift & 255) -
                        static_cast<int>(without.data[pixel] >> shift & 255));
    };
    std::vector<bool> shown;
    for (std::size_t i = 0; i < with.data.size(); ++i)
        shown.push_back(std::max({change(i, 0), change(i, 8), change(i, 16)}) > kPlain);
    return shown;
}

// Both have to be of the same screen size. At 320 by 180 there are 57600 pixels, so 5760 that are
// in one but not in the other give 0.1.
float ShareOnlyIn(const std::vector<bool>& one, const std::vector<bool>& other) {
    float pixels = 0;
    for (std::size_t i = 0; i < one.size(); ++i) pixels += one[i] && !other[i];
    return pixels / static_cast<float>(one.size());
}

// How much of the screen a skill covers, and leaves free, from one frame to the next.
struct Leaps {
    // The largest share of the screen that a single frame has added, and that a single frame has
    // freed, each with the second in which it happened.
    float comes = 0, goes = 0, comesAt = 0, goesAt = 0;

    Leaps(const std::string& gun, int skin, float seconds) {
        SkillArena game(gun, skin, true);
        engine::Screen::SetSize({320, 180});
        // Taken before the trigger, so what appears with the very first frame is a leap as well.
        std::vector<bool> last = ShownOfSkills();
        const float start = Time::Now();
        game.PullTrigger(true);
        for (float time = 0; time < seconds; time = Time::Now() - start) {
            // The fire lasts 1.2 seconds; from then on only what has been set off is watched.
            if (time > 1.2f) game.PullTrigger(false);
            game.AimAt(game.crowd[5]->bodyPart->Position());
            game.Frame();
            const std::vector<bool> now = ShownOfSkills();
            const float came = ShareOnlyIn(now, last), went = ShareOnlyIn(last, now);
            if (came > comes) comes = came, comesAt = time;
            if (went > goes) goes = went, goesAt = time;
            last = now;
        }
    }
};

TEST(SkillsInBattle, WhatLeavesThePlayerNeverCoversTheScreen) {
    // Only what comes is checked: in no frame of the first 1.5 seconds may 12 percent of the
    // screen, 6912 pixels, be covered anew.
    for (const auto& [gun, skin] :
         {std::pair{"P90", 20}, {"P90", 21}, {"P90", 41}, {"XM1014", 40}, {"MP5", 42}})
        EXPECT_LT(Leaps(gun, skin, 1.5f).comes, 0.12f) << gun << " " << skin;
}

TEST(SkillsInBattle, WhatStandsThereFadesWhenTheBattleEnds) {
    for (const auto& [gun, skin] : {std::pair{"M249", 78}, {"AC12", 84}, {"AK47", 86}}) {
        SkillArena game(gun, skin, true);
        engine::Screen::SetSize({320, 180});
        game.PullTrigger(true);
        game.Run(4);
        game.PullTrigger(false);
        DSystem::instance()->endBattle = true;
        // Taken after the end is set and before a frame has seen it, so the first frame is
        // compared with the full picture.
        std::vector<bool> last = ShownOfSkills();
        for (int frame = 0; frame < 25; ++frame) {
            game.Frame();
            const std::vector<bool> now = ShownOfSkills();
            // Something that vanished at once would free its whole share in one frame. Less than 8
            // percent, 4608 pixels, may go each time, so it has to fade.
            EXPECT_LT(ShareOnlyIn(last, now), 0.08f) << gun << " " << skin << ", frame " << frame;
            last = now;
        }
    }
}

// No check: what flashes or bursts may do so.
TEST_P(SkillSweep, DISABLED_TellsWhatItCoversAtOnce) {
    const SkillSkin& skin = GetParam();
    const Leaps leaps(skin.gun, skin.index, 16);
    std::cout << engine::Format("COVERS {0:00.0} % at {1:0.00} s, leaves {2:00.0} % at {3:0.00} s: {4}\n",
                                100 * leaps.comes, leaps.comesAt, 100 * leaps.goes, leaps.goesAt,
                                skin.Name());
}

TEST(SkillsInBattle, ManyBattlesLeaveNothingBehind) {
    FastPlay::SetIsCheatSkill(true);
    test::GunBattle game("mission11");
    ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
    game.Equip(0, "Blaster", 11);
    game.Equip(1, "XM1014", 20);
    std::int64_t warm = 0;
    // More than four in both cases, as the memory is noted after the fourth.
    for (int battle = 0; battle < (test::kIsSanitized ? 5 : 12); ++battle) {
        game.Begin(11);
        CheatManager::instance()->SetBotFights(true);
        game.Run(6);
        game.Hud().BtnChangeGunOnClick();
        game.Run(6);
        // The battle may have ended by itself within the 12 seconds, and each way out of it has
        // its own steps.
        if (DSystem::instance()->IsGameEnd())
            test::LeaveResult(game);
        else
            test::GiveUp(game);
        game.Run(1);
        // Gone, not merely put aside: no item may exist once the battle has been left.
        EXPECT_TRUE(engine::FindAll<SkillItem>().empty());
        EXPECT_EQ(Holds::Count(), 0u);
        EXPECT_EQ(Time::Scale(), 1);
        game.ForgetFlushes();
        // What the first four battles load and keep is not held against them; only growth after
        // that counts.
        if (battle == 3) warm = test::BytesInUse();
    }
    // A gain of 2.5 million bytes is allowed over the battles after the fourth, eight of them, or
    // one with a sanitizer.
    EXPECT_LT(test::BytesInUse() - warm, 2'500'000);
}

INSTANTIATE_TEST_SUITE_P(Shipped, SkillSweep, testing::ValuesIn(test::TodaysPart(ShippedSkins())),
                         [](const auto& info) { return info.param.Name(); });

}  // namespace
