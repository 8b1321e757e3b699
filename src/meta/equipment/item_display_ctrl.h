#pragma once

#include "engine/ui/widgets.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

// A cell that shows an item. It has no tooltip yet.
class ItemDisplayCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    virtual int GetTooltipId() const { return -1; }
    virtual void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible);

protected:
    engine::Ref<engine::SceneObject> _bg;
    engine::Ref<engine::Image> _icon;
};

class ItemModuleChestDisplay : public ItemDisplayCtrl {
    DESCRIBED(ItemDisplayCtrl)
public:
    int GetTooltipId() const override { return _tooltipId; }
    void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible) override;

private:
    engine::Ref<engine::Label> _amount;
    int _tooltipId = 0;
};

}  // namespace Orvale
