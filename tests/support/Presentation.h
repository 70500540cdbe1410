#pragma once

#include <string>

namespace vellicor::ui {
class WindowsManager;
}  // namespace vellicor::ui

namespace vellicor::tests {

// For Player::Setup::Begin: what shipped templates need to look as in the game (classes, texts, fonts, colours and
// controls), without the game.
void BeginPresentation(const std::string& language = "en");

// An empty screen with a camera and the windows of a settings asset, once the presentation has begun.
ui::WindowsManager* AddWindows(const std::string& settings);
// As the scene's own, which whoever asks for the windows gets.
void BindWindows(ui::WindowsManager* manager);

}  // namespace vellicor::tests
