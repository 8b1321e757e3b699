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
PerRun<std::vector<const ServicePanel*>> openPanels;  // the last one lies in front
}

// ---- The panel

Ref<ServicePanel> ServicePanel::Open(std::string_view page, std::function<void(int)> onAnswer) {
    const Ref<SceneObject> made = Template::Named("UI/Services/Panel")->Clone();
    made->Persist();
    const auto panel = made->Get<ServicePanel>();
    panel->page = Template::Named(page)->Clone(panel->room.Get());
    panel->onAnswer = std::move(onAnswer);
    return panel;
}

bool ServicePanel::IsAnyOpen() { return !openPanels->empty(); }

void ServicePanel::OnCreate() {
    openPanels->push_back(this);
    Input::isBackTaken = true;
}

// Only at the end of the frame, or the key that closes it would close a screen of the game as well.
void ServicePanel::OnDestroy() {
    std::erase(*openPanels, this);
    Input::isBackTaken = IsAnyOpen();
}

void ServicePanel::OnFrame() {
    const bool isInFront = openPanels->back() == this;
    if (isInFront && btnClose->Object().IsActive() && Input::KeyPressed("Escape")) Answer(kClosed);
}

void ServicePanel::SetClosable(bool isClosable) { btnClose->SetActive(isClosable); }

// What it brings about may open a screen at once, so the panel has to be gone by then.
void ServicePanel::Answer(int value) {
    if (std::exchange(isOver, true)) return;
    Object().SetActive(false);
    Object().Destroy();
    if (const auto answer = std::exchange(onAnswer, {})) answer(value);
}

// ---- Its pages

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

void AdPage::ShowTime(float left) {
    bar->SetAmount(1 - left / seconds);
    txtTime->SetActive(left > 0);
    txtTime->SetTextId(isRewarded ? rewardText : waitText, static_cast<int>(std::ceil(left)));
}

void AdPage::OnFrame() {
    if (!panel) return;
    const float left = std::max(seconds - (Time::RealNow() - start), 0.0f);
    ShowTime(left);
    if (left > 0) return;
    if (!waits) return panel->Answer(kWhole);
    panel->SetClosable(true);
}

}  // namespace engine
