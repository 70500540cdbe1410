/*
 * Adds the view classes of three popups to the component registry of the application's assets in
 * one call; their controllers aren't registered here.
 */
#include "app/popups/InstallPopups.h"

#include "app/popups/LocalLoadingWindow.h"
#include "app/popups/NoInternetPopupView.h"
#include "app/popups/SomethingWrongPopup.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::app {

void InstallPopupClasses() {
    App().GetAssets().Registry().Add<NoInternetPopupView, SomethingWrongPopupView, LocalLoadingWindowView>();
}

}  // namespace vellicor::app
