#include "battle/kill_cam/last_shot_props.h"

#include <algorithm>
#include <cmath>

#include "core/list_extensions.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/ui/canvas.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LastShotBullet)
DESCRIBE(LastShotBulletShotGun, ListBullets, ListRotate, coneAngle, coneHeight, minRadius, maxTryPerPoint,
         spinSpeed, timeMove)
DESCRIBE(LastShotBulletVulcan, ListBullets)
DESCRIBE(LastShotUI, Top, Bot, RatioBaseOnHeight, MinRatioBaseOnHeight)
DESCRIBE(MyAutoRotate, RotateSpeed, IsIgnoreTimeScale)

void LastShotBulletShotGun::Init(GunController&) {
    counter = 0;
    ListDesLocalPos.clear();
    for (const auto& pellet : ListBullets) {
        ListDesLocalPos.push_back(FindRoom());
        pellet->SetLocalPosition({});
    }
    for (const auto& part : ListRotate)
        part->SetTurn(Turn() * Rotation::Euler(0, 0, Random::Range(0.0f, 360.0f)));
}

Vec3 LastShotBulletShotGun::FindRoom() const {
    for (int i = 0; i < maxTryPerPoint; ++i) {
        const float along = Random::Range(0.0f, coneHeight);
        const Vec3 point(Random::InsideUnitCircle() * along * std::tan(coneAngle / kDegrees), along);
        if (std::ranges::none_of(ListDesLocalPos,
                                 [&](Vec3 taken) { return Distance(taken, point) < minRadius; }))
            return point;
    }
    return {};
}

void LastShotBulletShotGun::OnFrame() {
    counter += Time::UnscaledDelta();
    for (std::size_t i = 0; i < ListDesLocalPos.size(); ++i)
        ListBullets[i]->SetLocalPosition(ListDesLocalPos[i] * Clamp01(counter / timeMove));
    for (const auto& part : ListRotate)
        part->SetLocalTurn(part->LocalTurn() * Rotation::Euler(-spinSpeed * Time::UnscaledDelta(), 0, 0));
}

void LastShotBulletVulcan::Init(GunController& gunController) {
    auto barrels = gunController.CurrentGun->Barrels();
    ListExtensions::Shuffle(barrels);
    for (std::size_t i = 1; i < ListBullets.size() && i <= barrels.size(); ++i)
        ListBullets[i]->SetPlace(
            barrels[i - 1]->Position() + Vec3::Forward() * Random::Range(0.2f, 0.5f) * (i % 2 ? -1 : 1),
            barrels[i - 1]->Turn());
}

float LastShotUI::HeightVal() const {
    const Vec2 screen = Screen::Size();
    const bool isWide = RoundToEven(screen.x / screen.y * 100) > RoundToEven(MinRatioBaseOnHeight * 100);
    return isWide ? 150 : (screen.y - screen.x / RatioBaseOnHeight) / 2;
}

void LastShotUI::ShowHide(bool isShow, float timeAnim) {
    const auto show = [this, isShow, full = HeightVal() / Get<Canvas>()->PixelsPerUnit()](float t) {
        for (const auto& bar : {Top, Bot}) bar->SetHeight(full * (isShow ? t : 1 - t));
    };
    show(0);
    slide.Kill();
    slide = Tween::Run(*this, timeAnim, show).Ease(Ease::OutQuad).Unscaled();
}

void MyAutoRotate::OnFrame() {
    const float degrees =
        RotateSpeed.SquaredLength() * (IsIgnoreTimeScale ? Time::UnscaledDelta() : Time::Scale());
    if (degrees != 0)
        Object().SetLocalTurn(Object().LocalTurn() * Rotation::AngleAxis(degrees, RotateSpeed.Normalized()));
}

}  // namespace Orvale
