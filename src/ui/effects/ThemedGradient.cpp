/*
 * Looks up theme colours and writes them to a gradient and an optional frame. Apply does all the
 * work and can run repeatedly: on creation, on a new source and, if wanted, on each theme change.
 */
#include "ui/effects/ThemedGradient.h"

#include "presentation/themes/ThemeManager.h"

namespace vellicor::ui {

void ThemedGradient::OnCreated() {
    if (FollowsTheme) presentation::ThemeManager::OnThemeChanged().Add(this, &ThemedGradient::Apply);
    Apply();
}

void ThemedGradient::SetColorSource(std::shared_ptr<const presentation::IColorSource> source) {
    _source = std::move(source);
    Apply();
}

void ThemedGradient::Apply() {
    if (!Gradient) Gradient = GetInChildren<TwoColorGradient>(true);
    if (!Gradient || (WaitsForSource && !_source)) return;
    const presentation::IColorSource& source = _source ? *_source : *presentation::IColorSource::Global();

    bool isSolid = !SolidStateKey.empty() && source.IsOn(SolidStateKey);
    std::optional<Color> top = source.FindColor(isSolid ? SolidKey : TopKey);
    std::optional<Color> bottom = source.FindColor(isSolid ? SolidKey : BottomKey);
    std::optional<Color> frame = Frame ? source.FindColor(FrameKey) : std::nullopt;
    // All lookups are done before the first write, so one missing key leaves gradient and frame
    // both untouched.
    if (WhenMissing == Missing::KeepsAll && (!top || !bottom || (Frame && !frame))) return;

    bool clears = WhenMissing == Missing::IsClear;
    Gradient->Color1 = top.value_or(clears ? Clear : Gradient->Color1);
    Gradient->Color2 = bottom.value_or(clears ? Clear : Gradient->Color2);
    // A frame whose key is missing keeps its colour, even where missing gradient colours become
    // clear.
    if (frame) Frame->SetColor(*frame);
    Gradient->SetEnabled(true);
    Gradient->ManualUpdate();
}

}  // namespace vellicor::ui
