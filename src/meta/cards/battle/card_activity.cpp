#include "meta/cards/battle/card_activity.h"

#include "engine/core/per_run.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "meta/cards/battle/card_strikes.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardEffect, MyCardStat, TimeLive, PooledCount)
DESCRIBE(CardActivity, Owner, Target, TargetPart, AudioSource)
DESCRIBE(CardAwakenActivity)
DESCRIBE(CardTemplates, templates)
DESCRIBE(CardActivityScriptableObject, DamageMultiply)
DESCRIBE(CardAwakenActivityScriptableObject)

namespace {

constexpr float kEyeHeight = 1.7f;  // metres; a PlayerController's position is that of his eye
PerRun<int> counterLeftRight;  // the number of projectiles so far; even ones start to the right of the eye

}  // namespace

// An `original` is a template of which the copies of an effect are made.
TemplateRef CardTemplates::Of(CardStat stat) const {
    for (const TemplateRef& original : templates)
        if (original && original->Content().Get<CardEffect>()->MyCardStat == stat) return original;
    return {};
}

// ---- From beginning to end, for plain and awakened effects

void CardEffect::Begin(PlayerController* player, ZombieBase* zombie) {
    ++life;
    isEnded = false;
    playerController = player;
    zombieBase = zombie;
    CurTimeLive = TimeLive;
    Init(player, zombie);
}

void CardEffect::Init(PlayerController* player, ZombieBase*) {
    if (player) StandAtPlayer();
}

void CardEffect::Advance(float dt) {
    // Some effects have no player. If there was one and he is destroyed, his id is still known.
    const bool isPlayerGone = playerController.Id() && !playerController;
    if (isPlayerGone) CurTimeLive = 0;  // the battle is over
    if (CurTimeLive > 0) MyUpdate(dt);
}

void CardEffect::End() {
    CurTimeLive = 0;
    if (std::exchange(isEnded, true)) return;
    attached.clear();
    Despawn();
}

PlayerController* CardEffect::Player() const {
    return static_cast<PlayerController*>(playerController.Get());
}

void CardEffect::StandAtPlayer() {
    Object().SetPlace(Player()->Position() - Vec3::Up() * kEyeHeight,
                      Rotation::Look(Player()->mainCamera->Object().Forward().Flat()));
}

void CardEffect::Show(const Ref<SceneObject>& part) {
    Hide(part);
    if (part) part->SetActive(true);
}

void CardEffect::ShowAt(const Ref<SceneObject>& part, Vec3 position) {
    if (part) part->SetPosition(position);
    Show(part);
}

void CardEffect::Hide(const Ref<SceneObject>& part) {
    if (part) part->SetActive(false);
}

void CardEffect::Attach(const Ref<SceneObject>& part, SceneObject& to, Vec3 offset) {
    if (!part) return;
    attached.push_back({part, to, offset});
    CardEffect::OnLateFrame();  // moves the part to `to` at once
}

void CardEffect::OnLateFrame() {
    for (const auto& [part, to, offset] : attached)
        if (to) part->SetPlace(to->Position() + to->Turn() * offset, to->Turn());
}

// ---- Plain effects

void CardActivity::Init(PlayerController* player, ZombieBase* zombie) {
    CardEffect::Init(player, zombie);
    if (Owner) {
        ShowAt(Owner, Position());
        if (zombie) Owner->SetTurn(Rotation::Look((zombie->Position() - Position()).Flat()));
    }
    if (zombie && Target) {
        Attach(Target, Targets::PartOf(*zombie, TargetPart));
        Show(Target);
    }
    PlaySoundFX();
}

void CardActivity::PlaySoundFX() {
    if (AudioSource) AudioSource->Play();
}

// A sound that repeats pauses together with the battle.
void CardActivity::OnFrame() {
    if (!AudioSource || !AudioSource->IsLooping()) return;
    const bool isFight = GameHub::instance()->gameCurState == GameState::GAME_STATE_ACTION_PHRASE;
    if (isFight)
        AudioSource->Resume();
    else
        AudioSource->Pause();
}

void CardActivity::Despawn() {
    Hide(Owner);
    Hide(Target);
    if (AudioSource) AudioSource->Stop();
}

Vec3 CardActivity::NextLaunchPoint() const {
    constexpr float kAside = 0.1f, kAbove = 0.1f, kBehind = 0.1f;  // metres from the eye
    const bool isRight = *counterLeftRight % 2 == 0;
    ++*counterLeftRight;
    return Player()->mainCamera->Object().ToWorld({isRight ? kAside : -kAside, kAbove, -kBehind});
}

}  // namespace Orvale
