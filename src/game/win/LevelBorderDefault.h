/*
 * Declares the standard frame of the board, a sprite scaled to the level's size. Its look and the
 * timing of its exit come from described fields, while the level's size and parent arrive through
 * Initialize, which must come before UpdateSize can have an effect.
 */
#pragma once

#include "engine/tween/Ease.h"
#include "game/win/LevelBorderBase.h"
#include "game/window/GameBorderMaterialChanger.h"

namespace vellicor::game {

class LevelBorderMoveOutAnimation;

// Lies over the board, just as large as the picture, and vanishes when the picture is finished.
class LevelBorderDefault : public LevelBorderBase {
public:
    // The strings are the names under which the fields are described, so renaming a member is
    // harmless but renaming a string is not.
    static void Describe(auto& fields) {
        fields.template Class<LevelBorderDefault, LevelBorderBase>();
        fields("spriteRenderer", &LevelBorderDefault::_spriteRenderer);
        fields("borderMaterialChanger", &LevelBorderDefault::_borderMaterialChanger);
        fields("moveOutDuration", &LevelBorderDefault::_moveOutDuration);
        fields("moveOutEase", &LevelBorderDefault::_moveOutEase);
        fields("moveOutOvershoot", &LevelBorderDefault::_moveOutOvershoot);
    }

    void Initialize(Camera* camera, Rectangle* windowRoot, std::function<Vec2()> getReferenceResolution,
                    Vec3 initialLevelSize, Node* parent) override;
    void UpdateSize() override;
    void SetBackgroundColor(const Color& color) override { _spriteRenderer->SetColor(color); }
    void UnInitialize() override;
    void PlayMoveOut(IWinBorder* winBorder) override;

private:
    Vec3 BaseScale() const;
    void OnLevelComplete();
    void OnMovedOut();

    Ref<SpriteRenderer> _spriteRenderer;  // 1 unit large
    Ref<GameBorderMaterialChanger> _borderMaterialChanger;
    float _moveOutDuration = 0.3f;
    Ease _moveOutEase = Ease::OutCubic;
    // Multiplies the growth: 1 ends level with the picture's frame, 1.1 a tenth beyond it.
    float _moveOutOvershoot = 1;

    std::shared_ptr<LevelBorderMoveOutAnimation> _moveOutAnimation;  // null while it is switched off
    Vec3 _initialLevelSize;
    Ref<Node> _parent;
    // Set on completion and not reset here, so a later UpdateSize doesn't fade the frame in again.
    bool _hidden = false;
};

}  // namespace vellicor::game
