#pragma once

#include <memory>

#include "engine/Object.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::game {

// What the economy changes about the hint button.
class IIapEconomyHintDecorator {
public:
    virtual ~IIapEconomyHintDecorator() = default;
    virtual std::shared_ptr<Template> GetLampIconTemplate() = 0;  // may be none
};

// What the board asks of the economy. On its own it is off.
class IIapEconomyWrapper : public Object {
public:
    virtual IIapEconomyHintDecorator* HintDecorator() { return nullptr; }
};

}  // namespace vellicor::game
