/*
 * Sets up and runs the visible side of the event's screen. Configure must come first, because it
 * instantiates the bottom strip that the badge, the subscriptions and the locking of controls all
 * reach into. PlayShow then uncovers the scene, and HideLogic stops the row and the timer before
 * the base class hides the window. The canvas's sorting order is shared by the particles and the
 * tutorial hand, so it is settled before either reads it.
 */
#include "liveops/events/preparation/screen/EventPreparationScreenView.h"

#include "core/extensions/ComponentExtensions.h"
#include "engagement/modifiers/ModifierController.h"
#include "engine/drawing/Canvas.h"
#include "liveops/events/preparation/PreparationEvent.h"
#include "liveops/events/preparation/ui/PreparationUi.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::preparation {

// ---- Setting up ----

void EventPreparationScreenView::Configure(const EventPreparationScreenSettings& settings, const ItemIds& itemsIds,
                                           bool isCompleted) {
    PreparationEvent& event = *settings.Event;
    GetNode()->SetActive(true);  // the parts measure themselves from here on
    if (SafeArea()) SafeArea()->Apply();
    _title->SetActive(!isCompleted);
    _titleCompleted->SetActive(isCompleted);
    // The hand may still hang on the old strip's button. Stopping it returns it to its own parent
    // before CreateBottomContent destroys that strip.
    _tutorialHand->StopAnimation();
    // Button states set during the setup change without a transition, until UnlockControls turns
    // the animation on again.
    _helpButton->ChangeStateWithAnimation = false;
    CreateBottomContent(event, isCompleted);
    ConfigureSorting(settings);
    events::BindToEvent(*GetNode(), event.Info().Id, event.EventId());

    const FieldContent& content = settings.Content;
    Field->Init(*content.FieldSettings, content.FieldTabletSettings.get());
    ItemsContainer->Configure(content.FieldSettings->ItemsSettings, content.ItemsSpritesSettings, itemsIds);
    _timer->OnShow(event);
    // The wallet is optional, so everything that needs it stays below this check.
    if (!Wallet) return;
    Wallet->Configure(PreparationUi::Of(event).WidgetIcon(event), settings.WalletAnimationSettings);
    Wallet->SetActive(event.IsCurrencyMode() && !event.NeedSkipFinishPopup());
}

void EventPreparationScreenView::CreateBottomContent(PreparationEvent& event, bool isCompleted) {
    // A new showing may need the other template or another button text, so the old strip goes and
    // takes its badge with it.
    if (_bottomContent) _bottomContent->GetNode()->Destroy();
    const auto& prefab =
        event.Mode() == LevelsMode::ScorePoints ? _bottomContentPrefabScorePoints : _bottomContentPrefab;
    _bottomContent = Ref(prefab.get())->Instantiate<EventPreparationScreenBottomContent>(&*_bottomParent);
    _bottomContent->ActionButton->ChangeStateWithAnimation = false;
    _bottomContent->ActionButtonText->SetText(event.Texts().Own(isCompleted ? "main" : "play", {.General = true}));
}

void EventPreparationScreenView::ConfigureSorting(const EventPreparationScreenSettings& settings) {
    // The canvas takes its override first, since SortingOrder is read from it just below. An index
    // of 0 or more passes on a true flag, and a negative one a false flag.
    if (settings.Sorting.IsOverride) {
        events::SortingOverride{settings.Sorting.Index >= 0, settings.Sorting.Index}.ApplyTo(*Ref(Get<Canvas>()));
    }
    ParticleSystemsContainer->ConfigureSortingOrder(SortingOrder());
    _tutorialHand->ConfigureSortingOrder(SortingOrder());
    if (settings.ParticlesSortingLayer.IsOverride) {
        ParticleSystemsContainer->ConfigureSortingLayer(settings.ParticlesSortingLayer.Index);
    }
}

int EventPreparationScreenView::SortingOrder() const {
    return Ref(Get<Canvas>())->SortingOrder();
}

void EventPreparationScreenView::ShowBadge(const engagement::ModifierBadgeDataPair& badge) {
    // The badge becomes a child of the strip, so it has to be added again after each Configure.
    auto* shown = badge.Template->Instantiate<engagement::ModifierBadgeBase>(&*_bottomContent->ButtonBadgeParent);
    shown->Init(badge.Data);
    shown->Show();
}

// ---- Input ----

void EventPreparationScreenView::Subscribe(Action onBack, Action onInfo, Action onAction) {
    // Dropping the earlier calls first keeps one click from running an action twice when the
    // screen subscribes again. It also stops the hand.
    OnUnsubscribe();
    _backButton->Clicked.AddCall(this, std::move(onBack));
    _helpButton->Clicked.AddCall(this, std::move(onInfo));
    ActionButton().Clicked.AddCall(this, std::move(onAction));
}

void EventPreparationScreenView::OnUnsubscribe() {
    _tutorialHand->StopAnimation();
    _backButton->Clicked.RemoveAll(this);
    _helpButton->Clicked.RemoveAll(this);
    // There is no strip before the first Configure, and ActionButton would dereference null.
    if (_bottomContent) ActionButton().Clicked.RemoveAll(this);
}

void EventPreparationScreenView::LockControls() {
    LevelsPanel().SetInteractable(false);
    for (const auto& button : {_helpButton, _bottomContent->ActionButton}) button->SetInteractable(false);
}

void EventPreparationScreenView::UnlockControls() {
    LevelsPanel().SetInteractable(true);
    for (const auto& button : {_helpButton, _bottomContent->ActionButton}) {
        // The switch is set before the state, so that the unlocking itself is already animated.
        button->ChangeStateWithAnimation = true;
        button->SetInteractable(true);
    }
}

void EventPreparationScreenView::ShowPlayButtonTutorial() {
    constexpr float FirstDelay = 2;
    _tutorialHand->StartAnimation(*ActionButton().GetNode(), FirstDelay);
}

// ---- Coming and going ----

void EventPreparationScreenView::PlayShow(Action showLogic, Action onComplete) {
    constexpr float ScreenAppearDuration = 0.3f;
    // The logic runs while the cover still hides the scene, so its changes are not seen half done.
    // Without a cover, completion follows at once.
    Call(showLogic);
    if (!_cover) return Call(onComplete);
    _cover->FadeOut(ScreenAppearDuration, Ease::InOutQuad)->OnComplete(std::move(onComplete));
}

void EventPreparationScreenView::HideLogic(Action onComplete) {
    if (_bottomContent) LevelsPanel().StopAnimations();
    _timer->OnHide();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

// The field and the row follow their rectangles by themselves.
void EventPreparationScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowView::OnOrientationChanged(orientation);
    // The wallet's place depends on its parent's height. Waiting one frame reads that height after
    // the turn and not in the middle of it.
    if (Wallet && IsActive())
        DelayFrames(
            this, [this] { Wallet->PlaceInParent(); }, 1);
}

}  // namespace vellicor::preparation
