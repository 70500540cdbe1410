#pragma once

#include "engine/Event.h"

// A window that can't be shown or take input, since something in it throws, closes by itself in the next frame.
namespace vellicor::ui {

class IWindowController;

// For a window whose opener waits for one of its buttons. Once it is broken, nobody can press them.
class IOwesAnswer {
public:
    virtual ~IOwesAnswer() = default;
    virtual void AnswerAsClosed() = 0;  // tells the opener what the close button would
};

// Raised for each broken window, before it closes.
Event<const IWindowController*>& WindowBroke();

}  // namespace vellicor::ui
