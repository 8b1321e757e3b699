#include "ui/screens/wrappers/grey_screen.h"

#include "engine/scene/template.h"
#include "engine/ui/greybox.h"
#include "ui/base_view.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(GreyScreen, title, OnCloseClick)

bool GreyScreen::StandsIn(const std::string& templatePath) {
    return static_cast<bool>(engine::Template::Named(templatePath)->Content().GetBelow<GreyScreen>(true));
}

void GreyScreen::PreRender() {
    const std::string& name = Object().GetAbove<BaseView>()->Name();
    title->SetText(engine::ReadableName(name.substr(name.find('_') + 1)));
}

void GreyScreen::OnCloseClick() {
    GUIManager::instance()->BackHandle(Object().GetAbove<BaseView>()->layerType);
}

}  // namespace Orvale
