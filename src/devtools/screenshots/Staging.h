#pragma once

#include <memory>

#include "app/common/Constants.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/ScreenManager.h"
#include "levels/model/LevelModel.h"
#include "ui/windows/core/WindowsManager.h"

// The moves that the screen casters share.
namespace vellicor::devtools::staging {

inline constexpr const char* Placement = app::Constants::Windows::ScreenCaster;

ui::WindowsManager& Windows();  // each scene has its own, so don't keep it
app::LoadingWindow& Loading();
app::ScreenManager& Screens();

void OpenGallery();

// ---- Levels ----
levels::LevelModel::Pointer MakeGalleryLevelCurrent();  // the gallery's second picture
levels::LevelModel::Pointer SampleLevel();              // the third picture, which is built in
void OpenLevel(levels::LevelModel::Pointer level);
void OpenLevelAsNew(const levels::LevelModel::Pointer& level);  // its win is celebrated as the first
void FinishLevel();
void PressContinue();  // a finished picture waits for this before it leads on

// ---- The win screen ----
// Activates each child and that child's first child. The root may be null.
void ActivateWidgets(Node* widgetsRoot);
void StopAllParticles();

}  // namespace vellicor::devtools::staging
