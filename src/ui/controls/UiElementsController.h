/*
 * Holds the shared settings of the controls as assets: emoji templates, button layouts, button
 * styles and badges. The controller only joins one settings asset with one button animation;
 * lookups go through the settings, which search their lists on each call. Shared pointers keep the
 * parts alive as long as anyone holds them.
 */
#pragma once

#include "engine/assets/Template.h"
#include "ui/controls/JexoBadgeData.h"
#include "ui/controls/JexoButtonAnimation.h"

namespace vellicor::ui {

// One base template and a list of emoji templates, with no lookup of their own: readers go through
// the list and must expect null pointers, the initial value of a shared pointer.
class UiElementsEmojisScriptableSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiElementsEmojisScriptableSettings, Asset>();
        fields("baseEmoji", &UiElementsEmojisScriptableSettings::BaseEmojiPrefab);
        fields("emojis", &UiElementsEmojisScriptableSettings::EmojisPrefabs);
    }

    std::shared_ptr<Template> BaseEmojiPrefab;
    std::vector<std::shared_ptr<Template>> EmojisPrefabs;
};

// The getters are virtual, so a derived asset can choose its parts in another way; callers should
// use them rather than search the public lists.
class UiElementsControllerScriptableSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiElementsControllerScriptableSettings, Asset>();
        // The badges are private and have no setter here, so this description is what opens them
        // to be filled.
        fields("badges", &UiElementsControllerScriptableSettings::_badges);
        fields("emojis", &UiElementsControllerScriptableSettings::Emojis);
        fields("buttonLayouts", &UiElementsControllerScriptableSettings::ButtonLayouts);
        fields("buttonStyles", &UiElementsControllerScriptableSettings::ButtonStyles);
        fields("enableSegmentedControlsScaleAnimation",
               &UiElementsControllerScriptableSettings::EnableSegmentedControlsScaleAnimation);
    }

    std::shared_ptr<UiElementsEmojisScriptableSettings> Emojis;
    std::vector<std::shared_ptr<JexoButtonLayout>> ButtonLayouts;
    std::vector<std::shared_ptr<JexoButtonStyle>> ButtonStyles;
    bool EnableSegmentedControlsScaleAnimation = true;

    // The first of its kind, or null.
    virtual std::shared_ptr<JexoButtonLayout> GetButtonLayouts(ButtonLayoutType type) const;
    virtual std::shared_ptr<JexoButtonStyle> GetButtonStyle(ButtonStyle style) const;
    // Null without a badge asset. The result is a plain pointer and keeps nothing alive, unlike
    // the layouts and styles, so hold the settings for as long as it is used.
    virtual const JexoBadgeStyle* GetBadgeStyle(JexoBadgeStyle::StyleName styleName) const {
        return _badges ? _badges->GetBadgeStyle(styleName) : nullptr;
    }

private:
    std::shared_ptr<UiElementsJexoBadgeScriptableSettings> _badges;
};

// What all controls of the kit share; bound in the application's container before any of them appears.
class UiElementsController : public Object {
public:
    // Without a second argument each controller makes a default animation of its own.
    explicit UiElementsController(
        std::shared_ptr<UiElementsControllerScriptableSettings> settings,
        std::shared_ptr<IJexoButtonAnimation> buttonAnimation = std::make_shared<JexoButtonDefaultAnimation>())
        : Settings(std::move(settings)), ButtonAnimation(std::move(buttonAnimation)) {}

    std::shared_ptr<UiElementsControllerScriptableSettings> Settings;
    std::shared_ptr<IJexoButtonAnimation> ButtonAnimation;
};

}  // namespace vellicor::ui
