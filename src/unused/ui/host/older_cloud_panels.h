#pragma once

#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

class GiftCodeEvent;
class SyncDataGui;

// The older host's ways to the screens for gift codes and for the save in the cloud.
class GiftCodeController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    engine::Ref<GiftCodeEvent> giftcodeEvent;
};

class SyncDataController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    engine::Ref<SyncDataGui> syncData;
};

class GuiSyncDataController_Obsolete : public GuiController {
    DESCRIBED(GuiController)
};

// Invites the player to sign in. Nothing is ever due to show it.
class RemindLoginFB : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void hide();
    static bool IsShowRemindFB() { return false; }

private:
    void OnSceneStart() override;

    engine::Ref<engine::SceneObject> _BaseDialog;
    engine::Ref<engine::Label> LabelTittle, LabelYes, LabelNo, LabelDesc1, LabelDesc2;
};

}  // namespace Orvale
