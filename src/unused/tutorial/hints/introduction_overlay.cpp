/*
 * Leads through pages of text over a stopped battle. Begin collects the texts and stops the
 * battle, TweenDone brings the first page, and clicks then go through ShowNext to CompleteAllStep.
 * Whatever ends it, OnDisable clears the pages and releases the hold.
 */
#include "unused/tutorial/hints/introduction_overlay.h"

#include "game/helpers/game_text.h"
#include "unused/ui/parts/texts/tween_text_matrix.h"

namespace Orvale {

DESCRIBE(IntroductionOverlay, arrow, lbText, tweenText, cover, covercollider, OnClick)

namespace {
constexpr float kEnemySpeedUnderPages = 0.0001f;
}

bool IntroductionOverlay::Begin(const std::vector<SimpleTutorial>& tutorial) {
    std::vector<std::string> pages;
    for (const SimpleTutorial kind : tutorial)
        if (SimpleTutorialNode::dicTutorialText.contains(kind))
            pages.push_back(DUtil::GetString(SimpleTutorialNode::dicTutorialText.at(kind)));
    if (pages.empty()) return false;
    // Must come before the new pages are set: switching off leads to OnDisable, which empties
    // texts and resumes time.
    TutorialDone();  // with one that is under way
    texts = std::move(pages);
    curTextIndex = 0;
    covercollider->SetClick([this] { OnClick(); });
    Object().SetActive(true);
    SimpleTutorialNode::isShow = true;
    PauseAllZombie();
    hold.SetTimeScale(0);
    cover->SetActive(false);
    return true;
}

void IntroductionOverlay::PauseAllZombie() { hold.SlowEnemies(kEnemySpeedUnderPages); }

void IntroductionOverlay::TweenDone() {
    cover->SetActive(true);
    ShowNext();
}

void IntroductionOverlay::ShowNext() {
    completeText = false;
    lbText->SetText(texts[curTextIndex]);
    tweenText->OnComplete = [this] { CompleteText(); };
    tweenText->PlayEffText(true);
}

void IntroductionOverlay::OnClick() {
    if (!completeText) return tweenText->CompleteEff();
    ++curTextIndex < std::ssize(texts) ? ShowNext() : CompleteAllStep();
}

void IntroductionOverlay::OnDisable() {
    // isShow is shared, so an overlay without pages leaves it alone; it may stand for another one.
    if (!std::exchange(texts, {}).empty()) SimpleTutorialNode::isShow = false;
    ResumeAllZombie();
    hold.ResumeTime();
}

}  // namespace Orvale
