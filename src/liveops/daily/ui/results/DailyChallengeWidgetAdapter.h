#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "liveops/daily/ui/results/DailyChallengeResultSettings.h"

namespace vellicor::daily {

// Lets a result screen treat both kinds of card alike. An adapter exists only for a card that could be created.
class DailyChallengeWidgetAdapterBase : public Object {
public:
    using Pointer = std::shared_ptr<DailyChallengeWidgetAdapterBase>;

    // These create and initialise the card. They return null for a pair without a template.
    static Pointer Create(const DailyChallengeWidgetPair& pair, Node* parent);
    static Pointer Create(const DailyChallengeWidgetPairLegacy& pair, Node* parent);

    int Priority = 0;
    std::optional<JexoId> Id;  // the older cards have none
    Event<> StateChanged;      // the card has been shown or hidden

    virtual Node* InstanceNode() const = 0;  // returns null once the card has destroyed itself; the rest then throws
    virtual CanvasGroup* Group() const = 0;
    virtual Rectangle* ContentParent() const = 0;
    virtual bool HasIsolatedAnimation() const = 0;
    virtual bool IsNeedFocusForAnimation() const = 0;
    virtual bool GetWidgetStateOnShow() const = 0;

    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void LaunchAnimation(Action onComplete) = 0;
    virtual void OnOrientationChanged() = 0;
    virtual void OnScreenShow() {}
    virtual void OnScreenHide() {}
    virtual void OnWidgetTerminationRequest(const JexoId& id) {}
};

}  // namespace vellicor::daily
