/*
 * Ties together the parts of the event's screen and the settings that one showing is made from.
 * The event and its loaded scene come in through EventPreparationScreenSettings, and Configure
 * spreads them over the field, the items, the timer, the wallet and a bottom strip. The strip is
 * instantiated from one of two templates, while the lasting parts are bound by name in Describe.
 * Members that reach into the strip may be called only after Configure.
 */
#pragma once

#include <memory>
#include <string>

#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/preparation/field/EventPreparationItemsContainer.h"
#include "liveops/events/preparation/field/ParticleEffects.h"
#include "liveops/events/preparation/screen/EventPreparationTutorialHand.h"
#include "liveops/events/preparation/screen/PreparationEventScreenUiWallet.h"
#include "liveops/events/preparation/steps/EventPreparationStepsPanel.h"
#include "liveops/events/ui/EventUiSettings.h"
#include "ui/controls/ScreenCover.h"
#include "ui/controls/ThemedStatesButton.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::engagement {
// It is passed by reference here, so the declaration is enough and the header stays free of the
// modifiers' code.
struct ModifierBadgeDataPair;
}

namespace vellicor::preparation {

class PreparationEvent;

// The scene of an event, as far as it is loaded and has passed its checks.
struct FieldContent {
    // It must be set, because Configure dereferences it without a check. The tablet settings
    // beside it are handed on as a pointer that may be null.
    std::shared_ptr<EventPreparationFieldSettings> FieldSettings;
    std::shared_ptr<EventPreparationFieldTabletSettings> FieldTabletSettings;  // null on a phone
    LoadedSpriteGroups ItemsSpritesSettings;
};

// What the screen is opened with.
struct EventPreparationScreenSettings {
    // It must be set before the view or the controller uses these settings, since both dereference
    // it. Sharing it keeps the event alive as long as a copy of the settings exists.
    std::shared_ptr<PreparationEvent> Event;
    FieldContent Content;
    std::shared_ptr<const EventPreparationWalletAnimationSettings> WalletAnimationSettings;  // never null
    std::string Placement;
    bool ReturnToWinScreen = false;
    // The first gives an order to the window's canvas. The second gives the particles a layer, and
    // its index is used only when its override flag is set.
    events::SortingOverride Sorting, ParticlesSortingLayer;
};

// The strip at the bottom of the screen: the row of steps, and the one button.
class EventPreparationScreenBottomContent : public Component {
public:
    // Each part is tied to a name here, so a new part needs a line in this list as well as its
    // field.
    static void Describe(auto& fields) {
        using Self = EventPreparationScreenBottomContent;
        fields.template Class<Self, Component>();
        fields("levelsPanel", &Self::LevelsPanel);
        fields("actionButton", &Self::ActionButton);
        fields("actionButtonText", &Self::ActionButtonText);
        fields("buttonBadgeParent", &Self::ButtonBadgeParent);
    }

    Ref<EventPreparationStepsPanel> LevelsPanel;
    Ref<ui::ThemedStatesButton> ActionButton;
    Ref<Text> ActionButtonText;
    // The parent of a modifier's badge, which is destroyed together with the strip.
    Ref<Node> ButtonBadgeParent;
};

// The parts of the event's screen. It appears from behind a cover.
class EventPreparationScreenView : public ui::AbstractWindowView, public ui::IShowAnimation {
public:
    // The strip itself is not listed, because it is made at run time; its two templates are.
    static void Describe(auto& fields) {
        using Self = EventPreparationScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("field", &Self::Field);
        fields("items", &Self::ItemsContainer);
        fields("particles", &Self::ParticleSystemsContainer);
        fields("selectedItemMaterial", &Self::SelectedItemMaterial);
        fields("wallet", &Self::Wallet);
        fields("title", &Self::_title);
        fields("titleCompleted", &Self::_titleCompleted);
        fields("timer", &Self::_timer);
        fields("backButton", &Self::_backButton);
        fields("helpButton", &Self::_helpButton);
        fields("tutorialHand", &Self::_tutorialHand);
        fields("bottomParent", &Self::_bottomParent);
        fields("bottomContent", &Self::_bottomContentPrefab);
        fields("bottomContentScorePoints", &Self::_bottomContentPrefabScorePoints);
        fields("cover", &Self::_cover);
    }

    Ref<EventPreparationField> Field;
    // Configure fills it from the caller's ids, so the caller decides which progress the scene
    // starts from.
    Ref<EventPreparationItemsContainer> ItemsContainer;
    Ref<EventPreparationParticleSystemsContainer> ParticleSystemsContainer;
    std::shared_ptr<Material> SelectedItemMaterial;
    Ref<PreparationEventScreenUiWallet> Wallet;  // may be null

    // Sets everything up for one showing, with a new strip, and with these items in the scene.
    void Configure(const EventPreparationScreenSettings& settings, const ItemIds& itemsIds, bool isCompleted);
    void ShowBadge(const engagement::ModifierBadgeDataPair& badge);

    // This and ActionButton dereference the strip, so neither may be called before Configure. Do
    // not keep the references across another Configure, which replaces the strip.
    EventPreparationStepsPanel& LevelsPanel() const { return *_bottomContent->LevelsPanel; }
    Button& ActionButton() const { return *_bottomContent->ActionButton; }
    int SortingOrder() const;

    // Replaces the calls of an earlier subscription. The using declaration below keeps the base
    // class's own Subscribe visible, which this overload would otherwise hide.
    void Subscribe(Action onBack, Action onInfo, Action onAction);
    using AbstractWindowView::Subscribe;
    void LockControls();  // all but the way back
    void UnlockControls();
    void ShowPlayButtonTutorial();

    void PlayShow(Action showLogic, Action onComplete) override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

protected:
    // Subscribe calls it too, so it has to work when nothing is subscribed and when there is no
    // strip yet.
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

private:
    void CreateBottomContent(PreparationEvent& event, bool isCompleted);
    void ConfigureSorting(const EventPreparationScreenSettings& settings);

    // Configure leaves exactly one of the two active, depending on whether the event is completed.
    Ref<Node> _title, _titleCompleted;
    Ref<events::EventCountdown> _timer;
    Ref<Button> _backButton;
    Ref<ui::ThemedStatesButton> _helpButton;
    Ref<EventPreparationTutorialHand> _tutorialHand;
    Ref<Node> _bottomParent;
    // The second serves the ScorePoints mode, and the first every other mode.
    std::shared_ptr<Template> _bottomContentPrefab, _bottomContentPrefabScorePoints;
    Ref<ui::ScreenCover> _cover;  // may be null

    // Null until the first Configure, and made anew by each later one.
    Ref<EventPreparationScreenBottomContent> _bottomContent;
};

}  // namespace vellicor::preparation
