#pragma once

#include <string>

#include "config/tables/enemies/config_zombie_preview.h"
#include "engine/render/line.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// A text with a line to a part of the model, where a mark stands for the first seconds.
class PreviewNote : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using NoteType = ConfigZombiePreview::NoteType;
    enum class PreviewSide { left, right };
    static constexpr float SHOW_TIME = 3, DELAY_SHOW_LINE = 0.5f;

    void Init(const ZombiePreviewRecord& record, NoteType kind, const std::string& text, PreviewSide side,
              engine::SceneObject* target);
    void HideLineForAMoment();

    engine::Ref<engine::Label> title, content;
    engine::Ref<engine::SceneObject> part;

private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> leftPoint, RightPoint, leftBeginPoint, rightBeginPoint, dangerPoint,
        weapoint;
    engine::Ref<engine::Line> line;

    engine::Ref<engine::SceneObject> begin;
    NoteType type = NoteType::DANGER;
    float countTime = 0, countDelayLine = 0;
    bool isMarkOff = false;
};

}  // namespace Orvale
