/*
 * Builds nodes for tests: a camera and a canvas under the root of the scenes, or whatever a
 * template's text describes.
 */
#include "tests/support/Screen.h"

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/ui/CanvasScaler.h"

namespace vellicor::tests {

Node* AddScreen(const char* name) {
    Node* root = App().GetScenes().Root();
    root->AddChild("Camera")->Add<Camera>();
    Node* screen = root->AddChild(name);
    screen->Add<Canvas>();
    screen->Add<CanvasScaler>();
    return screen;
}

Node* MakeNode(const std::string& text, Node* parent) {
    // The text is packed into a bundle in memory and fetched again by its name, so a test needs no
    // file for it.
    BundleWriter writer;
    writer.Add("Template", "it", "it.xml", text);
    return App().GetAssets().OpenBytes(writer.Finish(), "test")->Get<Template>("it")->Instantiate(parent);
}

}  // namespace vellicor::tests
