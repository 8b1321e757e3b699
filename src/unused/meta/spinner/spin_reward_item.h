/*
 * Declares a pooled cell that shows one reward and reports a tap on it through a callback given
 * with the data.
 */
#pragma once

#include <functional>

#include "engine/ui/widgets.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

struct ConfigMysteryRewardRecord;

struct SpinRewardItemData {
    // Not owned by this struct or by the cell, so the config table has to outlive both.
    const ConfigMysteryRewardRecord* Record = nullptr;
    float ScaleRatio = 0;
    engine::Vec3 ShowPosition = {};
    engine::Ref<engine::SceneObject> Parent = {};
};

// One reward of the mystery spin.
class SpinRewardItem : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    using Callback = std::function<void(const ConfigMysteryRewardRecord*)>;

    void SetData(const SpinRewardItemData& data, Callback onSelect);  // leaves the received mark as it is
    // Has to be called separately when a cell is used again, or it shows the mark of its former
    // reward.
    void SetReceived(bool isReceived) { receivedObj->SetActive(isReceived); }
    void Select();
    void UpdateUI() {}

    const ConfigMysteryRewardRecord* Record = nullptr;

private:
    engine::Ref<engine::Label> NameLbl;
    engine::Ref<engine::SceneObject> receivedObj;
    engine::Ref<engine::Image> iconSprt;
    Callback callback;
    float scaleRatio = 1;
};

}  // namespace Orvale
