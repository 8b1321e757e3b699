#include "ui/screens/hud/unused/mode_read_outs.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/render/effect_list.h"
#include "engine/render/shot.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/parts/my_progress_bar.h"

namespace Orvale {

DESCRIBE(QuadRadianAnim, length, height, setCircleAngle)
DESCRIBE(ARScoreUI, Multi, Score, TS_Score, append_frame, SetMulti, SetAppendScore)
DESCRIBE(ZoomSlider, backProgress, back, zoomSide, Zoom, SetZoomSide)
DESCRIBE(EndlessProcessUI, lbWave, lbNumOfGold, lbNumOfCash, goRewardGold, goRewardCash, goRewardBox)
DESCRIBE(OverHeatUIControl, myProgress, fill, lbPercentDecr, RefreshInGame)

// ---- The square

void QuadRadianAnim::setCircleAngle(float value01) {
    const int gone = engine::ToInt((1 - value01) * 360);
    if (gone < 0 || gone > 360) return;
    currentValue01 = value01;
    step = gone;
}

std::vector<engine::Vec2> QuadRadianAnim::Outline() const {
    const engine::Vec2 corners[] = {
        {-length, height}, {length, height}, {length, -height}, {-length, -height}, {-length, height}};
    const int edge = std::min(step / 90, 3);
    const float along = std::tan(static_cast<float>(step - 90 * edge - 45) * engine::kPi / 180) / 2 + 0.5f;
    std::vector<engine::Vec2> outline{corners[edge] + (corners[edge + 1] - corners[edge]) * along};
    outline.insert(outline.end(), std::begin(corners) + edge + 1, std::end(corners));
    return outline;
}

void QuadRadianAnim::Draw(engine::Shot& shot) {
    const std::vector<engine::Vec2> outline = Outline();
    const auto inWorld = [this](engine::Vec2 point) { return Object().ToWorld(engine::Vec3(point)); };
    for (std::size_t i = 0; i + 1 < outline.size(); ++i)
        shot.effects.Triangle({Position(), inWorld(outline[i]), inWorld(outline[i + 1])}, Tint(), {1, 1, 1},
                              engine::EffectList::Blend::Paint);
}

// ---- The score

void ARScoreUI::OnSceneStart() {
    *Instance = this;
    Multi->SetText("x1");
    Score->SetText("0");
}

void ARScoreUI::SetMulti(int multiplier) {
    multi_current = std::max(multiplier, 1);
    Multi->SetText("x{0}", multi_current);
}

void ARScoreUI::SetAppendScore(float points) {
    score_append += points * static_cast<float>(multi_current);
    append_score_per_frame = std::max(score_append / 10, 1.0f);
    StartAppendScore();
}

void ARScoreUI::StartAppendScore() {
    TS_Score->SetEnabled(true);
    TS_Score->ResetToBeginning();
    TS_Score->Play(true);
}

void ARScoreUI::OnFrame() {
    const auto frame = static_cast<std::int64_t>(engine::Time::Frame());
    if (score_append <= 0 || frame - append_frameCount <= append_frame) return;
    append_frameCount = frame;
    const float gain = std::min(append_score_per_frame, score_append);
    Score->SetText(score_current += gain);
    if ((score_append -= gain) <= 0) StopAppendScore();
}

void ZoomSlider::Zoom(bool isZoomed) {
    backProgress->SetOrder(isZoomed ? 2 : 0);
    back->SetOrder(isZoomed ? 1 : 0);
}

// ---- Heat

float OverHeatUIControl::HeatOf(int gunId) const {
    const auto heat = dicPercentProgress.find(gunId);
    return heat == dicPercentProgress.end() ? 0 : heat->second;
}

void OverHeatUIControl::RefreshInGame(int gunId) {
    constexpr std::uint32_t kByLevel[] = {0x2DBC3E, 0xFFEB04, 0xFF8000, 0xFF0000};
    myProgress->SetValue(std::min(HeatOf(gunId), 1.0f));
    float damageLeft = 100, heat = myProgress->Value() * 100;
    fill->SetColour(engine::Colour::Hex(kByLevel[DSystem::GetOverHeatLevel(gunId, damageLeft, heat)]));
    lbPercentDecr->SetText(
        damageLeft == 100 ? ""
                          : engine::Format("-{0}% {1}", 100 - damageLeft, DUtil::GetString("DMG", false)));
}

float OverHeatUIControl::GetPercentDamageIngame(int gunId) {
    float damageLeft = 100, heat = HeatOf(gunId) * 100;
    DSystem::GetOverHeatLevel(gunId, damageLeft, heat);
    return dicPercentDamage.try_emplace(gunId, damageLeft / 100).first->second;
}

}  // namespace Orvale
