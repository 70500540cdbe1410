#pragma once

namespace vellicor::desktop {

// Sets the allocator up for a program that unpacks large pictures. Call it first in main.
void PrepareHeap();

}  // namespace vellicor::desktop
