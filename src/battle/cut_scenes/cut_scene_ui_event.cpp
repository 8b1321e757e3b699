#include "battle/cut_scenes/cut_scene_ui_event.h"

#include "battle/cut_scenes/cut_scene_manager.h"
#include "engine/scene/template.h"
#include "game/game_hub.h"
#include "ui/parts/texts/text_typer.h"

namespace Orvale {

DESCRIBE(CutSceneUIEvent, Black, Skipbtn, txtSkip, Transparent, Discription, SkipCutScene)
DESCRIBE(CutSceneUIController)

void CutSceneUIEvent::Init() {
    // In a squad raid only the text of the skip button is hidden. The button itself still works.
    txtSkip->SetActive(GameHub::instance()->missiontype() != MissionType::RaidBoss);
    Transparent->SetActive(false);
}

void CutSceneUIEvent::ShowBlackBorder() {
    for (engine::SceneObject* part : {&Object(), Black.Get(), Skipbtn.Get()}) part->SetActive(true);
    Discription->SetActive(false);
}

// The box gets the width of the whole text first. So the letters appear at their final places, and don't move
// while the text grows.
void CutSceneUIEvent::SetCutSceneDes(const std::string& text) {
    constexpr float kWidest = 1800;  // pixels
    constexpr float kLettersASecond = 20;
    Discription->SetActive(true);
    Discription->SetText(text);
    Discription->Box().SetWidth(Discription->ContentSize(kWidest).x);
    Discription->Object().GetOrAdd<TextTyper>()->StartTyper(text, kLettersASecond);
}

void CutSceneUIEvent::SkipCutScene() { CutSceneManager::instance()->CutSceneDone(); }

void CutSceneUIEvent::HideCutSceneUI() {
    tweenalpha.Kill();
    Transparent->SetActive(false);
    for (engine::SceneObject* part : {&Object(), Black.Get(), Skipbtn.Get()}) part->SetActive(false);
}

// Makes the picture black, and not transparent: `Transparent` is the black picture of the fade.
void CutSceneUIEvent::StartTransparent() {
    if (CutSceneManager::isPlayingCutScene()) OpenTransparent(0, 1, /*forward=*/true);
}

void CutSceneUIEvent::OpenTransparent(float from, float to, bool forward) {
    if (!Transparent) return;
    isforward = forward;
    const auto show = [=, this](float t) {
        Transparent->SetAlpha(engine::Lerp(from, to, forward ? t : 1 - t));
    };
    Transparent->SetActive(true);
    show(0);
    tweenalpha.Kill();
    tweenalpha = engine::Tween::Run(*this, 1, show)
                     .Ease(forward ? engine::Ease::InQuad : engine::Ease::OutQuad)
                     .OnEnd([this] { TransparentDone(); });
}

void CutSceneUIEvent::TransparentDone() {
    if (isforward)
        OpenTransparent(0, 1, /*forward=*/false);
    else
        Transparent->SetActive(false);
}

engine::Ref<engine::SceneObject> CutSceneUIController::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    cutsceneUIEvent = guiObject->Get<CutSceneUIEvent>();
    cutsceneUIEvent->Init();
    return GuiController::Init();
}

}  // namespace Orvale
