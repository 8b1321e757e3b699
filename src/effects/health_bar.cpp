#include "effects/health_bar.h"

#include "effects/effect_pool_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/game_hub.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/overlays/on_screen.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Ref, engine::SceneObject;

DESCRIBE(HealthBar, zombieHP, hatHP, shieldHP, energyShieldHP, toxicHP)
DESCRIBE(HealthBarBehitFly, behit, moveYVecCurve, scaleYCurve, MoveYMul, Duration)

namespace {

using BarIndex = HealthBar::BarIndex;
constexpr BarIndex kAllBars[] = {BarIndex::hp, BarIndex::shield, BarIndex::hat, BarIndex::toxic,
                                 BarIndex::energyShield};
constexpr int kBarCanvasOrder = 240;  // behind the HUD and its numbers

engine::PerRun<float> barScaleOverride(1.0f);
engine::PerRun<Ref<SceneObject>> barCanvas;

// The pool's object is no canvas, so a set that is shown moves here.
SceneObject& BarCanvas() {
    if (!*barCanvas) {
        *barCanvas = SceneObject::Create("HealthBars");
        (*barCanvas)->Persist();
        (*barCanvas)->Add<engine::Canvas>()->SetOrder(kBarCanvasOrder);
        (*barCanvas)->Add<engine::CanvasGroup>()->SetBlocksTouches(false);
    }
    return **barCanvas;
}

}  // namespace

float& HealthBar::overrideScale() { return *barScaleOverride; }

void HealthBar::SetSize(engine::Vec3 times) {
    size = times;
    Resize();
}

void HealthBar::Resize() {
    constexpr float kUsualScale = 300;
    Object().SetLocalScale(size * kUsualScale * overrideScale());
}

MyProgressBar& HealthBar::Bar(BarIndex index) const {
    const std::array all{&zombieHP, &shieldHP, &hatHP, &toxicHP, &energyShieldHP};
    return **all[static_cast<int>(index)];
}

// ---- Its life

void HealthBar::OnEnable() {
    Reset();
    HideAll(true);
    tempTr = nullptr;
}

void HealthBar::OnDisable() {
    tempTr = nullptr;
    Bind({});
}

void HealthBar::Reset() {
    for (BarState& bar : bars) bar.value = 1;
    lastShowHp = -1;
    SetSize();
}

void HealthBar::OnLateFrame() {
    const GameHub& system = *GameHub::instance();
    if (system.IsWin() || system.IsGameEnd() || (zombie && zombie->isDead())) HideAll();
    if (tempTr) PutOnScreen(Object(), ScreenPointOf(tempTr->Position()));
}

void HealthBar::Despawn(bool isForce) {
    if (_isDespawn && !isForce) return;
    goStick = nullptr;
    _isDespawn = true;
    for (const auto& piece : Object().GetAllBelow<HealthBarBehitFly>(true)) piece->Despawn();
    EffectPoolManager::instance()->pool().GiveBack(Object());
}

void HealthBar::Bind(const Ref<ZombieBase>& next) {
    if (next == zombie) return;
    if (zombie) zombie->OnDespawn.Remove(this, &HealthBar::OnZombieDespawn);
    zombie = next;
    if (zombie) zombie->OnDespawn.Add(this, &HealthBar::OnZombieDespawn);
}

// An enemy's next life begins with full bars, and may have other gear.
void HealthBar::OnZombieDespawn() {
    HideAll(true);
    Reset();
}

void HealthBar::GetStick() {
    if (Object().Parent() != &BarCanvas()) Object().SetParent(&BarCanvas(), SceneObject::Keep::Local);
    if (!goStick) return;
    tempTr = ZombieBone::Find(*goStick, BonePartName::HeadTop);
    if (const auto owner = goStick->Get<ZombieBase>(); owner && !tempTr)
        tempTr = owner->headTop ? owner->headTop : owner->headPart ? &owner->headPart->Object() : nullptr;
    if (!tempTr) tempTr = goStick;
}

// ---- Its bars

void HealthBar::ActiveBar(BarIndex index) {
    State(index).show = true;
    for (const BarIndex each : kAllBars) Bar(each).Object().SetActive(State(each).show);
}

void HealthBar::HideBar(BarIndex index) {
    State(index).show = false;
    Bar(index).Object().SetActive(false);
}

void HealthBar::HideAll(bool force) {
    for (const BarIndex each : kAllBars) force ? HideBar(each) : Bar(each).Object().SetActive(false);
}

void HealthBar::ShowBar(BarIndex index, float value) {
    GetStick();
    ActiveBar(index);
    Bar(index).SetValue(value);
    if (value <= 0) HideBar(index);
    ShowBehitFx(index, std::exchange(State(index).value, value), value);
}

void HealthBar::SetHPZB(float valueSlider, const Ref<SceneObject>& root) {
    _isDespawn = false;
    if (std::exchange(_root, root) != root) Reset();
    Bind(root ? root->Get<ZombieBase>() : nullptr);
    if (zombie)
        valueSlider = zombie->isDead() ? 0 : static_cast<float>(zombie->CurTotalHP() / zombie->totalHP);
    ShowBar(BarIndex::hp, valueSlider);
    if (valueSlider <= 0) HideBar(BarIndex::hat);
}

void HealthBar::SetHPHat(float valueSlider) {
    zombie && zombie->isDead() ? HideBar(BarIndex::hat) : ShowBar(BarIndex::hat, valueSlider);
}

void HealthBar::SetHPToxic(float valueSlider) {
    GetStick();
    ActiveBar(BarIndex::toxic);
    toxicHP->SetValue(valueSlider);
}

void HealthBar::AutoHideSlider(const MyProgressBar& slider) {
    slider.fore->Object().SetActive(slider.Value() * 100'000 >= 1);
}

void HealthBar::ShowCanvas(bool isShown) {
    if (*barCanvas) (*barCanvas)->Get<engine::CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
}

void HealthBar::SetHPVictim(float valueSlider) {
    GetStick();
    HideAll();
    shieldHP->Object().SetActive(true);
    shieldHP->SetValue(valueSlider);
}

void HealthBar::ShowBehitFx(BarIndex index, float oldValue, float newValue) {
    const bool isShownAlready = std::exchange(lastShowHp, oldValue) == oldValue;
    if (isShownAlready || newValue >= oldValue) return;
    const auto piece = EffectPoolManager::instance()->SpawnEff(
        index == BarIndex::hp ? "Prefab/UI/HPBarZBBehit" : "Prefab/UI/ShieldBarZBBehit");
    if (piece) piece->Get<HealthBarBehitFly>()->Init(Bar(index), oldValue, newValue);
}

// ---- The stretch that was lost

void HealthBarBehitFly::Init(const MyProgressBar& bar, float oldValue, float newValue) {
    // Beside the bar and not below it, which may just have been hidden.
    const engine::Box& whole = *bar.Get<engine::Box>();
    Object().SetParent(bar.Object().Parent(), SceneObject::Keep::Local);
    Get<engine::Box>()->SetOffset(whole.Offset());
    Begin(oldValue, newValue);
}

void HealthBarBehitFly::InitOn(const MyProgressBar& bar, float oldValue, float newValue) {
    Object().SetParent(&bar.Object(), SceneObject::Keep::Local);
    Get<engine::Box>()->SetOffset({});
    Begin(oldValue, newValue);
}

void HealthBarBehitFly::Begin(float oldValue, float newValue) {
    const float from = engine::Clamp01(newValue), to = engine::Clamp01(oldValue);
    behit->Box().SetAnchor({{from, 0}, {to, 1}});
    countScale = 0;
    OnFrame();
}

void HealthBarBehitFly::OnFrame() {
    countScale += engine::Time::Delta();
    if (countScale >= Duration) return Despawn();
    const float lived = countScale / Duration;
    behit->Object().SetLocalScale({1, scaleYCurve.At(lived), 1});
    behit->SetAlpha(1 - lived);
    behit->Box().SetOffset({0, moveYVecCurve.At(lived) * MoveYMul});
}

void HealthBarBehitFly::Despawn() { EffectPoolManager::instance()->pool().GiveBack(Object()); }

}  // namespace Orvale
