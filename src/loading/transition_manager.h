#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "loading/transition_action_delegate.h"

namespace Orvale {

// The cover over the whole screen: it fades in, lets an action run behind it and fades away. It also holds
// the start screen's Play button, and can show pictures at the start and a pause of its own.
class TransitionManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<TransitionManager>& instance();  // absent without the boot scene

    void DoAction(TransitionActionDelegate* action, bool fadeOutFirst);
    void LoadScene(std::string sceneToLoad, bool fadeOutFirst);  // empty: only the action
    void ShowStory(std::string ThenLoadThisScene);
    bool IsBusy() const { return actionDelegate || fadeOutScene || fadeInScene; }

    void SetupDefaultFadingTexture(const engine::Ref<engine::Picture>& sprite);  // absent: black
    void SetFadingColor(float r, float g, float b, float a);
    void StopCheckCDNFadingTexture() { canChangeCDNTexture = false; }
    void OnBtnPlayClick();
    void OnBtnLanguageClick();
    void SetGamePaused();

    engine::Ref<engine::Image> fadingTexture;
    engine::Ref<engine::SceneObject> BtnPlay;
    std::function<void()> PauseMenu;  // runs in each frame of the pause, in place of its picture

private:
    using Pictures = std::vector<engine::Ref<engine::Picture>>;
    enum class Show { Nothing, Splash, Story };
    enum class Slide { FadingIn, Waiting, FadingOut, Over };

    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    engine::Routine<> PlayAtOnce();

    float Fade(float direction, float most = 1);  // gives the new alpha
    void SetAlpha(float alpha);
    void UpdateSlides();
    void StartSlides(Show what);
    void ShowSlide();
    void EndSlides();
    const Pictures& Slides() const {
        return showing == Show::Splash ? SplashScreenContents : ClickThroughStory;
    }
    engine::Ref<engine::Image> MakePicture(std::string name);
    void UpdatePause();

    engine::Ref<engine::CanvasGroup> imgBM3D;  // on the picture of the first load
    engine::Ref<engine::SoundSource> tune;     // as loud as that is visible
    float SplashScreenFadingTime = 1.5f;       // half of a fade

    bool SplashScreenOnLoad = true, CanSkipSplashWaiting = true, ClearSlpashOnEnd = true;
    bool StoryAfterSplash = true, TimedStory = false;
    float SplashScreenWaitingTime = 3;
    Pictures SplashScreenContents, CustomSplashScreenBackgrounds, ClickThroughStory;
    engine::Colour BackgroundColour = engine::Colour::Hex(0x000000);
    engine::Ref<engine::Picture> WhiteTexture, PauseTexture;
    std::string NextScene;
    bool DetectPauseRequest = false;

    TransitionActionDelegate* actionDelegate = nullptr;
    bool fadeOutScene = false, fadeInScene = false, canChangeCDNTexture = true;
    Show showing = Show::Nothing;
    Slide slide = Slide::Over;
    std::size_t ssIndex = 0;
    float waitCounter = 0;
    bool touched = false, gamePaused = false;
    engine::Ref<engine::Image> ssBackground, ssLogo, pauseTexture;
};

}  // namespace Orvale
