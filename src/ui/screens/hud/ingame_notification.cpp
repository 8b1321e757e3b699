#include "ui/screens/hud/ingame_notification.h"

#include <cmath>

#include "engine/core/time.h"
#include "game/game_hub.h"
#include "guns/techs/gun_techs.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/on_screen.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(IngameNotificationItem, icon, bg, effect, fader, scaleCurveX, scaleCurveY, posOffsetY, Duration)
DESCRIBE(IngameNotification, pool, iconBase, TitForTatSprite, TelepathySprite, IntoxicatedSprite,
         PleasureFromPainSprite, WhyWeCarry2Gun)

namespace {
constexpr float kIconFadeSeconds = 0.5f;
}

// ---- One icon

void IngameNotificationItem::Begin(ZombieBase* zombie, const Sprite& sprite, bool badge) {
    fading.Kill();
    fader->SetAlpha(1);
    isBadge = badge;
    techEffectType = -1;
    age = 0;
    lasts = Duration;
    baseZb = zombie;
    icon->SetPicture(sprite);
    icon->SetColour(Colour::White());
    icon->Object().SetLocalScale(Vec3::One());
    bg->SetActive(badge);
    effect->SetActive(false);
    offsetNow = posOffsetY;
    if (!zombie) return;
    // An icon appears above the enemy's health bar. The bar of a boss is at the upper edge of the screen, so
    // the icon is below it. GetHPUIPosition then sets `originPosition` to 0.
    screenPoint =
        GuiManager::instance()->GetHPUIPosition(zombie, originPosition, /*forceOnZombieHead=*/badge);
    isInWorld = originPosition != Vec3{};
    if (!isInWorld) offsetNow = -posOffsetY;
}

void IngameNotificationItem::Pop(ZombieBase& zombie, const Sprite& sprite, bool follows) {
    Begin(&zombie, sprite, /*badge=*/false);
    if (!follows) baseZb = nullptr;
}

void IngameNotificationItem::Pop(Vec3 point, const Sprite& sprite) {
    Begin(/*zombie=*/nullptr, sprite, /*badge=*/false);
    screenPoint = point;
    isInWorld = false;
}

void IngameNotificationItem::Show(ZombieBase& zombie, const Sprite& sprite, const Badge& badge) {
    Begin(&zombie, sprite, /*badge=*/true);
    techEffectType = Index(badge.type);
    lasts = badge.duration;
    icon->SetColour(badge.colour);
    bg->SetPicture(badge.background);
    bg->SetColour(badge.colour);
    if (badge.sweeps) Sweep();
}

// A gleam moves across the badge once, from left to right.
void IngameNotificationItem::Sweep() {
    constexpr float kSweepSeconds = 0.5f;
    constexpr float kAside = 60;  // from the middle to each end of the way, in pixels at 1080 lines
    effect->SetActive(true);
    effect->Get<Box>()->SetOffset({-kAside, 0});
    Tween::Run(*effect, kSweepSeconds,
               [this](float t) {
                   effect->Get<Box>()->SetOffset({Lerp(-kAside, kAside, t), 0});
               })
        .Ease(Ease::OutCirc)
        .OnEnd([this] { effect->SetActive(false); });
}

bool IngameNotificationItem::IsBadge(TechEffectType type) const { return techEffectType == Index(type); }

void IngameNotificationItem::Hide() {
    if (!fading.IsRunning())
        fading = fader->FadeTo(0, kIconFadeSeconds).OnEnd([this] {
            GuiManager::instance()->ingameNofication->Despawn(*this);
        });
}

// When its time is over, a badge fades out. Any other icon disappears at once, because its curves have
// already made it small.
void IngameNotificationItem::OnLateFrame() {
    age += Time::Delta();
    const bool isEnemyGone = !baseZb || baseZb->isDead();
    const bool isOver = lasts > 0 ? age >= lasts : isEnemyGone;
    if (GameHub::instance()->endBattle || (isOver && !isBadge))
        return GuiManager::instance()->ingameNofication->Despawn(*this);
    if (isOver) Hide();
    if (!isBadge)
        icon->Object().SetLocalScale({scaleCurveX.At(age / Duration), scaleCurveY.At(age / Duration), 1});
    Follow();
}

void IngameNotificationItem::Follow() {
    if (baseZb && !baseZb->isDead())
        screenPoint = GuiManager::instance()->GetHPUIPosition(baseZb.Get(), originPosition,
                                                              /*forceOnZombieHead=*/isBadge);
    else if (isInWorld)
        screenPoint = ScreenPointOf(originPosition);
    PutOnScreen(Object(), screenPoint, {0, offsetNow});
}

// ---- All of them

IngameNotification::Item IngameNotification::Spawn() {
    return pool->Spawn(iconBase)->Get<IngameNotificationItem>();
}

IngameNotification::Item IngameNotification::OwnOf(const ZombieBase& zombie) {
    Item& icon = dicIcon[zombie.uuid];
    if (!icon) icon = Spawn();
    return icon;
}

void IngameNotification::ShowIconV1(ZombieBase& zombie, const Sprite& sprite) {
    Spawn()->Pop(zombie, sprite, /*follows=*/false);
}
void IngameNotification::ShowIconV1(Vec3 screenPoint, const Sprite& sprite) {
    Spawn()->Pop(screenPoint, sprite);
}
void IngameNotification::ShowIconV2(ZombieBase& zombie, const Sprite& sprite) {
    OwnOf(zombie)->Pop(zombie, sprite, /*follows=*/true);
}

void IngameNotification::ShowIconTech(ZombieBase& zombie, const Sprite& sprite,
                                      const IngameNotificationItem::Badge& badge) {
    OwnOf(zombie)->Show(zombie, sprite, badge);
}

void IngameNotification::HideIconTech(TechEffectType type, const ZombieBase& zombie) {
    const auto entry = dicIcon.find(zombie.uuid);
    if (entry != dicIcon.end() && entry->second->IsBadge(type)) entry->second->Hide();
}

void IngameNotification::Despawn(IngameNotificationItem& item) {
    std::erase_if(dicIcon, [&](const auto& entry) { return entry.second.Get() == &item; });
    pool->GiveBack(item.Object());
}

}  // namespace Orvale
