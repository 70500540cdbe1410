/*
 * Turns the authored list of rows into rows that the window can use. Create walks the list once
 * and FillSettings gives each row its press action, its page and, for some types, a condition for
 * being shown. The rows are changed in place inside the settings asset, so whatever an earlier
 * Create set is still there at the next one unless it is overwritten. UpdateMe works on a window
 * that is already open and then asks for an update through the sender in UiElementsWrapper.
 */
#include "screens/me/MeSettingsFactoryScriptable.h"

#include "app/achievements/IAchievementsWrapper.h"
#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/navigation/IAwardsScreen.h"
#include "app/sound/IVibration.h"
#include "platform/app/IJexoAppController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "presentation/themes/ThemeManager.h"
#include "savedata/player/PlayerData.h"
#include "screens/me/MeWindowAppStateSender.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/templates/MeWindowController.h"

namespace vellicor::screens {

namespace {

constexpr float RowOpenDelay = 0.3f;  // the press is seen and heard before the device's own page covers the game
constexpr float FirstSpacePhone = 32, FirstSpaceTablet = 24;

// Replaces any action set before. The analytics name is copied into the function, so the row must
// have its final name by now. Without opensLater a press only sends the event and vibrates.
void SetRowAction(MeWindowElementSettingsExtended& row, Action opensLater = {}) {
    row.PressActionDefault = [name = row.ActionNameForAnalytics, opensLater](ui::MeWindowElementModel&) {
        app::OptionalService<app::IScreenEventsSender>().SendAction(app::Constants::Windows::Me, name);
        app::OptionalService<app::IVibration>().Vibrate(presentation::VibrationTypes::Selection);
        if (opensLater) Tween::Call(RowOpenDelay, opensLater)->SetUnscaled();
    };
}

// The condition is stored, not evaluated here, so each call of the function gives the answer of
// that moment.
void ShowRowWhile(MeWindowElementSettingsExtended& row, std::function<bool()> holds) {
    row.GetControlAvailabilityFunc = [holds = std::move(holds)](ui::MeWindowElementModel&) { return holds(); };
}

}  // namespace

MeSettingsFactoryScriptable::MeSettingsFactoryScriptable(std::shared_ptr<MeSettingsScriptable> settings,
                                                         std::shared_ptr<MeTemplateSettings> templates,
                                                         std::shared_ptr<Template> toastTemplate,
                                                         Ref<platform::IJexoZendesk> helpDesk,
                                                         Ref<platform::IJexoAppController> appController,
                                                         Ref<savedata::PlayerData> playerData)
    : _settings(std::move(settings)),
      _templates(std::move(templates)),
      _toastTemplate(std::move(toastTemplate)),
      _helpDesk(helpDesk),
      _appController(appController),
      _playerData(playerData) {}

std::vector<MeSettingsFactoryScriptable::Row> MeSettingsFactoryScriptable::Create(ui::MeWindowController& controller) {
    std::vector<Row> rows;
    for (MeSettingsScriptableElement& element : _settings->Elements) {
        FillSettings(element, rows.size(), controller);
        // This shared pointer points at the row but shares ownership of the whole settings asset.
        // No row is copied, and the asset lives on for as long as somebody holds one of its rows.
        rows.emplace_back(_settings, &element.Settings);
    }
    return rows;
}

void MeSettingsFactoryScriptable::FillSettings(MeSettingsScriptableElement& element, size_t index,
                                               ui::MeWindowController& controller) {
    using Type = MeSettingsScriptableElementType;
    MeWindowElementSettingsExtended& row = element.Settings;
    const Type type = element.ElementType;
    // Every type starts with the plain action. The types that open something of their own replace
    // it further down.
    SetRowAction(row);
    // A row without a key keeps the SpriteBackColor it was authored with.
    if (!row.SpriteBackKey.empty()) presentation::ThemeManager::GetColorStatic(row.SpriteBackKey, row.SpriteBackColor);
    // Cleared first because the same row object comes through here at each Create.
    row.GetContentTemplateFunc = nullptr;
    if (_templates->HasTemplate(type)) {
        // Holds the settings and the type rather than the template, so nothing is loaded until the
        // function is called.
        row.GetContentTemplateFunc = [pages = _templates, type](auto&) { return pages->GetTemplate(type); };
    }
    switch (type) {
        case Type::EmptySpace:
            // Only a space at the very top gets its height from the kind of device: 32 on a phone,
            // 24 on a tablet. A space further down, say at index 4, keeps its authored height.
            if (index == 0) row.Height = ScreenUtils::IsTablet() ? FirstSpaceTablet : FirstSpacePhone;
            return;
        case Type::Divider:
        case Type::Settings:
        case Type::AboutGame:
            return;
        case Type::Awards:
            row.IsDefaultOnTablet = true;
            // The awards page is given the window's own toast instance, which is why the
            // controller is passed all the way down here.
            row.ContentSettings = app::OptionalService<app::IAwardsScreen>().ContentData(controller.ToastInstance());
            return;
        case Type::Help:
            return SetRowAction(row, [desk = _helpDesk] { desk->ShowHelpCenter(0); });
        case Type::PrivacyRights:
            return SetRowAction(row, [device = _appController] { device->ShowPrivacyRights(); });
        case Type::PrivacyPreferences:
            ShowRowWhile(row, [device = _appController] { return device->IsPrivacyPreferencesAvailable(); });
            return SetRowAction(row, [device = _appController] { device->ShowPrivacyPreferences(); });
        case Type::MyTickets:
            ShowRowWhile(row, [player = _playerData] { return player->IsNeedShowMyTickets(); });
            return SetRowAction(row, [desk = _helpDesk] { desk->ShowUserTickets(0); });
        case Type::GooglePlay:
            ShowRowWhile(row, [] { return app::OptionalService<app::IAchievementsWrapper>().IsActive(); });
            return SetRowAction(row, [] { app::OptionalService<app::IAchievementsWrapper>().ShowAchievementsUI(); });
        // Profile, MyCollection and HowToPlay exist in the enum but have no case, so an asset that
        // lists one of them makes Create throw. A new type needs a case above, even if it has
        // nothing to set.
        default:
            throw std::out_of_range("The profile tab has no row of type " + EnumName(type));
    }
}

void MeSettingsFactoryScriptable::UpdateMe(const std::vector<ui::TabBarButtonType>& buttons,
                                           ui::TabBarButtonType selected) {
    const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();  // none before the first scene
    // A window that isn't open takes the buttons when it opens. Subscribing a covered one would take the back key.
    if (windows && windows->IsOpened<ui::MeWindowController>()) {
        auto* controller = windows->GetController<ui::MeWindowController>();
        controller->ChangeTabs(buttons, selected);
        // Subscribing again is only for a controller that is subscribed already; one that is open
        // but not subscribed just gets its tabs.
        if (controller->IsSubscribed()) {
            controller->Unsubscribe();
            controller->Subscribe();
        }
    }
    // Runs whether or not the window is open, because the sender belongs to the service and not to
    // the window.
    ProjectContext::GetInstance<UiElementsWrapper>()->AppStateSender->RequestUpdateInvoke();
}

}  // namespace vellicor::screens
