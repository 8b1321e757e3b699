#include "engine/services/service_panel.h"

#include <cmath>

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/template.h"

namespace engine {

DESCRIBE(ServicePanel, room, btnClose, Answer)
DESCRIBE(ServiceList, title, rows)
DESCRIBE(AdPage, pictures, txtTime, bar, rewardText, waitText)

namespace {
PerRun<std::vector<const ServicePanel*>> openPanels;  // the last panel is in front of the others
}

// ---- The panel

Ref<ServicePanel> ServicePanel::Open(std::string_view page, std::function<void(int)> onAnswer) {
    const Ref<SceneObject> object = Template::Named("UI/Services/Panel")->Clone();
    object->Persist();  // the panel stays open when the game loads another scene
    const auto panel = object->Get<ServicePanel>();
    panel->page = Template::Named(page)->Clone(panel->room.Get());
    panel->onAnswer = std::move(onAnswer);
    return panel;
}

bool ServicePanel::IsAnyOpen() { return !openPanels->empty(); }

void ServicePanel::OnCreate() {
    openPanels->push_back(this);
    Input::isBackTaken = true;
}

// The game gets the back key again when the panel is destroyed, at the end of the frame. If it got the key
// earlier, the press that closes the panel would also close a screen of the game.
void ServicePanel::OnDestroy() {
    std::erase(*openPanels, this);
    Input::isBackTaken = IsAnyOpen();
}

// "Escape" is also the name of a phone's back key.
void ServicePanel::OnFrame() {
    const bool isInFront = openPanels->back() == this;
    if (isInFront && btnClose->Object().IsActive() && Input::KeyPressed("Escape")) Answer(kClosed);
}

void ServicePanel::SetClosable(bool isClosable) { btnClose->SetActive(isClosable); }

// The panel goes before `onAnswer` is called, because `onAnswer` may open a screen at once.
void ServicePanel::Answer(int value) {
    if (std::exchange(isOver, true)) return;
    Object().SetActive(false);
    Object().Destroy();
    const auto answer = std::exchange(onAnswer, {});
    if (answer) answer(value);
}

// ---- Pages

void ServiceList::Open(std::string_view title, const std::vector<std::string>& lines) {
    const auto list = ServicePanel::Open("UI/Services/List")->Page()->GetBelow<ServiceList>();
    list->title->SetText(title);
    list->rows.Show(lines, [](Label& row, const std::string& line) { row.SetText(line); });
}

void AdPage::Open(int picture, bool isRewarded, float seconds, bool waits, std::function<void(bool)> onEnd) {
    const auto panel = ServicePanel::Open(
        "UI/Services/Ad", [onEnd = std::move(onEnd)](int answer) { onEnd(answer == kWhole); });
    const auto page = panel->Page()->GetBelow<AdPage>();
    page->panel = panel;
    page->isRewarded = isRewarded;
    page->waits = waits;
    page->seconds = seconds;
    page->start = Time::RealNow();
    const int shown = picture % static_cast<int>(page->pictures.size());
    for (int i = 0; i < std::ssize(page->pictures); ++i) page->pictures[i]->SetActive(i == shown);
    panel->SetClosable(isRewarded);
    page->ShowTime(seconds);
}

void AdPage::ShowTime(float secondsLeft) {
    bar->SetAmount(1 - secondsLeft / seconds);
    txtTime->SetActive(secondsLeft > 0);
    txtTime->SetTextId(isRewarded ? rewardText : waitText, static_cast<int>(std::ceil(secondsLeft)));
}

void AdPage::OnFrame() {
    if (!panel) return;
    const float secondsLeft = std::max(seconds - (Time::RealNow() - start), 0.0f);
    ShowTime(secondsLeft);
    if (secondsLeft > 0) return;
    if (!waits) return panel->Answer(kWhole);
    panel->SetClosable(true);
}

}  // namespace engine
