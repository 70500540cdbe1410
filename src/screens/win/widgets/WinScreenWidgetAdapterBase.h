#pragma once

#include "engine/Application.h"
#include "engine/assets/Template.h"
#include "engine/ui/Layout.h"
#include "screens/win/widgets/WidgetAppearance.h"
#include "ui/cards/AbstractWidgetController.h"
#include "ui/controls/elements/AbstractWidgetController.h"

namespace vellicor::screens {

// What the adapters of both kinds of card have in common. Twidget is the cards' base class.
template <class Twidget>
class WidgetAdapterOf : public IWinScreenWidgetAdapter {
public:
    WidgetAdapterOf(std::shared_ptr<Template> widgetTemplate, int priority)
        : _widgetTemplate(std::move(widgetTemplate)), _priority(priority) {}

    int Priority() const override { return _priority; }
    bool HasController() const override { return _container != nullptr; }
    Component* GetCard() const override { return Controller.Get(); }
    Rectangle* GetWidgetRectTransform() const override { return Controller ? Controller->ContentParent() : nullptr; }

    void Initialize(const WidgetPositioningData& positioningData, int index) override {
        if (Controller) return;
        _container = positioningData.Container;
        Controller = Ref<Template>(_widgetTemplate)->template Instantiate<Twidget>(_container->GetNode());
        Controller->GetNode()->SetAsFirstSibling();  // above the spacer
        // Cards measure their content by their width.
        App().GetLayout().RebuildNow(_container->GetNode()->Parent());
        InitializeInternal(index);
    }
    void UnInitialize() override {
        if (Appearance) std::exchange(Appearance, nullptr)->Kill();
        if (_container) _container->GetNode()->Destroy();
        State = CardState::Hidden;
    }

    void PlayAppearAnimation(const WidgetAppearAnimationParams& params) override {
        const auto appearance = Appearance = std::make_shared<WidgetAppearance>(params, *_container);
        CanvasGroup& group = *Ref(Controller->Group());
        Tween::CompleteAll(&group);
        group.SetAlpha(0);
        if (HidesItselfIn([this] { Show(); })) return appearance->Skip();
        appearance->Play(*Controller->GetRectangle(), group);
    }
    void PlayWidgetAnimation(Action onComplete, const Object*) override { Call(onComplete); }
    void PauseAnimation() override {
        if (Appearance) Appearance->Pause();
    }
    void ResumeAnimation() override {
        if (Appearance) Appearance->Resume();
    }

    void Subscribe() override {
        if (!Controller) return;
        Controller->OnHide.Add(this, &WidgetAdapterOf::OnWidgetHide);
        Controller->Subscribe();
    }
    void Unsubscribe() override {
        if (!Controller) return;
        Controller->OnHide.Remove(this, &WidgetAdapterOf::OnWidgetHide);
        Controller->Unsubscribe();
    }
    void Show() override {
        if (!Controller || State != CardState::Hidden) return;
        State = CardState::Shown;
        Controller->Show();
    }
    void Hide() override {
        if (!Controller || State != CardState::Shown) return;
        State = CardState::Hidden;
        Controller->Hide();
    }
    void OnOrientationChanged() override {
        if (Controller) Controller->OnOrientationChanged();
    }

protected:
    enum class CardState { Hidden, Shown, Gone };

    virtual void InitializeInternal(int index) { Controller->Initialize(nullptr); }
    WidgetContainer* Container() const { return _container.Get(); }

    // Returns whether the card raises its hide event inside the call.
    bool HidesItselfIn(const Action& call) {
        bool hides = false;
        const Object listener;  // whose end removes the handler
        Controller->OnHide.AddCall(&listener, [&] { hides = true; });
        call();
        return hides;
    }

    Ref<Twidget> Controller;
    std::shared_ptr<WidgetAppearance> Appearance;
    CardState State = CardState::Hidden;

private:
    void OnWidgetHide() { Hidden(); }

    std::shared_ptr<Template> _widgetTemplate;
    int _priority;
    Ref<WidgetContainer> _container;
};

// The base of the adapters of ui::cards.
class WinScreenWidgetAdapterBase : public WidgetAdapterOf<ui::cards::AbstractWidgetController> {
public:
    using WidgetAdapterOf::WidgetAdapterOf;

    // The card decides whether the id concerns it. If it has hidden itself, now or earlier, the queue goes on without it.
    void OnWidgetTerminationRequest(const JexoId& id) override {
        if (!Controller || State == CardState::Gone) return;
        const bool hides = HidesItselfIn([&] { Controller->OnWidgetTerminationRequest(id); });
        // A card that is only hidden with the whole screen stays.
        const bool isGone = hides || !Controller || (State == CardState::Shown && !Controller->GetNode()->ActiveSelf());
        if (!isGone) return;
        State = CardState::Gone;
        if (const auto appearance = Appearance) appearance->Terminate();
    }
};

// The base of adapters for the older widgets of ui::elements, which know no termination.
class WinScreenWidgetAdapterBaseLegacy : public WidgetAdapterOf<ui::elements::AbstractWidgetController> {
public:
    using WidgetAdapterOf::WidgetAdapterOf;

    void OnWidgetTerminationRequest(const JexoId&) override {}
};

}  // namespace vellicor::screens
