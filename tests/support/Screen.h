#pragma once

#include <string>

#include "engine/Node.h"

namespace vellicor::tests {

// An empty screen: a camera, and a canvas that fills what it sees.
Node* AddScreen(const char* name = "Screen");

// Makes the node that a template's file with this text describes.
Node* MakeNode(const std::string& text, Node* parent = nullptr);

}  // namespace vellicor::tests
