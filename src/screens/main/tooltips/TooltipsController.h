#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Graphic.h"
#include "engine/ui/Button.h"
#include "screens/main/tooltips/TooltipView.h"

namespace vellicor::screens {

// Catches every touch while tooltips are up.
class TooltipFullScreenButton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TooltipFullScreenButton, Component>();
        fields("fullScreenButton", &TooltipFullScreenButton::_fullScreenButton);
        fields("fullScreenImage", &TooltipFullScreenButton::_fullScreenImage);
    }

    void SetShown(bool isShown) {
        _fullScreenButton->SetInteractable(isShown);
        _fullScreenImage->SetRaycastTarget(isShown);
    }
    Event<>& Clicked() const { return _fullScreenButton->Clicked; }

private:
    Ref<Button> _fullScreenButton;
    Ref<Graphic> _fullScreenImage;
};

// The tooltips of one request. They go together, after their time or at a tap anywhere, and the root goes with them.
class TooltipRoot : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TooltipRoot, Component>();
        fields("tooltipTemplate", &TooltipRoot::_tooltipTemplate);
        fields("fullScreenButton", &TooltipRoot::_fullScreenButton);
    }

    void Show(const TooltipShowSettings& settings, Action onClosed);
    void Hide();

    void OnUpdate() override;

private:
    void OnShow();
    void OnHide(const Ref<TooltipView>& tooltip);
    void CloseIfEmpty();

    std::shared_ptr<Template> _tooltipTemplate;
    Ref<TooltipFullScreenButton> _fullScreenButton;
    std::vector<Ref<TooltipView>> _tooltips;
    Action _onClosed;
};

// Shows short hints at places of the gallery. It keeps track of the last request only.
class TooltipsController : public Object {
public:
    void Initialize(std::shared_ptr<Template> tooltipRootTemplate) { _rootTemplate = std::move(tooltipRootTemplate); }

    void Show(const TooltipShowSettings& settings, Action onClose);
    void Hide();
    bool IsAnyTooltipVisible() const { return _currentRoot && _currentRoot->GetNode()->Active(); }

private:
    std::shared_ptr<Template> _rootTemplate;
    Ref<TooltipRoot> _currentRoot;
};

}  // namespace vellicor::screens
