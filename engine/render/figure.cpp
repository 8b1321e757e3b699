#include "engine/render/figure.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "engine/render/solids.h"
#include "engine/scene/bones.h"

namespace engine {

DESCRIBE(FigureLook, dark, bright, amount, glow, flicker, beats, fadeIn, fadeOut, lasts, order, effect, at)
DESCRIBE(Figure, points, Begin, End)

SceneObject& Figure::Point(const std::string& name) const {
    const auto point = points.find(name);
    SceneObject* bone = point == points.end() ? nullptr : FindBone(Object(), point->second);
    return bone ? *bone : Object();
}

void Figure::Begin(const std::string& name) {
    auto entry = std::ranges::find(shown, name, &Shown::name);
    if (entry == shown.end()) {
        const Ref<FigureLook> look = Assets::Load<FigureLook>("Looks/" + name);
        if (!look) throw Error("there is no look \"" + name + "\"");
        const auto orderOf = [](const Shown& other) { return other.look->order; };
        const auto firstAbove = std::ranges::upper_bound(shown, look->order, {}, orderOf);
        entry = shown.insert(firstAbove, {name, look});
    }
    entry->age = 0;
    entry->isEnding = false;
    if (entry->look->effect && !entry->effect) StartEffect(*entry);
}

// The effect must not be a child of the figure, because the figure may go back to its pool while the effect
// still fades. So OnLateFrame moves the effect to its point.
void Figure::StartEffect(Shown& entry) {
    const Ref<Effect> effect = Effect::Play(entry.look->effect, Point(entry.look->at).Position());
    effect->SetSize(Object().Scale().y);
    entry.effect = effect->Object();
}

void Figure::End(const std::string& name) {
    const auto entry = std::ranges::find(shown, name, &Shown::name);
    if (entry == shown.end()) return;
    entry->isEnding = true;
    const Ref<SceneObject> effect = std::exchange(entry->effect, {});
    if (effect) effect->Get<Effect>()->Finish();
}

void Figure::EndAll() {
    if (shown.empty()) return;
    for (const Shown& entry : shown) End(entry.name);
    shown.clear();
    Paint({});
}

bool Figure::Shows(const std::string& name) const {
    const auto entry = std::ranges::find(shown, name, &Shown::name);
    return entry != shown.end() && !entry->isEnding;
}

void Figure::OnLateFrame() {
    if (shown.empty()) return;
    Wash wash;
    for (Shown& entry : shown) {
        const FigureLook& look = *entry.look;
        const float goal = entry.isEnding ? 0 : 1;
        const float fadeSeconds = entry.isEnding ? look.fadeOut : look.fadeIn;
        const float step = fadeSeconds > 0 ? Time::Delta() / fadeSeconds : 1;
        entry.share = MoveTowards(entry.share, goal, step);
        entry.age += Time::Delta();
        const bool isOver = look.lasts > 0 && entry.age >= look.lasts;
        if (isOver) End(entry.name);
        if (entry.effect) entry.effect->SetPosition(Point(look.at).Position());
        const float wave = 0.5f - 0.5f * std::cos(2 * kPi * look.beats * entry.age);  // from 0 to 1 and back
        const float beat = 1 - look.flicker * wave;
        // The present look lies over those before it.
        wash = wash.Under(look.dark, look.bright, look.amount * entry.share * beat, look.glow);
    }
    std::erase_if(shown, [](const Shown& entry) { return entry.isEnding && entry.share <= 0; });
    Paint(wash);
}

void Figure::Paint(const Wash& wash) {
    constexpr bool kWithInactive = true;
    Object().EachBelow(Solids::DescribedType(), kWithInactive,
                       [&](Component& solids) { static_cast<Solids&>(solids).SetWash(wash); });
}

}  // namespace engine
