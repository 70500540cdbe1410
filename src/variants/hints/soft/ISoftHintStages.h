#pragma once

#include "engine/Object.h"

namespace vellicor::game {
class DraggablePiece;
}

namespace vellicor::variants {

// The first stage of a soft hint shows the part of the deck that holds the piece, without saying which one it is.
class ISoftHintStage1 : public Object {
public:
    // Calls back once, when that part of the deck is revealed.
    virtual void Play(game::DraggablePiece& piece, Action onComplete) = 0;
    virtual bool IsScrollInProgress() const = 0;
    virtual int HighlightedCount() const = 0;  // how many pieces it has marked
    virtual void CompleteInstantly() = 0;      // jumps to the end and calls back
    virtual void Stop() = 0;                   // does not call back
};

// The second stage shows the way from the piece to its place, until it is stopped.
class ISoftHintStage2 : public Object {
public:
    virtual void Play(game::DraggablePiece& piece) = 0;
    virtual void Stop() = 0;
};

// These two show nothing. They stand for a stage whose number this version of the game does not know.
class MockSoftHintStage1 : public ISoftHintStage1 {
public:
    void Play(game::DraggablePiece&, Action onComplete) override { Call(onComplete); }
    bool IsScrollInProgress() const override { return false; }
    int HighlightedCount() const override { return 0; }
    void CompleteInstantly() override {}
    void Stop() override {}
};

class MockSoftHintStage2 : public ISoftHintStage2 {
public:
    void Play(game::DraggablePiece&) override {}
    void Stop() override {}
};

}  // namespace vellicor::variants
