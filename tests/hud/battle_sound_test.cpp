#include <algorithm>
#include <set>

#include "battle/gameplay.h"
#include "effects/music_source.h"
#include "effects/sound_fx_controller.h"
#include "effects/sound_manager.h"
#include "engine/audio/mixer.h"
#include "engine/audio/sound_source.h"
#include "engine/scene/scene_object.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/events/fight_goes_on.h"
#include "game/helpers/effect_paths.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/equipment_type_new.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_base.h"

namespace Orvale {
namespace {

std::ptrdiff_t Playing(std::string_view clips) {
    return std::ranges::count_if(engine::FindAll<engine::SoundSource>(), [&](const auto& source) {
        return source->IsPlaying() && source->Clip()->Path().starts_with(clips);
    });
}
std::ptrdiff_t Footsteps() { return Playing("Sound/Zombie/Shuffle"); }

TEST(BattleSound, AfterAPauseOnlyThoseWhoWalkedAreHeard) {
    test::Arena game;  // where nobody else begins to walk meanwhile
    const auto enemy = game.Enter(1, 20);
    game.Enter(1, 20, 2);
    game.RunUntil([] { return Footsteps() == 2; }, "two walkers", 10);
    SoundManager::instance()->ZombieStopMove(*enemy);
    game.Play("tap pauseBtn\nwait for Resume");
    EXPECT_EQ(Footsteps() + Playing("Sound/Music"), 0);
    game.Play("tap Resume\nwait 2 frames");
    EXPECT_EQ(Footsteps(), 1);
    EXPECT_EQ(Playing("Sound/Music/Battle"), 2) << "the march and the melody of the place";
}

std::multiset<std::string> LoopsOfTheFight() {
    std::multiset<std::string> loops;
    for (const auto& source : engine::FindAll<engine::SoundSource>())
        if (source->IsLooping() && source->IsPlaying() && source->Pitch() > 0 && source->Volume() > 0 &&
            !source->Get<SoundFxController>() && !source->Clip()->Path().starts_with("Sound/Music"))
            loops.insert(source->Clip()->Path());
    return loops;
}

TEST(BattleSound, WhateverLastsInAFightStandsStillInAPause) {
    constexpr int kDriller = 181, kMadGenius = 154;
    test::Arena game({1, kDriller, kMadGenius}, "AK47",
                     [] { DSystem::instance()->userData->equippedDrone = 1; });
    const auto walker = game.Enter(1, 30);
    Gameplay::instance()->AddAttackingPlayerZombie(game.Player().id, walker);
    game.Enter(kMadGenius, 12);
    const auto driller = game.Enter(kDriller, 10);
    const auto drill = driller->zombieEquipmentNew->GetEquipmentNew(EquipmentTypeNew::R_Drill);
    const auto storm = game.Spawn("Prefab/Skill/DustDevil");
    game.RunUntil([] { return Playing("Sound/Drone/Hum") > 0; }, "the drone", 10);
    drill->BeginAttackLoop();
    game.Frame();
    const auto before = LoopsOfTheFight();
    for (const char* clip :
         {"Sound/Upright/Drill", "Sound/Beast/JetPack", "Sound/Drone/Hum", "Sound/Skill/Whirl"})
        EXPECT_TRUE(before.contains(clip)) << clip;
    game.Play("tap pauseBtn\nwait for Resume");
    EXPECT_EQ(LoopsOfTheFight(), std::multiset<std::string>{});
    game.Play("tap Resume\nwait 2 frames");
    EXPECT_EQ(LoopsOfTheFight(), before);

    drill->EndAttackLoop();
    DSystem::instance()->endBattle = true;
    drill->BeginAttackLoop();
    EXPECT_EQ(Playing("Sound/Upright/Drill"), 0) << "under the result";
}

TEST(BattleSound, TheSwitchCountsAtOnceAlsoInAPause) {
    test::Arena game;  // where lamps, the air and the gun are heard
    DSystem::instance()->userData->SetIsEnableSoundBG(false);
    SoundManager::instance()->SetEnableSoundBG();
    engine::Mixer::Current().OpenMemory();
    const auto loops = LoopsOfTheFight();
    EXPECT_TRUE(loops.contains("Sound/Lamp/Hum"));
    for (const bool isOn : {true, false, true}) {
        game.Play("tap pauseBtn\nwait for Resume");
        DSystem::instance()->userData->SetIsEnableSoundEffect(isOn);
        game.Play("tap Resume\nwait 0.2 seconds");
        engine::Mixer::Current().TakeRecord();
        game.Run(0.5f);
        constexpr float kUnheard = 0.0001f;
        EXPECT_EQ(std::ranges::max(engine::Mixer::Current().TakeRecord()) > kUnheard, isOn);
        EXPECT_EQ(Playing("Sound/Ambience"), isOn);
        EXPECT_EQ(LoopsOfTheFight(), loops);
    }
}

// Dogs have one clip for their run, and so one place for it and five sources.
TEST(BattleSound, StepsStayWithThoseWhoStillWalk) {
    test::Arena arena;
    SoundManager& sounds = *SoundManager::instance();
    std::vector<test::Arena::Enemy> pack;
    for (int i = 0; i < 6; ++i) pack.push_back(arena.Stand(5, static_cast<float>(i)));
    for (const auto& dog : pack) {
        sounds.ZombieStopMove(*dog);
        sounds.RemoveLoopSoundZombie(*dog);
        sounds.ZombieBeginMove(*dog, ZombieModel::Dog);
    }
    const auto& runs = *sounds.GetCacheAudioSource("Free|" + DUtil::GetPathEffByID(EffectID::dogRun));
    sounds.ZombieStopMove(*pack[0]);
    EXPECT_TRUE(runs[0]->IsPlaying()) << "the sixth has taken it over";
    for (const int stopped : {1, 2, 3, 5}) sounds.ZombieStopMove(*pack[stopped]);
    EXPECT_LT(Distance(runs[4]->Position(), pack[4]->Position()), 0.01f);
    sounds.ZombieStopMove(*pack[4]);
    sounds.ZombieBeginMove(*pack[1], ZombieModel::Dog);
    EXPECT_LT(Distance(runs[1]->Position(), pack[1]->Position()), 0.01f);

    sounds.ZombieBeginMove(*pack[2], ZombieModel::Dog);
    sounds.PauseAllZombieMoveSound();
    sounds.ZombieStopMove(*pack[2]);  // killed while a film shows another one's fall
    EXPECT_LT(Distance(runs[1]->Position(), pack[1]->Position()), 0.01f);
}

TEST(BattleSound, ABodyThatComesBackIsSilentUntilItWalks) {
    test::Arena game;
    const auto enemy = game.Enter(1, 20);
    game.RunUntil(Footsteps, "a walker", 10);
    SoundManager::instance()->ZombieStopMove(*enemy);
    for (const bool isThere : {false, true}) enemy->Object().SetActive(isThere);
    EXPECT_EQ(Footsteps(), 0);
}

TEST(BattleSound, AFightIsHeardAndLeavesOnlyTheMapsMusic) {
    test::RealGame game;
    game.StartBattle(3);
    std::vector<std::string_view> unheard = {"Sound/Gun/BlasterShot", "Sound/Gun/Reload",
                                             "Sound/Zombie/Groan", "Sound/Zombie/Shuffle",
                                             "Sound/Zombie/Death"};
    test::FightWithBot(game, [&] { std::erase_if(unheard, Playing); });
    EXPECT_EQ(unheard, std::vector<std::string_view>{});
    test::LeaveResult(game);
    game.Run(5);
    EXPECT_EQ(Playing("Sound/Music/Map"), 1);
    EXPECT_EQ(Playing("Sound/Zombie") + Playing("Sound/Gun"), 0);
}

TEST(BattleSound, TheMusicSwellsAsTheLastOneFalls) {
    test::RealGame game;
    game.StartBattle(3);
    game.Run(3);
    DSystem::Events().HandleEvent(LastFallEvent{});
    game.Run(2.1f);
    EXPECT_EQ(MusicSource()->Volume(), 0);
    game.Play("back\ntap Resume");
    game.Run(2.1f);
    EXPECT_EQ(MusicSource()->Volume(), 0) << "after a pause";
    const auto swell = Gameplay::instance()->Find<engine::SoundSource>("LastFall");
    EXPECT_TRUE(swell->IsPlaying());
    DSystem::Events().HandleEvent(FightGoesOnEvent{});
    game.Run(2.1f);
    EXPECT_EQ(MusicSource()->Volume(), 1);
    EXPECT_EQ(swell->Volume(), 0);
    DSystem::Events().HandleEvent(LastFallEvent{});
    game.Run(0.1f);
    EXPECT_EQ(swell->Volume(), 1);
    DSystem::instance()->isGameEnded = true;  // with the fanfare
    game.Run(0.5f);
    EXPECT_EQ(swell->Volume(), 0);
}

// A box over the result asks for the music once it closes.
TEST(BattleSound, TheResultsTuneIsAlone) {
    test::RealGame game;
    game.StartBattle(3);
    game.Run(3);
    EXPECT_EQ(MusicSource()->Volume(), 1);
    DSystem::instance()->isGameEnded = true;
    SoundManager::instance()->SetEnableSoundBG();
    game.Run(3);
    EXPECT_EQ(MusicSource()->Volume(), 0);
}

TEST(BattleSound, GivingUpSilencesTheBattle) {
    test::RealGame game;
    game.StartBattle(3);
    game.RunUntil(Footsteps, "a walker");
    test::GiveUp(game);
    game.Run(5);
    EXPECT_EQ(Playing("Sound/Music/Map"), 1);
    EXPECT_EQ(Playing("Sound/Zombie") + Playing("Sound/Gun"), 0);
}

TEST(MapSound, TheTitlesTuneStaysOnItsPage) {
    test::RealGame game("mission11");
    game.Play("wait for BtnPlay");
    EXPECT_EQ(Playing("Sound/Music/Title"), 1);
    game.GoToMap();
    game.Run(3);
    EXPECT_EQ(Playing("Sound/Music"), 1);
    EXPECT_EQ(Playing("Sound/Music/Map"), 1);
}

TEST(MapSound, PrizesAreHeardOnceHoweverManyComeAtATime) {
    test::RealGame game;
    game.GoToMap();
    OwedPrizes::Give({.kind = Prize::Kind::Gold, .amount = 5}, {});
    OwedPrizes::Give({.kind = Prize::Kind::RaidBossTicket, .amount = 1}, {});
    EXPECT_EQ(Playing("Sound/Ui/Coins"), 1);
    EXPECT_EQ(Playing("Sound/Ui/Reward"), 0);
    game.Run(0.1f);
    OwedPrizes::Give({.kind = Prize::Kind::RaidBossTicket, .amount = 1}, {});
    EXPECT_EQ(Playing("Sound/Ui/Reward"), 1);
}

}  // namespace
}  // namespace Orvale
