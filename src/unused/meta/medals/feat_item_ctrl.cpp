#include "unused/meta/medals/feat_item_ctrl.h"

#include "unused/meta/medals/medal_system_helper.h"

namespace Orvale {

DESCRIBE(FeatItemCtrl, _active, _inProgress, _unacquired, _highlight, _notice, _fill, _highlightSlider,
         _progressIcon, _unacquiredIcon, OnClick)

void FeatItemCtrl::ShowFeat(const FeatRecord& feat, const std::string& icon, bool isTierActive) {
    _feat = feat;
    Refresh(isTierActive);
    const auto progress = static_cast<float>(MedalSystemHelper::Instance()->GetFeatProgress(feat.id));
    const float share = isTierActive || feat.counter <= 0 ? 1 : progress / feat.counter;
    _fill->SetAmount(share);
    _highlightSlider->SetValueSilently(share);
    _progressIcon->SetSpriteName(icon);
    _unacquiredIcon->SetSpriteName(icon);
}

void FeatItemCtrl::Refresh(bool isTierActive) {
    const MedalSystemHelper& medals = *MedalSystemHelper::Instance();
    const int progress = medals.GetFeatProgress(_feat.id);
    const bool isBegun = progress >= 1 && progress < _feat.counter && !isTierActive;
    _active->SetActive(isTierActive);
    _inProgress->SetActive(true);
    _unacquired->SetActive(!isTierActive);
    _highlight->SetActive(isBegun ||
                          (progress == 0 && medals.GetFeatGoText(_feat.questType, _feat.objectId) == "GO"));
    _notice->SetActive(medals.IsNotiFeat(_feat.id));
}

}  // namespace Orvale
