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
constexpr int kBarCanvasOrder = 240;  // the HUD and its numbers have a higher order, and cover the bars

engine::PerRun<float> barScaleOverride(1.0f);
engine::PerRun<Ref<SceneObject>> barCanvas;

// Widgets are only drawn below a canvas, and the object of the pool isn't one. So health bars move here when
// they are shown.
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
    // The bars in the template "Prefab/UI/HPBarZB" are made for this scale.
    constexpr float kUsualScale = 300;
    Object().SetLocalScale(size * kUsualScale * overrideScale());
}

MyProgressBar& HealthBar::Bar(BarIndex index) const {
    const std::array barsByIndex{&zombieHP, &shieldHP, &hatHP, &toxicHP, &energyShieldHP};
    return **barsByIndex[static_cast<int>(index)];
}

// ---- From the pool and back

void HealthBar::OnEnable() {
    Reset();
    HideAll(/*force=*/true);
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
    for (const auto& piece : Object().GetAllBelow<HealthBarBehitFly>(/*withInactive=*/true)) piece->Despawn();
    EffectPoolManager::instance()->pool().GiveBack(Object());
}

void HealthBar::Bind(const Ref<ZombieBase>& next) {
    if (next == zombie) return;
    if (zombie) zombie->OnDespawn.Remove(this, &HealthBar::OnZombieDespawn);
    zombie = next;
    if (zombie) zombie->OnDespawn.Add(this, &HealthBar::OnZombieDespawn);
}

// Enemies come from a pool, too. When this one appears again, his bars are full, and he may have other gear.
void HealthBar::OnZombieDespawn() {
    HideAll(/*force=*/true);
    Reset();
}

// Moves the bars below their canvas and finds the place that they follow: the top of the owner's head, the
// head, or else the owner itself.
void HealthBar::GetStick() {
    if (Object().Parent() != &BarCanvas()) Object().SetParent(&BarCanvas(), SceneObject::Keep::Local);
    if (!goStick) return;
    tempTr = ZombieBone::Find(*goStick, BonePartName::HeadTop);
    const auto owner = goStick->Get<ZombieBase>();
    if (!tempTr && owner) tempTr = owner->headTop;
    if (!tempTr && owner && owner->headPart) tempTr = &owner->headPart->Object();
    if (!tempTr) tempTr = goStick;
}

// ---- The five bars

// Shows this bar, and again all other bars that HideAll has hidden without force.
void HealthBar::ActiveBar(BarIndex index) {
    State(index).show = true;
    for (const BarIndex each : kAllBars) Bar(each).Object().SetActive(State(each).show);
}

void HealthBar::HideBar(BarIndex index) {
    State(index).show = false;
    Bar(index).Object().SetActive(false);
}

void HealthBar::HideAll(bool force) {
    for (const BarIndex each : kAllBars) {
        if (force) State(each).show = false;
        Bar(each).Object().SetActive(false);
    }
}

void HealthBar::ShowBar(BarIndex index, float value) {
    GetStick();
    ActiveBar(index);
    Bar(index).SetValue(value);
    if (value <= 0) HideBar(index);
    const float oldValue = std::exchange(State(index).value, value);
    ShowBehitFx(index, oldValue, value);
}

void HealthBar::SetHPZB(float valueSlider, const Ref<SceneObject>& root) {
    _isDespawn = false;
    const bool isNewOwner = root != _root;
    _root = root;
    if (isNewOwner) Reset();
    Bind(root ? root->Get<ZombieBase>() : nullptr);
    if (zombie)
        valueSlider = zombie->isDead() ? 0 : static_cast<float>(zombie->CurTotalHP() / zombie->totalHP);
    ShowBar(BarIndex::hp, valueSlider);
    if (valueSlider <= 0) HideBar(BarIndex::hat);  // OnLateFrame hides a dead enemy's other bars
}

void HealthBar::SetHPHat(float valueSlider) {
    if (zombie && zombie->isDead())
        HideBar(BarIndex::hat);
    else
        ShowBar(BarIndex::hat, valueSlider);
}

void HealthBar::SetHPToxic(float valueSlider) {
    GetStick();
    ActiveBar(BarIndex::toxic);
    toxicHP->SetValue(valueSlider);
}

void HealthBar::AutoHideSlider(const MyProgressBar& slider) {
    const bool hasRest = slider.Value() * 100'000 >= 1;  // rounding can leave a tiny rest in an empty bar
    slider.fore->Object().SetActive(hasRest);
}

void HealthBar::ShowCanvas(bool isShown) {
    if (*barCanvas) (*barCanvas)->Get<engine::CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
}

// Somebody whom the player protects has no bar of his own, so his health is shown on the shield's bar.
void HealthBar::SetHPVictim(float valueSlider) {
    GetStick();
    HideAll();
    shieldHP->Object().SetActive(true);
    shieldHP->SetValue(valueSlider);
}

// Lets the lost stretch of a bar fly off. If two changes in a row begin at the same value, only the first one
// shows this, for example when a hit takes something from two full bars.
void HealthBar::ShowBehitFx(BarIndex index, float oldValue, float newValue) {
    const bool isShownAlready = lastShowHp == oldValue;
    lastShowHp = oldValue;
    if (isShownAlready || newValue >= oldValue) return;
    const auto piece = EffectPoolManager::instance()->SpawnEff(
        index == BarIndex::hp ? "Prefab/UI/HPBarZBBehit" : "Prefab/UI/ShieldBarZBBehit");
    if (piece) piece->Get<HealthBarBehitFly>()->Init(Bar(index), oldValue, newValue);
}

// ---- The stretch that a bar has lost

void HealthBarBehitFly::Init(const MyProgressBar& bar, float oldValue, float newValue) {
    // An empty bar has just been hidden, together with all objects below it. So the stretch becomes a
    // neighbour of the bar, at the same place.
    const engine::Box& barBox = *bar.Get<engine::Box>();
    Object().SetParent(bar.Object().Parent(), SceneObject::Keep::Local);
    Get<engine::Box>()->SetOffset(barBox.Offset());
    Begin(oldValue, newValue);
}

void HealthBarBehitFly::InitOn(const MyProgressBar& bar, float oldValue, float newValue) {
    Object().SetParent(&bar.Object(), SceneObject::Keep::Local);
    Get<engine::Box>()->SetOffset({});
    Begin(oldValue, newValue);
}

void HealthBarBehitFly::Begin(float oldValue, float newValue) {
    const float left = engine::Clamp01(newValue), right = engine::Clamp01(oldValue);
    behit->Box().SetAnchor({{left, 0}, {right, 1}});
    countScale = 0;
    OnFrame();  // so that the stretch looks right from its first frame on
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
