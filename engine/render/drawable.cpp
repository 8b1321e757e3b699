#include "engine/render/drawable.h"

#include "engine/core/per_run.h"
#include "engine/render/shot.h"

namespace engine {

DESCRIBE(Drawable, order)

namespace {
PerRun<std::vector<Drawable*>> active;
}

const std::vector<Drawable*>& Drawable::All() { return *active; }

bool Drawable::IsSeenBy(const Shot& shot) const { return shot.layers.Contains(Object().Layer()); }

void Drawable::OnEnable() {
    active->push_back(this);
    OnShow();
}

void Drawable::OnDisable() {
    std::erase(*active, this);
    OnHide();
}

}  // namespace engine
