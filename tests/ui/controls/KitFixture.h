/*
 * Base for tests of the shipped controls: it starts a player with the presentation layer, puts up
 * an empty screen and offers helpers to make controls, tap them and switch colours or texts.
 * Controls made from templates and bare parts both become children of that one screen. Theme and
 * language are reached through global instances, so a change made by a helper is seen by every
 * control on the screen.
 */
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "engine/Rectangle.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/themes/IColorSource.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/support/Screen.h"

namespace vellicor::ui {

// The theme of an event, say.
struct GivenColors : presentation::IColorSource {
    std::map<std::string, Color> Colors;
    std::string FlagThatIsOn;

    explicit GivenColors(std::map<std::string, Color> colors, std::string flag = {})
        : Colors(std::move(colors)), FlagThatIsOn(std::move(flag)) {}
    // A key that isn't in the map yields no colour rather than a default, so a caller can tell the
    // two apart.
    std::optional<Color> FindColor(const std::string& key) const override {
        return Colors.contains(key) ? std::optional(Colors.at(key)) : std::nullopt;
    }
    // With no flag given, only the empty key counts as on.
    bool IsOn(const std::string& key) const override { return key == FlagThatIsOn; }
};

// An empty screen for the shipped controls.
struct KitFixture : testing::Test {
    static constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

    // Declared before the screen because members are initialized in this order, and the screen is
    // added once the player is set up.
    tests::Player player{{.Scale = 0.25f, .Begin = [] { tests::BeginPresentation(); }}};
    Node* screen = tests::AddScreen();

    template <class T>
    T* Make(const std::string& name) {
        T* made = App().GetAssets().Get<Template>(name)->Instantiate<T>(screen);
        // Two frames pass before the caller sees the control, so tests don't look at it as it was
        // in the moment it was made.
        player.Frames(2);
        return made;
    }
    template <class T>
    T* AddPart(Vec2 size = {100, 100}) {
        Node* node = screen->AddChild("Part");
        // The size is set before T is added, so T finds a rectangle of the right size from the
        // start.
        node->GetOrAdd<Rectangle>()->SetSize(size);
        return node->Add<T>();
    }
    void Tap(const Component* component) { player.Tap(player.Place(component->GetNode())); }

    static Color ThemeColor(const std::string& key) {
        // An unknown key throws here instead of comparing against some colour that happens to fit.
        return presentation::IColorSource::Global()->FindColor(key).value();
    }
    // Appends a theme with this one colour to the shared catalogue and selects it by the last
    // index, size - 1. Each call adds another theme.
    static void SwitchToThemeWith(const std::string& key, Color color) {
        auto theme = std::make_shared<presentation::ThemeSettings>();
        theme->CommonColors = {{key, color}};
        auto& themes = presentation::ThemeManager::Instance()->Catalog()->Themes;
        themes.push_back(theme);
        presentation::ThemeManager::SetThemeStatic(static_cast<int>(themes.size()) - 1);
    }
    static presentation::LocalizationControllerBase& Texts() {
        return *presentation::LocalizationControllerBase::Instance();
    }
};

}  // namespace vellicor::ui
