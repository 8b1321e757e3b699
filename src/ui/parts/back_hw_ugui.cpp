#include "ui/parts/back_hw_ugui.h"

#include "game/d_system.h"
#include "ui/gui_manager.h"
#include "ui/parts/back_hw_mine.h"

namespace Orvale {

DESCRIBE(BackHWUGUI, viewLayerType, BackUGUI)

void BackHWUGUI::OnFrame() {
    if (BackHWMine::IsBackKeyDown() && DSystem::instance()->listBtnBack.empty() && BackHWMine::TakeBackKey())
        BackUGUI();
}

void BackHWUGUI::BackUGUI() {
    if (isEnabled) GUIManager::instance()->BackHandle(viewLayerType);
}

}  // namespace Orvale
