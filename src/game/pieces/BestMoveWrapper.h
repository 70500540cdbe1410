#pragma once

#include <array>
#include <string>

#include "app/features/OptionalObjectsProvider.h"
#include "engine/Rectangle.h"

namespace vellicor::engine {
class Particles;
}
namespace vellicor::savedata {
class SaveDataStorage;
}

namespace vellicor::game {

class BestMoveAnalyticsModifier;
class BestMoveAnimationView;
class BestMoveGameplayModifier;
class DraggablePiece;

// Keys of short praises, in turn by chance: each once before any comes again.
class ShuffledTextProvider {
public:
    const std::string& GetRandomKey();

private:
    static const std::array<std::string, 5> Keys;
    std::array<size_t, 5> _shuffledIndices{0, 1, 2, 3, 4};
    size_t _currentIndex = Keys.size();
};

// Praise for a piece that was placed well: whether it is due, and what it is made of.
class BestMoveWrapper : public Object {
public:
    // Once, at the start: joins the levels' modifiers and the animations of pieces.
    void Initialize(savedata::SaveDataStorage& storage);

    bool IsBestMove(DraggablePiece& piece);
    void OnBestMoveShown(DraggablePiece& piece);

    // These give none where there is no template.
    Particles* GetParticles(app::OptionalObjectType type, Node* parent);
    BestMoveAnimationView* InstantiateView(Rectangle* parent);
    Rectangle* GetInfoMessageContainer();  // of the game screen; null without a level
    const std::string& GetRandomTextKey() { return _texts.GetRandomKey(); }

private:
    std::shared_ptr<BestMoveGameplayModifier> _modifier;
    std::shared_ptr<BestMoveAnalyticsModifier> _analyticsModifier;
    ShuffledTextProvider _texts;
};

}  // namespace vellicor::game
