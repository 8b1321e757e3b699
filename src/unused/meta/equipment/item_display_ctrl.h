#pragma once

#include <limits>
#include "engine/ui/widgets.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

// A cell that shows an item. Its icon can be tapped.
class ItemDisplayCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    static constexpr int kNone = std::numeric_limits<int>::min();

    virtual std::string GetTooltipName() const { return {}; }
    virtual int GetLevel() const { return kNone; }
    virtual int GetTooltipId() const { return kNone; }
    virtual void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible);
    virtual void SetupIcon();  // it fills its anchor
    virtual void DisableItemInfo() {}

protected:
    void OnSceneStart() override;

    engine::Ref<engine::Button> tooltipBtn;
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
