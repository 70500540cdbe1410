/*
 * Chooses a lamp template once, when the component starts, and makes an instance of it inside the
 * container.
 */
#include "game/hints/HintViewLampIcon.h"

#include "app/common/OptionalService.h"
#include "app/features/OptionalObjectsProvider.h"
#include "engine/Log.h"
#include "game/hints/IIapEconomyWrapper.h"

namespace vellicor::game {

void HintViewLampIcon::OnStarted() {
    std::shared_ptr<Template> lamp;
    if (auto* decorator = app::OptionalService<IIapEconomyWrapper>().HintDecorator()) {
        lamp = decorator->GetLampIconTemplate();
        if (!lamp) LogError("The economy has no lamp for the hint button.");
    }
    // Reached both without a decorator and with one that has no lamp; only the second is logged as
    // an error.
    if (!lamp) {
        lamp = app::OptionalService<app::OptionalObjectsProvider>().GetOptionalObjectTemplate(
            app::OptionalObjectType::HintButtonLampGsIpadDefault);
    }
    // With no template from either source the container is left as it is.
    if (lamp) lamp->Instantiate(_lampIconContainer->GetNode());
}

}  // namespace vellicor::game
