#include "loading/transition_manager.h"

#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "loading/loading_manager.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(TransitionManager, fadingTexture, imgBM3D, tune, BtnPlay, SplashScreenOnLoad, SplashScreenContents,
         CustomSplashScreenBackgrounds, BackgroundColour, WhiteTexture, SplashScreenFadingTime,
         SplashScreenWaitingTime, CanSkipSplashWaiting, ClearSlpashOnEnd, StoryAfterSplash, ClickThroughStory,
         TimedStory, NextScene, DetectPauseRequest, PauseTexture, OnBtnPlayClick, OnBtnLanguageClick)

namespace {

using engine::Colour, engine::Input;

// The cover's alpha between two pictures at the start, and during a pause.
constexpr float kBetweenSlides = 0.5f, kBehindPause = 0.25f;
engine::Ref<TransitionManager> transitionManager;

}  // namespace

const engine::Ref<TransitionManager>& TransitionManager::instance() { return transitionManager; }

void TransitionManager::OnCreate() {
    if (transitionManager) return Destroy();
    transitionManager = this;
    Object().Root().Persist();
}

void TransitionManager::OnSceneStart() {
    if (SplashScreenOnLoad)
        StartSlides(Show::Splash);
    else if (!NextScene.empty())
        LoadScene(NextScene, /*fadeOutFirst=*/false);
    else
        engine::log::Error("Next Scene is empty");
    const bool hasWonNothing = engine::SettingsStore::GetInt("highestMissionWonId") < 1;
    if (hasWonNothing) StartRoutine(PlayAtOnce());
}

// New players don't have to press Play: this routine does it for them as soon as the logos are over. If the
// save is damaged, a notice says so first, and the game waits until the player has closed it.
engine::Routine<> TransitionManager::PlayAtOnce() {
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    co_await engine::Until([this] {
        const bool areLogosOver = BtnPlay->IsActive() && fadingTexture->IsEnabled();
        return areLogosOver && !DMessageBox::instance()->IsMessageBoxShowing();
    });
    OnBtnPlayClick();
}

void TransitionManager::OnBtnLanguageClick() { DSystem::instance()->ChooseLangClick(); }

void TransitionManager::OnBtnPlayClick() {
    BtnPlay->SetActive(false);
    DSystem::instance()->SuperMenuPlay();  // begins the load of the map
}

// ---- The cover

void TransitionManager::SetupDefaultFadingTexture(const engine::Ref<engine::Picture>& sprite) {
    const float shade = sprite ? 1 : 0;  // white leaves the colours of the picture as they are
    fadingTexture->SetPicture(sprite);
    SetFadingColor(shade, shade, shade, fadingTexture->Colour().a);
    imgBM3D->SetActive(sprite && sprite == LoadingManager::instance()->sprite);
}

void TransitionManager::SetFadingColor(float r, float g, float b, float a) {
    fadingTexture->SetColour({r, g, b, a});
    SetAlpha(a);
}

void TransitionManager::SetAlpha(float alpha) {
    fadingTexture->SetAlpha(alpha);
    fadingTexture->SetSolid(alpha > 0);  // a visible cover keeps touches from what is behind it
    imgBM3D->SetAlpha(alpha);
    tune->SetVolume(alpha);
}

// Fades go on while the game is paused. Otherwise a pause in the first moment of a battle would leave the
// cover over the pause's screen.
float TransitionManager::Fade(FadeTo goal, float highest) {
    const float direction = goal == FadeTo::Covered ? 1 : -1;
    const float change = direction * TimeScaleManager::UnScaleDeltaTime() / (2 * SplashScreenFadingTime);
    const float alpha = std::max(fadingTexture->Colour().a + change, 0.0f);
    SetAlpha(goal == FadeTo::Covered ? std::min(alpha, highest) : alpha);
    return fadingTexture->Colour().a;
}

void TransitionManager::DoAction(TransitionActionDelegate* action, bool fadeOutFirst) {
    actionDelegate = action;
    LoadScene({}, fadeOutFirst);
}

// With `fadeOutFirst` this only starts the fade. OnFrame calls LoadScene again when the screen is covered.
// DoAction uses this function, too, with an empty scene.
void TransitionManager::LoadScene(std::string sceneToLoad, bool fadeOutFirst) {
    NextScene = std::move(sceneToLoad);
    fadeOutScene = fadeOutFirst;
    if (fadeOutFirst) return;
    if (!NextScene.empty()) {
        engine::log::Error("FHAutoIntro");  // only a mark in the log: nothing is wrong
        engine::Scenes::Load(NextScene);
    }
    fadeInScene = true;
    if (actionDelegate) actionDelegate->Begin();
}

void TransitionManager::OnFrame() {
    touched = !Input::Touches().empty() && Input::Touches().front().Began();
    if (showing != Show::Nothing) {
        UpdateSlides();
    } else if (fadeOutScene) {
        const bool isCovered = Fade(FadeTo::Covered) >= 1;
        if (isCovered) LoadScene(actionDelegate ? "" : NextScene, /*fadeOutFirst=*/false);
    } else if (actionDelegate) {
        if (actionDelegate->IsFinished()) std::exchange(actionDelegate, nullptr)->End();
    } else if (fadeInScene) {
        fadeInScene = Fade(FadeTo::Clear) > 0;
    }
    if (DetectPauseRequest) UpdatePause();
}

// ---- Pictures at the start. They are behind the cover, which fades away, waits and fades in for each of
// them.

void TransitionManager::ShowStory(std::string ThenLoadThisScene) {
    NextScene = std::move(ThenLoadThisScene);
    StartSlides(Show::Story);
}

void TransitionManager::StartSlides(Show what) {
    showing = what;
    ssIndex = 0;
    if (Slides().empty())
        showing = Show::Nothing;
    else
        ShowSlide();
}

// Makes an empty picture just behind the cover.
engine::Ref<engine::Image> TransitionManager::MakePicture(std::string name) {
    const auto object = engine::SceneObject::Create(std::move(name), fadingTexture->Object().Parent());
    object->SetPlaceAmongSiblings(fadingTexture->Object().PlaceAmongSiblings());
    return object->Add<engine::Image>();
}

void TransitionManager::ShowSlide() {
    if (!ssBackground) {
        ssBackground = MakePicture("Background texture");
        ssBackground->Box().SetAnchor(engine::Anchor::Fill());
        ssBackground->Box().SetSize({});
        ssLogo = MakePicture("Logo texture");
    }
    const bool isCustom = showing == Show::Splash && ssIndex < CustomSplashScreenBackgrounds.size();
    ssBackground->SetPicture(isCustom ? CustomSplashScreenBackgrounds[ssIndex] : WhiteTexture);
    ssBackground->SetColour(isCustom ? Colour::White() : BackgroundColour);
    ssLogo->SetPicture(Slides()[ssIndex]);
    slide = Slide::FadingIn;
    waitCounter = 0;
}

void TransitionManager::UpdateSlides() {
    if (slide == Slide::FadingIn) {
        const bool isClear = Fade(FadeTo::Clear) <= 0;
        if (isClear) slide = Slide::Waiting;
    } else if (slide == Slide::Waiting) {
        const bool isTimed = showing == Show::Splash || TimedStory;
        const bool hasPlayerReacted = touched || !Input::TypedText().empty() || Input::BackPressed();
        const bool isSkipped = hasPlayerReacted && (CanSkipSplashWaiting || !isTimed);
        waitCounter += TimeScaleManager::ScaleDeltaTime();
        if (isSkipped || (isTimed && waitCounter >= SplashScreenWaitingTime)) slide = Slide::FadingOut;
    } else if (slide == Slide::Over) {
        EndSlides();
    } else {  // Slide::FadingOut
        const bool isCovered = Fade(FadeTo::Covered, kBetweenSlides) >= kBetweenSlides;
        if (!isCovered) return;
        slide = Slide::Over;
        ++ssIndex;
        if (ssIndex < Slides().size()) ShowSlide();
    }
}

void TransitionManager::EndSlides() {
    if (showing == Show::Splash && StoryAfterSplash && !ClickThroughStory.empty())
        return ShowStory(NextScene);
    showing = Show::Nothing;
    ssBackground->Object().Destroy();
    ssLogo->Object().Destroy();
    if (ClearSlpashOnEnd) {
        SplashScreenContents.clear();
        CustomSplashScreenBackgrounds.clear();
    }
    LoadScene(NextScene, /*fadeOutFirst=*/false);
}

// ---- The pause of this class. Battles have another one, in PauseGameUI.

void TransitionManager::OnPause(bool paused) {
    if (paused && DetectPauseRequest) SetGamePaused();
}

void TransitionManager::SetGamePaused() {
    if (!pauseTexture && !PauseMenu) {
        pauseTexture = MakePicture("Pause texture");
        pauseTexture->SetPicture(PauseTexture);
    }
    SetAlpha(kBehindPause);
    TimeScaleManager::SetTimeScale(0);
    gamePaused = true;
}

void TransitionManager::UpdatePause() {
    if (!gamePaused) {
        if (Input::BackPressed() || Input::KeyPressed("Pause") || Input::KeyPressed("Menu")) SetGamePaused();
    } else if (Input::BackPressed() || touched) {
        SetAlpha(0);
        if (pauseTexture) pauseTexture->Object().Destroy();
        gamePaused = false;
        TimeScaleManager::ResumeTimeScale();
    } else if (PauseMenu) {
        PauseMenu();
    }
}

}  // namespace Orvale
