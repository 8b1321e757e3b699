#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "loading/transition_action_delegate.h"

namespace Orvale {

// Covers the whole screen during a load: the cover fades in, an action runs behind it, and the cover fades
// away. The cover also serves as the title screen, with the Play button.
//
// This class could also show pictures at the start ("splash"), a story in pictures, and a pause. The game
// uses none of the three: the template Prefab/System/Loading has no pictures for them.
class TransitionManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<TransitionManager>& instance();  // null in tests that don't load the scene Boot

    // Covers the screen and then runs the action. Without `fadeOutFirst` the action begins at once, without
    // the fade to the cover.
    void DoAction(TransitionActionDelegate* action, bool fadeOutFirst);
    // Covers the screen in the same way, but then loads a scene instead of running an action.
    void LoadScene(std::string sceneToLoad, bool fadeOutFirst);
    void ShowStory(std::string ThenLoadThisScene);  // shows the story in pictures, if there is one
    // Whether an action waits or runs, or the cover fades in or out.
    bool IsBusy() const { return actionDelegate || fadeOutScene || fadeInScene; }

    // The picture on the cover. Without a picture the cover is black.
    void SetupDefaultFadingTexture(const engine::Ref<engine::Picture>& sprite);
    void SetFadingColor(float r, float g, float b, float a);
    // Has no effect, because nothing reads the flag.
    void StopCheckCDNFadingTexture() { canChangeCDNTexture = false; }
    void OnBtnPlayClick();
    void OnBtnLanguageClick();
    void SetGamePaused();  // starts the pause of this class, which the game doesn't use

    engine::Ref<engine::Image> fadingTexture;  // the cover
    engine::Ref<engine::SceneObject> BtnPlay;
    std::function<void()> PauseMenu;  // called in each frame of a pause; if it is absent, PauseTexture shows

private:
    using Pictures = std::vector<engine::Ref<engine::Picture>>;
    enum class Show { Nothing, Splash, Story };
    enum class Slide { FadingIn, Waiting, FadingOut, Over };  // what the picture at the start does

    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    engine::Routine<> PlayAtOnce();  // presses Play for new players

    enum class FadeTo { Clear, Covered };
    // Changes the cover's alpha by the step of one frame, and returns the new alpha. `highest` limits it on
    // the way to Covered.
    float Fade(FadeTo goal, float highest = 1);
    void SetAlpha(float alpha);
    void UpdateSlides();          // runs in each frame while the pictures show
    void StartSlides(Show what);  // begins with the first picture
    void ShowSlide();             // shows the picture with the number `ssIndex`
    void EndSlides();             // goes on with the story, or loads NextScene
    const Pictures& Slides() const {
        return showing == Show::Splash ? SplashScreenContents : ClickThroughStory;
    }
    engine::Ref<engine::Image> MakePicture(std::string name);
    void UpdatePause();

    engine::Ref<engine::CanvasGroup> imgBM3D;  // the title, which only shows on the picture of the first load
    engine::Ref<engine::SoundSource> tune;     // the title's music, which fades together with the cover
    float SplashScreenFadingTime = 1.5f;       // real seconds; a fade takes twice as long

    // ---- Settings for the pictures at the start
    bool SplashScreenOnLoad = true, StoryAfterSplash = true;  // which of the two sequences show
    bool CanSkipSplashWaiting = true;   // whether a touch or a key shows the next picture
    bool ClearSlpashOnEnd = true;       // whether the pictures are forgotten after they were shown
    bool TimedStory = false;            // whether the story goes on by itself, or waits for the player
    float SplashScreenWaitingTime = 3;  // seconds for each picture
    // The pictures at the start, what is behind each of them, and the pictures of the story.
    Pictures SplashScreenContents, CustomSplashScreenBackgrounds, ClickThroughStory;
    engine::Colour BackgroundColour = engine::Colour::Hex(0x000000);
    // Behind pictures without a background of their own, and during the pause.
    engine::Ref<engine::Picture> WhiteTexture, PauseTexture;
    std::string NextScene;            // the scene that LoadScene loads; empty for none
    bool DetectPauseRequest = false;  // whether the pause of this class can be used

    TransitionActionDelegate* actionDelegate = nullptr;  // the action that is due or running
    // The scene fades out while the cover fades in, and the other way round.
    bool fadeOutScene = false, fadeInScene = false;
    bool canChangeCDNTexture = true;  // see StopCheckCDNFadingTexture
    Show showing = Show::Nothing;
    Slide slide = Slide::Over;
    std::size_t ssIndex = 0;  // the place of the present picture in Slides()
    float waitCounter = 0;    // seconds since the picture has fully appeared
    bool touched = false;     // a touch has begun in this frame
    bool gamePaused = false;
    // These widgets show the background, the present picture of Slides(), and PauseTexture.
    engine::Ref<engine::Image> ssBackground, ssLogo, pauseTexture;
};

}  // namespace Orvale
