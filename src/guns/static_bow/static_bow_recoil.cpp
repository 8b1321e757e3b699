// The movements of the charge bow in the hands: after a shot, and during a reload. Each step holds two angles
// of the bow in degrees (about its y and z axes), and the seconds until the bow gets there. Steps without a
// time take a thirtieth of a second.
#include "engine/core/tween.h"
#include "guns/gun_controller.h"
#include "guns/static_bow/static_bow_gun.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

const std::vector<StaticBowGun::RecoilStep> StaticBowGun::kShotRecoil{
    {0.25f, 0},  {-0.2f, 0},      {-0.58f, 0}, {-0.52f, 0},     {-0.61f, 0},     {-0.55f, 0},
    {-0.25f, 0}, {-0.03f, 0},     {-0.18f, 0}, {-0.37f, 0},     {-0.44f, 0.23f}, {0.1f, 0.15f},
    {0, 0.19f},  {-0.15f, 0.32f}, {0, 0.56f},  {-0.43f, 0.69f}, {0, 1.03f},      {0, 1.16f},
    {0, 1.24f},  {-0.19f, 1.14f}, {0, 1.09f},  {0, 0.88f},      {0, 0.68f},      {0, 0.47f},
    {0, 0.26f},  {0, 0.08f},      {0, 0}};

const std::vector<StaticBowGun::RecoilStep> StaticBowGun::kReloadRecoil{
    {0.3f, 0.03f, 1.0f / 6}, {0.3f, 0.09f, 7.0f / 15}, {-0.1f, 0.01f, 11.0f / 30}, {-0.15f, 0.12f, 0.1f},
    {-0.42f, -0.06f, 0.1f},  {0.06f, -0.15f, 0.2f},    {0, -0.11f, 2.0f / 15},     {0.09f, -0.2f, 1.0f / 15},
    {-0.06f, -0.06f, 0.1f},  {-0.39f, 0.03f, 0.1f},    {-0.41f, 0.06f, 1.0f / 30}, {-0.3f, 0.06f, 1.0f / 15},
    {-0.15f, 0.16f, 0.1f},   {0, 0.04f, 0.1f},         {0, 0, 1.0f / 15}};

void StaticBowGun::Recoil(std::span<const RecoilStep> steps) {
    if (!_player->IsMain()) return;
    seq.Complete();
    Sequence twist(Object());
    for (const auto& [y, z, seconds] : steps)
        twist.Append(Tween::TurnLocal(Object(), Rotation::Euler(0, y, z), seconds).Ease(Ease::Linear));
    seq = twist.Play();
}

}  // namespace Orvale
