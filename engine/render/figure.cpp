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
    auto one = std::ranges::find(shown, name, &Shown::name);
    if (one == shown.end()) {
        const Ref<FigureLook> look = Assets::Load<FigureLook>("Looks/" + name);
        if (!look) throw Error("there is no look \"" + name + "\"");
        one = std::ranges::upper_bound(shown, look->order, {},
                                       [](const Shown& other) { return other.look->order; });
        one = shown.insert(one, {name, look});
    }
    one->age = 0;
    one->isEnding = false;
    if (one->look->effect && !one->effect) StartEffect(*one);
}

// It follows its point without being a child, so that a figure can go back to its pool at any time.
void Figure::StartEffect(Shown& one) {
    const Ref<Effect> effect = Effect::Play(one.look->effect, Point(one.look->at).Position());
    effect->SetSize(Object().Scale().y);
    one.effect = effect->Object();
}

void Figure::End(const std::string& name) {
    const auto one = std::ranges::find(shown, name, &Shown::name);
    if (one == shown.end()) return;
    one->isEnding = true;
    if (const Ref<SceneObject> effect = std::exchange(one->effect, {})) effect->Get<Effect>()->Finish();
}

void Figure::EndAll() {
    if (shown.empty()) return;
    for (const Shown& one : shown) End(one.name);
    shown.clear();
    Paint({});
}

bool Figure::Shows(const std::string& name) const {
    const auto one = std::ranges::find(shown, name, &Shown::name);
    return one != shown.end() && !one->isEnding;
}

void Figure::OnLateFrame() {
    if (shown.empty()) return;
    Wash wash;
    for (Shown& one : shown) {
        const FigureLook& look = *one.look;
        const float fade = one.isEnding ? look.fadeOut : look.fadeIn;
        one.share = MoveTowards(one.share, one.isEnding ? 0 : 1, fade > 0 ? Time::Delta() / fade : 1);
        one.age += Time::Delta();
        if (look.lasts > 0 && one.age >= look.lasts) End(one.name);
        if (one.effect) one.effect->SetPosition(Point(look.at).Position());
        const float beat = 1 - look.flicker * (0.5f - 0.5f * std::cos(2 * kPi * look.beats * one.age));
        wash = wash.Under(look.dark, look.bright, look.amount * one.share * beat, look.glow);
    }
    std::erase_if(shown, [](const Shown& one) { return one.isEnding && one.share <= 0; });
    Paint(wash);
}

void Figure::Paint(const Wash& wash) {
    Object().EachBelow(Solids::DescribedType(), true,
                       [&](Component& solids) { static_cast<Solids&>(solids).SetWash(wash); });
}

}  // namespace engine
