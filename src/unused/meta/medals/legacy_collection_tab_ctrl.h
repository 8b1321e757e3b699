#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "unused/ui/parts/d_image.h"

namespace Orvale {

// A tab of the older collection of skins.
class LegacyCollectionTabCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id, const engine::Ref<engine::PictureAtlas>& atlas, const std::string& sprite,
              const std::string& name);
    void SetActive(bool isSelected) { _selected->SetActive(isSelected); }
    void TabSelect();

    int ID = 0;

private:
    engine::Ref<DImage> _image;
    engine::Ref<engine::Label> _lbName;
    engine::Ref<engine::SceneObject> _selected;
    engine::Ref<engine::Button> _tabBtn;
};

}  // namespace Orvale
