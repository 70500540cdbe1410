#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::screens {

// Tells the assets about the components of the gallery.
void InstallMainWindowClasses();

// The registries through which other features add to the gallery.
void InstallMainScreenModifiers(core::ContextBase& context);
void InstallMainScreenWidgets(core::ContextBase& context);
void InstallMainScreenBanners(core::ContextBase& context);

void InstallGallery(core::ContextBase& context);
void InstallMiniatures(core::ContextBase& context);
void InstallLevelsVisibility(core::ContextBase& context);
void StartLevelsVisibility(core::ContextBase& context);
void InstallTooltips(core::ContextBase& context);
void StartTooltips(core::ContextBase& context);

}  // namespace vellicor::screens
