#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/TwoColorGradient.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::ui::cards {

// One value of the selector's bar.
class JexoWalletsRewardedMultiplierSelectorPart : public Component {
public:
    static void Describe(auto& fields) {
        using Self = JexoWalletsRewardedMultiplierSelectorPart;
        fields.template Class<Self, Component>();
        fields("text", &Self::_text);
        fields("border", &Self::_border);
        fields("glow", &Self::_glow);
        fields("gradient", &Self::_backgroundGradient);
        fields("shine", &Self::_shine);
    }

    void Initialize(float multiplier, Color gradientColorTop, Color gradientColorBottom);
    float Multiplier() const { return _multiplier; }
    float MinX() const;
    float MaxX() const;
    bool IsInside(float x) const { return MinX() <= x && x <= MaxX(); }

    // The highlight of the chosen part, 2.3 seconds.
    Sequence::Pointer SelectSequence();
    // Jumps to the end of the highlight.
    void CompleteSelection();

private:
    Ref<Text> _text;
    Ref<Image> _border, _glow;
    Ref<TwoColorGradient> _backgroundGradient;
    Ref<Rectangle> _shine;
    std::optional<float> _shineStart;  // as the template has it
    float _multiplier = 0;
};

// A bar of multipliers with an arrow that sweeps to and fro. The value under the arrow is the one in force. The arrow
// and the parts are anchored to the same point.
class JexoWalletsRewardedMultiplierSelector : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoWalletsRewardedMultiplierSelector, Component>();
        fields("arrow", &JexoWalletsRewardedMultiplierSelector::_arrow);
        fields("group", &JexoWalletsRewardedMultiplierSelector::_canvasGroup);
        fields("parts", &JexoWalletsRewardedMultiplierSelector::_parts);
    }

    Event<float> OnMultiplierChanged;

    // Parts beyond the settings' sequence are hidden. The arrow waits at the right end.
    void Initialize(const JexoWidgetsRewardedMultipliersSettings& settings);
    float Multiplier() const { return _selectedPart->Multiplier(); }

    void StartAnimation();
    void StopAnimation();
    bool IsStoped() const { return _isStoped; }

    void SetAlpha(float alpha) { _canvasGroup->SetAlpha(alpha); }
    Sequence::Pointer ShowSequence();
    Sequence::Pointer HideSequence(float duration);
    Sequence::Pointer SelectSequence() { return _selectedPart->SelectSequence(); }
    void CompleteSelection();

private:
    void TryUpdateMultiplier();

    Ref<Rectangle> _arrow;
    Ref<CanvasGroup> _canvasGroup;
    std::vector<Ref<JexoWalletsRewardedMultiplierSelectorPart>> _parts;
    float _minX = 0, _maxX = 0;
    Ref<JexoWalletsRewardedMultiplierSelectorPart> _selectedPart;
    bool _isStoped = false;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::ui::cards
