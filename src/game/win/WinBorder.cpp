/*
 * Draws the frame around the finished picture and holds the providers that create such frames.
 * WinBorder sets up a sliced sprite once, and UpdateSize then fits it to the camera, so that its
 * thickness follows the reference resolution rather than the picture's size. It stays disabled
 * until Show; while the picture moves, a looping tween repeats UpdateSize.
 */
#include "game/win/WinBorder.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

namespace {

constexpr int SortingOrder = 1;  // over the background, under the pieces
constexpr float PixelsPerUnitMultiplier = 0.03f, PixelsPerUnitMultiplierTablets = 0.06f;
constexpr float ShowSeconds = 0.3f;
const PropertyName Spread("_Spread"), Frame("_Frame");

// A component that is a frame for finished pictures, too; none otherwise. Its node owns it.
std::shared_ptr<IWinBorder> AsWinBorder(LevelBorderBase* border) {
    // LevelBorderBase isn't an IWinBorder, so this casts across to a second base of the actual
    // component; a null border gives null too.
    auto* frame = dynamic_cast<IWinBorder*>(border);
    return frame ? Shared(frame) : nullptr;
}

}  // namespace

const std::shared_ptr<Template>& GameWindowBorderDifferentOnTutorContainer::GetBorder(levels::LevelModel& level) const {
    return level.Data->IsTutorial() ? _tutorialBorder : _border;
}

WinBorder::WinBorder(const WinBorderPlace& place)
    : _camera(place.ViewCamera),
      _getReferenceResolution(place.GetReferenceResolution),
      _unscaledBoxSize(place.LevelSize.XY()) {
    Node* node = place.Parent->AddChild("WinBorder");
    _renderer = node->Add<SpriteRenderer>();
    const float multiplier = core::ScreenUtils::IsTablet() ? PixelsPerUnitMultiplierTablets : PixelsPerUnitMultiplier;
    _multipliedPixelsPerUnit = multiplier * (place.BorderSprite ? place.BorderSprite->PixelsPerUnit() : 1);
    // Keeps the picture's proportions: at 100 pixels per unit and a multiplier of 0.03, a picture
    // of 8 by 6 gives 3 by 2.25.
    _spriteSize = {_multipliedPixelsPerUnit, _multipliedPixelsPerUnit * _unscaledBoxSize.y / _unscaledBoxSize.x};
    _renderer->SetSprite(place.BorderSprite);
    _renderer->SetSharedMaterial(App().GetAssets().Get<Material>("win/WinFrame"));
    _renderer->SetDrawMode(SpriteDrawMode::Sliced);
    _renderer->SetSize(_spriteSize);
    _renderer->SetSortingOrder(SortingOrder);
    UpdateSize();
    _renderer->SetEnabled(false);
}

void WinBorder::UpdateSize() {
    if (!_camera || !_renderer) return;
    const float width = _camera->ViewportToWorld({1, 1}).x - _camera->ViewportToWorld({0, 0}).x;
    // World units for one reference pixel: a view 10.8 wide at a reference width of 1080 gives
    // 0.01.
    const float thickness = width / _getReferenceResolution().x;
    // Brings the sprite back to the picture's size: 8 / 3 and 6 / 2.25 are both about 2.67.
    const Vec2 scale = _unscaledBoxSize / _spriteSize;
    _renderer->GetNode()->SetScale({scale.x, scale.y, 1});
    // Read after the new scale is set, since the thickness is divided by it to get local units.
    const Vec3 worldScale = _renderer->GetNode()->WorldScale();
    if (worldScale.x == 0 || worldScale.y == 0) return;  // nothing of it is seen
    const Vec2 frame = Vec2{thickness / worldScale.x, thickness / worldScale.y} * FrameUnits;
    // Twice the frame, for both sides of each axis; the picture's own area stays uncovered by the
    // growth.
    _renderer->SetSize(_spriteSize + frame * 2);
    const Vec2 spread = _renderer->Size() / _spriteSize;
    _renderer->OwnMaterial()->SetVector(Spread, {spread.x, spread.y});
    // The material gets the thickness as a share of the sprite's width, not in units.
    _renderer->OwnMaterial()->SetFloat(Frame, frame.x / _spriteSize.x);
}

void WinBorder::Show() {
    if (!_renderer) return;
    UpdateSize();
    _renderer->SetEnabled(true);
    _renderer->SetAlpha(0);
    Tween::FadeTo(_renderer, 1, ShowSeconds)->SetEase(Ease::InCubic)->SetLink(_renderer->GetNode());
}

void WinBorder::EnableAutoResize() {
    // Ends a loop that is already running, so two never resize at once.
    DisableAutoResize();
    if (!_renderer) return;
    // The tween's value is ignored; it serves only to call UpdateSize again and again.
    auto resize = WhileAlive(this, [this](float) { UpdateSize(); });
    _resizing = Tween::Value(0.0f, 1.0f, 1, resize)->SetLoops(-1)->SetLink(_renderer->GetNode());
}

void WinBorder::DisableAutoResize() {
    SafeKill(std::exchange(_resizing, nullptr));
}

void WinBorder::UnInitialize() {
    DisableAutoResize();
    if (_renderer) _renderer->GetNode()->Destroy();
}

std::shared_ptr<IWinBorder> DefaultWinScreenBorderProvider::CreateWinBorder(const WinBorderPlace& place) {
    return std::make_shared<WinBorder>(place);
}

std::shared_ptr<IWinBorder> TilesWinScreenBorderProvider::CreateWinBorder(const WinBorderPlace& place) {
    // Reuses the board's frame if it can also serve the picture, and builds a WinBorder otherwise.
    auto border = AsWinBorder(place.LevelBorder.Get());
    return border ? border : DefaultWinScreenBorderProvider::CreateWinBorder(place);
}

std::shared_ptr<IWinBorder> TabletNewDesignWinScreenBorderProvider::CreateWinBorder(const WinBorderPlace& place) {
    auto* border = _border->Instantiate<LevelBorderBase>(place.Parent.Get());
    // Size and parent must be set before UpdateSize; the frame is then hidden until it is shown.
    border->Initialize(place.ViewCamera.Get(), place.CanvasRect.Get(), place.GetReferenceResolution, place.LevelSize,
                       place.Parent.Get());
    border->UpdateSize();
    border->Hide();
    return AsWinBorder(border);
}

}  // namespace vellicor::game
