#include "ui/parts/item_star_ctrl.h"

namespace Orvale {

DESCRIBE(StarAnimCtrl, _shadow, _icon, _fx)
DESCRIBE(ItemStarCtrl, _starLayoutAboveThreeHolder, _starLayoutUnderThreeHolder, _lsStars, _aloneStar,
         _starCount)

// The star starts at twice its size, and then drops into its place.
void StarAnimCtrl::Init(float delay) {
    constexpr float kAppear = 0.75f;  // seconds
    Reset();
    _icon->Object().SetLocalScale(engine::Vec3::One() * 2);
    _icon->SetAlpha(0.5f);
    _newSq = engine::Sequence(*this)
                 .AppendWait(delay)
                 .Append(engine::Tween::Scale(_icon->Object(), engine::Vec3::One(), kAppear)
                             .Ease(engine::Ease::OutBack))
                 .Join(_icon->FadeTo(1, kAppear))
                 .AppendCall([this, delay] { Flash(delay); })
                 .Play();
}

void StarAnimCtrl::Reset() {
    _newSq.Kill();
    _flashingSq.Kill();
    _icon->Object().SetLocalScale(engine::Vec3::One());
    _icon->SetAlpha(1);
    _fx->SetActive(false);
}

// The star sparkles and then fades and brightens once, again and again, with a pause of 5 seconds.
// `delay` is that of Init, so several stars fade one after the other.
void StarAnimCtrl::Flash(float delay) {
    constexpr float kDimmed = 0.5f, kFadeSeconds = 1, kPauseSeconds = 5;
    Sparkle();
    _flashingSq = engine::Sequence(*this)
                      .AppendWait(delay)
                      .Append(_icon->FadeTo(kDimmed, kFadeSeconds))
                      .AppendWait(0.25f)
                      .Append(_icon->FadeTo(1, kFadeSeconds))
                      .AppendWait(kPauseSeconds)
                      .AppendCall([this] { Sparkle(); })
                      .Play()
                      .Loops(-1);
}

// Switching the effect off and on plays it again.
void StarAnimCtrl::Sparkle() {
    _fx->SetActive(false);
    _fx->SetActive(true);
}

void ItemStarCtrl::SetupStar(int level) {
    constexpr float kDelayOfNextStar = 0.1f;  // seconds
    const bool isMany = level > 3;
    Object().SetActive(level > 0);
    _starCount->SetText("x{0}", level);
    _starLayoutUnderThreeHolder->SetActive(!isMany);
    _starLayoutAboveThreeHolder->SetActive(isMany);
    if (isMany) return _aloneStar->Init(/*delay=*/0);
    for (int k = 0; k < static_cast<int>(_lsStars.size()); ++k) {
        _lsStars[k]->Object().SetActive(k < level);
        if (k < level) _lsStars[k]->Init(kDelayOfNextStar * static_cast<float>(k));
    }
}

}  // namespace Orvale
