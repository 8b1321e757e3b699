#include "zombies/body/vanishing.h"

#include "engine/core/time.h"
#include "engine/render/material.h"
#include "engine/render/solids.h"

namespace Orvale {

void Vanishing::Begin(float lies, float dissolves) {
    stage = Stage::Lies;
    counter = lies;
    timedissolve = dissolves;
}

void Vanishing::Reset(engine::SceneObject& thing) {
    if (std::exchange(stage, Stage::Stays) >= Stage::Dissolves) Show(thing, 0);
}

Vanishing::Stage Vanishing::Advance(engine::SceneObject& thing) {
    if (stage == Stage::Stays || stage == Stage::Gone) return stage;
    counter -= engine::Time::Delta();
    if (stage == Stage::Dissolves) Show(thing, counter > 0 ? 1 - counter / timedissolve : 1);
    if (counter > 0) return stage;
    counter = timedissolve;
    return stage = stage == Stage::Lies ? Stage::Dissolves : Stage::Gone;
}

void Vanishing::Show(engine::SceneObject& thing, float dissolved) {
    for (const auto& solids : thing.GetAllBelow<engine::Solids>(true)) solids->OwnMaterial().Set("_DissolveThreshold", dissolved);
}

}  // namespace Orvale
