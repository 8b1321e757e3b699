#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// One reward of a letter.
class MailBoxItemReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(std::string rewardId, std::int64_t n);  // "cash" or "0", "gold" or "1", or a product
    void UpdateReward();

private:
    engine::Ref<engine::SceneObject> goWaiting, goDownloadFailed;
    engine::Ref<engine::Label> desc, rewardNum;
    engine::Ref<engine::Image> rewardIcon;
    engine::Ref<engine::Button> btnItem;
    std::string id;
    std::int64_t num = 0;
};

}  // namespace Orvale
