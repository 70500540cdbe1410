/*
 * Turns a text key and an action into a button model without an icon. The text is looked up once,
 * here, so a later change of language doesn't reach buttons already built.
 */
#include "screens/main/sheet/ActionSheetSettings.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::screens {

ActionSheetButtonsConstructor& ActionSheetButtonsConstructor::Add(const std::string& textKey, Action action) {
    auto onClick = [action = std::move(action)] {
        app::OptionalService<app::ISoundManager>().PlayButtonClick();
        Call(action);
    };
    auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    _buttons.push_back({texts->GetValueByKey(textKey), onClick, nullptr});
    return *this;
}

}  // namespace vellicor::screens
