/*
 * Wraps the two unrelated card classes in one interface, so that the list can treat them alike. A
 * template forwards the calls that both spell the same way, and two small subclasses cover the
 * differences. Create is the way in: it instantiates the card under the parent, copies the
 * priority, connects the events and only then initialises the card with its data.
 */
#include "liveops/daily/ui/results/DailyChallengeWidgetAdapter.h"

#include "engine/Rectangle.h"
#include "engine/assets/Template.h"
#include "ui/cards/AbstractWidgetController.h"
#include "ui/controls/elements/AbstractWidgetController.h"

namespace vellicor::daily {

namespace {

// Forwards what both kinds of card spell alike.
template <class Card>
class ForwardingWidgetAdapter : public DailyChallengeWidgetAdapterBase {
public:
    // The card is created under its parent right here, before it has any data.
    ForwardingWidgetAdapter(const Template& card, Node* parent) : Instance(card.Instantiate<Card>(parent)) {}

    // Turns the card's two events into the single StateChanged. This happens before the
    // initialisation, but the list starts listening only after Create has returned.
    void Listen() {
        Instance->OnShow.AddCall(this, [this] { StateChanged(); });
        Instance->OnHide.AddCall(this, [this] { StateChanged(); });
    }
    // The only forwarded call that tests the reference. Callers use it to find out whether the
    // card still exists before they call the others.
    Node* InstanceNode() const override { return Instance ? Instance->GetNode() : nullptr; }
    CanvasGroup* Group() const override { return Instance->Group(); }
    Rectangle* ContentParent() const override { return Instance->ContentParent(); }
    bool GetWidgetStateOnShow() const override { return Instance->GetWidgetStateOnShow(); }
    void Subscribe() override { Instance->Subscribe(); }
    void Unsubscribe() override { Instance->Unsubscribe(); }
    void Show() override { Instance->Show(); }
    void Hide() override { Instance->Hide(); }
    void LaunchAnimation(Action onComplete) override { Instance->LaunchAnimation(std::move(onComplete)); }
    void OnOrientationChanged() override { Instance->OnOrientationChanged(); }

    Ref<Card> Instance;
};

// For the newer cards, which expose their animation traits as methods and also hear about the
// screen and about terminations.
class DailyChallengeWidgetAdapter : public ForwardingWidgetAdapter<ui::cards::AbstractWidgetController> {
public:
    using ForwardingWidgetAdapter::ForwardingWidgetAdapter;

    bool HasIsolatedAnimation() const override {
        return Instance->HasAnimation() &&
               Instance->GetWidgetAnimationType() == ui::cards::WidgetAnimationType::Isolated;
    }
    bool IsNeedFocusForAnimation() const override { return Instance->IsNeedFocusForAnimation(); }
    void OnScreenShow() override { Instance->OnScreenShow(); }
    void OnScreenHide() override { Instance->OnScreenHide(); }
    void OnWidgetTerminationRequest(const JexoId& id) override { Instance->OnWidgetTerminationRequest(id); }
};

// For the older cards, whose traits are plain fields. The screen and termination calls keep their
// empty defaults, so a termination request leaves these cards as they are.
class DailyChallengeWidgetLegacyAdapter : public ForwardingWidgetAdapter<ui::elements::AbstractWidgetController> {
public:
    using ForwardingWidgetAdapter::ForwardingWidgetAdapter;

    bool HasIsolatedAnimation() const override {
        return Instance->HasAnimation && Instance->WidgetAnimationType == ui::elements::WidgetAnimationType::Isolated;
    }
    bool IsNeedFocusForAnimation() const override { return Instance->IsNeedFocusForAnimation; }
};

}  // namespace

DailyChallengeWidgetAdapterBase::Pointer DailyChallengeWidgetAdapterBase::Create(const DailyChallengeWidgetPair& pair,
                                                                                 Node* parent) {
    // The list skips a null adapter, so a pair without a template simply adds no card.
    if (!pair.WidgetTemplate) return nullptr;
    const auto adapter = std::make_shared<DailyChallengeWidgetAdapter>(*pair.WidgetTemplate, parent);
    adapter->Priority = pair.Priority;
    // Without data the Id stays empty, and ShowAgain then does not hide the card for being absent
    // from the host's list.
    if (pair.Data) adapter->Id = pair.Data->JexoId;
    adapter->Listen();
    adapter->Instance->Initialize(pair.Data);
    return adapter;
}

DailyChallengeWidgetAdapterBase::Pointer DailyChallengeWidgetAdapterBase::Create(
    const DailyChallengeWidgetPairLegacy& pair, Node* parent) {
    if (!pair.WidgetTemplate) return nullptr;
    const auto adapter = std::make_shared<DailyChallengeWidgetLegacyAdapter>(*pair.WidgetTemplate, parent);
    adapter->Priority = pair.Priority;
    adapter->Listen();
    // The older cards take a separate Init before they receive their data.
    adapter->Instance->Init();
    adapter->Instance->Initialize(pair.Data);
    return adapter;
}

}  // namespace vellicor::daily
