#pragma once

class ChildData;

// How children come into the shells of the nursery.
namespace GrowingUp {
// Whoever is old enough lies down in a free one.
void TakeInGrownChildren();
// Whether one could take in a child now. If not, the player reads that it takes a moment.
bool HasGrowthSpot();
// The child grows up at once: in a free shell, or in one whose own child can wait.
void Begin(ChildData& child, bool ignoreTime);
// The same to one who lies in a shell already.
void Begin(const ChildData& child);
}  // namespace GrowingUp
