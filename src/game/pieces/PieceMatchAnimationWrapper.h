/*
 * Lets features swap the way pieces are animated without the pieces knowing. Factories are
 * registered under a priority, and the wrapper hands both WarmUp and the making of animations to
 * the one it has selected. Initialize registers the standard factory at the lowest of the named
 * priorities, so that it serves whenever nothing else is there.
 */
#pragma once

#include "app/common/PriorityRegistry.h"
#include "engine/Object.h"

namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::game {

class DraggablePiece;
class GameMaterials;
class GameWindowViewAbObjects;
class IPieceAnimations;
class PieceEvents;

// Makes the animations of pieces.
class PieceAnimationFactoryBase : public Object {
public:
    explicit PieceAnimationFactoryBase(int configValue) : ConfigValue(configValue) {}
    const int ConfigValue;  // for the variant that it belongs to

    virtual std::shared_ptr<IPieceAnimations> CreateNewPieceAnimation(DraggablePiece& piece, PieceEvents& pieceEvents,
                                                                      std::shared_ptr<GameMaterials> materials,
                                                                      GameWindowViewAbObjects* abObjects,
                                                                      levels::LevelModelData& level) = 0;
    virtual void WarmUp() = 0;  // before a level, so that the first piece doesn't pay for it
};

// The standard animations.
class DefaultMatchAnimationFactory : public PieceAnimationFactoryBase {
public:
    DefaultMatchAnimationFactory() : PieceAnimationFactoryBase(0) {}
    std::shared_ptr<IPieceAnimations> CreateNewPieceAnimation(DraggablePiece& piece, PieceEvents& pieceEvents,
                                                              std::shared_ptr<GameMaterials> materials,
                                                              GameWindowViewAbObjects* abObjects,
                                                              levels::LevelModelData& level) override;
    void WarmUp() override {}
};

// Of the registered factories the one with the highest priority animates every piece.
class PieceMatchAnimationWrapper : public Object {
public:
    // The larger number wins: with 0, 1 and 3 registered, 3 is used, and once it is removed, 1
    // serves the pieces made from then on.
    enum AnimationPriority { Default = 0, WrongDropAnimation = 1, BestMoveAnimation = 3, GsAnimationsPiecePlaced = 4 };

    void Initialize() { AddAnimationFactory(Default, std::make_shared<DefaultMatchAnimationFactory>()); }
    void AddAnimationFactory(int priority, std::shared_ptr<PieceAnimationFactoryBase> factory);
    void RemoveAnimationFactory(int priority);
    // The reference is to what _selected holds. Don't keep it across an add or a removal, which
    // may let go of the factory.
    PieceAnimationFactoryBase& AnimationFactory();
    // Warms up only the factory selected now; one that is registered later and wins isn't prepared
    // by this call.
    void WarmUp() { AnimationFactory().WarmUp(); }
    std::shared_ptr<IPieceAnimations> CreateNewPieceAnimation(DraggablePiece& piece, PieceEvents& pieceEvents,
                                                              std::shared_ptr<GameMaterials> materials,
                                                              GameWindowViewAbObjects* abObjects,
                                                              levels::LevelModelData& level);

private:
    app::PriorityRegistry<PieceAnimationFactoryBase, app::TakenPriority::FirstStays, int> _factories;
    // The remembered pick, empty until the next AnimationFactory call whenever the registry has
    // changed.
    std::shared_ptr<PieceAnimationFactoryBase> _selected;
};

}  // namespace vellicor::game
