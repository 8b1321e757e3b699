#pragma once

#include <string>

#include "engine/render/video_player.h"
#include "meta/cards/screens/card_ui.h"
#include "ui/parts/download.h"
#include "ui/view.h"

namespace Orvale {

// Plays a preview video, which is a small scene with figures. Its bundle is downloaded first if the device
// doesn't have it yet.
class VideoPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsPlaying() const { return videoPlayer->IsPlaying(); }

protected:
    // `source` is the name of both the bundle and the video in it. If it is empty, there is no video, and the
    // panel only shows the texts.
    void Begin(const std::string& source);

private:
    engine::Routine<> Play(std::string source);

    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Image> rawImage;
    engine::Ref<engine::VideoPlayer> videoPlayer;
    engine::Ref<Download> download;
};

class CardVideoPanel : public VideoPanel {
    DESCRIBED(VideoPanel)
public:
    void ShowVideo(int cardId);

private:
    engine::Ref<CardUI> cardUI;
    engine::Ref<engine::Label> cardDes;
};

class GunSkinVideoPanel : public VideoPanel {
    DESCRIBED(VideoPanel)
public:
    void ShowVideo(const std::string& skin);  // "AK47_2" is skin 2 of the gun AK47

private:
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> txtName, Des;
};

// The popup with the preview video of a card or of a gun's skin.
class VideoView : public View {
    DESCRIBED(View)
public:
    enum class MyType { Card, GunSkin };

    // `data` is the id of the card, or the name of the skin such as "AK47_2".
    static void Open(MyType type, std::string data, std::string title);
    void SetUpVideo(MyType type, std::string data, std::string title);  // for Open; shows nothing yet

private:
    void PreRender() override;
    void OnDisable() override;
    void Close();
    // For the button, which can't call "Close": the popup around this view has a function of that name.
    void OnCloseClick();

    MyType myType = MyType::Card;
    std::string data, title;
    engine::Ref<CardVideoPanel> cardVideoPanel;
    engine::Ref<GunSkinVideoPanel> gunSkinVideoPanel;
    engine::Ref<engine::Label> titleText;
};

}  // namespace Orvale
