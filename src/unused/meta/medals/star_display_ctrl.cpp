/*
 * Builds ten stars from two templates, one of which holds a tech slot, and then covers or lights
 * them by level. Init has to come first, as RefreshAtLevel only goes through the stars it made.
 */
#include "unused/meta/medals/star_display_ctrl.h"

#include "core/is_one_of.h"
#include "unused/meta/guns/tech_inventory_view.h"

namespace Orvale {

DESCRIBE(StarDisplayItemCtrl, _lbLevel, _cover, _effect)
DESCRIBE(StarDisplayCtrl, _starRoot, _normalStar, _specialStar)

void StarDisplayItemCtrl::Init(int level) {
    _level = level;
    _lbLevel->SetText(level);
}

void StarDisplayItemCtrl::SetActiveAtLevel(int level) {
    // A star lights up at its own level: at level 3, stars 1 to 3 show the effect and 4 to 10 the
    // cover.
    _cover->SetActive(_level > level);
    _effect->SetActive(_level <= level);
}

void StarDisplayCtrl::Init() {
    if (!_stars.empty()) return;  // what they were copied from is gone
    for (int level = 1; level <= 10; ++level) {
        const bool hasSlot = IsOneOf(level, TechSlotDisplay::STARS_PROMOTE_HAVE_SLOT);
        const auto star =
            engine::SceneObject::Clone((hasSlot ? _specialStar : _normalStar)->Object(), _starRoot.Get());
        _stars.push_back(star->Get<StarDisplayItemCtrl>());
        _stars.back()->Init(level);
        if (!hasSlot) continue;
        // Slots are numbered from 1 in order of level, counting only the stars that have one.
        const int id = static_cast<int>(_techSlots.size()) + 1;
        _techSlots[id] = star->Find<TechSlotDisplay>("Star/techslot");
        _techSlots[id]->Init(id, level);
    }
    _normalStar->Object().Destroy();
    _specialStar->Object().Destroy();
}

void StarDisplayCtrl::RefreshAtLevel(int, int level) {
    for (const auto& star : _stars) star->SetActiveAtLevel(level);
}

}  // namespace Orvale
