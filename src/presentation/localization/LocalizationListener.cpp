/*
 * Forwards language changes from the controller to listeners that need nothing but the code. It
 * subscribes once on construction and from then on turns each OnLanguageChange into
 * LocalizationChanged with the current code.
 */
#include "presentation/localization/LocalizationListener.h"

#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::presentation {

LocalizationListener::LocalizationListener() : LocalizationListener(LocalizationControllerBase::Instance()) {}

// The controller must not be null, as it is subscribed to at once.
LocalizationListener::LocalizationListener(LocalizationControllerBase* localizationController)
    : _localizationController(localizationController) {
    _localizationController->OnLanguageChange.Add(this, &LocalizationListener::OnLanguageChange);
}

// The code is read when the event arrives. SetLanguage raises it after the provider has switched,
// so listeners get the settled code and not the one that was requested.
void LocalizationListener::OnLanguageChange() {
    LocalizationChanged(GetLanguageCode());
}

std::string LocalizationListener::GetLanguageCode() const {
    return _localizationController->GetActual();
}

std::string LocalizationListener::GetDefaultLanguageCode() const {
    return _localizationController->GetDefault();
}

bool LocalizationListener::IsArabic() const {
    return _localizationController->IsArabic();
}

}  // namespace vellicor::presentation
