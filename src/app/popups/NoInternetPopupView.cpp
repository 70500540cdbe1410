/*
 * Fills the popup's title, description and button from one of two key sets; a type other than DC
 * gets the general one.
 */
#include "app/popups/NoInternetPopupView.h"

namespace vellicor::app {

void NoInternetPopupView::Initialize(NoInternetPopupType popupType) {
    SetLocPreset(popupType == NoInternetPopupType::DC ? _dcLocPreset : _generalLocPreset);
}

void NoInternetPopupView::SetLocPreset(const LocPreset& preset) {
    _titleText->SetKey(preset.TitleLocKey);
    _descriptionText->SetKey(preset.DescriptionLocKey);
    _okButtonText->SetKey(preset.OkButtonLocKey);
}

}  // namespace vellicor::app
