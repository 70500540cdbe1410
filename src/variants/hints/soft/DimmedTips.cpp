/*
 * Shows tips over a dimmed game screen and takes the dim away after the last one. Show creates the
 * tip, starts the dimming and lifts the anchor out through Spotlight; the tip itself appears when
 * the dimming ends. Once it is hidden, its node is destroyed and the anchor put back. IsAnyUp
 * relies on a Ref in _tips comparing equal to null when its tip is destroyed.
 */
#include "variants/hints/soft/DimmedTips.h"

#include <algorithm>

#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "game/window/FadeSpotlight.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::variants {

namespace {
constexpr float DimAlpha = 0.6f, DimSeconds = 0.2f;
}

game::GameWindowViewAbObjects* DimmedTips::Objects() const {
    return _view ? _view->AbObjectsContainer() : nullptr;
}

bool DimmedTips::IsAnyUp() const {
    return std::ranges::any_of(_tips, [](const Ref<AbTooltip>& tip) { return tip != nullptr; });
}

AbTooltip* DimmedTips::Show(const DimmedTip& tip) {
    game::GameWindowViewAbObjects* objects = Objects();
    Node* node = objects ? objects->CreateSoftHintTip() : nullptr;
    AbTooltip* tooltip = node ? node->Get<AbTooltip>() : nullptr;
    if (!tooltip) return nullptr;

    Image& fade = *objects->GameWindowFade();  // the tip lies in it
    DimIn(fade, WhileAlive(tooltip, [tooltip] { tooltip->ShowTooltip(); }));
    ui::SafeAreaBase* safeArea = _view->SafeArea();
    tooltip->Init(tip.Anchor, tip.TextKey, tip.Direction, tip.Gap,
                  safeArea ? safeArea->GetRectangle() : fade.GetRectangle());
    tooltip->SetDisappearDelay(_hideDelay);

    // Spotlight runs right here, as the capture is set up; only the way back that it returns waits
    // for afterDim.
    const Action afterDim = [putBack = Spotlight(objects->FadeSpotlight(), tip.Anchor), onDimGone = tip.OnDimGone] {
        putBack();
        Call(onDimGone);
    };
    tooltip->Hidden.AddCall(this, [this, node, onHidden = tip.OnHidden, afterDim] {
        node->Destroy();
        onHidden();
        // With two tips up, the first to hide returns its anchor at once and the dim stays; the
        // second fades the dim out first. OnHidden has already run, so a tip shown from it also
        // keeps the dim.
        IsAnyUp() ? afterDim() : DimOut(afterDim);
    });
    std::erase(_tips, nullptr);
    _tips.emplace_back(tooltip);
    return tooltip;
}

Action DimmedTips::Spotlight(game::FadeSpotlight* spotlight, Rectangle& anchor) {
    if (!spotlight) return [] {};
    // The deck has a sorting order of its own, which would keep it below the dim.
    Ref<Canvas> canvas = anchor.Get<Canvas>();
    // A canvas without the override is forgotten, so the way back does not switch it on where it
    // was off.
    if (canvas && !canvas->OverridesSorting()) canvas = nullptr;
    if (canvas) canvas->SetOverrideSorting(false);
    spotlight->Grab(&anchor);
    return [spotlight = Ref(spotlight), canvas, anchor = Ref(&anchor)] {
        if (!spotlight) return;
        spotlight->Return(anchor.Get());
        if (canvas) canvas->SetOverrideSorting(true);
    };
}

// In both directions, the next step also follows when another fade cuts this one short.
void DimmedTips::DimIn(Image& fade, Action then) {
    Tween::KillAll(&fade);
    // A fade that was inactive starts from 0; one still visible goes on from its present alpha,
    // without a jump.
    if (!fade.GetNode()->ActiveSelf()) fade.SetAlpha(0);
    fade.GetNode()->SetActive(true);
    Tween::FadeTo(&fade, DimAlpha, DimSeconds)->OnKill(&fade, std::move(then));
}

void DimmedTips::DimOut(Action then) {
    Image* fade = Objects() ? Objects()->GameWindowFade() : nullptr;
    if (!fade) return then();
    // The node is switched off only on completion, so a fade cut short leaves it active for the
    // one that replaces it.
    Tween::KillAll(fade);
    Tween::FadeTo(fade, 0, DimSeconds)
        ->OnComplete(fade, [fade] { fade->GetNode()->SetActive(false); })
        ->OnKill(fade, std::move(then));
}

}  // namespace vellicor::variants
