#pragma once

#include <string>

#include "engine/render/video_player.h"
#include "meta/cards/screens/card_ui.h"
#include "ui/parts/download.h"
#include "ui/view.h"

namespace Orvale {

// Fetches a video's bundle when the device lacks it, and plays the clip of the same name.
class VideoPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsPlaying() const { return videoPlayer->IsPlaying(); }

protected:
    void Begin(const std::string& source);  // empty: there is no video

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
    void ShowVideo(const std::string& skin);  // "AK47_2"

private:
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> txtName, Des;
};

// Shows what a card or a gun's skin does.
class VideoView : public View {
    DESCRIBED(View)
public:
    enum class MyType { Card, GunSkin };

    static void Open(MyType type, std::string data, std::string title);
    void SetUpVideo(MyType type, std::string data, std::string title);

private:
    void PreRender() override;
    void OnDisable() override;
    void Close();
    void OnCloseClick();  // as a handler, "Close" would be the popup's own

    MyType myType = MyType::Card;
    std::string data, title;
    engine::Ref<CardVideoPanel> cardVideoPanel;
    engine::Ref<GunSkinVideoPanel> gunSkinVideoPanel;
    engine::Ref<engine::Label> titleText;
};

}  // namespace Orvale
