/*
 * Puts one full-screen ad over the game and reports once whether it ran for its full time. Show
 * fills a fresh clone, OnFrame redraws it from real time, and the close button, the back key or
 * the end of the time leads to End. A filled onEnd marks the ad as still open.
 */
#include "services/ads/house_ad.h"

#include <cmath>

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "game/helpers/game_text.h"

namespace Orvale {

DESCRIBE(HouseAd, pictures, txtTime, btnClose, bar, OnCloseClick)

using engine::Input;

namespace {
constexpr int kRewardInText = 31200, kCloseText = 31201;
engine::PerRun<int> adsShown;
}  // namespace

void HouseAd::Show(const engine::Ads::Showing& showing, std::function<void(bool)> onEnd) {
    const auto ad = engine::Template::Named("UI/HouseAd/HouseAd")->Clone();
    ad->Persist();
    HouseAd& self = *ad->Get<HouseAd>();
    self.showing = showing;
    self.onEnd = std::move(onEnd);
    self.start = engine::Time::RealNow();
    // All house ads share this counter, so the pictures take turns: with three of them, 0, 1, 2,
    // then 0 again.
    const int picture = (*adsShown)++ % static_cast<int>(self.pictures.size());
    for (int i = 0; i < std::ssize(self.pictures); ++i) self.pictures[i]->SetActive(i == picture);
    *Input::isBackTaken = true;
    self.OnFrame();
}

void HouseAd::OnFrame() {
    if (!onEnd) return;
    const float left = showing.seconds - (engine::Time::RealNow() - start);
    const bool isRewarded = showing.kind == engine::Ads::Kind::Rewarded;
    bar->SetAmount(1 - left / showing.seconds);
    // A rewarded ad can be closed from the start, but OnCloseClick reports false until its full
    // time has passed.
    btnClose->SetActive(isRewarded || left <= 0);
    left > 0 ? txtTime->SetText(DUtil::ParseString(isRewarded ? kRewardInText : kCloseText,
                                                   static_cast<int>(std::ceil(left))))
             : txtTime->SetText("");
    if (btnClose->Object().IsActive() && Input::KeyPressed("Escape")) return OnCloseClick();
    if (left <= 0 && !showing.waitsToBeClosed) End(true);
}

void HouseAd::OnCloseClick() { End(engine::Time::RealNow() - start >= showing.seconds); }

// What it pays may open a screen at once, so the ad has to be gone by then.
void HouseAd::End(bool isWhole) {
    // Emptying onEnd first makes a second End do nothing, and tells OnFrame and OnDestroy that the
    // ad is over.
    const auto answer = std::exchange(onEnd, {});
    if (!answer) return;
    *Input::isBackTaken = false;
    Object().SetActive(false);
    Object().Destroy();
    answer(isWhole);
}

void HouseAd::OnDestroy() {
    // Reached with onEnd set only if the ad is destroyed without End; the back key would otherwise
    // stay taken.
    if (onEnd) *Input::isBackTaken = false;
}

}  // namespace Orvale
