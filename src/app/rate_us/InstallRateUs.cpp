/*
 * Connects the rate-us module to the game in three steps. InstallRateUsClasses registers the
 * module's components, InstallRateUs builds its controller from services in the context and binds
 * it together with a wrapper, and StartRateUs initialises the wrapper and subscribes it to the ads
 * manager's GameInterShown. StartRateUs needs InstallRateUs first, since it looks up the wrapper
 * bound there.
 */
#include "app/rate_us/InstallRateUs.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/rate_us/RateUsWrapper.h"
#include "core/data/IDataProvider.h"
#include "core/di/ContextBase.h"
#include "engagement/rate_us/FeedbackWindow.h"
#include "engagement/rate_us/RateUsFilteredWindow.h"
#include "engagement/rate_us/RateUsTheme.h"
#include "engagement/rate_us/RateUsWindow.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "net/brolt/ResourcesProvider.h"
#include "platform/config/IConfigController.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/CultureInfoConfig.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/TmpFontsController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::app {

namespace rating = engagement::rate_us;

void InstallRateUsClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    // RateUsConfig and RateUsFontsSettings are the types that InstallRateUs asks the assets for.
    registry.Add<rating::RateUsConfig, rating::RateUsFontsSettings, rating::RateUsLocalizationConfig,
                 rating::ThemeSettingsRateUs>();
    registry.Add<rating::RateUsWindowView, rating::RateUsFilteredWindowView, rating::RateUsLocalizedTmpTextField>();
    registry.Add<rating::FeedbackWindowView, rating::FeedbackWindowScaler, rating::FeedbackWindowInputField>();
}

// What is taken from the context here must already be bound, from the data provider to the local
// storage.
void InstallRateUs(ContextBase& context) {
    Assets& assets = App().GetAssets();
    // Kept in a variable because both the services and the language detector use it.
    const Ref<platform::IJexoUtils> utils = context.GetInstance<platform::IJexoUtils>();
    // C++20 wants designated initialisers in the order in which the members are declared, so a new
    // service goes in its declared place.
    rating::RateUsController::Services services{
        .UiAdapter = std::make_shared<RateUsUiAdapter>(),
        .Preferences = context.GetInstance<IDataProvider>(),
        .RemoteConfig = context.GetInstance<platform::IConfigController>(),
        .Utils = utils,
        .HelpDesk = context.GetInstance<platform::IJexoZendesk>(),
        .Localization = {
            .Resources = context.GetInstance<net::ResourcesProvider>(),
            .LanguageDetector = std::make_shared<presentation::LanguageDetector>(utils.Get()),
            .HostTexts = context.GetInstance<presentation::LocalizationController>().Get(),
            .HostFonts = context.GetInstance<presentation::TmpFontsController>().Get(),
            .Cultures = assets.Get<presentation::CultureInfoConfig>(presentation::ShippedSettings::Numbers),
            .FontsSettings = assets.Get<rating::RateUsFontsSettings>("rate-us/Fonts"),
        }};
    auto rateUs =
        std::make_shared<rating::RateUsController>(assets.Get<rating::RateUsConfig>("rate-us/Config"),
                                                   std::move(services), *context.GetInstance<storage::LocalStorage>());
    context.Bind<rating::RateUsController>(rateUs);
    // Bound with its implementation, because StartRateUs asks for RateUsWrapper itself and not for
    // the interface.
    context.BindWithImplementation<IRateUsWrapper>(std::make_shared<RateUsWrapper>(rateUs.get()));
}

void StartRateUs(ContextBase& context) {
    const Ref<RateUsWrapper> wrapper = context.GetInstance<RateUsWrapper>();
    // Initialised before it is subscribed, so that the first GameInterShown comes after the
    // controller's own Initialize.
    wrapper->Initialize();
    context.GetInstance<AdsVellicorManager>()->GameInterShown.Add(wrapper.Get(), &RateUsWrapper::OnGameInterShown);
}

}  // namespace vellicor::app
