#pragma once

#include "game/win/BorderProviders.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::game {

// A frame of the same width on the screen, however large the picture is shown.
class WinBorder : public Object, public IWinBorder {
public:
    static constexpr float FrameUnits = 10;  // of the screen's reference resolution

    explicit WinBorder(const WinBorderPlace& place);

    SpriteRenderer* GetSpriteRenderer() override { return _renderer.Get(); }
    float FrameWidth() override { return FrameUnits; }
    void Show() override;
    void EnableAutoResize() override;
    void DisableAutoResize() override;
    void UpdateSize() override;
    void UnInitialize() override;

    float MultipliedPixelsPerUnit() const { return _multipliedPixelsPerUnit; }

private:
    Ref<Camera> _camera;
    std::function<Vec2()> _getReferenceResolution;
    Vec2 _unscaledBoxSize, _spriteSize;
    float _multipliedPixelsPerUnit = 0;
    Ref<SpriteRenderer> _renderer;
    std::shared_ptr<Tween> _resizing;
};

class DefaultWinScreenBorderProvider : public Object, public IWinBorderProvider {
public:
    std::shared_ptr<IWinBorder> CreateWinBorder(const WinBorderPlace& place) override;
};

// Where the board's frame can stay around the finished picture, it does.
class TilesWinScreenBorderProvider : public DefaultWinScreenBorderProvider {
public:
    std::shared_ptr<IWinBorder> CreateWinBorder(const WinBorderPlace& place) override;
};

// With a frame of its own, which is hidden until the picture is finished.
class TabletNewDesignWinScreenBorderProvider : public Object, public IWinBorderProvider {
public:
    explicit TabletNewDesignWinScreenBorderProvider(std::shared_ptr<Template> border) : _border(std::move(border)) {}
    std::shared_ptr<IWinBorder> CreateWinBorder(const WinBorderPlace& place) override;

private:
    std::shared_ptr<Template> _border;  // with a LevelBorderBase that is an IWinBorder, too
};

}  // namespace vellicor::game
