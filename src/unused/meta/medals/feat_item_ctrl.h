#pragma once

#include "engine/ui/widgets.h"
#include "unused/config/tables/progress/config_medal.h"
#include "unused/ui/parts/d_image.h"

namespace Orvale {

// A feat of a tier, and how far it has come.
class FeatItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowFeat(const FeatRecord& feat, const std::string& icon, bool isTierActive);
    void Refresh(bool isTierActive);
    bool PlayEffect() { return false; }
    void OnClick() {}
    int Id() const { return _feat.id; }

private:
    engine::Ref<engine::SceneObject> _active, _inProgress, _unacquired, _highlight, _notice;
    engine::Ref<engine::Image> _fill;
    engine::Ref<engine::Slider> _highlightSlider;
    engine::Ref<DImage> _progressIcon, _unacquiredIcon;
    FeatRecord _feat;
};

}  // namespace Orvale
