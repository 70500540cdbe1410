#pragma once

#include <functional>

#include "engine/Rectangle.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

// The frame around the finished picture.
class IWinBorder {
public:
    virtual ~IWinBorder() = default;
    virtual SpriteRenderer* GetSpriteRenderer() = 0;
    virtual float FrameWidth() = 0;
    virtual void Show() = 0;
    virtual void EnableAutoResize() = 0;  // while the picture is on the move
    virtual void DisableAutoResize() = 0;
    virtual void UpdateSize() = 0;
    virtual void UnInitialize() = 0;
};

// Base of the frames around the board while a level is played.
class LevelBorderBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<LevelBorderBase, Component>(); }

    virtual void Initialize(Camera* camera, Rectangle* windowRoot, std::function<Vec2()> getReferenceResolution,
                            Vec3 initialLevelSize, Node* parent) = 0;
    virtual void UpdateSize() = 0;
    virtual void SetBackgroundColor(const Color& color) = 0;
    virtual void UnInitialize() = 0;
    virtual void PlayMoveOut(IWinBorder* winBorder) {}
    virtual void Show() { GetNode()->SetActive(true); }
    virtual void Hide() { GetNode()->SetActive(false); }
};

}  // namespace vellicor::game
