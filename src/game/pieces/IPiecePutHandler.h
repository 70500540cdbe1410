#pragma once

#include "app/common/PriorityRegistry.h"
#include "engine/Object.h"

namespace vellicor::game {

class DraggablePiece;
class IPieceAnimations;
class VellicorGameEvents;

// Decides when the steps of a match happen, once a piece has come to its place: the effect, `doLogic`, by which the
// piece counts and everybody hears of it, and `doVisual`, which is felt and heard.
class IPiecePutHandler {
public:
    virtual ~IPiecePutHandler() = default;
    virtual void DoMatch(VellicorGameEvents& gameEvents, IPieceAnimations& pieceAnimations, DraggablePiece& piece,
                         Action doLogic, Action doVisual) = 0;
};

// The handler in force is taken once a level. A new one takes the place of one with the same priority.
class PiecePutCallbackResolver : public Object {
public:
    void AddHandler(uint8_t priority, std::shared_ptr<IPiecePutHandler> handler) {
        _handlersWithPriority.Add(priority, std::move(handler));
    }
    void RemoveHandler(uint8_t priority) { _handlersWithPriority.Remove(priority); }
    // Throws when there is none at all.
    std::shared_ptr<IPiecePutHandler> GetHandler() const {
        auto handler = _handlersWithPriority.Highest();
        return handler ? handler : throw NoneError("IPiecePutHandler");
    }

private:
    app::PriorityRegistry<IPiecePutHandler, app::TakenPriority::Replace> _handlersWithPriority;
};

}  // namespace vellicor::game
