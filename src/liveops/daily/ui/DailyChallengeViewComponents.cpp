/*
 * Draws a gradient ellipse, places and moves rectangles, and runs the popups' transitions and the
 * confetti. Most of these components work alone, but DailyThemedMeshEffectColor writes its colours
 * into the ellipse effect and marks it dirty so that it is drawn anew. PopupDefaultAnimation keeps
 * a single sequence for showing and hiding, and skips it when the shared screencast switch is on.
 * DailyChallengeParticles holds one effect instance that Play, Hide and Clear share.
 */
#include "liveops/daily/ui/DailyChallengeViewComponents.h"

#include <numbers>

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Camera.h"
#include "ui/controls/TextPill.h"

namespace vellicor::daily {

// ---- The ellipse ----

// It is filled with upright strips, from its right edge to its left.
void DailyChallengeCircleMeshEffect::ChangeMesh(Mesh& mesh) {
    // With a multiple of 4 one strip stands exactly in the middle, at the ellipse's top and
    // bottom: of 72 points it is strip 18, at 90 degrees.
    if (PointsCount % 4 != 0) return;
    mesh.Clear();
    const Area area = GetRectangle()->Local();
    const Vec2 axes = area.Size() / 2, centre = area.Center();
    const auto addVertex = [&](float x, float y) {
        // A flat rectangle would divide by zero, so it gets the bottom colour throughout.
        const float height = area.height > 0 ? Clamp01((y - area.y) / area.height) : 0;
        // The colour follows the height before the cut. With a maximum of 0.8 and a height of 100,
        // a point at 95 is drawn at 80 but keeps the colour of 95, so cutting doesn't squeeze the
        // gradient.
        mesh.AddVertex({x, std::min(y, area.y + area.height * VerticalMaximum)}, Lerp(BottomColor, TopColor, height));
    };
    for (int strip = 0; strip < PointsCount / 2; ++strip) {
        const float direction = 2 * std::numbers::pi_v<float> * strip / PointsCount;
        // Turns a direction seen from the centre into the ellipse's own parameter, so that the
        // points are spread by equal angles. With half axes of 200 and 100, 45 degrees becomes
        // about 63, which gives the offset (89, 89), again at 45 degrees.
        const float angle = std::atan2(axes.x * std::sin(direction), axes.y * std::cos(direction));
        const Vec2 offset{axes.x * std::cos(angle), axes.y * std::sin(angle)};
        addVertex(centre.x + offset.x, centre.y + offset.y);
        addVertex(centre.x + offset.x, centre.y - offset.y);
        if (strip == 0) continue;
        // A strip adds its upper vertex at an even index and its lower one right after it. Strip 1
        // owns 2 and 3 and is joined to 0 and 1 of the strip before by the triangles 0, 1, 3 and
        // 3, 2, 0.
        const int upper = 2 * strip;
        mesh.AddTriangle(upper - 2, upper - 1, upper + 1);
        mesh.AddTriangle(upper + 1, upper, upper - 2);
    }
}

void DailyThemedMeshEffectColor::OnInitialize() {
    if (!MeshEffect) MeshEffect = Get<DailyChallengeCircleMeshEffect>();
}

void DailyThemedMeshEffectColor::OnApply() {
    using presentation::ThemeManager;
    Color top, bottom;
    if (!MeshEffect || !ThemeManager::GetColorStatic(ColorKeyTop, top)) return;
    // Both colours must be found before either is written, so a missing key can't leave a gradient
    // that is half old and half new.
    if (!ThemeManager::GetColorStatic(ColorKeyBottom, bottom)) return;
    MeshEffect->TopColor = top;
    MeshEffect->BottomColor = bottom;
    MeshEffect->SetDirty();
}

// ---- Placing ----

void DailyChallengeMovingObject::OnStarted() {
    // The final place is read before the shift: from y 50 and an offset of 300, the object starts
    // at 350 and returns to 50.
    const Vec2 place = GetRectangle()->AnchoredPosition();
    GetRectangle()->SetAnchoredPosition(place + Vec2{0, _offset});
    Tween::AnchoredYTo(this, place.y, _time)->SetEase(_curve)->SetDelay(_delay)->SetUnscaled();
}

void DailyChallengeRectDuplication::OnResized() {
    // Pivot and anchors come first, because the position and the size delta are measured against
    // them.
    _targetRect->SetPivot(_currentRect->Pivot());
    _targetRect->SetAnchors(_currentRect->AnchorMin(), _currentRect->AnchorMax());
    _targetRect->SetAnchoredPosition(_currentRect->AnchoredPosition());
    _targetRect->SetSizeDelta(_currentRect->SizeDelta());
}

void DailyChallengePopoverLayoutController::OnEnabled() {
    ui::PrepareFont(*_text);
    Rectangle& label = *_text->GetRectangle();
    // The width must be set before the height is asked for, since it decides how the text wraps. A
    // text 40 high with a padding of 8 then makes the content 56 high.
    label.SetWidth(_content->Size().x - 2 * _paddingLeft);
    label.SetHeight(_text->PreferredHeight());
    _content->SetSizeDelta({0, label.Size().y + 2 * _paddingTop});
}

void DailyChallengeAnimatedButton::UpdateLayout() {
    JexoAnimatedButton::UpdateLayout();
    if (!LocalizedText) return;
    LocalizedText->OnFirstActivated();
    Text->GetRectangle()->SetWidth(Text->PreferredWidth());
}

// ---- The popups' animation ----

namespace {
constexpr Vec3 SmallPopup{0.8f, 0.8f, 1};
}

DailyChallengeScreencastSettings& DailyChallengeScreencastSettings::Instance() {
    return App().Shared<DailyChallengeScreencastSettings>();
}

// A movement that is cut short still reports its end.
Sequence::Pointer PopupDefaultAnimation::Begin() {
    SafeKill(_sequence, true);
    return _sequence = Sequence::Make()->SetUnscaled()->SetLink(this);
}

void PopupDefaultAnimation::PlayShow(Action showLogic, Action onComplete) {
    // Ends a running hide before showLogic. If only Begin did so, the hide's own logic would run
    // after showLogic and could undo it.
    SafeKill(_sequence, true);
    Call(showLogic);
    if (DailyChallengeScreencastSettings::Instance().IsScreencast) return Call(onComplete);
    // The three movements start together, so the end is reported after 0.4 seconds, when the
    // longest of them, the scaling, is done.
    Begin()
        ->Append(Tween::FadeTo(_background, 0.6f, 0.3f)->From(0.f)->SetEase(Ease::Linear))
        ->Join(Tween::FadeTo(_content, 1, 0.25f)->From(0.f)->SetEase(Ease::Linear))
        ->Join(Tween::ScaleTo(_content, 1, 0.4f)->From(SmallPopup)->SetEase(_showCurve))
        ->OnComplete(this, [onComplete] { Call(onComplete); });
}

void PopupDefaultAnimation::PlayHide(Action hideLogic, Action onComplete) {
    // The hide logic waits for the end of the movement, so the popup is still there while it
    // fades, and it runs before onComplete.
    const auto finish = [hideLogic, onComplete] {
        Call(hideLogic);
        Call(onComplete);
    };
    if (DailyChallengeScreencastSettings::Instance().IsScreencast) return finish();
    // There are no start values here: a popup that is hidden early shrinks from the state in which
    // Begin has left it.
    Begin()
        ->Append(Tween::FadeTo(_background, 0, 0.3f)->SetEase(Ease::Linear))
        ->Join(Tween::FadeTo(_content, 0, 0.2f)->SetEase(Ease::Linear))
        ->Join(Tween::ScaleTo(_content, SmallPopup, 0.2f)->SetEase(_hideCurve))
        ->OnComplete(this, finish);
}

// ---- Confetti ----

void DailyChallengeParticles::Play() {
    if (_instance) return;
    _instance = (ScreenUtils::IsLandscape() ? _landscape : _portrait)->Instantiate<ui::ParticleSystemScaleSetter>();
    if (const Camera* camera = Camera::Main()) {
        _instance->Setup(camera->Size());
        Vec3 place = _instance->GetNode()->WorldPosition();
        // Only the height changes, so the effect keeps the sideways position its template gave it.
        // Without a main camera it plays at the template's own place and scale.
        place.y = GetRectangle()->WorldBounds().MaxY();
        _instance->GetNode()->SetWorldPosition(place);
    }
    _instance->PlayParticles(true);
}

void DailyChallengeParticles::Hide() {
    // The instance is switched off but kept, so Play doesn't bring the confetti back after a turn
    // of the screen.
    if (_instance) _instance->GetNode()->SetActive(false);
}

void DailyChallengeParticles::Clear() {
    // The effect stands outside this tree and wouldn't vanish along with this component, which is
    // why OnDestroyed comes here too.
    if (_instance) _instance->GetNode()->Destroy();
}

}  // namespace vellicor::daily
