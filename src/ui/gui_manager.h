#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "core/singleton_mono.h"
#include "engine/core/tween.h"
#include "terms/mission_type.h"
#include "ui/framework/view_types.h"

namespace engine {
class Image;
class Picture;
class PictureAtlas;
class Template;
}  // namespace engine

namespace Orvale {

class BaseView;
class HintArrow;
class UIState;
class View;
struct CoreGameStateEvent;
struct GUIActionEvent;
struct OnUserDataChangeEvent;
struct SettingViewActionEvent;

// Opens and closes the game's screens. Each screen has a wrapper, whose type stands for the screen here
// (ui/screens/wrappers; docs/screens.md describes them):
//     GUIManager::instance()->ShowView<Popup_RatingView>();        // opens a popup
//     GUIManager::instance()->BackHandle(ViewLayerType::Topmost);  // closes the popup that is open
// Full screens are on the layer `Main`, popups on the layer `Topmost`. The older screens, such as the HUD of
// a battle, have another manager with nearly the same name: GuiManager.
class GUIManager : public SingletonMono<GUIManager>, public PimLibs::UI::IEventSender {
    DESCRIBED(SingletonMono)
public:
    using Type = engine::TypeInfo;
    using Action = std::function<void()>;
    using Sprite = engine::Ref<engine::Picture>;
    using Atlas = engine::Ref<engine::PictureAtlas>;

    GUIManager();
    ~GUIManager() override;

    static Orvale::UIState* UIState();  // null until the game has set its first CoreGameState

    // ---- Opening. To open a screen or a popup, use ShowView. It also hides the screen or popup below, and
    // lets a full screen grow out of its icon on the map. Show only does the opening, or nothing if `type` is
    // null.
    void ShowView(const Type& type, ViewParams parameters = {});
    template <class Wrapper>
    void ShowView(ViewParams parameters = {}) {
        ShowView(Wrapper::DescribedType(), std::move(parameters));
    }
    void Show(const Type* type, ShowType showType = ShowType::Push, ViewParams parameters = {});
    // Only for the few wrappers with a Hide of their own, such as the top bar. Does nothing for other
    // screens.
    void Hide(const Type* type, Action onHidden = {});
    void SetActivePersistent(const Type& type, bool active);       // shows or hides a top bar
    void RefreshView(const Type& type);                            // shows the screen anew, if it is visible
    void ShowPopupRating();                                        // asks the player to rate the game
    void HidePopupRating() { BackInner(ViewLayerType::Topmost); }  // closes the top popup, whichever it is

    // ---- What is open
    static ViewLayerType GetViewLayerType(const Type* type);  // None if `type` is no wrapper
    bool IsCurrentView(const Type& type) const;  // whether the view is on top of its layer and switched on
    template <class Wrapper>
    bool IsCurrentView() const {
        return IsCurrentView(Wrapper::DescribedType());
    }
    bool IsLastestView(const Type& type) const;  // whether the view is on top of its layer, even if hidden
    engine::Ref<View> GetCurrentView() const;    // the full screen on top (not its wrapper), or null
    static bool HasPopup();
    static bool IsHUBActive();  // whether the top bar exists ("hub" is the top bar here, not the HUD)
    static const Type& GetViewTypeByMissionMode(MissionType mode);  // the screen that starts these missions

    // ---- Closing. There are three steps, each of which calls the next:
    // 1. BackHandle is what close buttons and the back key call. It may refuse, or ask the player first.
    // 2. BackInner closes the newest view of the layer, and shows the view below again.
    // 3. CloseInner only closes the newest view. The view below stays hidden. The result is the type of the
    //    view below, or null if there is none.
    static constexpr std::string_view CAN_NOT_BACK = "can_not_back";  // a result of View::GetBackWarning
    // A screen sets this to true while it plays something that must not be interrupted: BlockBack() = true;
    static bool& BlockBack();
    void BackHandle(ViewLayerType layer);
    void BackInner(ViewLayerType layer);
    const Type* CloseInner(ViewLayerType layer);
    void CloseAllHistory();                // closes everything, and hides the world map
    void RemoveHistory(const Type& type);  // removes this view from its layer, wherever it lies there

    // ---- The top bar's back button
    engine::Ref<engine::SceneObject> backUGUI();  // the button; null without a top bar
    void ActiveUGUIUIAction();                    // shows the button
    void DeActiveUGUIUIAction(bool forced);       // hides the button, but only if `forced` is true

    // ---- A full screen grows out of its icon on the world map, and shrinks back into it.
    bool IsSkipShowTransition(const Type& type) const;  // whether this screen appears at once instead
    engine::Ref<engine::SceneObject> FindPointInWorldMap(const Type& type) const;  // the icon of the screen
    // DoAnimShow lets the panel grow, and DoAnimHide lets it shrink. Without an icon, the panel shrinks where
    // it is.
    engine::Tween DoAnimShow(engine::SceneObject& panel, const engine::SceneObject& icon, Action onEnd);
    engine::Tween DoAnimHide(engine::SceneObject& panel, const engine::SceneObject* icon, Action onEnd);

    // ---- Pictures by name. The result is null if there is no such picture. The functions look into
    // different atlases, but in the present data most of these atlases are the same.
    Sprite GetSpriteBase(std::string_view name) const;  // from AtlasRGBA, and never the Outbreak's picture
    // In the Outbreak (an event with a campaign of its own), the event's picture of this name goes first,
    // unless `checkEvent` is false.
    Sprite GetSpriteRGBA(std::string_view name, bool checkEvent = true) const;
    // The Outbreak's picture, even if the player isn't in the Outbreak.
    Sprite GetSpriteRGBAForceSpecialSpace(std::string_view name) const;
    Sprite GetSpriteRGB(std::string_view name) const;  // in the Outbreak, the event's picture goes first
    // The next four functions look only into the atlas that their name tells.
    Sprite GetSpriteLoading(std::string_view name) const;
    Sprite GetSpriteZombies(std::string_view name) const;
    Sprite GetSpriteCrunched(std::string_view name) const;
    Sprite GetSpriteIngame(std::string_view name) const;
    // The background of an offer in the shop, and the colour with which it has to be tinted.
    Sprite GetSpriteBGItemShopBank(std::string_view name, engine::Colour& tint) const;
    // `atlas` is the name of an atlas, such as "AllUI1".
    static Sprite GetSpriteFromDataAtlas(std::string_view atlas, std::string_view name);

    // ---- These show a picture on an image. If the picture has to be downloaded first, a sign is shown in
    // the meantime. The sign covers `indicatorParent`, or the image if that is null. If the image is
    // mirrored, set `mirrorIndicator`, or else the sign would be mirrored, too.
    void LoadSpriteGunOrSkin(engine::Image& image, const std::string& name, const Action& onShown = {},
                             bool mirrorIndicator = false);
    void LoadSpriteFromBundle(engine::Image& image, const std::string& bundle, const std::string& name,
                              const Action& onShown = {}, bool mirrorIndicator = false,
                              engine::SceneObject* indicatorParent = nullptr);
    // With `clearCurrent`, the next two functions leave the image empty until the download is over. Otherwise
    // the image keeps its old picture. LoadOrDownloadSkin also shows a sign if the download fails.
    // `statusScale` is the size of the sign for a running download, `failureScale` that for a failed one.
    // GetCDNImage first looks into `atlas`. "CDN" stands for the servers with the game's downloads.
    void LoadOrDownloadSkin(engine::Image& image, const std::string& name, bool clearCurrent,
                            const Action& onShown = {}, const Action& onFailed = {}, float statusScale = 1,
                            float failureScale = 1);
    void GetCDNImage(engine::Image& image, std::string_view atlas, std::string_view sprite, bool clearCurrent,
                     const Action& onShown = {});

    // Show and hide `_loading`, an older loading screen. The game no longer has it, so both do nothing.
    void ShowLoading();
    void HideLoading();
    void Initialize();                   // creates the UIState
    engine::Ref<HintArrow> hintArrow();  // the arrow that points to things; the first call creates it
    const engine::Ref<engine::SceneObject>& OverlayCanvas() const { return _overlayCanvas; }
    static bool IsIpadScreen();  // whether the window is nearly as high as wide, as on a tablet
    // Notes that the player has come back today. Returns false if this has been noted before, or if the date
    // isn't known.
    bool CheckFirstDayLogin();

    Atlas AtlasRGBA, AtlasRGB, AtlasLoading, AtlasCrunched, AtlasGunShop, AtlasZombies, AtlasIngame;
    bool IsGUIReady = false;  // set by Initialize
    // Handles what the player does on an older settings screen, which is in src/unused. In spite of the name,
    // this function stores no settings.
    std::function<void(const SettingViewActionEvent&)> _settingStore;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const GUIActionEvent& event);  // calls Reduce, and then redraws all screens
    void Reduce(const GUIActionEvent& event);    // does what the action says
    void OnGameStateChange(const CoreGameStateEvent& event);
    void OnUserDataChange(const OnUserDataChangeEvent&);
    void OnSettingChange(const SettingViewActionEvent& event);
    void RenderAll();

    void ShowViewInner(const Type& type, ViewParams parameters);   // opens a full screen
    void ShowPopupInner(const Type& type, ViewParams parameters);  // opens a popup
    void HideViewByType(BaseView* view);                           // closes this view
    // Both functions call `finish` when the movement ends. They return false if nothing can move.
    bool GrowOutOfMap(BaseView& opened, const Action& finish);
    bool ShrinkIntoMap(BaseView& closing, const Action& finish);

    engine::Ref<engine::SceneObject> _overlayCanvas;  // the hint arrow is on this canvas
    // No template has this screen any more: LoadingManager shows its own. So this is always null.
    engine::Ref<View> _loading;
    std::unique_ptr<Orvale::UIState> _uiState;
    engine::Ref<engine::Template> _hintArrowObject;
    engine::Ref<HintArrow> _hintArrow;
    // The movement of the screen that grows or shrinks at the moment. The movement jumps to its end before
    // anything else opens or closes.
    engine::Tween zoom;
};

}  // namespace Orvale
