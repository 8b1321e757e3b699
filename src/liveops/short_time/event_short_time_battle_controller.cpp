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

// Over the enemy, until he begins to dissolve.
Routine<> ShowDrop(ZombieHandle zombie, int amount, engine::Ref<engine::Picture> sprite) {
    constexpr float kFrom = 0.6f, kTo = 0.01f;
    const auto isGoing = [&] {
        return zombie->DissolveRemainTime() > kTo && zombie->DissolveRemainTime() <= kFrom;
    };
    engine::Vec3 place = zombie->Position();
    while (zombie && !isGoing() && !DSystem::instance()->IsGameEnd()) {
        if (const auto anchor = zombie->ShowDmgTrans()) place = anchor->Position();
        co_await NextFrame();
    }
    if (Gameplay::IsInstanceValid()) GuiManager::instance()->ShowTokenDrop(amount, sprite, place);
}

bool HasTimeFor(int battles) {
    constexpr int kSecondsForOne = 90;  // with its load and its result
    return EventShortTimeController::Instance->Remainingtime() >= battles * kSecondsForOne;
}

}  // namespace

bool EventShortTimeBattleController::IsAllWonBut(int battles) {
    const DSystem& game = *DSystem::instance();
    return EventShortTimeController::IsInSpecialSpace() &&
           std::ranges::count_if(
               game.userData->BattleCompletedVal().GetBattlesUnCompleted(battles + 1),
               [&](int battle) { return game.GetMainMissionBattleConfigById(battle) != nullptr; }) <= battles;
}

bool EventShortTimeBattleController::HasEnoughEnergy() {
    const int energy = EventShortTimeEnergyController::instance()->CurEnergy();
    return IsAllWonBut(energy) || (EventShortTimeController::IsInSpecialSpace() && !HasTimeFor(energy + 1));
}

bool EventShortTimeBattleController::MayPlay(int battles) {
    const auto& energy = *EventShortTimeEnergyController::instance();
    return !IsAllWonBut(battles - 1) && HasTimeFor(battles) && energy.UntilEnd(energy.IsBoosted()) >= battles;
}

bool EventShortTimeBattleController::HasEnoughTokens() {
    const auto* last = ConfigManager::instance()->ConfigEventShortTimeMilestone()->GetLastConfig(0);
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
    hiding = tables.ConfigESTHiddenObject()->GetDefaultConfig();
    DSystem::Events().AddEventHandler<&EventShortTimeBattleController::OnBattleEvent>(this);
    isInit = true;
}

void EventShortTimeBattleController::Dispose() {
    if (!std::exchange(isInit, false)) return;
    DSystem::Events().RemoveEventHandler<&EventShortTimeBattleController::OnBattleEvent>(this);
    RemoveHiddenObject();
    tokenDrop = nullptr;
    hiding = nullptr;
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
    isEnableHiddenObject = IsObjectDue(DSystem::instance()->curBattleIDSelect);
    const auto look = EventShortTimeController::GetEventSpecialObject(
        EventShortTimeController::Instance->EST_HIDDEN_OBJECT_NAME_THEME());
    if (!isEnableHiddenObject || !look) return;
    hiddenObject = look->Clone()->GetOrAdd<EventShortTimeHiddenObject>();
    hiddenObjectTimer = static_cast<float>(hiding->DelayStartBattle);
}

// Whoever plays a battle again meets the object again, unless he has destroyed it.
bool EventShortTimeBattleController::IsObjectDue(int battle) {
    if (std::exchange(lastPlayMission, battle) == battle) return isEnableHiddenObject;
    const int played = countMissionPlayed++;
    return hiding && (hiding->MissionPacing == 0 ? played == 0 : played % hiding->MissionPacing == 0);
}

void EventShortTimeBattleController::OnFrame() {
    if (!hiddenObject || zombieWithHiddenObject || isHiddenObjectDestroyed ||
        DSystem::instance()->IsGameEnd())
        return;
    if (hiddenObjectTimer >= 0) return void(hiddenObjectTimer -= engine::Time::Delta());
    const auto carrier = Gameplay::instance()->FindZombieRandom(DSystem::instance()->player->Object());
    if (!carrier || carrier->IsBoss() || !carrier->headPart) return;
    zombieWithHiddenObject = carrier;
    hiddenObjectTimer = static_cast<float>(hiding->DelayInBattle);
    hiddenObject->Init(carrier->headPart->Object(), static_cast<float>(hiding->LifeTime),
                       static_cast<float>(hiding->WarningTime), [this] { zombieWithHiddenObject = nullptr; });
}

// The death that ends the battle is told after the end.
Routine<> EventShortTimeBattleController::EndBattle() {
    for (int frame = 0; frame < 2; ++frame) co_await NextFrame();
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
    if (!tokenDrop || engine::Random::Range(0.0f, 100.0f) >= tokenDrop->Rate) return;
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
    DSystem::instance()->AddESTToken(tokens, true, TradeFeature::Unknown);
    if (isHiddenObjectDestroyed) isEnableHiddenObject = false;
}

}  // namespace Orvale
