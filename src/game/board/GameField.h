/*
 * Declares the component that joins the authored nodes of the board with the level played on it.
 * Describe lists the three authored fields, while the level arrives later through Initialize, and
 * the getters that reach into the level need it to be there.
 */
#pragma once

#include <functional>

#include "engine/drawing/SpriteMask.h"

namespace vellicor::engine {
class Tween;
}
namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class LevelBorderBase;
class LevelPlay;

// The board of the game screen: what the level hangs under, and the mask that clips it.
class GameField : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameField, Component>();
        fields("levelContainer", &GameField::_levelContainer);
        fields("levelMask", &GameField::_levelMask);
        fields("borderSprite", &GameField::_borderSprite);
    }

    void Initialize(std::shared_ptr<LevelPlay> level, std::shared_ptr<levels::LevelModel> levelModel,
                    std::function<Vec2()> getReferenceResolution);
    void Subscribe();
    void UnSubscribe();
    void StartHideAnimation(Action onComplete);
    // Switches the container, so the level beneath it goes on or off while the board's own node
    // keeps its state.
    void SetLevelActive(bool isActive) { _levelContainer->SetActive(isActive); }

    const std::shared_ptr<LevelPlay>& Level() const { return _level; }
    Node* LevelContainer() const { return _levelContainer.Get(); }
    Node* Root() const { return GetNode(); }
    Node* LevelTransform() const;
    LevelBorderBase* LevelBorder() const;
    Vec3 UnzoomedLossyScale() const;

    void OnDestroyed() override;

private:
    Ref<Node> _levelContainer;
    Ref<SpriteMask> _levelMask;
    std::shared_ptr<Sprite> _borderSprite;
    // Set while the hide animation runs and null again when it completes.
    std::shared_ptr<Tween> _tweener;
    std::shared_ptr<LevelPlay> _level;
};

}  // namespace vellicor::game
