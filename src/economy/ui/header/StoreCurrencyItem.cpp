/*
 * Displays one amount, at rest or while it counts, and decides at which order the counter is
 * drawn. UpdateValue makes the resting state: it ends all animations, leaves one text visible and
 * fits the gap to it. AnimateValue begins and finishes with that state and runs one tween in
 * between, which swaps texts through CrossFadeToValue whenever the number changes. _currentText
 * tells which text is in use, and _lastDisplayedValue is the number written last.
 */
#include "economy/ui/header/StoreCurrencyItem.h"

#include <cmath>

#include "core/screen/ScreenUtils.h"
#include "economy/ui/header/StoreCurrencyFormatter.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/controls/Curves.h"
#include "ui/controls/TextPill.h"

namespace vellicor::economy {

namespace {

constexpr float SpacingStatic = 8;
constexpr float CrossFadeDuration = 0.05f, CrossFadeDelay = 0.02f;

void SetTextAlpha(Text& text, float alpha) {
    Color color = text.GetColor();
    color.a = alpha;
    text.SetColor(color);
}

}  // namespace

void StoreCurrencyItem::Initialize() {
    for (const Ref<Text>& text : _texts) ui::PrepareFont(*text);
    if (_tabletShadow) _tabletShadow->SetActive(ScreenUtils::IsTablet());
    // The separators and the font's widths change with the language.
    presentation::LocalizationControllerBase::Instance()->OnLanguageChange.AddCall(
        this, [this] { UpdateValue(_lastDisplayedValue); });
}

void StoreCurrencyItem::Subscribe(Action onClick) {
    Unsubscribe();
    _button->Subscribe(std::move(onClick));
}

void StoreCurrencyItem::SetBadgeVisible(bool isVisible) {
    if (_badge) _badge->SetActive(isVisible);
}

// ---- Sorting ----

StoreCurrencyItem::Token StoreCurrencyItem::PushSortOrder(int order) {
    // Each push gets its own token, so claims can end in any order. After pushes of 5 and 9 the
    // counter lies at 9; taking back the 5 changes nothing, while taking back the 9 returns it to
    // 5.
    _sortOrders.emplace_back(++_lastToken, order);
    UpdateSortOrder();
    return _lastToken;
}

void StoreCurrencyItem::BackSortOrder(Token token) {
    std::erase_if(_sortOrders, [&](const auto& entry) { return entry.first == token; });
    UpdateSortOrder();
}

void StoreCurrencyItem::UpdateSortOrder() {
    // The latest push wins, even if an earlier one is higher. With none left the canvas keeps its
    // order and the node is hidden.
    if (!_sortOrders.empty()) _canvas->SetSortingOrder(_sortOrders.back().second);
    SetActive(!_sortOrders.empty());
}

// ---- The count ----

float StoreCurrencyItem::WidthOf(int value) const {
    // Measures the number as it would be written, without changing the text on show.
    return _texts[_currentText]->PreferredSizeOf(StoreCurrencyFormatter::Format(value)).x;
}

// Returns the text's width.
float StoreCurrencyItem::Write(Text& text, int value) {
    _lastDisplayedValue = value;
    text.SetText(StoreCurrencyFormatter::Format(value));
    const float width = text.PreferredWidth();
    // The rectangle is a little wider than the text, but the gap is computed from the plain width
    // that is returned.
    text.GetRectangle()->SetWidth(width + 0.1f);
    return width;
}

void StoreCurrencyItem::UpdateValue(int count) {
    // Comes first, or tweens still running would overwrite the alpha and spacing set below.
    KillAllAnimations();
    for (size_t i = 0; i < _texts.size(); ++i) {
        // A cross-fade that was broken off can leave two texts half visible, so every text is
        // reset.
        SetTextAlpha(*_texts[i], i == _currentText ? 1 : 0);
        if (i != _currentText) _texts[i]->SetText("");
    }
    _layoutGroup->SetSpacing(Write(*_texts[_currentText], count) + SpacingStatic);
}

void StoreCurrencyItem::AnimateValue(int from, int to, int frames, float duration, Action onComplete) {
    UpdateValue(from);
    // Zero or negative frames count as one step, which also keeps the division below valid.
    const int steps = std::max(frames, 1);
    const float fromWidth = WidthOf(from), toWidth = WidthOf(to);
    auto show = [=, this](float progress) {
        // Progress is cut down to whole steps. From 0 to 60 in 6 steps, a progress of 0.4 gives
        // floor(2.4) / 6, a third, and so the number 20.
        const double share = std::clamp(std::floor(steps * double{progress}) / steps, 0.0, 1.0);
        // Subtracting as double keeps a range wider than an int from overflowing.
        const int value = static_cast<int>(std::nearbyint(from + (static_cast<double>(to) - from) * share));
        // Steps that round to the same number are passed over: from 3 to 4 in six steps there is
        // one cross-fade.
        if (value != _lastDisplayedValue) CrossFadeToValue(value);
        // The gap follows the uncut progress, so it changes smoothly while the number jumps.
        _layoutGroup->SetSpacing(std::lerp(fromWidth, toWidth, progress) + SpacingStatic);
    };
    _count = Tween::Value(0.0f, 1.0f, duration, show)->SetLink(this)->OnComplete([=, this] {
        // Cleared first, because UpdateValue kills whatever _count holds and this tween is just
        // completing. The callback comes last, so it finds the final number in place and may start
        // another count.
        _count = nullptr;
        UpdateValue(to);
        Call(onComplete);
    });
}

void StoreCurrencyItem::CrossFadeToValue(int value) {
    const Ref<Text> leaving = _texts[_currentText];
    // The texts take turns in a ring. At least two are needed for one to leave while another
    // comes.
    _currentText = (_currentText + 1) % _texts.size();
    const Ref<Text> coming = _texts[_currentText];
    Write(*coming, value);
    // Steps may follow each other faster than a fade lasts, so fades left over on both texts are
    // ended before new ones start.
    for (const Ref<Text>& text : {leaving, coming}) Tween::KillAll(text.Get());
    Tween::FadeTo(leaving, 0, CrossFadeDuration)->SetEase(ui::Curves::Default());
    Tween::FadeTo(coming, 1, CrossFadeDuration)->SetEase(ui::Curves::Default())->SetDelay(CrossFadeDelay);
}

void StoreCurrencyItem::KillAllAnimations() {
    SafeKill(std::exchange(_count, nullptr));
    // The fades aren't kept in a field and are therefore found by the text they act on.
    for (const Ref<Text>& text : _texts) Tween::KillAll(text.Get());
}

}  // namespace vellicor::economy
