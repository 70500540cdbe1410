#pragma once

#include "core/time/JexoId.h"
#include "engine/Event.h"
#include "screens/win/widgets/WidgetContainer.h"

namespace vellicor::ui::cards {
struct JexoAbstractWidgetControllerData;
}

namespace vellicor::screens {

// How a card appears, and what the queue wants to hear of it. Every callback may be empty.
struct WidgetAppearAnimationParams {
    float WidgetShowAnimationDuration = 0.5f;
    float HeightAnimationDistance = 40;      // the card starts this far above its place
    float NextWidgetShowMultiplier = 0.25f;  // the next card starts after this share of the duration
    Action NextWidgetShow;
    Action OnAppearComplete;
    Action OnWalletsAnimationComplete;
    Action OnTerminate;
    Ref<Object> LinkTarget;  // the animations end with it
};

struct WidgetPositioningData {
    Ref<WidgetContainer> Container;
};

// Creates and drives one card for the win screen's queue. Calls that need a card do nothing while there is none.
class IWinScreenWidgetAdapter : public Object {
public:
    Event<> Hidden;  // the subscribed card has hidden itself

    virtual std::string Name() const = 0;
    virtual int Priority() const = 0;  // the lowest comes first
    // Returns the data of a live event's card or of the wallets card, and null for all others.
    virtual const ui::cards::JexoAbstractWidgetControllerData* EventCoreData() const { return nullptr; }

    virtual void Initialize(const WidgetPositioningData& positioningData, int index) = 0;
    virtual void UnInitialize() = 0;
    virtual bool HasController() const = 0;
    virtual Component* GetCard() const = 0;
    virtual Rectangle* GetWidgetRectTransform() const = 0;

    virtual void PlayAppearAnimation(const WidgetAppearAnimationParams& params) = 0;
    // Plays the card's own animation. The tweens that it starts have `target` as their id.
    virtual void PlayWidgetAnimation(Action onComplete, const Object* target) = 0;
    virtual void PauseAnimation() = 0;
    virtual void ResumeAnimation() = 0;
    virtual void OnWidgetTerminationRequest(const JexoId& id) = 0;

    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void OnOrientationChanged() = 0;
};

enum class WidgetType : int32_t { Wallets = 0, EventCore = 20, TodayGoals = 40, Tournaments = 50 };
enum class WidgetPlacement : int32_t { Default = 0 };

// One card of the win screen.
struct WidgetData {
    std::shared_ptr<IWinScreenWidgetAdapter> WidgetAdapter;
    WidgetType Type = WidgetType::Wallets;
    WidgetPlacement Placement = WidgetPlacement::Default;
    bool NeedEmptySpace = true;  // below the card
};

}  // namespace vellicor::screens
