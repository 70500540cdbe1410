#pragma once

#include "engine/Node.h"

namespace vellicor::tests {

// An empty screen: a camera, and a canvas that fills what it sees.
Node* AddScreen(const char* name = "Screen");

}  // namespace vellicor::tests
