#pragma once

#include "engine/scene/layers.h"
#include "terms/d_layer.h"

// Masks of physics layers, for ray casts and cameras. d_layer.h explains the layers.
namespace Orvale::GlobalLayersMask {

using engine::LayerMask;

inline constexpr LayerMask WaterMask = LayerMask::Of(DLayer::Water);
inline constexpr LayerMask UIMask = LayerMask::Of(DLayer::UI);
inline constexpr LayerMask StaticObjectMask = LayerMask::Of(DLayer::StaticObject);
inline constexpr LayerMask DynamicObjectMask = LayerMask::Of(DLayer::DynamicObject);
inline constexpr LayerMask ObstacleMask = LayerMask::Of(DLayer::Fence);  // what enemies have to break down
inline constexpr LayerMask Fence = ObstacleMask;                         // another name for the same mask
inline constexpr LayerMask ZombieMask = LayerMask::Of(DLayer::Zombie);
inline constexpr LayerMask BulletMask = LayerMask::Of(DLayer::Bullet);
inline constexpr LayerMask GroundMask = LayerMask::Of(DLayer::Ground);
inline constexpr LayerMask GroundNavMeshMask = LayerMask::Of(DLayer::NavMesh, DLayer::Ground);
inline constexpr LayerMask EquipmentMask = LayerMask::Of(DLayer::Equipment);
inline constexpr LayerMask ConsumableMask = LayerMask::Of(DLayer::Consumable);
inline constexpr LayerMask WindowMask = LayerMask::Of(DLayer::Window);
inline constexpr LayerMask PlayerMask = LayerMask::Of(DLayer::Player);
inline constexpr LayerMask DirtyObjectMask = LayerMask::Of(DLayer::DirtyObject);
inline constexpr LayerMask UILoadingMask = LayerMask::Of(DLayer::UILoading);

}  // namespace Orvale::GlobalLayersMask
