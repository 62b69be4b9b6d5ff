#pragma once

// The layers of the world's things, for questions of Physics: 1 << Layers::Ground. What has none of these is on layer
// 0: buildings, the whale, and whatever else a finger can reach.
namespace Layers {
inline constexpr int Belongings = 2;      // of those who work: flower beds, toys, a bucket
inline constexpr int Ground = 3;          // that can be walked on
inline constexpr int Water = 4;           // on which somebody swims
inline constexpr int Stage = 5;           // what stands on a screen's stage, hidden from the world's camera
inline constexpr int Inhabitants = 6;     // everybody who walks
inline constexpr int Standing = 7;        // any other surface to stand on
inline constexpr int Eye = 8;             // the small ball around the camera that triggers things
inline constexpr int CameraBounds = 9;    // the box in which it flies
inline constexpr int CameraSurface = 10;  // above which it measures its height
inline constexpr int Obstacles = 11;      // what walkers go around and fingers reach through: trees, fences
inline constexpr int Unseen = 12;         // whoever is hidden for now
inline constexpr int Sights = 13;         // what the camera may look at, beside the ground, without being lost
inline constexpr int Skin = 14;           // the whale's, which only fingers feel
inline constexpr int Houses = 15;         // as they look, roofs and all: what the camera can't see through
}  // namespace Layers
