#pragma once

#include "engine/ui/model_view.h"
#include "engine/ui/widgets.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;
struct ZombieRecord;

// An entry in the encyclopedia's grid: a shadow until its mission is won.
class ZombieCategoryCell : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr engine::Colour kSilhouette{0.0555f, 0.0555f, 0.0555f, 1};

    void Init(const ZombieRecord& zombie, const ConfigZombieCategoryRecord& entry);
    void Select();
    void Unselect();
    void UnlockZombie();
    void LockZombie();
    void OnButtonZombie();
    bool HasPicture() const { return hasPicture; }

    const ZombieRecord* zbRecord = nullptr;
    const ConfigZombieCategoryRecord* unlockDataRecord = nullptr;
    engine::Ref<NotificationDot> redNoti;

private:
    void OnFrame() override;

    engine::Ref<engine::Image> imgFrame, imgFrame2;
    engine::Ref<engine::CanvasGroup> imgSelected;
    engine::Ref<engine::ModelView> imgZB;
    engine::Ref<engine::Label> txtDesc, questionMark;
    engine::Ref<engine::SceneObject> waitingSign;  // while its bundles are fetched
    engine::Tween fade;
    bool hasPicture = false;
};

}  // namespace Orvale
