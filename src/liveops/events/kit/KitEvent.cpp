/*
 * Ties one event to its controller and to the kit's parts. The owners built here let onboarding
 * and the wallet read and save the event's record through callbacks, while the gate takes the
 * event itself as its record. Banner and level requests are passed on to the controller's
 * providers with the event or its id.
 */
#include "liveops/events/kit/KitEvent.h"

#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/EventLevelsProvider.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/ui/SubControllerUi.h"

namespace vellicor::events {

// A type without gradual rules still gets a gate, with the default rules, so the methods below use
// _gradual without a null check. The banner lambdas hold a bare this and may be called only while
// the event lives.
KitEvent::KitEvent(KitController& controller, MasterConfigEvent config)
    : _controller(&controller),
      _info(controller.Info()),
      _config(std::move(config)),
      _bannerAnalytics(std::make_shared<CommonEventBannerAnalytics>(
          _reporter.Meta(), [this] { return Segment(); }, [this] { return Additions(ReportKind::Banner); })),
      _gradual(std::make_shared<GradualGate>(_info.Gradual.value_or(GradualRules{}), *this)) {
    // The gate doesn't raise Unlocked when it passes silently, so such a pass doesn't reset the
    // banner's session flag.
    if (_info.Gradual && _info.Gradual->UnlockResetsBannerReport) {
        _gradual->Unlocked.Add(_bannerAnalytics, &CommonEventBannerAnalytics::ResetSessionFlag);
    }
}

KitController& KitEvent::Controller() const {
    return *_controller;
}

JexoId KitEvent::GetJexoId() const {
    return JexoId(Controller().Core().Ui->Settings().SystemId, _info.Id, EventId());
}

std::shared_ptr<Object> KitEvent::LoadAsset(const ClassInfo& type, EventPackageType packageType,
                                            const std::string& path) const {
    const std::optional<MasterConfigEventPackage> package = Package(packageType);
    if (!package || path.empty()) return nullptr;
    return Controller().Core().Packages->GetBundleResource(type, *package, EventId(), path);
}

void KitEvent::MarkScreenShown() {
    if (HasFlag(EventFlag::ScreenShown)) return;
    SetFlag(EventFlag::ScreenShown);
    SaveFlags();
}

void KitEvent::OnBannerShown() {
    Controller().Banners().SetShown(EventId(), true);
}

void KitEvent::OnBannerHide() {
    Controller().Banners().SetShown(EventId(), false);
}

void KitEvent::RequestStartLevel(const Area& playButton) {
    if (IsFinished()) return Controller().Screens().OpenStartScreen();
    Controller().Levels().RequestLevel(*this, {.LevelMode = AnyLevelMode(), .PlayButton = playButton});
}

const char* KitEvent::BannerMode() const {
    // The mode follows the banner's animation flag, not IsPassed: once the conditions are met, it
    // stays "locked" until the opening has been marked as shown on the banner. A silent pass sets
    // that flag at once, so the mode is "active" straight away.
    return _gradual->HasConditions() && !HasFlag(EventFlag::GradualBannerAnimationShown) ? "locked" : "active";
}

events::Onboarding::Owner KitEvent::OnboardingOwner() {
    return {.Load = [this] { return OnboardingValue(); },
            .Save =
                [this](uint32_t value) {
                    OnboardingValue() = value;
                    SaveProgress();
                },
            .Report = [this](const std::string& step, uint16_t total) { _reporter.Onboarding(step, total); }};
}

EventWallet::Owner KitEvent::WalletOwner() {
    return {.GetAccount = [this] { return WalletAccount(); },
            .Save = [this] { SaveProgress(); },
            .ReportIncome = [this](uint32_t value, const IncomeSource& source) { ReportIncome(value, source); },
            .GetModifiers =
                [this] {
                    const auto& modifiers = Controller().Core().ModifierController;
                    // Without a controller the wallet keeps the plain income and no modifier
                    // result; an empty list still goes through ApplyModifiers and leaves one.
                    return modifiers ? std::optional(modifiers->GetModifiers(GetJexoId())) : std::nullopt;
                }};
}

}  // namespace vellicor::events
