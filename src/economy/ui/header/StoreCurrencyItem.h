#pragma once

#include "economy/ui/header/ICurrencyAnimationTarget.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/LineLayout.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::economy {

// One counter of the currency header. Its texts lie over each other in the gap between the icon and the plus, and take
// turns while it counts.
class StoreCurrencyItem : public Component, public ICurrencyAnimationTarget {
public:
    using Token = uint32_t;

    static void Describe(auto& fields) {
        using Self = StoreCurrencyItem;
        fields.template Class<Self, Component>();
        fields("layoutGroup", &Self::_layoutGroup);
        fields("texts", &Self::_texts);
        fields("canvas", &Self::_canvas);
        fields("canvasGroup", &Self::_canvasGroup);
        fields("button", &Self::_button);
        fields("icon", &Self::_icon);
        fields("tabletShadow", &Self::_tabletShadow);
        fields("badge", &Self::_badge);
    }

    void Initialize();
    void Subscribe(Action onClick);  // replaces the earlier callback
    void Unsubscribe() { _button->UnsubscribeAll(); }

    void SetActive(bool isActive) { GetNode()->SetActive(isActive); }
    void SetBadgeVisible(bool isVisible);
    CanvasGroup& Group() const { return *_canvasGroup; }

    // The counter is shown at the latest order that was pushed and not taken back, and hidden if there is none.
    Token PushSortOrder(int order);
    void BackSortOrder(Token token);

    void UpdateValue(int count);  // also ends a running count
    // Counts in `frames` equal steps.
    void AnimateValue(int from, int to, int frames, float duration, Action onComplete = {});
    void KillAllAnimations();
    int DisplayedValue() const { return _lastDisplayedValue; }

    Rectangle& Target() const override { return *_icon; }
    void SetAmount(int amount) override { UpdateValue(amount); }
    void AnimateAmount(int from, int to, float time) override { AnimateValue(from, to, 6, time); }

private:
    void UpdateSortOrder();
    float Write(Text& text, int value);
    float WidthOf(int value) const;
    void CrossFadeToValue(int value);

    Ref<LineLayout> _layoutGroup;
    std::vector<Ref<Text>> _texts;
    Ref<Canvas> _canvas;
    Ref<CanvasGroup> _canvasGroup;
    Ref<ui::JexoButton> _button;
    Ref<Rectangle> _icon;
    Ref<Node> _tabletShadow, _badge;  // may be missing

    size_t _currentText = 0;
    int _lastDisplayedValue = 0;
    Tween::Pointer _count;
    std::vector<std::pair<Token, int>> _sortOrders;
    Token _lastToken = 0;
};

}  // namespace vellicor::economy
