#include "ui/parts/my_progress_bar.h"

#include <algorithm>
#include <array>

namespace Orvale {

DESCRIBE(MyProgressBar, UseCustomOrder, back, fore, behit, thumb, target, bonus, fix_value, SetValue, Begin)

void MyProgressBar::OnCreate() {
    if (!target) return;
    if (behit) behit->SetColour(engine::Colour::White());
    if (UseCustomOrder) SetOrder(/*targetOrder=*/2, /*foreOrder=*/1, /*backOrder=*/-2);
}

void MyProgressBar::SetOrder(int targetOrder, int foreOrder, int backOrder) {
    using Layer = std::pair<int, engine::Ref<engine::Image>>;
    std::array layers{Layer{backOrder, back}, Layer{foreOrder, fore}, Layer{targetOrder, bonus},
                      Layer{targetOrder, target}};
    std::ranges::stable_sort(layers, {}, &Layer::first);
    int place = 0;  // only images directly below this object are sorted
    for (const auto& [order, image] : layers) {
        if (!image || image->Object().Parent() != &Object()) continue;
        image->Object().SetPlaceAmongSiblings(place);
        ++place;
    }
}

// With a `bonus`, the main image only shows the value up to `fix_value`. The bonus lies behind it, shows the
// whole value, and so is visible only above `fix_value`.
void MyProgressBar::SetValue(float next) {
    value = engine::Clamp01(next);
    if (bonus) bonus->SetAmount(next);
    if (target)
        target->SetAmount(bonus ? std::min(next, fix_value) : next);
    else
        fore->Object().SetLocalScale({value, 1, 1});
    if (thumb) thumb->Box().SetAnchor({{value, 0.5f}, {value, 0.5f}});
}

}  // namespace Orvale
