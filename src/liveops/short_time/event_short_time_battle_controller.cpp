#include "liveops/short_time/event_short_time_battle_controller.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "liveops/short_time/event_short_time_hidden_object.h"
#include "player/player_controller.h"
#include "skills/frame/zombie_handle.h"
#include "terms/trade_feature.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::NextFrame, engine::Routine;

DESCRIBE(EventShortTimeBattleController)

namespace {

// Shows the dropped tokens at the place of the dead enemy, as soon as he begins to dissolve. If he is removed
// or the battle ends before that, they show at once.
Routine<> ShowDrop(ZombieHandle zombie, int amount, engine::Ref<engine::Picture> sprite) {
    // DissolveRemainTime is 0 before the enemy begins to dissolve. The tokens show when it is between these
    // two values.
    constexpr float kMostSecondsLeft = 0.6f, kLeastSecondsLeft = 0.01f;
    const auto isDissolving = [&] {
        return zombie->DissolveRemainTime() > kLeastSecondsLeft &&
               zombie->DissolveRemainTime() <= kMostSecondsLeft;
    };
    engine::Vec3 place = zombie->Position();
    while (zombie && !isDissolving() && !DSystem::instance()->IsGameEnd()) {
        // The tokens show at the place of the damage numbers.
        if (const auto placeOfNumbers = zombie->ShowDmgTrans()) place = placeOfNumbers->Position();
        co_await NextFrame();
    }
    if (Gameplay::IsInstanceValid()) GuiManager::instance()->ShowTokenDrop(amount, sprite, place);
}

// Whether the player can finish so many battles before the event ends.
bool HasTimeFor(int battles) {
    constexpr int kSecondsForOne = 90;  // a battle with its loading and its result
    return EventShortTimeController::Instance->Remainingtime() >= battles * kSecondsForOne;
}

}  // namespace

bool EventShortTimeBattleController::IsAllWonBut(int battles) {
    if (!EventShortTimeController::IsInSpecialSpace()) return false;
    const DSystem& game = *DSystem::instance();
    // GetBattlesUnCompleted doesn't know how many battles the event has, so it also gives numbers without a
    // battle.
    const auto exists = [&](int battle) { return game.GetMainMissionBattleConfigById(battle) != nullptr; };
    const auto next = game.userData->BattleCompletedVal().GetBattlesUnCompleted(battles + 1);
    return std::ranges::count_if(next, exists) <= battles;
}

bool EventShortTimeBattleController::HasEnoughEnergy() {
    const int energy = EventShortTimeEnergyController::instance()->CurEnergy();
    return IsAllWonBut(energy) || (EventShortTimeController::IsInSpecialSpace() && !HasTimeFor(energy + 1));
}

bool EventShortTimeBattleController::MayPlay(int battles) {
    const auto& energy = *EventShortTimeEnergyController::instance();
    // EnergyUntilEnd also counts the energy that comes back before the event ends.
    return !IsAllWonBut(battles - 1) && HasTimeFor(battles) &&
           energy.EnergyUntilEnd(energy.IsBoosted()) >= battles;
}

bool EventShortTimeBattleController::HasEnoughTokens() {
    const auto* last =
        ConfigManager::instance()->ConfigEventShortTimeMilestone()->GetLastConfig(/*offset=*/0);
    return EventShortTimeController::HasTokens() && last &&
           EventShortTimeController::GetMilestoneCount() >= last->MissionFinished;
}

// ---- Into the event's space and out of it

void EventShortTimeBattleController::Init() {
    Dispose();
    if (!EventShortTimeController::HasTokens()) return;
    ConfigManager& tables = *ConfigManager::instance();
    tokenSprite = EventShortTimeController::GetEventSpecialSprite(
        EventShortTimeController::Instance->EST_TOKEN_SPRITE_NAME_THEME());
    tokenDrop = tables.ConfigESTTokenDrop()->GetDefaultConfig();
    hiddenObjectRow = tables.ConfigESTHiddenObject()->GetDefaultConfig();
    DSystem::Events().AddEventHandler<&EventShortTimeBattleController::OnBattleEvent>(this);
    isInit = true;
}

void EventShortTimeBattleController::Dispose() {
    if (!std::exchange(isInit, false)) return;
    DSystem::Events().RemoveEventHandler<&EventShortTimeBattleController::OnBattleEvent>(this);
    RemoveHiddenObject();
    tokenDrop = nullptr;
    hiddenObjectRow = nullptr;
}

// ---- A battle

void EventShortTimeBattleController::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt == BattleEvent::BattleState::Start) BeginBattle();
    if (event.BattleStateEvt == BattleEvent::BattleState::End) StartRoutine(EndBattle());
}

void EventShortTimeBattleController::BeginBattle() {
    RemoveHiddenObject();
    TotalTokenDropInBattle = 0;
    isHiddenObjectDestroyed = false;
    isEnableHiddenObject = CountBattle(DSystem::instance()->curBattleIDSelect);
    const auto look = EventShortTimeController::GetEventSpecialObject(
        EventShortTimeController::Instance->EST_HIDDEN_OBJECT_NAME_THEME());
    if (!isEnableHiddenObject || !look) return;
    hiddenObject = look->Clone()->GetOrAdd<EventShortTimeHiddenObject>();
    hiddenObjectTimer = static_cast<float>(hiddenObjectRow->DelayStartBattle);
}

// If MissionPacing is 2, the hidden object comes in every second battle, beginning with the first. If it is
// 0, the object only comes in the first battle. When the player repeats a battle, the object comes again,
// unless he has already destroyed it there.
bool EventShortTimeBattleController::CountBattle(int battle) {
    const bool isRepeated = battle == lastPlayMission;
    lastPlayMission = battle;
    if (isRepeated) return isEnableHiddenObject;
    const int playedBefore = countMissionPlayed;
    ++countMissionPlayed;
    if (!hiddenObjectRow) return false;
    const int pacing = hiddenObjectRow->MissionPacing;
    return pacing == 0 ? playedBefore == 0 : playedBefore % pacing == 0;
}

// While nobody carries the hidden object, waits for `hiddenObjectTimer` and then gives it to an enemy.
void EventShortTimeBattleController::OnFrame() {
    if (!hiddenObject || zombieWithHiddenObject || isHiddenObjectDestroyed ||
        DSystem::instance()->IsGameEnd())
        return;
    if (hiddenObjectTimer >= 0) {
        hiddenObjectTimer -= engine::Time::Delta();
        return;
    }
    // A random enemy whom no wall hides from the player. If he can't carry the object, the next frame tries
    // again.
    const auto carrier = Gameplay::instance()->FindZombieRandom(DSystem::instance()->player->Object());
    if (!carrier || carrier->IsBoss() || !carrier->headPart) return;
    zombieWithHiddenObject = carrier;
    // If the player doesn't kill him in time, the next enemy gets the object after this delay.
    hiddenObjectTimer = static_cast<float>(hiddenObjectRow->DelayInBattle);
    hiddenObject->Init(carrier->headPart->Object(), static_cast<float>(hiddenObjectRow->LifeTime),
                       static_cast<float>(hiddenObjectRow->WarningTime),
                       /*onDispose=*/[this] { zombieWithHiddenObject = nullptr; });
}

// HandleZombieDead gets the last enemy of a battle only after the battle's end. He may carry the hidden
// object, so it must exist until then.
Routine<> EventShortTimeBattleController::EndBattle() {
    constexpr int kFramesUntilLastDeath = 2;
    for (int frame = 0; frame < kFramesUntilLastDeath; ++frame) co_await NextFrame();
    RemoveHiddenObject();
}

void EventShortTimeBattleController::HandleZombieDead(ZombieBase& zombie) {
    if (!isInit) return;
    DropTokens(zombie);
    if (zombieWithHiddenObject == &zombie) DestroyHiddenObject();
}

void EventShortTimeBattleController::DestroyHiddenObject() {
    isHiddenObjectDestroyed = true;
    RemoveHiddenObject();
}

void EventShortTimeBattleController::RemoveHiddenObject() {
    zombieWithHiddenObject = nullptr;
    if (const auto object = std::exchange(hiddenObject, nullptr)) object->Object().Destroy();
}

// ---- Tokens

void EventShortTimeBattleController::DropTokens(ZombieBase& zombie) {
    if (!tokenDrop || engine::Random::Range(0.0f, 100.0f) >= tokenDrop->Rate) return;  // Rate is in percent
    const int amount = engine::Random::Range(tokenDrop->Min, tokenDrop->Max + 1);
    TotalTokenDropInBattle += amount;
    StartRoutine(ShowDrop(&zombie, amount, tokenSprite));
}

void EventShortTimeBattleController::CreditTokens() {
    if (!isInit) return;
    const auto& boosters = *ConfigManager::instance()->ConfigESTTokenBooster();
    const auto bonusOf = [&](const TokenBoosterRecord* booster) {
        return ConfigESTTokenBooster::BonusOf(booster, TotalTokenDropInBattle);
    };
    int tokens = TotalTokenDropInBattle;
    if (isHiddenObjectDestroyed) tokens += bonusOf(boosters.GetHiddenObjectBoosterConfig());
    if (DSystem::instance()->userData->EST_activeTokenBoost)
        tokens += bonusOf(boosters.GetTokenBoostConfig());
    // "EST" in names stands for the event, the Outbreak.
    DSystem::instance()->AddESTToken(tokens, /*hidesNumber=*/true, TradeFeature::Unknown);
    // If the player repeats this battle, the object doesn't come again.
    if (isHiddenObjectDestroyed) isEnableHiddenObject = false;
}

}  // namespace Orvale
