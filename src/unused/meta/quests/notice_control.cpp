#include "unused/meta/quests/notice_control.h"

#include "engine/scene/template.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(NoticeControl, OnCloseClick)

void GuiManager::ShowNotice() {
    static engine::Ref<NoticeControl> noticeControl;
    if (!noticeControl)
        noticeControl = engine::Template::Named("Prefab/UI/Notice")->Clone(&UIRoot())->Get<NoticeControl>();
    noticeControl->ShowMe();
}

}  // namespace Orvale
