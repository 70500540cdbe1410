#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/Button.h"

namespace vellicor::postcards {

// A column of a developer's buttons in the debug root of the event screen. Its creator decides what they do.
class PostcardEventScreenDebug : public Object {
public:
    struct Actions {
        Action PlusOne, MinusOne, CompleteAllMinusOne, AddCurrency;  // an empty one gets no button
    };

    // Replaces whatever the root holds.
    PostcardEventScreenDebug(Rectangle* root, uint32_t eventId, Actions actions);

    void Subscribe();
    void Unsubscribe();

private:
    void AddButton(Node& column, const std::string& caption, Action action);

    std::vector<std::pair<Ref<Button>, Action>> _buttons;
};

}  // namespace vellicor::postcards
