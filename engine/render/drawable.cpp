#include "engine/render/drawable.h"

#include "engine/core/per_run.h"
#include "engine/render/camera_shot.h"
#include "engine/render/effect.h"
#include "engine/render/foreground.h"
#include "engine/render/stays_whole.h"

namespace engine {

DESCRIBE(Drawable, order, tinted)

namespace {
PerRun<std::vector<Drawable*>> active;
}

const std::vector<Drawable*>& Drawable::All() { return *active; }

bool Drawable::IsSeenBy(const CameraShot& shot) const { return shot.layers.Contains(Object().Layer()); }

bool Drawable::TakeFromAbove() {
    const Effect::Influence influence = Effect::InfluenceOn(Object());
    effectTint = (tinted ? influence.tint : Colour::White()).WithAlpha(influence.alpha);
    const Component* const foreground = Object().GetAbove(Foreground::DescribedType());
    isInFront = foreground && foreground->IsEnabled();
    return influence.isShown;
}

EffectList& Drawable::EffectsOf(CameraShot& shot) const {
    // Effects below a StaysWhole go into lists of their own (stays_whole.h).
    WholeEffects& whole = WholeEffects::Current();
    if (whole.areSigns) return whole.signs;
    if (whole.areWhole) return isInFront ? whole.inFront : whole.inWorld;
    return isInFront ? shot.front.effects : shot.effects;
}

void Drawable::AddFlash(CameraShot& shot, const PointLight& flash) const {
    shot.flashes.push_back(flash);
    if (isInFront) shot.front.flashes.push_back(flash);
}

void Drawable::OnEnable() {
    active->push_back(this);
    OnShow();
}

void Drawable::OnDisable() {
    std::erase(*active, this);
    OnHide();
}

}  // namespace engine
