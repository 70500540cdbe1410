#pragma once

#include <memory>

#include "engine/Object.h"

namespace vellicor::engine {
class ScrollView;
}
namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class DeckBase;
class IDeckLayoutProvider;
class IDeckPieceScale;
class IPieceDragOffset;
class IPieceHover;
class IPiecePositionController;

// How the deck scrolls and what it arranges its pieces with.
class IDeckParamsController {
public:
    virtual ~IDeckParamsController() = default;
    virtual float Friction() = 0;  // what is left of the deck's speed after a second
    virtual bool Bounce() = 0;     // at its ends
    virtual float BouncePower() = 0;
    virtual int GetProgressTextIndex(levels::LevelModel& level) = 0;  // of the texts that the game screen has
    virtual std::shared_ptr<IPieceHover> GetDeckHover(DeckBase& deck) = 0;
    virtual std::shared_ptr<IPiecePositionController> GetPiecePositionController(
        std::shared_ptr<IDeckLayoutProvider> layoutProvider, std::shared_ptr<IDeckPieceScale> scaleProvider,
        ScrollView* scrollRect, std::shared_ptr<IPieceDragOffset> pieceDragOffset, bool isTutorial) = 0;
};

// The standard deck: one row that bounces.
class DefaultDeckParamsController : public Object, public IDeckParamsController {
public:
    float Friction() override { return 0.135f; }
    bool Bounce() override { return true; }
    float BouncePower() override { return 0.1f; }
    int GetProgressTextIndex(levels::LevelModel&) override { return 0; }
    std::shared_ptr<IPieceHover> GetDeckHover(DeckBase& deck) override;
    std::shared_ptr<IPiecePositionController> GetPiecePositionController(
        std::shared_ptr<IDeckLayoutProvider> layoutProvider, std::shared_ptr<IDeckPieceScale> scaleProvider,
        ScrollView* scrollRect, std::shared_ptr<IPieceDragOffset> pieceDragOffset, bool isTutorial) override;
};

// Gives the board its deck. On its own it gives the standard one.
class IDeckParams : public Object {
public:
    virtual IDeckParamsController& Controller() { return _standard; }
    virtual std::shared_ptr<IDeckLayoutProvider> GetDeckLayoutProvider(levels::LevelModel& level);

private:
    DefaultDeckParamsController _standard;
};

}  // namespace vellicor::game
