#pragma once

#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

// Shows sprites in turn, at once or, when smooth, by fading between two renderers.
class SpriteAnimationBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SpriteAnimationBehaviour, Component>();
        fields("sprites", &SpriteAnimationBehaviour::_sprites);
        fields("speed", &SpriteAnimationBehaviour::_speed);
        fields("currentEditorFrame", &SpriteAnimationBehaviour::_currentEditorFrame);
        fields("isSmooth", &SpriteAnimationBehaviour::_isSmooth);
    }

    const std::vector<std::shared_ptr<Sprite>>& Sprites() const { return _sprites; }
    void Play();
    void Next();
    void UpdateFrame();  // the one that is chosen for editing
    void CreateDoubleSprite();
    void DeleteDoubleSprite();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Fade(SpriteRenderer& renderer, bool in);

    std::vector<std::shared_ptr<Sprite>> _sprites;
    float _speed = 0.1f;  // seconds a frame
    int _currentEditorFrame = 0;
    bool _isSmooth = false;
    Ref<SpriteRenderer> _spriteRenderer, _doubleSpriteRenderer;
    size_t _currentSprite = 0;
    int _currentSpriteCount = 0;
};

}  // namespace vellicor::game
