#include "ui/parts/item_star_ctrl.h"

namespace Orvale {

DESCRIBE(StarAnimCtrl, _shadow, _icon, _fx)
DESCRIBE(ItemStarCtrl, _starLayoutAboveThreeHolder, _starLayoutUnderThreeHolder, _lsStars, _aloneStar,
         _starCount)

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

void StarAnimCtrl::Flash(float delay) {
    Sparkle();
    _flashingSq = engine::Sequence(*this)
                      .AppendWait(delay)
                      .Append(_icon->FadeTo(0.5f, 1))
                      .AppendWait(0.25f)
                      .Append(_icon->FadeTo(1, 1))
                      .AppendWait(5)
                      .AppendCall([this] { Sparkle(); })
                      .Play()
                      .Loops(-1);
}

void StarAnimCtrl::Sparkle() {
    _fx->SetActive(false);
    _fx->SetActive(true);
}

void ItemStarCtrl::SetupStar(int level) {
    const bool isMany = level > 3;
    Object().SetActive(level > 0);
    _starCount->SetText("x{0}", level);
    _starLayoutUnderThreeHolder->SetActive(!isMany);
    _starLayoutAboveThreeHolder->SetActive(isMany);
    if (isMany) return _aloneStar->Init(0);
    for (int k = 0; k < static_cast<int>(_lsStars.size()); ++k) {
        _lsStars[k]->Object().SetActive(k < level);
        if (k < level) _lsStars[k]->Init(0.1f * static_cast<float>(k));
    }
}

}  // namespace Orvale
