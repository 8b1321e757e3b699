#include "unused/meta/medals/medal_detail_crtl.h"

#include "ui/tween_util.h"

namespace Orvale {

DESCRIBE(MedalDetailCrtl, _lbName)

void MedalDetailCrtl::ShowMedalInfo(const MedalRecord& medal) {
    titleEffect.Kill();
    _lbName->SetText(medal.name);
    StartRoutine(CheckActiveEffect());
}

void MedalDetailCrtl::PlayTitleEffect() {
    constexpr int kLettersPerSecond = 40;
    titleEffect = TweenUtil::TweenText(*_lbName, _lbName->Text(), kLettersPerSecond);
}

engine::Routine<> MedalDetailCrtl::CheckActiveEffect() {
    isShowEffect = true;
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    isShowEffect = false;
}

}  // namespace Orvale
