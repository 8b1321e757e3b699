// The bot, as an average player, fights battles that nobody has thought of: docs/testing.md. One seed is one
// visit of some battles, so each also meets what the last one has left.
#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/cards/config_card.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/data/wall_clock.h"
#include "engine/input/input.h"
#include "engine/input/screen.h"
#include "engine/text/format.h"
#include "game/events/zombie_events.h"
#include "guns/gun_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/cards/card_system_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_loadout.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "tests/support/outbreak.h"
#include "tests/support/player_watch.h"
#include "tests/trouble/fight.h"
#include "tests/trouble/minutes.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "ui/screens/wrappers/screens.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale::test {
namespace {

using engine::Input, engine::RandomSource;
using Mode = Fight::Mode;

// Levels are drawn below this number, so 40 is the highest that a card gets. LearnFor begins its
// caps here, and its first one therefore leaves the cards as they were drawn.
constexpr int kHighestCard = 41;
constexpr const char* kPlayer = R"({"BattleCompleted": "1|80|", "highestMissionWonId": 80,
    "first_time_open_raid_boss": 0, "first_time_unlock_raid_boss": 0})";

DSystem& Me() { return *DSystem::instance(); }
RaidBossManager_QZ2& Raid() { return *RaidBossManager_QZ2::instance(); }
bool IsInMenu() { return Me().gameCurState == GameState::GAME_STATE_IGM; }

// What a player would wonder at: an enemy without health who stays, and one who is gone before the hit that
// kills him is over, so that what it sets off happens nowhere.
class EnemyWatch {
public:
    // The handler is bound to this object's address, so it has to go with the object, also when a
    // throw ends the battle.
    EnemyWatch() { DSystem::Events().AddEventHandler<&EnemyWatch::OnHit>(this); }
    ~EnemyWatch() { DSystem::Events().RemoveEventHandler<&EnemyWatch::OnHit>(this); }
    // A copy would not be registered, yet its destructor would still ask for a handler to be
    // removed.
    EnemyWatch(const EnemyWatch&) = delete;
    EnemyWatch& operator=(const EnemyWatch&) = delete;

    // Called once a frame with the seconds of the fight. It throws when an enemy has been without
    // health for more than 20 s, or with less than one point left for more than half a second. One
    // first seen so at 12 s may stay until 32 s.
    void Look(float now) {
        constexpr float kLongest = 20, kLongestAlmost = 0.5f;
        // OnHit only keeps the name. The throw comes from here, in the loop of Play, and not out
        // of the middle of the event.
        if (!goneTooSoon.empty())
            throw engine::Error(engine::Format("{0} is gone before the hit is over", goneTooSoon));
        // Built anew at each look: an enemy who has died properly, been raised or left the pool is
        // not carried over, and his time starts afresh if he is seen so again.
        std::map<int, float> without;
        for (const auto& enemy : ZombiePoolManager::Instance()->zombiesSpawned) {
            const auto walker = enemy.As<ZombieNormalNew>();
            const bool mayBeRaised = walker && Gameplay::instance()->IsZombieWaitingRevive(*walker);
            // Enemies() rounds health to whole numbers, so one with 0.3 left would read as 0
            // there.
            const bool isAlmostDead = enemy->CurTotalHP() > 0 && enemy->CurTotalHP() < 1;
            if (!enemy->IsActing() || !(enemy->isDead() || isAlmostDead) || enemy->isDeadAlready ||
                mayBeRaised)
                continue;
            const auto known = since.find(enemy->uuid);
            // Keeps the time of the first look that found him so, or starts with this one. The key
            // is the uuid, as several enemies can share a name.
            const float from = without[enemy->uuid] = known == since.end() ? now : known->second;
            if (now - from > (isAlmostDead ? kLongestAlmost : kLongest))
                throw engine::Error(engine::Format("{0} has no health, and lives on", enemy->Name()));
        }
        since = std::move(without);
    }

private:
    // Whether he is gone has to be asked while the event is being told; by the next look he may
    // have left the list.
    void OnHit(const ZombieBehitEvent& hit) {
        if (hit.zombie && hit.zombie->isDespawned) goneTooSoon = hit.zombie->Name();
    }

    std::map<int, float> since;
    std::string goneTooSoon;
};

// For the message about a battle that does not end: who is left, in what state, and why he may not
// die.
std::string Enemies() {
    std::string all;
    for (const auto& enemy : ZombiePoolManager::Instance()->zombiesSpawned)
        all += engine::Format(" {0} ({1}, {2:F0} of {3:F0}{4})", enemy->Name(),
                              engine::ToText(enemy->GetCurrentState()), enemy->CurTotalHP(), enemy->totalHP,
                              enemy->isDeadAlready ? ", dead"
                              : enemy->isImmune()  ? ", immune"
                                                   : "");
    // Each entry begins with a space, and so does this text, because the caller puts it straight
    // after "there are".
    return all.empty() ? " no enemies" : all;
}

class Visit : public RealGame {
public:
    // The source is made before the base class, since the arguments of RealGame already need a
    // draw from it.
    explicit Visit(std::uint64_t seed) : Visit(seed, RandomSource(seed)) {}

    // The order matters: cards and guns are there before the first fight is equipped, and the
    // Outbreak is entered before fights are drawn for it. What a fight leaves in the save stays
    // for the next one.
    void Play() {
        constexpr int kFights = 3;
        engine::log::SetLeast(engine::log::Level::Error);
        GoToMap();
        DrawCards();
        for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) Own(*gun);
        if (isInOutbreak) EnterOutbreak(*this);
        for (int i = 0; i < kFights; ++i) {
            const Fight fight = Fight::Draw(chance, isInOutbreak);
            // Flushed without an end of line, so the fight is known even if it crashes. LearnFor
            // and the result add to the same line.
            std::cout << "  " << fight.Text() << std::flush;
            Equip(fight);
            Start(fight);
            const float seconds = Play(fight);
            std::cout << engine::Format(": {0} after {1:F0} s", Me().IsWin() ? "won" : "lost", seconds)
                      << std::endl;
            Leave();
        }
    }

private:
    // The parameter hides the member of the same name: it draws the Outbreak's form, 1 to 3, and
    // then seeds the member. Hence this-> in the last line, where one visit in five is put into
    // the Outbreak.
    Visit(std::uint64_t seed, RandomSource chance)
        : RealGame("outbreak", OutbreakForm(chance.Range(1, 4), kPlayer), seed),
          chance(chance.Bits()),
          isInOutbreak(this->chance.Value() < 0.2f) {}

    // ---- Before a battle

    void DrawCards() {
        // The share is drawn once for the whole visit, so that some players have hardly a card and
        // others nearly all. With 0.3, about three cards in ten are his.
        const float share = chance.Value();
        for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard())
            if (chance.Value() < share) cards[card->ID] = {.Level = chance.Range(1, kHighestCard)};
    }

    static void Own(const ItemConfig& gun) {
        if (!Me().CheckHaveGun(gun.idItem)) Me().InventoryUpdate(gun.idItem, Me().userData->GunLevel(), true);
    }

    static void Equip(const Fight& fight) {
        // Slot 0 is the gun by which LearnFor measures his power, so it has to be equipped first.
        for (int slot = 0; slot < 2; ++slot)
            GunBattle::Equip(slot, fight.guns[slot].name, fight.guns[slot].skin);
        AutoPlayProfile player = AutoPlayProfile::Person();
        player.TriesInVain = true;  // what a shot does to a curled-up hedgehog only shows so
        Me().autoPlay().SetProfile(player);
        // Both switches outlive a battle, so they are set for each fight, to off as well as on.
        FastPlay::SetIsCheatSkill(fight.areSkillsOften);
        CardSystemController::Instance()->IsCheat = fight.areSkillsOften;
    }

    // His gun's level brings his power to that share of what the battle asks for. Where the first level is
    // too strong already, his cards are weaker. A gun fires once a frame at most: what long ones cost him, he
    // has in power.
    void LearnFor(const BattleConfig& battle, const Fight& fight) {
        GunSystem& guns = *GunSystem::instance();
        const int gun = ConfigManager::instance()->configItem()->GetConfigByName(fight.guns[0].name)->idItem;
        // GetFireRate counts here as milliseconds between shots. With frames of 0.1 s and a gun
        // that fires every 50 ms, 1000 * 0.1 / 50 = 2, so he gets twice the power. At 1/60 s the
        // quotient is 0.33, and the lead stays as it is.
        const float lead = fight.lead * std::max(1000 * fight.frame / guns.GetFireRate(gun), 1.0f);
        const double wanted = lead * RequiredPower(battle, Me().missiontype());
        // A reference into the user's data: what raises level below raises his gun, and
        // GetFirePowerUI is asked again after each step.
        int& level = Me().userData->GunLevel() = 1;
        // The caps are 41, 20, 10, 5, 2 and 1, and the first that leaves him weaker than wanted is
        // kept. If he is too strong even with 1, he fights so.
        for (int highest = kHighestCard; highest > 0; highest /= 2) {
            // Capped in a copy, as the next fight of the visit starts again from the cards that
            // were drawn.
            CardCollection learnt = cards;
            for (auto& [id, card] : learnt) card.Level = std::min(card.Level, highest);
            CardSystemController::Instance()->SetDicActiveCard(std::move(learnt));
            if (guns.GetFirePowerUI() < wanted) break;
        }
        while (guns.GetFirePowerUI() < wanted && guns.GetGunPower(level + 1) > 0) ++level;
        // Divided by what was wanted and multiplied by the lead, this is the multiple he really
        // has, without the extra for long frames. It falls short of the lead where the gun has no
        // further level.
        std::cout << engine::Format(" ({0:F1} with level {1})", guns.GetFirePowerUI() / wanted * fight.lead,
                                    level);
    }

    // In each mode the mission type is set before LearnFor, which passes it to RequiredPower, and
    // the battle is chosen before its config is asked for. Campaign returns through StartBattle;
    // the others share the wait at the end.
    void Start(const Fight& fight) {
        switch (fight.mode) {
            case Mode::Campaign:
                Me().SetMissiontype(MissionType::Normal);
                LearnFor(*Me().GetConfigByID(fight.number, MissionType::Normal), fight);
                return StartBattle(fight.number);
            case Mode::Tower:
                TowerInfoView::SetCurTower(fight.number);
                Me().SetMissiontype(MissionType::Extreme);
                LearnFor(*Me().GetCurBattleSelect(), fight);
                // Lent after LearnFor, which reckons with the first gun of the fight.
                TowerLoadout::Lend(Me().GetCurBattleSelect()->suggestGun);
                ControlMapHelper::ShowBattleNotification();
                break;
            case Mode::Hijack:
                Me().SetMissiontype(MissionType::FarmMode);
                Me().current_FarmModeMission = fight.number;
                Me().playedFarmMode = false;
                LearnFor(*FarmModeManager::Instance()->GetCurBattleConfig(), fight);
                FarmModeManager::Instance()->CheatAddLimitPerDay(1, false);
                FarmModeManager::Instance()->OnClickStartBattle_FarmMode();
                break;
            case Mode::Raid:
                GUIManager::instance()->ShowView<Screen_RaidBossView>();
                Run(1);
                // Fights count bosses from 1 and the save from 0, so number 3 is index 2. The
                // index has to be there before the new boss is made.
                Raid().current_SaveData_RaidBoss_QZ2.current_Boss_Index = fight.number - 1;
                Raid().GenerateNewBoss(true);  // and new tries
                Me().SetMissiontype(MissionType::RaidBoss_QZ2);
                LearnFor(*Me().GetCurBattleSelect(), fight);
                RealGame::Play("call RaidBoss_QZ2_View.OnClickPlay");
                break;
            case Mode::Outbreak:
                Me().userData->DicMission()[0] = MisssionInfo(fight.number);
                Me().SetMissiontype(MissionType::EventShortTime);
                Me().curBattleIDSelect = fight.number;
                LearnFor(*Me().GetCurBattleSelect(), fight);
                ControlMapHelper::ShowBattleNotification();
        }
        WaitForBattle();
    }

    // ---- In a battle

    void Frame(const Fight& fight) {
        // A jerky frame is 0.3 to 2.5 times the usual one: from 5 to 42 ms at 1/60 s.
        const float seconds = fight.isJerky ? fight.frame * chance.Range(0.3f, 2.5f) : fight.frame;
        // The wall clock gets the same seconds as the frame, so that the two do not drift apart
        // during a battle.
        engine::WallClock::Advance(engine::TimeSpan::FromSeconds(seconds));
        engine::FrameLoop::Step(seconds);
        fightSeconds += seconds;
    }

    float Play(const Fight& fight) {
        constexpr float kLongest = 600;
        constexpr float kBeat = 6;
        // Both watches live as long as this battle, so nothing they have seen is held against the
        // next.
        EnemyWatch enemies;
        PlayerWatch player;
        CameraSlowMotion::instance()->LastShot100 = fight.hasKillCams;
        CheatManager::instance()->SetIsImmortal(fight.isImmortal);
        float nextIdea = chance.Range(0.0f, fight.idea);
        bool hasFallen = false;
        // Frame is the loop's step, so a continue still lets time pass. A menu that is open when
        // the battle ends is left first.
        for (fightSeconds = 0; !Me().IsGameEnd() || IsInMenu(); Frame(fight)) {
            // Counted in seconds of the game, so a slow machine does not fail here.
            if (fightSeconds > kLongest)
                throw engine::Error("the battle does not end; there are" + Enemies() + "; " + Whereabouts());
            if (IsInMenu()) {
                LeaveMenu(fight);
                continue;
            }
            const bool letsGo = fight.isHasty && LetsGoEarly();
            // The bot rests at the start of every six seconds: with rests = 2 it is idle from 0 to
            // 2, from 6 to 8, and so on. It also stands back in the frame in which he lets go
            // early.
            CheatManager::instance()->SetBotFights(std::fmod(fightSeconds, kBeat) >= fight.rests && !letsGo);
            if (letsGo) GunBattle::PullTrigger(true);
            enemies.Look(fightSeconds);
            player.Look();
            // The exchange is reached only once the time has come, and lets the blow through once.
            // If he is brought back, he is not struck again.
            if (fight.fallsAt > 0 && fightSeconds > fight.fallsAt && !std::exchange(hasFallen, true))
                Me().player->BeHit(1e9, ZombieModel::None);
            // Whoever wants to give up does not wait for his next idea.
            if (fightSeconds < nextIdea && !WantsToGiveUp(fight)) continue;
            // Gaps from nothing to twice the idea give that many seconds on average: 0 to 20 for
            // an idea of 10.
            nextIdea += chance.Range(0.0f, 2 * fight.idea);
            WantsToGiveUp(fight) ? OpenMenu() : HaveIdea();
        }
        CheatManager::instance()->SetBotFights(false);
        return fightSeconds;
    }

    // The bot itself waits until the bow is drawn.
    bool LetsGoEarly() {
        constexpr float kOften = 1;  // a second
        // Multiplied by the length of the frame, the chance comes to about once a second at 30
        // frames as at 60.
        return Me().player->gun->Is(GunType::StaticBow) && chance.Value() < kOften * engine::Time::Delta();
    }

    bool WantsToGiveUp(const Fight& fight) const {
        return fight.givesUpAt > 0 && fightSeconds > fight.givesUpAt;
    }

    void HaveIdea() {
        // Ideas run from 0 to 12. Nine are keys, and a key named three times comes three times as
        // often; 9 opens the menu, and 10 to 12 touch the screen somewhere.
        static const std::vector<std::string> kKeys = {"M", "M", "M", "E", "E", "E", "R", "Q", "F"};
        if (const int idea = chance.Range(0, 13); idea < std::ssize(kKeys)) {
            Input::PressKey(kKeys[idea]);
            Input::ReleaseKey(kKeys[idea]);
        } else if (idea == 9) {
            OpenMenu();
        } else {
            constexpr int kThumb = 3;
            const engine::Vec2 size = engine::Screen::Size(),
                               place{chance.Value() * size.x, chance.Value() * size.y};
            Input::Press(kThumb, place);
            // A frame has to pass between press and release, or the game may never see the finger
            // down. It does not count towards fightSeconds.
            RealGame::Frame();
            Input::Release(kThumb);
        }
    }

    // By its button, or as whoever gets a call does.
    void OpenMenu() {
        if (chance.Value() < 0.5f) return MainUIEvent::Current()->IGMBtnOnClick();
        // No frame passes between the two, so the game is told of the pause and of its end at
        // once.
        engine::FrameLoop::TellPause(true);
        engine::FrameLoop::TellPause(false);
    }

    void LeaveMenu(const Fight& fight) {
        // He looks at the menu for 1 to 59 frames, and it may have closed by itself meanwhile, so
        // it is looked up only afterwards. If none is found, Play comes back here after its next
        // frame.
        for (int frame = chance.Range(1, 60); frame > 0; --frame) RealGame::Frame();
        const auto menus = engine::FindAll<PauseGameUI>();
        if (menus.empty()) return;
        if (WantsToGiveUp(fight))
            menus.front()->Exit();
        else
            RealGame::Play("call PauseGameUI.OnButtonResumeClick");
    }

    // ---- After it

    void Leave() {
        if (Me().gameNextState == GameState::GAME_STATE_ACTION_PHRASE) LeaveResult(*this);
        GoToMap();
        Run(1);
        OpenOwedBoxes(*this);
        // Asked for again after the boxes, so that the next fight starts from the map.
        GoToMap();
        ForgetFlushes();
    }

    // Declared before isInOutbreak, whose first value is drawn from it: members are set up in this
    // order.
    RandomSource chance;
    CardCollection cards;
    const bool isInOutbreak;
    float fightSeconds = 0;
};

class Fights : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Random, Fights, testing::Range(0, TroubleSeeds::kLanes));

TEST_P(Fights, Ends) {
    // Each lane takes two seeds, or one where the checks make it slow. Without a day set, lane 0
    // plays 100000 and 100004, lane 1 100001 and 100005.
    TroubleSeeds seeds("Fights", GetParam(), kIsSanitized ? 1 : 2);
    while (const auto seed = seeds.Next()) {
        SCOPED_TRACE(engine::Format("seed {0}", *seed));
        try {
            // Made inside the try, so that an error while the game starts is also reported, and
            // the next seed still has its turn.
            Visit(*seed).Play();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
}

}  // namespace
}  // namespace Orvale::test
