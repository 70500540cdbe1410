#pragma once

#include "core/localization/ILocalizationListener.h"
#include "engine/Object.h"

namespace vellicor::presentation {

class LocalizationControllerBase;

// The localization controller, as those see it who only want to know the language.
class LocalizationListener : public Object, public ILocalizationListener {
public:
    LocalizationListener();  // over the current controller
    explicit LocalizationListener(LocalizationControllerBase* localizationController);

    std::string GetLanguageCode() const override;
    std::string GetDefaultLanguageCode() const override;
    bool IsArabic() const override;

private:
    void OnLanguageChange();

    Ref<LocalizationControllerBase> _localizationController;
};

}  // namespace vellicor::presentation
