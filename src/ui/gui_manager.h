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

// Opens and closes the game's screens, by the types of their wrappers (ui/screens/wrappers):
//     GUIManager::instance()->ShowView<Popup_RatingView>();
//     GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
// It stands beside the game director. The older screens have a host of their own, GuiManager.
class GUIManager : public SingletonMono<GUIManager>, public PimLibs::UI::IEventSender {
    DESCRIBED(SingletonMono)
public:
    using Type = engine::TypeInfo;
    using Action = std::function<void()>;
    using Sprite = engine::Ref<engine::Picture>;
    using Atlas = engine::Ref<engine::PictureAtlas>;

    GUIManager();
    ~GUIManager() override;

    static Orvale::UIState* UIState();  // none before the game's first state

    // ---- Opening. ShowView also hides the screen or popup below, and lets a screen grow out of its icon.
    void ShowView(const Type& type, ViewParams parameters = {});
    template <class Wrapper>
    void ShowView(ViewParams parameters = {}) {
        ShowView(Wrapper::DescribedType(), std::move(parameters));
    }
    void Show(const Type* type, ShowType showType = ShowType::Push, ViewParams parameters = {});
    void Hide(const Type* type, Action onHidden = {});
    void SetActivePersistent(const Type& type, bool active);  // of a top bar
    void RefreshView(const Type& type);
    void ShowPopupRating();
    void HidePopupRating() { BackInner(ViewLayerType::Topmost); }

    // ---- What is open
    static ViewLayerType GetViewLayerType(const Type* type);
    bool IsCurrentView(const Type& type) const;  // on top of its layer, and switched on
    template <class Wrapper>
    bool IsCurrentView() const {
        return IsCurrentView(Wrapper::DescribedType());
    }
    bool IsLastestView(const Type& type) const;  // on top of its layer
    engine::Ref<View> GetCurrentView() const;    // of the main layer
    static bool HasPopup();
    static bool IsHUBActive();
    static const Type& GetViewTypeByMissionMode(MissionType mode);

    // ---- Closing. Close buttons and the back key call BackHandle, which may refuse or ask first.
    static constexpr std::string_view CAN_NOT_BACK = "can_not_back";
    static bool& BlockBack();  // while something plays that must not be interrupted
    void BackHandle(ViewLayerType layer);
    void BackInner(ViewLayerType layer);
    const Type* CloseInner(ViewLayerType layer);  // gives the type of the view below, which stays hidden
    void CloseAllHistory();
    void RemoveHistory(const Type& type);

    // ---- The top bar's back button
    engine::Ref<engine::SceneObject> backUGUI();
    void ActiveUGUIUIAction();
    void DeActiveUGUIUIAction(bool forced);

    // ---- Out of an icon of the world map, and back into it
    bool IsSkipShowTransition(const Type& type) const;
    engine::Ref<engine::SceneObject> FindPointInWorldMap(const Type& type) const;
    engine::Tween DoAnimShow(engine::SceneObject& panel, const engine::SceneObject& icon, Action onEnd);
    engine::Tween DoAnimHide(engine::SceneObject& panel, const engine::SceneObject* icon, Action onEnd);

    // ---- Pictures by name; absent when there is none.
    Sprite GetSpriteBase(std::string_view name) const;
    Sprite GetSpriteRGBA(std::string_view name, bool checkEvent = true) const;
    Sprite GetSpriteRGBAForceSpecialSpace(std::string_view name) const;
    Sprite GetSpriteRGB(std::string_view name) const;
    Sprite GetSpriteLoading(std::string_view name) const;
    Sprite GetSpriteZombies(std::string_view name) const;
    Sprite GetSpriteCrunched(std::string_view name) const;
    Sprite GetSpriteIngame(std::string_view name) const;
    Sprite GetSpriteBGItemShopBank(std::string_view name, engine::Colour& tint) const;
    static Sprite GetSpriteFromDataAtlas(std::string_view atlas, std::string_view name);

    // ---- Pictures that may have to be downloaded first
    void LoadSpriteGunOrSkin(engine::Image& image, const std::string& name, const Action& onShown = {},
                             bool mirrorIndicator = false);
    void LoadSpriteFromBundle(engine::Image& image, const std::string& bundle, const std::string& name,
                              const Action& onShown = {}, bool mirrorIndicator = false,
                              engine::SceneObject* indicatorParent = nullptr);
    void LoadOrDownloadSkin(engine::Image& image, const std::string& name, bool clearCurrent,
                            const Action& onShown = {}, const Action& onFailed = {}, float statusScale = 1,
                            float failureScale = 1);
    // Shows a picture out of an atlas, and tells when it is there. Until then the image can be cleared.
    void GetCDNImage(engine::Image& image, std::string_view atlas, std::string_view sprite, bool clearCurrent,
                     const Action& onShown = {});

    void ShowLoading();
    void HideLoading();
    void Initialize();
    engine::Ref<HintArrow> hintArrow();
    const engine::Ref<engine::SceneObject>& OverlayCanvas() const { return _overlayCanvas; }
    static bool IsIpadScreen();
    bool CheckFirstDayLogin();

    Atlas AtlasRGBA, AtlasRGB, AtlasLoading, AtlasCrunched, AtlasGunShop, AtlasZombies, AtlasIngame;
    bool IsGUIReady = false;
    std::function<void(const SettingViewActionEvent&)> _settingStore;  // takes the settings' actions

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const GUIActionEvent& event);
    void Reduce(const GUIActionEvent& event);
    void OnGameStateChange(const CoreGameStateEvent& event);
    void OnUserDataChange(const OnUserDataChangeEvent&);
    void OnSettingChange(const SettingViewActionEvent& event);
    void RenderAll();

    void ShowViewInner(const Type& type, ViewParams parameters);
    void ShowPopupInner(const Type& type, ViewParams parameters);
    void HideViewByType(BaseView* view);
    bool GrowOutOfMap(BaseView& opened, const Action& finish);
    bool ShrinkIntoMap(BaseView& closing, const Action& finish);

    engine::Ref<engine::SceneObject> _overlayCanvas;
    engine::Ref<View> _loading;
    std::unique_ptr<Orvale::UIState> _uiState;
    engine::Ref<engine::Template> _hintArrowObject;
    engine::Ref<HintArrow> _hintArrow;
    engine::Tween zoom;  // is completed before anything else opens or closes
};

}  // namespace Orvale
